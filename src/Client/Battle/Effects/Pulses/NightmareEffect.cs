namespace Crownmere;

/// <summary>A curse that ends as soon as its unit is hurt.</summary>
public sealed class NightmareEffect(JsonTree prop) : CurseEffect(prop)
{
    protected override void OnStart() => Listen(master, "damage_modify", WakeUp);

    void WakeUp(XEvent e) => Stop();
}
