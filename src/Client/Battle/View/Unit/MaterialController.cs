namespace Crownmere;

/// <summary>Gives a unit another surface for a while, such as stone or ice.</summary>
public sealed class MaterialController : XBattleSmartBehaviour
{
    /// <summary>The surface before the last change; none is the figure's own.</summary>
    Material? m_oldMaterial;

    List<FigureModel> Figures => gameObject.GetComponentsInChildren<FigureModel>();

    /// <param name="add_material">1 lays the new material over the old one; otherwise it takes its place.</param>
    public void SetMaterial(string materialPath, int add_material)
    {
        var figures = Figures;
        m_oldMaterial = figures.FirstOrDefault()?.Surface;
        if (ResourceManager.LoadMaterial(materialPath) is not { } material)
            return;
        if (add_material == 1)
            figures.ForEach(figure => figure.Layers.Add(material));
        else if (figures.Count > 0)
            figures[0].Surface = material;
    }

    public void RestoreMaterial(int add_material)
    {
        var figures = Figures;
        if (add_material == 1)
            figures.ForEach(static figure => figure.RemoveLayer());
        else if (figures.Count > 0)
            figures[0].Surface = m_oldMaterial;
    }
}
