namespace Crownmere;

/// <summary>Something that holds for its unit while the effect lasts, such as being invincible.</summary>
/// <remarks>Of two effects that set the same, the first to end ends it; only super armour is counted.</remarks>
/// <param name="prop">The effect's tree.</param>
/// <param name="set">Sets it on the unit or takes it away. Without one the effect is a mere mark, which others look for.</param>
public sealed class FlagEffect(JsonTree prop, Action<GameObject, bool>? set = null) : XObjectEffect(prop)
{
    protected override void OnStart()
    {
        base.OnStart();
        set?.Invoke(master, true);
    }

    protected override void OnStop()
    {
        if (master.IsAlive())
            set?.Invoke(master, false);
        base.OnStop();
    }
}
