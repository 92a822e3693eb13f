using System.Collections;

namespace Crownmere;

/// <remarks>
/// Staged battles: a row of the table "newbie_guide_type" tells who fights, and line by line what happens then. Some lines are done at
/// once, others end when what they wait for has come.
/// </remarks>
public sealed partial class GuideManager
{
    public enum STATE { IDLE, IN_GUIDE, CANCEL }

    const string FirstBattle = "newbie_combat_guide", OwnCamp = "1";
    const float Look = 0.2f;

    /// <summary>What the lines can do.</summary>
    static readonly Dictionary<string, Func<JsonTree, IEnumerator?>> s_deeds = new()
    {
        ["Guide"] = RunGuideStep,
        ["UseSkill"] = static line => Now(line, unit => unit.GetCombatController().ForceUseSkill(line.GetString("skill_id"))),
        ["FillHp"] = static line => Now(line, static unit => unit.GetCombatController().FillHp(true)),
        ["SetActiveSkillCanUse"] = static line => Now(line, static unit => unit.GetCombatController().FillRage(true)),
        ["ChangeNcpProp"] = static line =>
            Now(line, unit => unit.GetCombatController().GetNakedCp()?.SetFloat(line.GetString("prop_key"), line.GetFloat("prop_value"))),
        ["SetTeamAutoUseNormalSkill"] = static line =>
        {
            foreach (var unit in Side(line)?.Where(static unit => !unit.IsNullOrDead()) ?? [])
                unit.GetBehaviorController().SetAutoUseAutoSkill(line.GetBool("auto_use_auto_skill"));
            return null;
        },
        ["PlayAnim"] = PlayAnim,
        ["WaitForHerosDie"] = static line => WaitWhile(() =>
            line.GetStringList("wait_for_heros_die").Exists(id => !BattleState.GetHero(id, line.GetString("camp")).IsNullOrDead())),
        ["WaitForTeamDie"] = static line => WaitWhile(() => Side(line)?.IsAllDead() == false),
        ["WaitSeeAWaveOfMonsters"] = WaitSeeAWaveOfMonsters,
        ["WaitForSeeMonster"] = static line => WaitWhile(() => IsFar(line.GetString("hero_id"))),
        ["WaitMoveCamToObject"] = static line => PanTo(Unit(line), View(line)),
        ["PanCameraToObject"] = static line =>
            Now(line, static unit => Camera.GotoState("FollowObject", false, true, JsonTree.Create("target", unit))),
        ["WaitPanCameraToObject"] = static line => PanTo(Unit(line), View(line, "back")),
        ["WaitPanCameraToMubi"] = static line => // sic
            PanTo(Battle?.m_corpseList is { Count: > 0 } fallen ? fallen[fallen.Count / 2] : null, View(line, "back")),
        ["MoveCamToFormation"] = static line =>
        {
            Camera.GotoState("FormationFollow", false, false, JsonTree.Create("not_reset_look_at", true, "to", View(line)));
            return null;
        },
    };

    /// <summary>The line that comes next.</summary>
    int m_next;

    public STATE state { get; private set; }

    /// <summary>The battle that the player fights; the one behind the city doesn't count.</summary>
    public static BattleState? Battle => GlobalManager.currentBattleState is { name: not GlobalManager.SN_CITY } battle ? battle : null;

    static CameraController Camera => GlobalManager.mainCamera.gameObject.GetCameraController();

    /// <summary>The newcomer's fight on his way home.</summary>
    public void StartFirstBattle()
    {
        var row = ConfigManager.GetConfig("newbie_guide_type", FirstBattle)!;
        TestBattle.Start(row.GetString("teams"), (uint)ConfigManager.misc.GetInt("newbie_guide_combat_seed"), BattleDisplayType.Normal,
            ShowFirstResult, GlobalManager.SN_MAINLINE);
        StartGuide(row);
    }

    /// <summary>It ends like all other fights: with a word about who has won. From there the newcomer comes home.</summary>
    static void ShowFirstResult(XEvent e)
    {
        if (e.ps.GetString("result") != "success")
        {
            GlobalManager.currentState?.ReturnToLastUI();
            return;
        }
        var team = new JsonTree();
        foreach (var hero in XHeads.Of(e.ps.GetSubJsonTree("replay.playerdata.1.heros")))
            team[hero.GetString("id")] = hero;
        UIArenaCombatSuccess.ShowUI(JsonTree.Create("team", team));
    }

    public void AskSkipNewbieBattleGuide() => UIMgr.instance.ShowOKCancelMessageBox("s_is_skip_newbie_combat", () =>
    {
        CancelGuide();
        UIMainCity.Show();
    });

    /// <param name="guideTypeCfg">The row whose "lines" are played.</param>
    /// <param name="ps">What the player has come for, for lines that ask.</param>
    /// <param name="on_over">Told at the end, also when the run was stopped.</param>
    public void StartGuide(JsonTree guideTypeCfg, JsonTree? ps = null, Action? on_over = null)
    {
        if (state != STATE.IDLE)
            return;
        m_ps = ps ?? JsonTree.Empty;
        StartRoutine(Stage(guideTypeCfg.GetSubJsonTreeList("lines"), on_over));
    }

    public void CancelGuide() => state = state == STATE.IN_GUIDE ? STATE.CANCEL : state;

    IEnumerator Stage(List<JsonTree> lines, Action? on_over)
    {
        state = STATE.IN_GUIDE;
        for (m_next = 0; m_next < lines.Count && state == STATE.IN_GUIDE;)
        {
            var line = lines[m_next++];
            if (s_everywhere.TryGetValue(line.GetString("do"), out var deed))
            {
                if (deed(line) is { } travelling)
                    yield return StartRoutine(travelling);
                continue;
            }
            // The first of these may come before its battle, and the last after it.
            while (m_next == 1 && state == STATE.IN_GUIDE && !GlobalManager.isBattleStart)
                yield return null;
            if (state == STATE.IN_GUIDE && Battle is not null && s_deeds[line.GetString("do")](line) is { } waiting)
                yield return StartRoutine(waiting);
        }
        state = STATE.IDLE;
        on_over?.Invoke();
    }

    /// <summary>Lets a living unit do something at once.</summary>
    static IEnumerator? Now(JsonTree line, Action<GameObject> act)
    {
        if (Unit(line) is { } unit)
            act(unit);
        return null;
    }

    static FormationController? Side(JsonTree line) =>
        line.GetString("camp") == OwnCamp ? Battle?.aPlayerFormation : Battle?.bPlayerFormation;

    static GameObject? Unit(JsonTree line) =>
        BattleState.GetHero(line.GetString("hero_id"), line.GetString("camp")) is { } unit && !unit.IsNullOrDead() ? unit : null;

    /// <summary>Whatever is waited for, with the battle it is over.</summary>
    static IEnumerator WaitWhile(Func<bool> isSo)
    {
        while (Battle is { battleState: BATTLE_STATE.START } && isSo())
            yield return new WaitSeconds(Look);
    }

    /// <summary>Ends with the step.</summary>
    static IEnumerator RunGuideStep(JsonTree line)
    {
        var isDone = false;
        if (instance.GetGuide(line.GetString("step")) is not { } step)
            yield break;
        step.m_callback = () => isDone = true;
        GuideActionManager.Run(step);
        while (!isDone && Battle is not null)
            yield return null;
    }

    static IEnumerator? PlayAnim(JsonTree line)
    {
        if (Unit(line) is not { } unit)
            return null;
        unit.GetAnimationController().Play(line.GetString("action_id"));
        return Wait(unit.GetAnimationController().GetAnimationLength(line.GetString("action_id")));

        static IEnumerator Wait(float seconds)
        {
            yield return new WaitSeconds(seconds);
        }
    }

    /// <summary>Ends when the camera has arrived.</summary>
    static IEnumerator? PanTo(GameObject? thing, JsonTree? view)
    {
        if (thing is null)
            return null;
        var isThere = false;
        Camera.GotoState("FollowObject", true, false,
            JsonTree.Create("target", thing, "not_reset_look_at", true, "to", view, "on_complete", (CsCallbackFunc)(_ => isThere = true)));
        return WaitWhile(() => !isThere);
    }

    /// <summary>Ends when the player's first unit comes near a wave, halfway from the one before.</summary>
    static IEnumerator? WaitSeeAWaveOfMonsters(JsonTree line)
    {
        var spawn = line.GetString("spawn");
        var wave = line.GetInt("wave");
        var grid = GridManager.instance;
        if (spawn == "" || wave < 1)
            return null;
        var head = Head(wave);
        if (head < 0)
            return null;
        var seen = (head + (wave == 1 ? grid.GetRefPosGZ() : Head(wave - 1)) + 7) / 2 - 4;
        return WaitWhile(() => Battle?.aPlayerFormation.GetFrontHero() is { } front && Row(front) <= seen);

        int Head(int wave) => SpawnMgr.instance.GetWaveDistHeadGridZ(spawn, wave - 1);
    }

    static int Row(GameObject unit)
    {
        GridManager.instance.GetGridXZ(unit, out _, out var row);
        return row;
    }

    static JsonTree? View(JsonTree line, string usual = "side") =>
        ConfigManager.GetConfig("scene_camera", line.GetString("cam_to", usual)!);

    /// <summary>Whether the player's first unit can't see a monster yet.</summary>
    static bool IsFar(string monster) =>
        Battle?.aPlayerFormation.GetFrontHero() is { } front && BattleState.GetHero(monster, "2") is { } seen
            && Math.Abs(Row(front) - Row(seen)) > ConfigManager.misc.GetInt("see_monster_dict"); // sic
}
