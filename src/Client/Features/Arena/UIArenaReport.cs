namespace Crownmere;

/// <summary>The last fights of an arena: the player's own, those for the best places, and the newest.</summary>
public sealed class UIArenaReport : XUI
{
    const int Won = 1, Lost = 2, Climbed = 2;

    static readonly Dictionary<string, (string List, Func<JsonTree, string> Tell)> s_tabs = new()
    {
        ["1"] = ("arenaLog", getMyLogDec), ["2"] = ("top3_log", getTop3Desc), ["3"] = ("new10_log", getNewestDesc),
    };

    JsonTree m_data = JsonTree.Empty;

    public UIArenaReport() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(int anera_type) => UIMgr.instance.ShowUI("ArenaReportUI", JsonTree.Create("anera_type", anera_type));

    public override void OnStart()
    {
        base.OnStart();
        xWidget<UIToggleEx>("Toggle").SetListener(ShowTab);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_data = e.ps.GetSubJsonTree("logs") ?? JsonTree.Empty;
        xWidget<UIToggleEx>("Toggle").SetTab("1", true);
        if (m_data.IsEmpty())
            ArenaController.ReqPKLog(WhileOpen(logs =>
            {
                m_data = logs;
                ShowTab();
            }), e.ps.GetInt("anera_type"));
    }

    /// <summary>A fight of the player's own.</summary>
    internal static string getMyLogDec(JsonTree log)
    {
        var (isWon, climbs) = (log.GetInt("win"), log.GetInt("rank_change") == Climbed);
        var (attacker, defender) = (NameOf(log, "offensive"), NameOf(log, "defensive"));
        if (log.GetString("offensive.uid") == Lord.uidk)
            return isWon != Won ? Localization.Get("arena_tips13", defender)
                : climbs ? Localization.Get("arena_tips12", defender, log.GetInt("offensive.rank"))
                : Localization.Get("arena_tips19", defender);
        return isWon == Lost ? Localization.Get("arena_tips14", attacker)
            : climbs ? Localization.Get("arena_tips15", attacker, log.GetInt("defensive.rank"))
            : Localization.Get("arena_tips20", attacker);
    }

    internal static string getTop3Desc(JsonTree log) => log.GetInt("win") == Won
        ? Localization.Get("arena_tips23", NameOf(log, "offensive"), NameOf(log, "defensive"), log.GetInt("offensive.rank"))
        : Localization.Get("arena_tips35", NameOf(log, "offensive"), NameOf(log, "defensive"), log.GetInt("defensive.rank"));

    internal static string getNewestDesc(JsonTree log)
    {
        var (attacker, defender) = (NameOf(log, "offensive"), NameOf(log, "defensive"));
        return log.GetInt("win") != Won ? Localization.Get("arena_tips28", defender, attacker) : log.GetInt("rank_change") switch
        {
            1 => Localization.Get("arena_tips26", attacker, defender),
            Climbed => Localization.Get("arena_tips27", attacker, defender, log.GetInt("offensive.rank")),
            _ => "",
        };
    }

    static string NameOf(JsonTree log, string side) => Markup.Escape(RankEntry.NameOf(log.GetSubJsonTree(side) ?? JsonTree.Empty));

    void ShowTab()
    {
        var (logs, tell) = s_tabs[xWidget<UIToggleEx>("Toggle").currentTab!.gameObject.Name];
        xWidget<XList>("list").Fill(m_data.GetSubJsonTreeList(logs), (row, log) =>
        {
            row.GetWidget<Label>("time").SetText(TimeMgr.instance.GetServerDateString(log.GetInt64("time"), "yyyy/MM/dd HH:mm"));
            row.GetWidget<Label>("txt").SetText(tell(log));
            row.GetElement("playback").SetActive(log.GetInt("video_hide") != 1);
            row.GetElement("playback").SetListener(_ => Replay(log.GetString("pk_key")));
        });
        xWidget<ScrollView>("list").ResetPosition();
    }

    static void Replay(string key)
    {
        if (ConfigManager.misc.GetBool("close_arena_report"))
        {
            UIMgr.instance.ShowMessage("word_funnOpen");
            return;
        }
        ArenaController.ReqPlaybackDetail((int)BattleMgr.enPkType.Arena, key, static reply =>
        {
            var fight = reply.GetSubJsonTree("pk_data") ?? new();
            var version = BattleCodeVersionNo.StringToInt(fight.GetString("replay.ver"));
            if (version == 0)
                UIMgr.instance.ShowMessage("msg_notExist_battleReport");
            else if (BattleCodeVersionNo.core_version < version)
                UIMgr.instance.ShowMessage("msg_update_version_01");
            else
                PlaybackMgr.instance.StartPlaybackBatteByPKData(fight, null);
        });
    }
}
