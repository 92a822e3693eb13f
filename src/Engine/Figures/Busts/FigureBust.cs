using System.Runtime.InteropServices;

namespace Crownmere.Engine.Figures;

/// <summary>
/// Paints the head of a figure without a graphics card, with the same light as in battles. So a portrait is a sprite like all others, and
/// players know their heroes again on the field.
/// </summary>
public static class FigureBust
{
    const float Detail = 1.2f, Lens = 22, LineWidth = 0.011f;

    static readonly Vector3 s_dark = new(0.05f, 0.02f, 0.09f);

    /// <summary>The picture has a clear background.</summary>
    /// <param name="reach">How much shows below the face: 1 to the shoulders, 2 to the knees.</param>
    /// <param name="air">How much shows above the head besides: room for horns, hats and spears.</param>
    public static SKBitmap Paint(FigureRow row, int width, int height, float reach = 1, float air = 0)
    {
        var figure = new SceneFigure(row) { Heading = row.Body is Body.Beast or Body.Dragon ? 38 : 22 };
        var canvas = new BustCanvas(width, height);
        Draw(figure, CameraFor(figure, reach, air), canvas);
        var bitmap = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        MemoryMarshal.AsBytes(canvas.Pixels).CopyTo(bitmap.GetPixelSpan());
        return bitmap;
    }

    /// <summary>A portrait of a figure.</summary>
    public static SpriteRecipe Portrait(FigureRow figure, SKColor backdrop) => new(100, 112, margin: 0, (canvas, box) =>
    {
        using var clip = Brush.Cut(box, 7);
        canvas.Inside(clip, () =>
        {
            Portraits.Backdrop(canvas, box, backdrop);
            var high = box.Width * 1.12f;
            // On a tall card more of him shows, so that what is written at its foot keeps clear of his face. He stands on its lower edge.
            var reach = box.Height > high * 1.2f ? 1.25f : 1;
            canvas.DrawLikeness(Likenesses.Find(figure, 240, (int)(269 * reach), reach),
                Brush.Box(box.Left, Math.Max(box.MidY - high / 2, box.Bottom - high * reach), box.Width, high * reach));
        });
    });

    /// <summary>Head and shoulders fill the picture.</summary>
    static SceneCamera CameraFor(SceneFigure figure, float reach, float air)
    {
        // How much shows, and where the middle of the picture lies from the bone: above it and before it.
        var (bone, high, above, before) = figure.Row.Body switch
        {
            Body.Giant => (Bone.Head, 0.78f, 0.08f, 0),
            Body.Beast => (Bone.Head, 1.05f, 0.03f, 0.14f),
            Body.Dragon => (Bone.Head, 1.05f, 0.03f, 0.1f),
            Body.Object => (Bone.Chest, 2.2f, 0.2f, 0),
            _ => (Bone.Head, 0.9f, 0.21f, 0),
        };
        var at = figure.PointOn(bone, new(0, above + (air - (reach - 1) * high) / 2, before));
        var away = (high * reach + air) * figure.Size / 2 / MathF.Tan(Lens * MathF.PI / 360);
        return new(at + new Vector3(0, 0.1f, 1) * away, at, Lens);
    }

    static void Draw(SceneFigure figure, SceneCamera camera, BustCanvas canvas)
    {
        var mesh = FigureMesh.Of(figure.Row, Detail);
        using var sheet = SkinSheet.Paint(figure.Row);
        var paint = new BustPaint(sheet, camera.Position);
        var skin = figure.Skin;
        var world = figure.World;
        var seen = camera.View * camera.Projection((float)canvas.Width / canvas.Height);
        var (bodies, lines) = (new BustCorner[mesh.Vertices.Length], new BustCorner[mesh.Vertices.Length]);
        for (var i = 0; i < bodies.Length; i++)
        {
            var vertex = mesh.Vertices[i];
            var bone = skin[(int)vertex.Bone] * world;
            var place = Vector3.Transform(vertex.At, bone);
            bodies[i] = new(canvas.ToPixel(place, seen), place, Vector3.TransformNormal(vertex.Normal, bone), vertex.Paint,
                new Vector3(vertex.Open, vertex.Shine, vertex.Light) / 255);
            var way = Vector3.Normalize(Vector3.TransformNormal(vertex.Line, bone));
            lines[i] = bodies[i] with { Pixel = canvas.ToPixel(place + way * LineWidth * figure.Size, seen) };
        }
        // The lines are the same shape once more, a little larger, and only its far side.
        canvas.Fill(lines, mesh.Indices, false, corner => paint.Sample(corner.Paint) * 0.22f + s_dark);
        canvas.Fill(bodies, mesh.Indices, true, paint.Shade);
    }
}
