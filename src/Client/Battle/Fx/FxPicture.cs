namespace Crownmere;

/// <summary>
/// What shows of an effect: a recipe, a colour and a size, drawn where its object is. The picture of a battle asks for all of them with
/// <see cref="ListAll"/>.
/// </summary>
public sealed class FxPicture : Component
{
    /// <summary>Drawn above the rest of the scene, while an active skill darkens it.</summary>
    public bool Overlay { get; set; }

    /// <summary>Adds everything that shows at this moment.</summary>
    public static void ListAll(List<Engine.Figures.SceneEffect> into) => throw new NotImplementedException();
}
