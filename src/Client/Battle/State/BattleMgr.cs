/*
 * Drives the running battle by collecting its parts anew each tick and taking them through four
 * phases, each finished for the whole list before the next begins. BattleMainUpdate needs a
 * current battle state, from which List gets the formations and units. The two static switches
 * tell other code to leave out pictures or cheering. Apart from the tick, the class starts
 * campaign levels and finds the strongest unit of a side for its portrait and name.
 */
namespace Crownmere;

/// <summary>Steps everything that takes part in a battle, once a tick and always in the same order.</summary>
public sealed class BattleMgr : Manager<BattleMgr>
{
    public enum enPkType
    {
        /// <summary>A level of the campaign.</summary>
        Mainline = 4,
        Arena = 15,
        AdvancedArena = 16,
    }

    /// <summary>
    /// Filled by List at the start of a tick and kept until the next one or until Clear.
    /// </summary>
    readonly List<XBattleSmartBehaviour> m_battleSmartBehaviours = [];

    /// <summary>The battle is fought without pictures.</summary>
    public static bool isNoGraphics { get; private set; }

    /// <summary>The winners don't celebrate.</summary>
    public static bool isNoWinnerAni { get; private set; }

    public BattleUserInputMgr battleUserInputMgr { get; } = new();

    /// <summary>
    /// The value is static and Clear doesn't reset it, so it holds for later battles until it is
    /// set again. BattleState reads it to skip the boss's entrance and to force automatic skills.
    /// </summary>
    public void SetIsNoGraphics(bool isNoGraphics) => BattleMgr.isNoGraphics = isNoGraphics;

    public void SetNoWinnerAni(bool isNoWinnerAni) => BattleMgr.isNoWinnerAni = isNoWinnerAni;

    public void BattleMainUpdate(int frameNum)
    {
        // Taken once per tick: a unit or effect that appears during the phases is first stepped in
        // the next tick.
        List();
        Each(static part => part.ManualUpdate());
        // Paths move after all updates and before coroutines and late updates, which therefore see
        // the new positions.
        PathMotion.StepAll();
        Each(static part => part.ManualStartCoroutine());
        Each(static part => part.ManualLateUpdate());
        Each(static part => part.ManualCallOnTheFrameEnd());
    }

    /// <summary>
    /// Called when BattleState clears the field, so that the list doesn't hold on to units of a
    /// finished battle.
    /// </summary>
    public void Clear() => m_battleSmartBehaviours.Clear();

    /// <summary>Starts a level of the campaign when the server has allowed it.</summary>
    public void MainlineBattle(JsonTree aPlayerData, JsonTree team, int pkType, string levelID, JsonTree levelCfg, JsonTree guardHeroEffect,
        BattleDisplayType displayMode, XEventHandler onOver, bool is_auto_battle) =>
        MainlineBattleMgr.instance.StartBattle(JsonTree.Create("a_player_data", aPlayerData, "team", team, "pk_type", pkType,
            "level_id", levelID, "level_cfg", levelCfg, "guard_hero_effect", guardHeroEffect, "on_over", onOver,
            "displayMode", displayMode, "is_auto_battle", is_auto_battle));

    /// <summary>The picture of a side's leader.</summary>
    public string GetPlayerHead(GameObject player)
    {
        // Only a side of monsters carries this entry; its picture is the icon of its strongest
        // unit, or empty when there is none.
        if (player.GetPropController().GetSubJsonTree(BattleConst.MonsterFactor) is not null)
            return Leader(player)?.GetString("icon") ?? "";
        // The player's own side is known by its uid and shows his current avatar; others use the
        // "head" stored in the battle data.
        return GlobalManager.main_actor?.GetMainActorController() is { } lord && lord.uid == player.GetPropController().GetString("uid")
            ? lord.lordAvatar : MainActorController.GetHeadSpriteName(player.GetPropController().GetString("head"));
    }

    /// <summary>The name of the strongest monster.</summary>
    public string GetMainlineBPlayerHead(GameObject player) => Leader(player)?.GetString("name") ?? "";

    /// <summary>
    /// Units that fail IsAlive are dropped first, unlike in Leader; the result is null when none is
    /// left.
    /// </summary>
    public JsonTree? GetBestPowerMonster(List<GameObject> objects) =>
        Strongest(objects.FindAll(static unit => unit.IsAlive()).ConvertAll(static unit => unit.GetPropController().__GetJsonTree()));

    /// <summary>The strongest of all who began the battle, whoever is left of them.</summary>
    static JsonTree? Leader(GameObject side) => Strongest(side.GetFormationController().GetHerosData());

    static JsonTree? Strongest(List<JsonTree> units)
    {
        // Starting at 0 with a strict comparison means that a unit without power is never chosen
        // and that the first of equals wins: of 300, 500 and 500 it is the second unit.
        var (best, most) = ((JsonTree?)null, 0);
        foreach (var unit in units)
        {
            var power = HeroController.GetHeroSword(unit);
            if (power > most)
                (best, most) = (unit, power);
        }
        return best;
    }

    /// <summary>
    /// The order decides who acts first within a phase: events and the freeze, then the formations,
    /// side A's units, side B's, effects, and attacks last.
    /// </summary>
    void List()
    {
        var battle = GlobalManager.currentBattleState!;
        m_battleSmartBehaviours.Clear();
        m_battleSmartBehaviours.Add(GlobalManager.battleEventService);
        m_battleSmartBehaviours.Add(CombatFreezeManager.instance);
        m_battleSmartBehaviours.Add(battle.aPlayerFormation);
        if (battle.bPlayerFormation is not null)
            m_battleSmartBehaviours.Add(battle.bPlayerFormation);
        ListUnits(battle.aPlayerFormation);
        ListUnits(battle.bPlayerFormation);
        m_battleSmartBehaviours.AddRange(FxBuilder.instance.GetAllFxEffects());
        m_battleSmartBehaviours.Add(AttackMgr.instance);
    }

    void ListUnits(FormationController? side)
    {
        // A battle may have no side B.
        if (side is null)
            return;
        // A unit brings its components in its own tick order, from XObjectController if it has
        // one, otherwise from XViewObjectController; with neither it adds nothing.
        foreach (var unit in side.m_heros)
            if (unit.IsAlive())
                m_battleSmartBehaviours.AddRange(unit.GetComponent<XObjectController>()?.InTickOrder
                    ?? unit.GetComponent<XViewObjectController>()?.InTickOrder ?? []);
    }

    /// <summary>A component may switch off or destroy others, also those that have still to come.</summary>
    void Each(Action<XBattleSmartBehaviour> step)
    {
        // Count and IsActive are read afresh at each turn. If a step leads to Clear, the loop just
        // ends, where a foreach would throw because the list has changed.
        for (var i = 0; i < m_battleSmartBehaviours.Count; i++)
            if (m_battleSmartBehaviours[i].IsActive)
                step(m_battleSmartBehaviours[i]);
    }
}
