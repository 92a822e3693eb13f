namespace Crownmere;

/// <summary>Lets its unit rise again when it dies, so many times, on its own side or on the other.</summary>
public sealed class RebornEffect(JsonTree prop) : XObjectEffect(prop)
{
    int m_rebornCount = prop.GetInt("reborn_count");

    bool CanRise => !master.IsSummonMonster() && !master.IsCaptive();

    private protected override void Appear()
    {
        if (CanRise)
            base.Appear();
    }

    protected override void OnStart()
    {
        if (CanRise)
            Listen(master, "reborn", Raise);
        else
            Stop();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_rebornCount < 1)
            Stop();
    }

    void Raise(XEvent e)
    {
        // The last of a side can't leave it.
        var changesSide = prop.GetInt("reborn_change_camp") == 1;
        if (m_rebornCount < 1 || changesSide && GlobalManager.GetCurrentFormationController(master) is not { Count: >= 2 })
            return;
        m_rebornCount--;
        var death = (DeathInfo)e.ps["death_info"]!;
        (death.isReborn, death.ps) = (true, prop);
    }
}
