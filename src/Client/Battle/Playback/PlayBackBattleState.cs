/*
 * Plays a battle from the record under "playback_seq" instead of working it out. Start gives the
 * record to the runner and loads the scene, and StartLoad builds the units of both sides at their
 * spawn points. LateStart prepares camera, clock and interface and opens the battle; from then on
 * the runner acts in each rendered frame. OnBattleOver ends it and reports the result to
 * PlaybackMgr.
 */
using System.Collections;

namespace Crownmere;

/// <summary>The game while a recorded battle is shown again. Its units only show; the record says what happens and who wins.</summary>
public sealed class PlayBackBattleState(string name, XSmartBehaviour owner) : BattleState(name, owner)
{
    /// <summary>A replay must not write into the record that it shows.</summary>
    public override bool isNeedRecord => false;

    static PlaybackRunner Runner => GlobalManager.playbackRunner;

    public override void Start(JsonTree cfg)
    {
        base.Start(cfg);
        Runner.Init(cfg.GetSubJsonTree("playback_seq"));
        if (context is not null)
            LoadingMgr.instance.LoadScene(context.sceneName, this, OnSceneReady);
    }

    public override void OnRenderFrameUpdate()
    {
        // LateStart sets both values, so no recorded action is played before the battle has been
        // opened. The runner acts before the base class does its work for the frame.
        if (m_startOK && battleState == BATTLE_STATE.START)
            Runner.DoAction();
        base.OnRenderFrameUpdate();
    }

    public override IEnumerator StartLoad(string name, JsonTree ps) => CreateSides(
        CreateSide(m_aPlayer, MP_SPAWN_POINT, "playback fail to find hero spawn point "),
        CreateSide(m_bPlayer, OPP_SPAWN_POINT, "arena fail to find opponent spawn point"));

    public override void LateStart()
    {
        CombatFreezeManager.instance.Init();
        BatteryMgr.instance.OnBattleStart();
        SetBattleCamera();
        GlobalManager.globalProperties.SetBool("show_grid", true, false);
        GlobalManager.PlayBackGroundMusic(context!.bgmName);
        InitBattleTime();
        BattleMgr.instance.battleUserInputMgr.Init(context.userInput);
        (m_startOK, battleState) = (true, BATTLE_STATE.START);
        GlobalManager.eventService.FireEvent("battle_start");
        UIMgr.instance.ShowUI("PlaybackCombatUI", m_statePs);
    }

    public override void OnBattleOver(GameObject winner, GameObject loser)
    {
        MarkGameOver(winner, loser);
        base.OnBattleOver(winner, loser);
        foreach (var unit in Units)
            unit.GetAvatarController().HiddenCombatBloodBar();
        // The result is told from the side of the a player, whoever is watching.
        var result = winner == m_aPlayer ? "success" : "fail";
        GlobalManager.Log("playback finish:result" + result);
        PlaybackMgr.instance.OnPlaybackOver(XEvent.Create("battle_over", "result", result));
    }

    /// <summary>Nothing to switch: the record knows who used which skill.</summary>
    public override bool SwitchTeamAutoUseActiveSkill() => true;

    public override bool IsPlayBackState() => true;

    IEnumerator CreateSide(GameObject side, string place, string error)
    {
        if (World.Find(place) is not { } spawn)
        {
            // Without its spawn point the side gets neither units nor a formation.
            GlobalManager.LogError(error);
            yield break;
        }
        // A side without recorded heroes gives an empty list, and OfType drops null entries.
        var records = side.GetPropController().GetSubJsonTree(BattleConst.Heros)?.ValuesList<JsonTree>().OfType<JsonTree>().ToList() ?? [];
        var units = new List<GameObject>();
        // The steps are driven by hand: whatever they yield is dropped and one step is taken per
        // yield, while the units that are ready gather in the list.
        for (var steps = AwaitUnits(new WaitForCreateXViewObjects(side, records), units); steps.MoveNext();)
            yield return null;
        // Health that came back by itself would drift away from what the record says.
        foreach (var unit in units)
            unit.GetBehaviorController().SetNoAutoRestoreHp(true);
        // The formation comes last because it needs the finished list of units.
        side.GetComponent<FormationController>()!.InitFormation(false, spawn, units);
    }
}
