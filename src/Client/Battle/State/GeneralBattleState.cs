/*
 * Runs a battle from scene load to cheers for two sides given as data. Start hands the context's
 * scene to the loader with this state as callback, and StartLoad builds both sides: each loads its
 * units, settles how they behave and lines them up at its spawn point. The base class then ticks
 * the fight and calls OnBattleOver when it is decided. That packs the result, passes it on and
 * starts ShowEnd, which gives the winners of an unseen battle their models before they cheer.
 */
using System.Collections;

namespace Crownmere;

/// <summary>A battle between two sides that are described by data: an arena fight, a level, a test or one on record.</summary>
public sealed class GeneralBattleState(string name, XSmartBehaviour owner) : BattleState(name, owner)
{
    public override void Start(JsonTree cfg)
    {
        base.Start(cfg);
        if (context is not null)
            LoadingMgr.instance.LoadScene(context.sceneName, this, OnSceneReady);
    }

    /// <summary>
    /// Neither side begins to load at this call, since iterator bodies wait for their first step.
    /// So CreateSides has emptied the list of loads before the sides add theirs, and no earlier
    /// load counts in the progress.
    /// </summary>
    public override IEnumerator StartLoad(string name, JsonTree ps) => CreateSides(InitAPlayer(), InitBPlayer());

    public override void LateStart()
    {
        CheckHideJieMiTrap();
        base.LateStart();
    }

    public override void OnDie(XEvent e) => CheckWipedOut();

    public override void OnBattleOver(GameObject winner, GameObject loser)
    {
        base.OnBattleOver(winner, loser);
        // The result is told from side A's view: if side B wins, the replay holds 2 and the result
        // says "fail".
        var isWon = winner == m_aPlayer;
        var stat = CombatStatMgr.instance.GetCombatStat();
        var recorder = GlobalManager.playbackRecorder;
        var replay = recorder.GetPlaybackBattleData();
        replay.SetInt("winner", isWon ? 1 : 2);
        replay.SetInt(CampaignRules.Fallen, aPlayerFormation.GetMainHeroDeadCount());
        replay.SetSubJsonTree("combatStat", stat);
        var result = JsonTree.Create("winner", winner, "result", isWon ? "success" : "fail", "use_time", useBattleTime, "replay", replay,
            "playback_seq", recorder.GetSeqList(), "seed_count", GlobalManager.combatRandom.debugCount);
        // The end is shown also when the battle was not.
        var wasUnseen = BattleMgr.isNoGraphics;
        // The flag must be read before this call clears it, or ShowEnd would take an unseen battle
        // for a seen one and load no models.
        BattleMgr.instance.SetIsNoGraphics(false);
        BeginCheers();
        // A reported battle passes its result on at once, before ShowEnd starts; otherwise the
        // same call is handed to AfterCheers.
        if (context!.isReported)
            m_onOverCb?.OnCall("battle_over", result);
        else
            AfterCheers(context, new(() => m_onOverCb?.OnCall("battle_over", result)));
        m_owner.StartRoutine(ShowEnd(wasUnseen, winner, loser));
    }

    /// <summary>Some fields have a portal to a riddle, which is closed while there is a fight.</summary>
    static void CheckHideJieMiTrap()
    {
        if (World.Find("/JieMiPortal") is not { } portal)
            return;
        // Parts that a portal lacks are passed over.
        foreach (var part in (string[])["portal", "upyanwu2", "JieMiBlackHole/loutidonghua"])
            portal.Find(part)?.SetActive(false);
        World.Find("/JieMiCameraRefPos/CameraRefPos/Camera")?.SetActive(false);
    }

    IEnumerator InitAPlayer()
    {
        // Checked before anything loads: without this point the steps end here, and side A gets
        // neither units nor a formation.
        if (World.Find(MP_SPAWN_POINT) is not { } spawn)
        {
            GlobalManager.LogError("arena fail to find hero spawn point ");
            yield break;
        }
        battleTempData.SetSubJsonTree("heros_exp", []);
        // A hero with an "n_cp" of its own is taken as it is, the others go through GetHeroProp.
        // The query runs only once, when the list for CreateUnits is built.
        var heroes = Records(m_aPlayer).Select(static hero => hero.HaveOwnValue("n_cp") ? hero : HeroController.GetHeroProp(hero));
        var units = new List<GameObject>();
        // Stepped by hand, one move at a time, because the list is filled only after the load is
        // over. Settle and InitFormation must wait for that.
        for (var steps = CreateUnits(new(m_aPlayer, [.. heroes]), units); steps.MoveNext();)
            yield return null;
        // In a level, the player himself may use the skills of his heroes.
        Settle(units, name != GlobalManager.SN_MAINLINE);
        aPlayerFormation.InitFormation(false, spawn, units);
    }

    IEnumerator InitBPlayer()
    {
        var records = Records(m_bPlayer);
        // The monster factor tells which kind of data side B holds. Heroes are replaced by what
        // GetHeroProp returns, while monsters are completed in place, so the list stays the same.
        if (m_bPlayer.GetPropController().GetSubJsonTree(BattleConst.MonsterFactor) is null)
            records = records.ConvertAll(HeroController.GetHeroProp);
        else
            records.ForEach(ObjectBuilder.CalMonsterProp);
        var units = new List<GameObject>();
        for (var steps = CreateUnits(new(m_bPlayer, records), units); steps.MoveNext();)
            yield return null;
        Settle(units, true);
        if (World.Find(OPP_SPAWN_POINT) is { } spawn)
            bPlayerFormation!.InitFormation(false, spawn, units);
        else
            GlobalManager.LogError("arena fail to find opponent spawn point");
    }

    /// <summary>
    /// A side without heroes gives an empty list, and null entries are dropped.
    /// </summary>
    static List<JsonTree> Records(GameObject side) =>
        side.GetPropController().GetSubJsonTree(BattleConst.Heros)?.ValuesList<JsonTree>().OfType<JsonTree>().ToList() ?? [];

    /// <summary>
    /// When isAuto is false, the skill setting is left as it stands, not switched off.
    /// </summary>
    static void Settle(List<GameObject> units, bool isAuto)
    {
        foreach (var unit in units)
        {
            unit.GetBehaviorController().SetNoAutoRestoreHp(true);
            if (isAuto)
                unit.GetBehaviorController().SetAutoUseActiveSkill(true);
        }
    }

    IEnumerator ShowEnd(bool wasUnseen, GameObject winner, GameObject loser)
    {
        // The context is kept because Start replaces it; comparing the two after the models have
        // loaded shows whether this battle is still the current one.
        var (battle, winners) = (context, winner.GetComponent<FormationController>()!);
        winners.MakeRoom(isSeen: !wasUnseen);
        // One model after another, as each yield waits for ShowModel to end. Dead, captive and
        // summoned units are left out.
        if (wasUnseen)
            foreach (var unit in winners.ToList())
                if (!unit.IsNullOrDead() && !unit.IsCaptive() && !unit.IsSummonMonster()
                    && unit.GetComponentInChildren<AnimationEvaluate>() is not null)
                    yield return m_owner.StartRoutine(ShowModel(unit));
        // The next battle may have begun while the models were loading.
        if (context != battle || GlobalManager.currentState != this)
            yield break;
        loser.GetComponent<FormationController>()!.GotoState("CombatOver");
        if (BattleMgr.isNoWinnerAni)
            EndCheers();
        else
            winners.PlayWinAnimation(_ => EndCheers());
    }

    /// <summary>Puts a picture where a unit stands that fought without one.</summary>
    IEnumerator ShowModel(GameObject unit)
    {
        var place = GlobalManager.OnGround(unit.Position);
        var load = m_owner.StartCoroutine<GameObject>(
            ObjectBuilder.LoadXObjectResourceAsync(unit.GetPropController().__GetJsonTree(), place, unit.Rotation));
        yield return load.coroutine;
        if (load.Value.Alive() is not { } model)
            yield break;
        // The unit may have gone while its model was loading. Nothing else here would remove the
        // model then.
        if (!unit.IsAlive())
        {
            model.Destroy();
            yield break;
        }
        model.Name = "model_" + unit.Name;
        GameObjectEx.SetParent(model, GlobalManager.sceneRoot, false);
        model.SetForward(GlobalManager.GetCampAttackDirection(unit));
        model.SetScale(unit.GetPropController().GetFloat("scale", 1));
        model.Tag = GlobalManager.TAG_LOGIC_OBJECT;
        model.SetLayerRecursively(GlobalManager.TAG_LOGIC_OBJECT);
        model.CheckAddComponent<EventController>();
        model.CheckAddComponent<PropController>().SetJson(unit.GetPropController().__GetJsonTree());
        model.CheckAddComponent<AnimationController>().Play("Idle");
    }
}
