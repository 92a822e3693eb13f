namespace Crownmere;

/// <summary>Gives a unit another surface for a while, such as stone or ice.</summary>
public sealed class MaterialController : XBattleSmartBehaviour
{
    /// <param name="add_material">1 lays the new material over the old one; otherwise it takes its place.</param>
    public void SetMaterial(string materialPath, int add_material) => throw new NotImplementedException();

    public void RestoreMaterial(int add_material) => throw new NotImplementedException();
}
