/*
 * Runs the dialog in which the player starts, pauses and prolongs automatic gathering and sets a
 * formation and a good for each army. OnShow fills the list of time items and asks the server for
 * the state; replies about time or status go through ShowAll, which paints the status and then the
 * armies, while replies about a single army only repaint the rows. The status from the last reply
 * is kept in m_status and decides what the buttons do. Marches, the lord's state and the end of
 * the countdown lead back to Refresh, which asks the server again.
 */
namespace Crownmere;

/// <summary>Buys time in which the player's armies gather by themselves, and says what each of them shall bring.</summary>
public sealed class UIAutoCollect : XUI
{
    /// <summary>One list is open at a time, be it of goods or of hours.</summary>
    const string Lists = "autoRes";

    /// <summary>
    /// Sorted by the numeric value of ResType, so each name must be a member of that enum. Rows
    /// find their present good by its position here.
    /// </summary>
    static readonly string[] s_goods = [.. PurseRules.Goods.OrderBy(Enum.Parse<ResType>)];

    /// <summary>What buys the time.</summary>
    string m_item = "";

    /// <summary>
    /// The status from the last reply, compared with GatherRules.Idle and GatherRules.Running; any
    /// other value is shown as resting.
    /// </summary>
    int m_status;

    public UIAutoCollect() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show()
    {
        // The castle level is checked before the dialog is opened; a castle exactly at ac_unlock
        // is enough.
        var level = ConfigManager.rules.GetInt("ac_unlock");
        if (City.GetBuildLv(EnumBuildName.Castle) >= level)
            UIMgr.instance.ShowUI("AutoCollectionUI");
        else
            UIMgr.instance.ShowMessage(Localization.Get("msg_unlock_castleLv", level));
    }

    public override void OnStart()
    {
        xButton("setting").SetListener(static _ => UIAutoCollectSetting.Show());
        xButton("clean").SetListener(_ => UIMgr.instance.ShowOKCancelMessageBox("gather_forget",
            () => Gathering.ReqClean(WhileOpen(_ => ShowArmies()))));
        // Starting goes through the soldier check, while addBtn goes straight to the item.
        xButton("collectBtn").SetListener(_ => IfEnough(UseItem));
        xButton("addBtn").SetListener(_ => UseItem());
        xButton("statusBtn").SetListener(_ =>
        {
            // Pausing needs no soldiers, so only going on again is checked.
            if (m_status == GatherRules.Running)
                ChangeStatus();
            else
                IfEnough(ChangeStatus);
        });
        // Armies leave and come home by themselves.
        UIMgr.instance.eventService.SetEventListener("marchQueueInfoUpdate", this, RefreshSoon);
        RefreshOn("lord.lordState");
        // While their lord is in the mines they rest. The answer to a question says the same again, which is no news.
        Player.SetPropertyChangeEventListener(AutoCollectController.Status, this, e =>
        {
            if (Player.GetInt(AutoCollectController.Status) != m_status)
                RefreshSoon(e);
        });
    }

    public override void OnShow(XEvent e)
    {
        var times = Bag.GetItemsByType(enItemType.AUTO_COLLECT);
        var list = xWidget<XDropList>("timeSp");
        // Nobody buys what he has, be it for longer.
        var own = times.FindIndex(static item => Bag.GetItemCount(item.GetString("id")) > 0);
        // Group and default must be set before SetInfo, which picks the default at once and so
        // fills m_item before the player touches the list.
        list.dropListGroup = Lists;
        // The first item that the player owns wins: if he has only the second of three, own is 1.
        // If he has none, the configured ac_item is taken, and Math.Max turns a failed search (-1)
        // into the first entry.
        list.defaultIndex = own >= 0 ? own
            : Math.Max(0, times.FindIndex(static item => item.GetString("id") == ConfigManager.rules.GetString("ac_item")));
        list.SetInfo(times, static choice => (choice["cell"] as GameObject).GetWidget<Label>("name").SetText(Hours(choice)), choice =>
        {
            m_item = choice.GetString("data.id");
            xLabel("timeSp/value").SetText(Hours(choice));
        });
        Gathering.ReqAutoView(WhileOpen(ShowAll));
    }

    protected override void Refresh() => ZemBridge.Quietly(() => Gathering.ReqAutoView(WhileOpen(ShowAll)));

    static string Hours(JsonTree choice) => Localization.Get("Maincity_8", choice.GetInt("data.item_time") / Span.Hour);

    void ShowAll(JsonTree reply)
    {
        ShowStatus(reply);
        ShowArmies();
    }

    void ShowStatus(JsonTree reply)
    {
        var (total, left) = (reply.GetInt("info.totalTime"), reply.GetInt("info.leftTime"));
        m_status = reply.GetInt("info.status");
        var isOn = m_status != GatherRules.Idle;
        // Time that has run out closes the dialog even if the status still says otherwise. The
        // countdown gets here too, since its end calls Refresh and the reply then has nothing
        // left.
        if (isOn && left < 1)
        {
            CloseUI();
            return;
        }
        xSubObject("collectBtn").SetActive(!isOn);
        xSubObject("progressSp").SetActive(isOn);
        xLabel("statusLbl").SetTextKey(!isOn ? "gather_idle" : m_status == GatherRules.Running ? "gather_runs" : "gather_rests");
        xSubObject("statusBtn").GetWidget<Sprite>("Icon").SetSpriteName(m_status == GatherRules.Running
            ? "icon_Pause@Cream"
            : "icon_Play@Cream");
        if (!isOn)
            return;
        // Both widgets are started even when gathering rests, so that they show the remaining
        // time, and are then halted below.
        xWidget<XCountdown>("autoTimeLab").StartCountdown(left, XCountdown.MODE.H_M_S, Refresh);
        xWidget<XProgressSlideBar>("progress").StartProgress(left, total, true);
        if (m_status != GatherRules.Running)
        {
            xWidget<XCountdown>("autoTimeLab").StopCountDown();
            xWidget<XProgressSlideBar>("progress").Paused();
        }
    }

    void ShowArmies()
    {
        // Armies count from 1, and the number is also the key under which Gathering.autoMarch
        // keeps each of them.
        var armies = Enumerable.Range(1, ConfigManager.rules.GetInt("ac_troops")).ToList();
        Gathering.UpdateMarchSoldier();
        xSubObject("clean").SetActive(armies.Exists(Gathering.IsChosen));
        xWidget<XList>("preList").Fill(armies, ShowArmy);
    }

    void ShowArmy(GameObject row, int army)
    {
        var isOut = Gathering.autoMarch.GetString($"{army}.march_id") != "";
        var good = $"{Gathering.autoMarch.GetEnum<ResType>($"{army}.res_id")}";
        row.Name = $"{army}";
        row.GetWidget<Label>("nameLab").SetText($"{Localization.Get("word_preset")} {army}");
        // The first case that fits wins, so the order matters. With a march limit of 2, army 3
        // reads as locked whatever is set for it; an army that is out is never tested for missing
        // soldiers.
        row.GetWidget<Label>("statusLab").SetText(army > City.GetMarchLimit() ? $"{Tints.Worse}{Localization.Get("gather_locked")}[-]"
            : isOut ? $"{Tints.Better}{Localization.Get("departed_ac")}[-]"
            : !Gathering.IsChosen(army) ? Localization.Get("departing_ac")
            : !Gathering.CheckMarch(army) ? $"{Tints.Worse}{Localization.Get("gather_waits")}[-]"
            : Gathering.GoesWithoutLord(army) ? Localization.Get("gather_lordless")
            : Localization.Get("gather_ready",
                Gathering.autoMarch.GetTree($"{army}.hero").Count, XUtil.ToFormatString(Gathering.SoldiersOf(army), 1)));
        // The handler keeps isOut and good as they were when the row was filled; ShowArmies fills
        // the rows again after each change. A new formation is sent together with the present
        // good, which therefore stays.
        row.GetElement("team").SetListener(_ =>
        {
            if (isOut)
                UIMgr.instance.ShowMessage("haveMoved");
            else
                UISelectArmyToMarch.ShowAutoCollectSet(army, Gathering.autoMarch.GetTree($"{army}"), chosen =>
                    Gathering.ReqSetMarch(army, Enum.Parse<ResType>(good), WhileOpen(_ => ShowArmies()), chosen));
        });
        row.GetElement("team").GetWidget<Sprite>("Icon").SetSpriteName(Gathering.IsChosen(army)
            ? "icon_AccountStar@Cream"
            : "icon_AccountPlus@Cream");
        // An army that is out shows resSp2 in place of the drop list; a tap on it only explains
        // that the army has left.
        row.GetElement("resSp").SetActive(!isOut);
        row.GetElement("resSp2").SetActive(isOut);
        row.GetElement("resSp2").SetListener(static _ => UIMgr.instance.ShowMessage("haveMoved"));
        ShowGood(row, good);
        var list = row.GetWidget<XDropList>("resSp");
        (list.dropListGroup, list.defaultIndex) = (Lists, Array.IndexOf(s_goods, good));
        list.SetInfo(s_goods, static choice =>
            (choice["cell"] as GameObject).GetWidget<Label>("name").SetTextKey("item_name_" + choice.GetString("data")), choice =>
            {
                // The present one is chosen while the row is filled.
                var chosen = choice.GetString("data");
                // Without this test, filling a row would send a request whose reply fills the rows
                // again, without end.
                if (chosen != good)
                    Gathering.ReqSetMarch(army, Enum.Parse<ResType>(chosen), WhileOpen(_ => ShowArmies()));
            });
    }

    static void ShowGood(GameObject row, string good)
    {
        row.GetWidget<Sprite>("icon").SetSpriteName(good);
        foreach (var label in (string[])["resSp/value", "good"])
            row.GetWidget<Label>(label).SetTextKey("item_name_" + good);
    }

    /// <summary>
    /// Nobody leaves while too few soldiers are at home. If only those are missing who may go, the player can let all go.
    /// </summary>
    void IfEnough(Action go)
    {
        // The first message has an empty action, because no setting could help. In the last case
        // all grades are allowed first, and go runs only from the reply to that request.
        if (Gathering.GetAllSoldierNum() < AutoCollectController.GetMinSoldier())
            UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("aotoCollDesc1", AutoCollectController.GetMinSoldier()),
                static () => { });
        else if (Gathering.CheckSoldierEngough())
            go();
        else
            UIMgr.instance.ShowOKCancelMessageBox("aotoCollDesc",
                () => Gathering.ReqSetSoldiersGrade(AutoCollectController.AllGrades, WhileOpen(_ => go())));
    }

    void UseItem() => UIResetLordGenius.Show(m_item, "", () => Gathering.ReqUseCollectItem(m_item, WhileOpen(ShowAll)), 1);

    /// <summary>
    /// Sends the status that is being left, not the wanted one; the new one comes with the reply.
    /// </summary>
    void ChangeStatus() => Gathering.ReqChangeStatus(m_status, WhileOpen(ShowAll));
}
