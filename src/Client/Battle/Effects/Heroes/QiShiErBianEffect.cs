/*
 * Listens for dodges of its unit; Summon checks limit, cooldown and chance before it places a
 * double, and OnDie lowers the count that Summon checks.
 */
namespace Crownmere;

/// <summary>Gives its unit the chance of a double of itself whenever it dodges a hit.</summary>
public sealed class QiShiErBianEffect(JsonTree prop) : XObjectEffect(prop)
{
    float m_nextSummonTime;
    int m_summonCount;

    protected override void OnStart() => Listen(master, "dmg_miss", Summon);

    void Summon(XEvent e)
    {
        // With a LevelValue of 0.3 a roll of 0.5 fails and 0.2 passes. The roll comes after limit
        // and cooldown, so a dodge refused by those draws nothing from combatRandom.
        if (m_summonCount >= skillProp.GetInt("summon_count", 1) || GetTime() < m_nextSummonTime
            || LevelValue < GlobalManager.combatRandom.value || master.IsNullOrDead())
            return;
        m_summonCount++;
        m_nextSummonTime = GetTime() + skillProp.GetFloat("cd");
        if (prop.GetString("start_fx_id") is { Length: > 0 } fx)
            master.GetAvatarController().AddFX(master, fx);
        var grid = GridManager.instance;
        var place = grid.GetGridCenter(grid.FindEmptyGridNearby(master));
        if (AttackController.CreateSummonMonster(master, skillProp, place, skillProp.GetString("summon_monster_id")) is not { } unit)
            return;
        GlobalManager.GetCurrentFormationController(master)?.AddHero(unit);
        unit.GetEventController().SetEventListener("die", unit.GetPropController(), OnDie);
    }

    void OnDie(XEvent e)
    {
        // Makes room for another double under "summon_count"; the cooldown runs on regardless.
        m_summonCount--;
        GlobalManager.currentBattleState?.OnDie(e);
    }
}
