/*
 * Lays the material named by "material" over the first figure found under the unit, and remembers
 * both so that Dispose removes that same layer from that same figure.
 */
namespace Crownmere;

/// <summary>Gives a unit another surface as long as it lasts.</summary>
public sealed class MaterialFxEffect : FxEffect
{
    FigureModel? m_figure;
    Material? m_material;

    public override void Init(JsonTree ps)
    {
        base.Init(ps);
        if (!HasGraphics)
            return;
        var unit = ps.GetGameObject("src_object");
        if (unit is null || ps.GetString("material") is not { Length: > 0 } name)
            OnPlayOver();
        else if (ResourceManager.LoadMaterial(name) is { } material && unit.GetComponentInChildren<FigureModel>() is { } figure)
        {
            (m_figure, m_material) = (figure, material);
            figure.Layers.Add(material);
        }
    }

    public override void Dispose()
    {
        // Both fields are set together, so a living figure here means there is a material to
        // remove.
        if (m_figure.IsAlive())
            m_figure.Layers.Remove(m_material!);
        (m_figure, m_material) = (null, null);
        base.Dispose();
    }
}
