namespace Crownmere;

/// <summary>Something that holds for its unit while the effect lasts, such as being invincible.</summary>
/// <remarks>It holds until the last effect of its type has ended.</remarks>
/// <param name="prop">The effect's tree.</param>
/// <param name="set">Sets it on the unit or takes it away. Without one the effect is a mere mark, which others look for.</param>
/// <param name="isCounted">The unit counts by itself how many effects set it.</param>
public sealed class FlagEffect(JsonTree prop, Action<GameObject, bool>? set = null, bool isCounted = false) : XObjectEffect(prop)
{
    protected override void OnStart() => set?.Invoke(master, true);

    protected override void OnStop()
    {
        if (master.IsAlive())
            set?.Invoke(master, !isCounted && master.GetEffectController().Running(effectType).Any());
    }
}
