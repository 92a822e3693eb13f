/*
 * Lists past fights in three tabs and starts their playback. OnShow takes the logs from its data
 * or, if there are none, asks the controller of the arena in m_kind and draws when the reply
 * comes. ShowTab looks up the tab's name in s_tabs to learn which list to read and which of two
 * functions turns a log into text. Replay also serves the detail screen of the advanced arena, so
 * both check versions alike.
 */
namespace Crownmere;

/// <summary>The last fights of an arena: the player's own, those for the best places, and the newest.</summary>
public sealed class UIArenaReport : XUI
{
    /// <summary>Asks for the fights of the advanced arena.</summary>
    public const int Advanced = 3;

    /// <summary>The lists of the tabs, and how each arena tells a fight in them.</summary>
    static readonly Dictionary<string, (string List, Func<JsonTree, string> Tell, Func<JsonTree, string> TellAdvanced)> s_tabs = new()
    {
        ["1"] = ("arenaLog", getMyLogDec, GetAdvancedArenaMyLog), ["2"] = ("top3_log", getTop3Desc, GetAdvancedArenaTop10Desc),
        ["3"] = ("new10_log", getNewestDesc, GetAdvancedArenaNewestDesc),
    };

    JsonTree m_data = JsonTree.Empty;
    /// <summary>
    /// Advanced, or the arena type that the request for the logs carries. ShowTab reads it, so it
    /// is set before a tab is.
    /// </summary>
    int m_kind;

    public UIArenaReport() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(int anera_type) => UIMgr.instance.ShowUI("ArenaReportUI", JsonTree.Create("anera_type", anera_type));

    public override void OnStart() => xWidget<UIToggleEx>("Toggle").SetListener(ShowTab);

    public override void OnShow(XEvent e)
    {
        (m_data, m_kind) = (e.ps.GetTree("logs"), e.ps.GetInt("anera_type"));
        xLabel("Toggle/2/Label").SetTextKey(m_kind == Advanced ? "topTeenReport" : "word_three");
        // Chosen even while the logs are empty, because ShowTab asks for the current tab when the
        // reply arrives.
        xWidget<UIToggleEx>("Toggle").SetTab("1", true);
        if (!m_data.IsEmpty())
            return;
        var show = WhileOpen(logs =>
        {
            m_data = logs;
            ShowTab();
        });
        if (m_kind == Advanced)
            AdvancedArenaController.ReqPKLog(show, 1);
        else
            ArenaController.ReqPKLog(show, m_kind);
    }

    /// <summary>Shows a fight again, unless it is lost or needs a newer game.</summary>
    internal static void Replay(JsonTree fight)
    {
        // 0 counts as no stored fight. Otherwise the fight must not be newer than the game: with
        // core version 12, 13 is refused, while 12 and 11 play.
        var version = BattleCodeVersionNo.StringToInt(fight.GetString("replay.ver"));
        if (version == 0)
            UIMgr.instance.ShowMessage("msg_notExist_battleReport");
        else if (BattleCodeVersionNo.core_version < version)
            UIMgr.instance.ShowMessage("msg_update_version_01");
        else
            PlaybackMgr.instance.StartPlaybackBatteByPKData(fight, null);
    }

    /// <summary>A fight of the player's own.</summary>
    internal static string getMyLogDec(JsonTree log)
    {
        var (isWon, climbs) = (log.GetInt("win"), log.GetInt("rank_change") == ArenaRules.Climbed);
        var (attacker, defender) = (NameOf(log, "offensive"), NameOf(log, "defensive"));
        // win is told from the attacker's side, so the same value reads the other way when the
        // player defended. The rank named is that of the player's side in both cases.
        if (log.GetString("offensive.uid") == Lord.uidk)
            return isWon != ArenaRules.Won ? Localization.Get("arena_tips13", defender)
                : climbs ? Localization.Get("arena_tips12", defender, log.GetInt("offensive.rank"))
                : Localization.Get("arena_tips19", defender);
        return isWon == ArenaRules.Lost ? Localization.Get("arena_tips14", attacker)
            : climbs ? Localization.Get("arena_tips15", attacker, log.GetInt("defensive.rank"))
            : Localization.Get("arena_tips20", attacker);
    }

    internal static string getTop3Desc(JsonTree log) => log.GetInt("win") == ArenaRules.Won
        ? Localization.Get("arena_tips23", NameOf(log, "offensive"), NameOf(log, "defensive"), log.GetInt("offensive.rank"))
        : Localization.Get("arena_tips35", NameOf(log, "offensive"), NameOf(log, "defensive"), log.GetInt("defensive.rank"));

    internal static string getNewestDesc(JsonTree log)
    {
        var (attacker, defender) = (NameOf(log, "offensive"), NameOf(log, "defensive"));
        // A failed attack names the defender first and ignores rank_change. In a won one, 1 gives
        // a text without rank, Climbed one with the attacker's rank, and any other value leaves
        // the text empty.
        return log.GetInt("win") != ArenaRules.Won ? Localization.Get("arena_tips28", defender, attacker) : log.GetInt("rank_change") switch
        {
            1 => Localization.Get("arena_tips26", attacker, defender),
            ArenaRules.Climbed => Localization.Get("arena_tips27", attacker, defender, log.GetInt("offensive.rank")),
            _ => "",
        };
    }

    /// <summary>
    /// The key already tells gain from loss, so the sign is dropped: -12 shows as 12.
    /// </summary>
    internal static string GetAdvancedArenaMyLog(JsonTree log) => Localization.Get(
        log.GetInt("win") == ArenaRules.Won ? "arenaGetPoint" : "arenaLossPoint", NameOf(log, "defensive"),
        Math.Abs(log.GetInt("score_change")));

    internal static string GetAdvancedArenaTop10Desc(JsonTree log) =>
        Localization.Get("arenaGetRank", NameOf(log, "offensive"), log.GetString("rank_change"));

    internal static string GetAdvancedArenaNewestDesc(JsonTree log) => Localization.Get(
        log.GetInt("win") == ArenaRules.Won ? "arenaGetPoint2" : "arenaReportLoss",
        NameOf(log, "offensive"), NameOf(log, "defensive"), Math.Abs(log.GetInt("score_change")));

    /// <summary>
    /// Names are the players' own words, so they are escaped before they enter label text that may
    /// hold markup.
    /// </summary>
    static string NameOf(JsonTree log, string side) => Markup.Escape(RankEntry.NameOf(log.GetTree(side)));

    /// <summary>Whether a fight of the player's own ended well for him. The advanced arena tells only of his attacks.</summary>
    bool IsVictory(JsonTree log) =>
        log.GetInt("win") == ArenaRules.Won == (m_kind == Advanced || log.GetString("offensive.uid") == Lord.uidk);

    void ShowTab()
    {
        var tab = xWidget<UIToggleEx>("Toggle").currentTab!.gameObject.Name;
        var ((logs, tell, tellAdvanced), isOwn) = (s_tabs[tab], tab == "1");
        xWidget<XList>("list").Fill(m_data.GetSubJsonTreeList(logs), (row, log) =>
        {
            // Only the player's own tab judges a fight. In the common arena a lost attack upon him
            // compares false with false and earns the trophy; his own lost attack compares false
            // with true and does not.
            row.GetWidget<Sprite>("result").SetSpriteName(!isOwn
                ? "icon_SwordCross@Steel"
                : IsVictory(log) ? "icon_Trophy@Gold" : "icon_ShieldRemove@Blood");
            row.GetWidget<Label>("time").SetText(TimeMgr.instance.GetClientDateString(log.GetInt64("time"), "yyyy/MM/dd HH:mm"));
            row.GetWidget<Label>("txt").SetText((m_kind == Advanced ? tellAdvanced : tell)(log));
            row.GetElement("playback").SetActive(log.GetInt("video_hide") != 1);
            row.GetElement("playback").SetListener(_ => AskReplay(log.GetString("pk_key")));
        });
    }

    /// <summary>
    /// The advanced arena opens the detail screen, where each round has its own button; the other
    /// arenas play at once. A missing pk_data becomes an empty tree, so Replay gets no null.
    /// </summary>
    void AskReplay(string key)
    {
        if (ConfigManager.misc.GetBool("close_arena_report"))
            UIMgr.instance.ShowMessage("word_funnOpen");
        else if (m_kind == Advanced)
            ArenaController.ReqPlaybackDetail((int)BattleMgr.enPkType.AdvancedArena, key, UIAdvancedArenaReplayDetail.ShowUI);
        else
            ArenaController.ReqPlaybackDetail((int)BattleMgr.enPkType.Arena, key,
                static reply => Replay(reply.GetSubJsonTree("pk_data") ?? []));
    }
}
