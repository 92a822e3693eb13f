using Crownmere.Engine.Figures;
using Raylib_cs;

namespace Crownmere.App;

/// <summary>A mesh with its skin on the graphics card.</summary>
/// <param name="Mesh">Its triangles.</param>
/// <param name="Skin">What is painted on them.</param>
/// <param name="Reach">See <see cref="FigureMesh.Reach"/>.</param>
sealed record Model(MeshBuffer Mesh, Texture2D Skin, IReadOnlyList<(Bone, Vector3, Vector3)> Reach) : IDisposable
{
    /// <summary>Models of figure rows in any detail, and of whole sceneries.</summary>
    public static Workshop<(object Thing, float Detail), (FigureMesh, SKBitmap), Model> Workshop() =>
        new(Make, Load, model => model.Dispose());

    public void Dispose()
    {
        Mesh.Dispose();
        Raylib.UnloadTexture(Skin);
    }

    static (FigureMesh, SKBitmap) Make((object Thing, float Detail) key) => key.Thing is Scenery scenery
        ? (scenery.MakeMesh(), SkinSheet.Paint(scenery.Row))
        : (FigureMesh.Of((FigureRow)key.Thing, key.Detail), SkinSheet.Paint((FigureRow)key.Thing));

    static Model Load((FigureMesh Mesh, SKBitmap Skin) made)
    {
        using var skin = made.Skin;
        return new(new(made.Mesh), Textures.Load(skin), made.Mesh.Reach);
    }
}
