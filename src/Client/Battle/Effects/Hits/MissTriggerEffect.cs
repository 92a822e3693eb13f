namespace Crownmere;

/// <summary>Puts effects on its unit whenever a hit misses it.</summary>
public sealed class MissTriggerEffect(JsonTree prop) : XObjectEffect(prop)
{
    protected override void OnStart() => Listen(master, "dmg_miss", Trigger);

    void Trigger(XEvent e) => AddEffects(master);
}
