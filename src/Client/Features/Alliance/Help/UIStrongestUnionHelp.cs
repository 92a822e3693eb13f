/*
 * Lists the pleas for help of the whole alliance and lets the player help one ally or all at once.
 * Show makes sure of a reset time that lies ahead, Open fetches the pleas, and only then does the
 * window appear. The window draws from the player's data under group.help_list, not from a reply.
 * Helping, news and refusals therefore end in Request, which passes no callback and leaves the
 * redrawing to the refresh registered in OnStart.
 */
namespace Crownmere;

/// <summary>What the allies need help with. Each help shortens their work and earns coins.</summary>
public sealed class UIStrongestUnionHelp : XUI
{
    public const string Name = "StrongestUnionHelpUI";

    const string FastHelp = "union_help_fast";
    const int SoldierUpgrade = 3;

    public UIStrongestUnionHelp() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>The player wants to help all at once without looking at the list.</summary>
    public static bool IsFast
    {
        // Kept in the preferences as 1 or 0; off until the player has turned it on.
        get => PlayerPrefsManager.GetInt(FastHelp, 0) == 1;
        private set => PlayerPrefsManager.SetInt(FastHelp, value ? 1 : 0, 0);
    }

    /// <summary>Opens the list when somebody needs help.</summary>
    public static void Show() => Show(Player.GetInt("group.reset_time"), true);

    /// <param name="reset_time">When coins can be earned anew, as far as the caller knows: a new day may have begun since he asked.</param>
    /// <param name="checkCount">Say so and stay away when nobody needs help.</param>
    public static void Show(int reset_time, bool checkCount)
    {
        // A time already past would start the countdown at 0 and close the window at once, so a
        // new one is fetched first.
        if (reset_time > Now)
            Open(reset_time, checkCount);
        else
            Alliance.GetMyUnionInfo(reply => Open(reply.GetInt("group.reset_time"), checkCount));
    }

    static void Open(int reset_time, bool checkCount) => Alliance.GetUnionHelpInfo(reply =>
    {
        // A missing list and an empty one both count as nobody needing help. Without checkCount
        // the window opens even then.
        if (checkCount && reply.GetSubJsonTree("help_list") is not { Count: > 0 })
            UIMgr.instance.ShowMessage("goddess_helpAllmembers");
        else
            UIMgr.instance.ShowUI(Name, JsonTree.Create("reset_time", reset_time));
    });

    public override void OnStart()
    {
        RefreshOn("group.help_list");
        PlayerEvents.SetEventListener("update_union_mail_num", this, OnNews);
        // An actor without this component is passed over; news then comes only through the mail
        // count event.
        GlobalManager.main_actor.GetComponent<ZemMsgDispatch>()?.RegisterHandler(ZemMsgNo.ACK_SYS_NOTICE_HELP, this, OnNews);
        xButton("HelpAllBtn").SetListener(_ => Alliance.ReqHelpAll(WhileOpen(OnHelped), false));
        xWidget<Switch>("cb_help_fast").SetListener(static isOn => IsFast = isOn);
        xButton("StatueBtn").SetListener(static _ => UIStrongestUnionGoddessHelpRule.Show());
        xButton("DetailBtn2").SetListener(static _ => UIRule.Show((int)UIRule.RULE_TYPE.UNION_HELP, "", "word_ruleDescription"));
        xSubObject("DetailBtn").SetTip(static () => UITip.ShowTextTip(Localization.Get("open_shortcut_mode")));
    }

    public override void OnShow(XEvent e)
    {
        xWidget<Switch>("cb_help_fast").IsOn = IsFast;
        // At the reset the coins on show belong to the past period, so the alliance's window is
        // told and this one closes instead of counting on.
        xWidget<XCountdown>("Reset").StartCountdown(Math.Max(0, e.ps.GetInt("reset_time") - Now), () =>
        {
            UIMgr.instance.OnEvent(UIStrongestUnion.Name, "UpdataMessageInfo", new JsonTree());
            CloseUI();
        });
        Refresh();
    }

    /// <summary>Asks for the list again. Others call this by its name.</summary>
    public void Request() => Alliance.GetUnionHelpInfo(null);

    /// <summary>Others were faster.</summary>
    protected internal override void OnRefused() => Request();

    protected override void Refresh()
    {
        var (today, most) = (Player.GetInt("group.group_gold_cur"), Player.GetInt("group.group_gold_max", AllianceRules.MostCoins));
        // The cast keeps the fraction, so 150 of 600 gives 0.25 and not 0. A maximum of 0 leaves
        // the bar empty instead of dividing by it.
        xWidget<Slider>("Coins").Value = most > 0 ? (float)today / most : 0;
        xLabel("Coins/Label").SetText(XUtil.OutOf(today, most));

        var own = Player.GetString("lord.uidk");
        // Pleas of all members are merged and sorted by their start, oldest first. Those with
        // enough help, such as 5 of 5, or past their end are dropped, as the stored list may still
        // hold them.
        var pleas = (from member in Player.GetTree("group.help_list")
                     from plea in Player.GetSubJsonTreeList("group.help_list." + member.Key)
                     where plea.GetInt("current") < plea.GetInt("max") && plea.GetInt("end_time") > Now
                     orderby plea.GetInt("start_time")
                     select (Uid: member.Key, Plea: plea)).ToList();
        xWidget<XList>("list").Fill(pleas, (row, one) => ShowPlea(row, one.Uid, one.Plea, one.Uid == own));
        // The player's own pleas are listed but can't be helped by himself, so a list of only
        // those hides this button.
        xSubObject("HelpAllBtn").SetActive(pleas.Exists(one => one.Uid != own));
        xSubObject("buttons").LayRow(gap: 14);
    }

    /// <summary>Somebody needs help, or has helped.</summary>
    void OnNews(XEvent e)
    {
        // The event and the system notice both come here and share one key for the next frame. A
        // closed window asks for nothing.
        if (IsActive())
            NextFrameOnce(nameof(Request), _ => ZemBridge.Quietly(Request));
    }

    void ShowPlea(GameObject row, string uid, JsonTree plea, bool isOwn)
    {
        row.GetWidget<XLordHeadIcon>("head").SetHead2(
            plea.GetString("head"), uid, plea.GetInt("p_head"), plea.GetString("headBox"), plea.GetString("lordShow"));
        row.GetWidget<Label>("name").SetText(Markup.Escape(plea.GetString("name")));
        row.GetWidget<Label>("desc").SetText(Describe(plea));
        row.GetWidget<Slider>("bar").Value = (float)plea.GetInt("current") / plea.GetInt("max");
        row.GetWidget<Label>("bar/Label").SetText($"{plea.GetInt("current")}/{plea.GetInt("max")}");
        var button = row.GetElement("btn");
        button.SetActive(!isOwn);
        // The request names the work by a key that depends on the type: soldier_id for a soldier
        // upgrade, and build_idu, filled from the plea's idu, for the others.
        var (key, work) = plea.GetInt("type") == SoldierUpgrade ? ("soldier_id", plea["soldier_id"]) : ("build_idu", plea["idu"]);
        button.SetListener(_ => Alliance.helpOne(
            JsonTree.Create("fid", uid, "type", plea["type"], key, work), WhileOpen(OnHelped)));
    }

    /// <summary>
    /// Serves one help and help for all alike: shows the coins from the reply, then asks for the
    /// list so that finished pleas vanish.
    /// </summary>
    void OnHelped(JsonTree reply)
    {
        ZemUnionController.FlowUnionGoldItem(reply);
        Request();
    }

    /// <summary>
    /// The order of the first two arms matters: buildings up to LastLevel show the plain level, and
    /// the second arm catches those above, which are worded in steps. An unknown type gives an
    /// empty text.
    /// </summary>
    static string Describe(JsonTree plea)
    {
        var level = plea.GetInt("lv");
        return plea.GetInt("type") switch
        {
            1 when level <= LevelRules.LastLevel => Localization.Get("help_clan_1", Building(), level),
            1 => Localization.Get("Maincity_362", Building(), BuildingStars.Steps(level)),
            2 => Localization.Get("help_clan_2", Localization.Get("technology_name_" + plea.GetString("tech_id")), plea.GetInt("tech_lv")),
            SoldierUpgrade => $"{Localization.Get("word_upgrade")} {Localization.Get("arms_name_" + plea.GetString("soldier_id"))} "
                + BuildingStars.Level(plea.GetInt("soldier_lv")),
            4 => Localization.Get("word_help_soldier"),
            _ => "",
        };

        string Building() => Localization.Get("build_name_" + plea.GetString("build_id"));
    }
}
