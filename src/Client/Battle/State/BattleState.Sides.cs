using System.Collections;

namespace Crownmere;

/// <remarks>Brings the units of both sides onto the field while the scene loads.</remarks>
public partial class BattleState
{
    /// <summary>Where a scene lets the sides begin.</summary>
    protected const string MP_SPAWN_POINT = "HeroSpawnPoint", OPP_SPAWN_POINT = "OpponentSpawnPoint";

    readonly List<IWaitForLoad> m_loads = [];

    /// <summary>From 0 to 1; each side is half of it.</summary>
    public virtual float GetLoadProgress() => m_loads.Count == 0 ? 0 : m_loads.Average(static side => side.progress);

    /// <summary>Sets up the sides side by side: steps that end when both are there.</summary>
    protected IEnumerator CreateSides(IEnumerator a, IEnumerator b)
    {
        m_loads.Clear();
        return MonoBehaviorExt.WaitMulti([b, a]);
    }

    /// <summary>Creates the units of a side and hands over those that came to be.</summary>
    protected IEnumerator CreateUnits(WaitForCreateXObjects load, List<GameObject> units) => AwaitUnits(load, units);

    protected IEnumerator AwaitUnits(WaitForCreateUnits load, List<GameObject> units)
    {
        m_loads.Add(load);
        ResourceManager.ScheduleWaitForRequest(load);
        while (!load.isLoadOver)
            yield return null;
        foreach (var made in load.GetResults())
        {
            // Whoever leaves while they load takes them along.
            if (made.xo.Alive() is not { } unit)
                continue;
            unit.GetEventController().SetEventListener("die", unit.GetPropController(), OnDie);
            units.Add(unit);
        }
    }
}
