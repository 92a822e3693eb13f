/*
 * Lists the lovers as cards and spends the lord's calls on them, on one by lot or on all at once.
 * OnShow draws what is known, sends RequestCheckNewLady and draws again on the answer. Refresh
 * fills the list and then runs UpdateInfo, which sets the buttons by the calls left and ends with
 * CheckRed for the cards' red points. Changes of the player's data and a timer run these parts
 * again.
 */
namespace Crownmere;

/// <summary>The lord's lovers, and those who could be. From here he calls them.</summary>
public sealed class UILover : XUI
{
    const string Energy = "CALL";

    /// <summary>
    /// 0 until MostItems has worked it out.
    /// </summary>
    int max_love_dan_count;

    static int CastleForAll => ConfigManager.rules.GetInt("call_a");

    /// <summary>As many calls as fit in, in portions of what comes back by itself.</summary>
    int MostItems
    {
        get
        {
            if (max_love_dan_count >= 1)
                return max_love_dan_count;
            var row = ConfigManager.GetRow("lord_power", Energy);
            // The pattern guards the division: a power_restore of 0 gives 0 items. With the
            // defaults it is 300 / 3 = 100. A result of 0 doesn't pass the check above, so the
            // next read works it out again.
            return max_love_dan_count = row.GetInt("power_restore", 3) is > 0 and var own ? row.GetInt("power_max", 300) / own : 0;
        }
    }

    static bool haveGirl => Lovers.MarriedGirlsNum() > 0;

    static bool canAllCall => City.castleLevel >= CastleForAll && haveGirl;

    public static void Show() => UIMgr.instance.ShowUI("LoverUI");

    public override void OnStart()
    {
        xLabel("reLabel").SetText(Localization.Get("lover_AutoRecover") + ": ");
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(0, Localization.Get("lover_11"), "word_ruleDescription"));
        xButton("SearchBtn").SetListener(_ =>
        {
            // Before the nursery opens, since it has music of its own.
            if (!UILoverHome.AreChildrenLocked())
                CloseUI();
            UILoverHome.VisitChildren();
        });
        xButton("RestoreBtn").SetListener(_ => UIUseLoverItem.Show(LoverController.LOVE_DAN, MostItems, null));
        xButton("RandBtn").SetListener(_ => CallAny());
        xButton("AllBtn").SetListener(static _ => CallAll());
        // A change of calls redraws the energy, one of PYList the whole window, and the two paths
        // below just the red points.
        Player.SetPropertyChangeEventListener("ladyInfo.CallNum", this, _ => UpdateInfo());
        RefreshOn("ladyInfo.PYList");
        foreach (var path in (ReadOnlySpan<string>)["ladyInfo.SkillList", "bagView.item_list"])
            Player.SetPropertyChangeEventListener(path, this, _ => CheckRed());
    }

    public override void OnShow(XEvent e)
    {
        GlobalManager.PlayBackGroundMusic("sound/bgm/HG1");
        UIMgr.instance.PlaySound("sound/en/sound_WH_1", OtherManager.Voice_ZhuangYuan);
        xSubObject("SearchBtn").SetPossible(!UILoverHome.AreChildrenLocked());
        Refresh();
        Lovers.RequestCheckNewLady(WhileOpen(_ =>
        {
            Refresh();
            if (TaskManager.instance.waitTask?.type == TASK_SUB_TYPE.GIRL_LOVE)
                ArrowManager.ShowArrowAtObj(xSubObject("RandBtn"));
        }));
    }

    public override void CloseUI()
    {
        base.CloseUI();
        UIMain.PlayMusic();
        // Otherwise OnShow could point its arrow again at the next opening.
        TaskManager.instance.waitTask = null;
    }

    /// <summary>The energy, and what can be done with it.</summary>
    public void UpdateInfo()
    {
        var calls = Lovers.GetCurCall();
        var (left, most) = (XUtil.ToFormatString(calls, 1), XUtil.ToFormatString(Lovers.MaxCall, 1));
        xLabel("callTimes").SetText($"{Localization.Get("lover_16")}: {left}/{most}");
        xLabel("RandBtn/point/Label").SetText(left);
        xSubObject("RandBtn/point").SetActive(calls > 0);
        xSubObject("RandBtn").SetPossible(calls > 0 && haveGirl);
        xSubObject("AllBtn").SetActive(calls > 0);
        xSubObject("AllBtn").SetPossible(canAllCall);
        // Takes the place of AllBtn, which is there from one call on; the row is laid out after
        // both are switched.
        xSubObject("RestoreBtn").SetActive(calls < 1);
        xSubObject("calls").LayRow(gap: 12);
        var owned = Bag.GetItemCount(LoverController.LOVE_DAN);
        xSubObject("RestoreBtn/point").SetActive(owned > 0);
        xLabel("RestoreBtn/point/Label").SetText(XUtil.ToFormatString(owned, 1));
        foreach (var part in (ReadOnlySpan<string>)["reLabel", "reTime"])
            xSubObject(part).SetActive(calls < 1);
        var seconds = Lovers.CallRecoverRemainning();
        if (calls < 1)
            xWidget<XCountdown>("reTime").StartCountdown(seconds, XCountdown.GetModeBySeconds(seconds), null);
        // Comes back here when the next call is due, and so sets the timer anew until
        // recoverCallCount is reached. From there on it passes 0.
        TimerMgr.instance.SetDelayTimer(this, "more calls", calls < Lovers.recoverCallCount ? seconds : 0, UpdateInfo);
        CheckRed();
    }

    public void CheckRed()
    {
        // Relies on LoverCard.Show having named the cards after their lovers, so Refresh fills the
        // list before it comes here.
        foreach (var card in xWidget<XList>("list"))
            card.gameObject.GetElement("point").SetActive(Lovers.IsMarried(card.gameObject.Name) && Lovers.HasRed(card.gameObject.Name));
    }

    protected override void Refresh()
    {
        xWidget<XList>("list").Fill(Lovers.GetAllGirlsIdSort(0), static (card, id) => card.GetComponent<LoverCard>()!.Show(id));
        UpdateInfo();
    }

    void CallAny()
    {
        if (Lovers.GetCurCall() < 1)
            UIMgr.instance.ShowMessage("lover_summon_tip1");
        else if (!haveGirl)
            UIMgr.instance.ShowMessage("lover_20");
        else
            Lovers.RequestCallRand();
    }

    static void CallAll()
    {
        // When a lover is there, a refusal can only mean that the castle is below CastleForAll, so
        // that level is named.
        if (canAllCall)
            Lovers.RequestCallAll();
        else
            UIMgr.instance.ShowMessage(haveGirl ? Localization.Get("msg_unlock_castleLv", CastleForAll) : "lover_20");
    }
}
