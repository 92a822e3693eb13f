/*
 * Registers the pictures of each building kind under names built from the enum value. Add passes
 * the same kind of build action to two routes: Alone fits the measured building to its box, and
 * Framed puts it into a landscape through View behind a panel's rim. Both use Landscape.Measure to
 * learn the size before they place anything.
 */
namespace Crownmere.Engine;

/// <summary>
/// Every building on its own, "building_castle", as a site, "building_castle_site", and in a landscape, "view_castle", or "view_castle_0" to
/// "view_castle_5" for how far it was raised.
/// </summary>
sealed class BuildingRecipes : IRecipes
{
    /// <summary>The shadow of a tall building falls beyond its picture.</summary>
    const float ShadowRoom = 28;

    public void Add(SpriteBook.Writer book)
    {
        foreach (var kind in Enum.GetValues<BuildingKind>())
        {
            var name = kind.ToString().ToLowerInvariant();
            // Alone measures the building as soon as it is called, so it is wrapped in a lambda
            // and that work waits until the book asks for it.
            book.AddLater("building_" + name, () => Alone(kit => kit.Build(kind)));
            book.AddLater($"building_{name}_site", () => Alone(kit =>
            {
                kit.Build(kind);
                kit.Scaffold(kind == BuildingKind.Castle ? 150 : 72, 58);
            }));
            book.Add("view_" + name, Framed(kind, Buildings.UsualLook));
            // Framed takes look as a parameter, so each recipe keeps its own number; a lambda here
            // would share the loop's variable.
            for (var look = 0; look <= Buildings.LastLook; look++) book.Add($"view_{name}_{look}", Framed(kind, look));
        }
    }

    static SpriteRecipe Framed(BuildingKind kind, int look) => new(552, 270, margin: 12, (canvas, box) =>
    {
        var room = Frames.Plate(canvas, box, Skin.Panel with { Cut = 14, RimWidth = 3 });
        using var clip = Brush.Cut(room, 12);
        canvas.Inside(clip, () => View(canvas, room, kit => kit.Build(kind, look: look)));
    });

    static SpriteRecipe Alone(Action<Kit> build)
    {
        var body = Landscape.Measure(build);
        return new(body.Width, body.Height, margin: ShadowRoom, (canvas, box) =>
        {
            var scale = Math.Min(box.Width / body.Width, box.Height / body.Height);
            var scene = new Landscape();
            // Puts the middle and the bottom of the measured body on those of the box. With MidX =
            // 10, scale 2 and a box middle of 100, the origin goes to 80.
            scene.Add(box.MidX - body.MidX * scale, box.Bottom - body.Bottom * scale, scale, build);
            scene.Draw(canvas, 1.1f, scale);
        })
        { ScalesMargin = true };
    }

    /// <summary>The building on its yard between trees, as a window shows it.</summary>
    static void View(SKCanvas canvas, SKRect box, Action<Kit> build)
    {
        var body = Landscape.Measure(build);
        // A body 200 high is enlarged 1.18 times to fill 236 of the 270 units; one 100 high stops
        // at 1.95.
        var size = Math.Min(1.95f, 236 / body.Height);
        var scale = box.Height / 270;
        var (x, y) = (box.MidX, box.Bottom - (14 + Math.Max(body.Bottom, 36) * size) * scale);
        Ground.Meadow(canvas, box, 3);
        using var paving = Ground.Paving(canvas, Palette.Stone.Mix(Palette.Earth, .35f), 56 * scale,
            [[new(x - 40 * scale, y + 24 * scale), new(x - 330 * scale, y + 196 * scale)]], [(x, y + 4 * scale, 262 * scale)]);
        var scene = new Landscape();
        scene.Add(x, y, scale * size, build);
        // The fixed seed gives every view the same trees, alternately left and right and each a
        // little lower than the last.
        var random = new Random(8);
        for (var i = 0; i < 34; i++)
        {
            var (edge, tree) = (random.Next(150) * scale, 1.3f + random.NextSingle() * .7f);
            scene.Add(i % 2 == 0 ? box.Left + edge : box.Right - edge, box.Top + (20 + i * 4.4f) * scale, tree * scale, kit =>
            {
                if (tree > 1.6f) kit.Pine(0, 0);
                else kit.Tree(0, 0, .9f);
            });
        }
        scene.Draw(canvas, 1.4f, scale);
        Ground.Atmosphere(canvas, box);
    }
}
