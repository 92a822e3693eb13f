namespace Crownmere;

/// <summary>Gives a unit another surface for a while, such as stone or ice.</summary>
public sealed class MaterialController : XBattleSmartBehaviour
{
    /// <summary>The present surfaces, the oldest first: nobody says which of them ends.</summary>
    readonly List<(int Add, Material Material)> m_worn = [];

    /// <param name="materialPath">The material.</param>
    /// <param name="add_material">1 covers a rider and his mount, otherwise only one of them.</param>
    public void SetMaterial(string materialPath, int add_material)
    {
        if (ResourceManager.LoadMaterial(materialPath) is not { } material)
            return;
        m_worn.Add((add_material, material));
        foreach (var figure in gameObject.GetComponentsInChildren<FigureModel>().Take(add_material == 1 ? int.MaxValue : 1))
            figure.Layers.Add(material);
    }

    public void RestoreMaterial(int add_material)
    {
        var ended = m_worn.Find(worn => worn.Add == add_material);
        if (!m_worn.Remove(ended))
            return;
        foreach (var figure in gameObject.GetComponentsInChildren<FigureModel>())
            figure.Layers.Remove(ended.Material);
    }
}
