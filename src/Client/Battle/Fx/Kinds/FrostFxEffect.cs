/*
 * Lays an ice material over the figures of the unit given as "src_object" and parents itself to
 * that unit. Dispose takes the layer off again.
 */
namespace Crownmere;

/// <summary>Covers a unit with ice.</summary>
public sealed class FrostFxEffect : FxEffect
{
    const string Ice = "material/Frost 0.6";

    GameObject? m_hero;
    Material? m_ice;

    public override void Init(JsonTree ps)
    {
        base.Init(ps);
        if (HasGraphics && ps.GetGameObject("src_object") is { } hero)
        {
            (m_hero, m_ice) = (hero, ResourceManager.LoadMaterial(Ice));
            foreach (var figure in hero.GetComponentsInChildren<FigureModel>())
                figure.Layers.Add(m_ice!);
            GameObjectEx.SetParent(gameObject, hero);
            ShowVisual();
        }
        LaterInit(ps);
    }

    public override void Dispose()
    {
        // With no unit, or one destroyed before the effect, the list is empty and only the fields
        // are cleared.
        foreach (var figure in m_hero.Alive()?.GetComponentsInChildren<FigureModel>() ?? [])
            figure.Layers.Remove(m_ice!);
        (m_hero, m_ice) = (null, null);
        base.Dispose();
    }
}
