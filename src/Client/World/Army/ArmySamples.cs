namespace Crownmere;

/// <summary>The screens of armies before they leave.</summary>
sealed class ArmySamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["SelectArmyToMarchUI"] = static () =>
            UISelectArmyToMarch.ShowCollection(JsonTree.Create("k", Lord.k, "x", Lord.x + 4, "y", Lord.y + 4), 20000, "W"),
    };
}
