namespace Crownmere;

/// <summary>
/// Shows battles again. One that is known by what it began with is fought again and ends the same; one that is known by what was seen
/// is only shown.
/// </summary>
public sealed partial class PlaybackMgr
{
    const string ArenaField = "jingjichang", NoRecord = "s_has_not_playback_seq", TooNew = "msg_update_version_01";
    const int Level = (int)BattleMgr.enPkType.Mainline, Arena = (int)BattleMgr.enPkType.Arena;
    const int AdvancedArena = (int)BattleMgr.enPkType.AdvancedArena;

    /// <summary>The sides of the last replay.</summary>
    GameObject? m_aplayer, m_bplayer;

    int m_lastPlaybackType;
    string m_lastLevel = "";
    JsonTree? m_replay;

    public static PlaybackMgr instance { get; } = new();

    /// <summary>The side that won when the battle was fought; 0 when nobody knows.</summary>
    int RecordedWinner => (GlobalManager.isPlayback ? SeenDeeds : m_replay)?.GetInt("winner") ?? 0;

    public void StartPlaybackBatteByPKData(JsonTree replay, CsCallbackFunc? onBattleOver) =>
        StartPlaybackBatteByPKData(GlobalManager.SN_PLAYBACK_GENERAL, replay, onBattleOver);

    /// <summary>Fights a battle of a report again. The sides of a level are made anew from the tables.</summary>
    /// <param name="name">The game's state for it.</param>
    /// <param name="pkData">"pk_type", the package as "replay", and for a level its "index" or "level_id".</param>
    /// <param name="onBattleOver">Told the result; without one the usual screen shows it.</param>
    public void StartPlaybackBatteByPKData(string name, JsonTree pkData, CsCallbackFunc? onBattleOver)
    {
        (m_lastPlaybackType, m_lastLevel) = (pkData.GetInt("pk_type"), LevelOf(pkData));
        if (m_lastPlaybackType == Level && pkData.GetSubJsonTree("replay") is { } package && !SetUpLevel(package, m_lastLevel))
            UIMgr.instance.ShowMessage(TooNew);
        else
            StartPlaybackBattle(name, pkData, onBattleOver);
    }

    public void StartPlaybackBattle(string name, JsonTree pkData, CsCallbackFunc? onBattleOver)
    {
        m_replay = pkData.GetSubJsonTree("replay");
        if (m_replay?.GetSubJsonTree("playerdata.1") is not { } a || m_replay.GetSubJsonTree("playerdata.2") is not { } b)
        {
            UIMgr.instance.ShowMessage(NoRecord);
            return;
        }
        if (!KnowsAll(a) || !KnowsAll(b))
        {
            UIMgr.instance.ShowMessage(TooNew);
            return;
        }
        var formation = m_replay.GetString("a_formation");
        Start(name, a, b, pkData.GetInt("pk_type"), m_replay, new(onBattleOver ?? OnPlaybackOver), m_replay.GetSubJsonTree("user_input"),
            formation == "" ? null : formation.Split(','));
    }

    /// <summary>The level that a report is about, which it names in one of two ways.</summary>
    public static string LevelOf(JsonTree pkData) =>
        pkData.GetString("index") is { Length: > 0 } index ? index : pkData.GetString("level_id");

    public void ClearResource()
    {
        m_aplayer?.Destroy();
        m_bplayer?.Destroy();
    }

    /// <summary>Fights the battle again that has just ended, or else the one of the last replay.</summary>
    public void PlaybackCurrentBattle(int pkType)
    {
        var battle = GlobalManager.currentBattleState;
        if (battle is { name: GlobalManager.SN_MAINLINE, battleState: BATTLE_STATE.END, context.level_id: "" })
        {
            // A developer's battle belongs to no level from which it could be set up again.
            StartPlayback(GlobalManager.SN_PLAYBACK, JsonTree.Create("playback_seq", GlobalManager.playbackRecorder.GetSeqList()));
            return;
        }
        var level = GlobalManager.isPlaybackBattle ? m_lastLevel : MainlineBattleMgr.instance.levelInfo.GetString("level_id");
        if (battle is { battleState: BATTLE_STATE.END, context: not null })
        {
            m_replay = GlobalManager.playbackRecorder.GetPlaybackBattleData();
            m_replay.SetSubJsonTree("combatStat", CombatStatMgr.instance.GetCombatStat());
            m_replay.SetInt("winner", battle.winner == battle.GetAPlayer() ? 1 : 2);
        }
        var report = JsonTree.Create("pk_type", pkType, "replay", m_replay);
        if (pkType is not (Arena or AdvancedArena))
            report.SetString("level_id", level);
        StartPlaybackBatteByPKData(report, null);
    }

    public void PlaybackBattleAgain() => PlaybackCurrentBattle(m_lastPlaybackType);

    /// <summary>Repeats the replay that is on the screen, whichever way it was made.</summary>
    public void ShowAgain()
    {
        if (GlobalManager.isPlayback)
            PlaybackAgain();
        else
            PlaybackBattleAgain();
    }

    /// <summary>Shows the result that the battle had, with its deeds, without waiting for the replay.</summary>
    public void SkipReplay()
    {
        if (!GlobalManager.isBattleStart)
            return;
        GlobalManager.currentBattleState!.Pause();
        var stat = GlobalManager.isPlayback ? SeenDeeds : m_replay?.GetSubJsonTree("combatStat");
        ShowResult(RecordedWinner == 1, JsonTree.Create("combatStat", stat, PlaybackRecorder.Late, m_replay?[PlaybackRecorder.Late]));
    }

    /// <summary>Who fights again is counted again; who is only shown does nothing that could be counted.</summary>
    /// <remarks>An old battle may end otherwise by the rules of today; its record knows who has won.</remarks>
    public void OnPlaybackOver(XEvent ev) => ShowResult(
        RecordedWinner is > 0 and var winner ? winner == 1 : ev.ps.GetString("result") == "success",
        GlobalManager.isPlayback ? JsonTree.Create("combatStat", SeenDeeds) : []);

    void ShowResult(bool isWon, JsonTree data)
    {
        if (isWon)
        {
            if (GlobalManager.isPlaybackBattle)
                data.SetSubJsonTreeList("hero_list", [.. XHeads.Of(m_replay?.GetSubJsonTree("playerdata.1.heros"))]);
            UILevelCombatSuccess.ShowUI(data);
        }
        else if (GlobalManager.isPlaybackBattle && m_lastPlaybackType == AdvancedArena)
            UIArenaPlaybackCombatFail.Show(data);
        else
            UILevelCombatFail.Show(data);
    }

    /// <param name="name">The game's state for it.</param>
    /// <param name="a">Side A's data.</param>
    /// <param name="b">Side B's data.</param>
    /// <param name="pkType">A <see cref="BattleMgr.enPkType"/>.</param>
    /// <param name="battle">Its "scene", "seed" and "t", the seconds that it may last.</param>
    /// <param name="onOver">Told the result.</param>
    /// <param name="userInput">What the player did.</param>
    /// <param name="formation">His saved formation.</param>
    /// <param name="record">What was seen, when that is all that is known.</param>
    void Start(string name, JsonTree a, JsonTree b, int pkType, JsonTree battle, XEventHandler onOver, JsonTree? userInput,
        string[]? formation = null, JsonTree? record = null)
    {
        ClearResource();
        m_aplayer = ObjectBuilder.CreateEmptyActor(ACTOR_LIFE.DONT_DELETE, a);
        m_bplayer = ObjectBuilder.CreateEmptyActor(ACTOR_LIFE.DONT_DELETE, b);
        var scene = battle.GetString("scene");
        var context = BattleContext.CreateBattleContext(m_aplayer, m_bplayer, pkType, scene, battle.GetInt("t"), onOver,
            randomSeed: battle.GetUint("seed"), userInput: userInput, saveFormation: formation,
            // An arena is seen from the side, in a replay too.
            cameraSetting: scene == ArenaField ? ["arena_side", "arena_side"] : null,
            displayMode: BattleMgr.isNoGraphics ? BattleDisplayType.NoGraphicsNoWinnerAni : BattleDisplayType.Normal);
        GlobalManager.StartBattle(name, JsonTree.Create(BattleConst.BattleContextKey, context, "playback_seq", record));
    }

    static bool SetUpLevel(JsonTree package, string level)
    {
        if (ConfigManager.GetConfig("barrier", level) is not { } row || package.GetSubJsonTree("playerdata.1") is not { } player)
            return false;
        var a = BattleHelper.InitMainlineAplayerPkData(player, level, player.GetSubJsonTree(BattleConst.Heros, JsonTree.Empty)!);
        if (BattleHelper.InitLevelPkData(row, a.GetInt("lv")) is not { } b)
            return false;
        package.SetSubJsonTree("playerdata", JsonTree.Create("1", a, "2", b));
        package.SetString("scene", row.GetString("map"));
        return true;
    }

    /// <summary>A report from a newer game may tell of heroes that aren't here yet.</summary>
    static bool KnowsAll(JsonTree side) => side.GetTree(BattleConst.Heros)
        .Select(static hero => (hero.Value as JsonTree)?.GetString("id") ?? "")
        .All(ArenaController.CheckHeroCfgExist);
}
