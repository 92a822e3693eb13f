using Crownmere.Engine.Figures;
using Raylib_cs;

namespace Crownmere.App;

/// <summary>A mesh with its skin on the graphics card.</summary>
/// <param name="Mesh">Its triangles.</param>
/// <param name="Skin">What is painted on them.</param>
/// <param name="Reach">See <see cref="FigureMesh.FindReach"/>; nobody asks for that of a scenery.</param>
sealed record Model(MeshBuffer Mesh, Texture2D Skin, (Bone, Vector3, Vector3)[] Reach) : IDisposable
{
    /// <summary>Models of figure rows in any detail, and of whole sceneries.</summary>
    public static Workshop<(object Thing, float Detail), Parts, Model> Workshop() =>
        new(Make, Load, model => model.Dispose());

    public void Dispose()
    {
        Mesh.Dispose();
        Raylib.UnloadTexture(Skin);
    }

    static Parts Make((object Thing, float Detail) key)
    {
        if (key.Thing is Scenery scenery) return new(scenery.MakeMesh(), SkinSheet.Paint(scenery.Row), []);
        var row = (FigureRow)key.Thing;
        var mesh = FigureMesh.Of(row, key.Detail);
        return new(mesh, SkinSheet.Paint(row), mesh.FindReach());
    }

    static Model Load(Parts made)
    {
        using var skin = made.Skin;
        return new(new(made.Mesh), Textures.Load(skin), made.Reach);
    }

    /// <summary>What a worker makes of it, for the graphics card.</summary>
    public sealed record Parts(FigureMesh Mesh, SKBitmap Skin, (Bone, Vector3, Vector3)[] Reach);
}
