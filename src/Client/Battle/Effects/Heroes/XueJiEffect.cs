namespace Crownmere;

/// <summary>Whenever someone dies, its unit loses a share of its hp and gets further effects.</summary>
public sealed class XueJiEffect(JsonTree prop) : XObjectEffect(prop)
{
    protected override void OnStart() => Listen(GlobalManager.battleEventService, "die", OnDie);

    void OnDie(XEvent e)
    {
        if (master.IsNullOrDead())
            return;
        DoDirectDamage(master, (int)MathF.Round(prop.GetFloat("percent") * master.GetCombatController().GetHP()), GetDamageType());
        AddEffects(master);
    }
}
