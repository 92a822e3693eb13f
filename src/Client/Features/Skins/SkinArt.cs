/*
 * Fills the sprite book with the pictures for skins: castles, what drifts about them, their icons,
 * trees, and boxes that hold them. Add gives each recipe a name, and other pictures and screens
 * find it by that name alone, so names and numbers have to stay in step. The castle methods give
 * Court their colours, their roofs and the height of the main tower, and set plants, crystals or
 * lights around the result. Icons and boxes look up the picture they contain only while they are
 * painted.
 */
using Material.Icons;
using SkiaSharp;

namespace Crownmere;

/// <summary>Castles in other clothes, what drifts about them, and the signs beside what lords have to say.</summary>
sealed class SkinArt : IRecipes
{
    /// <summary>Groups of trees that armies pass: what their names begin with, and how many there are.</summary>
    public const string Tree = "skin_tree_";

    /// <summary>
    /// UIMarchSkinAnimation draws a number below this and appends it to Tree, so the names from 0
    /// to 5 must all be in the book. Add counts up to the same constant.
    /// </summary>
    public const int Trees = 6;

    /// <summary>
    /// Pictures in one round of drifting. The phase goes from 0 to 7/8, so the first picture
    /// follows the last without a repeat.
    /// </summary>
    const int Frames = 8;
    const float Side = 84;

    /// <summary>
    /// The place in this list gives the number of the skin: Frost is CastleSkin_1 and Night is
    /// CastleSkin_5. Add reads s_drifts at the same index, so a castle added here needs a drift at
    /// the same place there.
    /// </summary>
    static readonly Action<Kit>[] s_castles = [Frost, Ember, Sun, Rose, Night];

    /// <summary>What drifts about each castle: its colour, whether it rises, and its size.</summary>
    static readonly (SKColor Color, bool Rises, float Size)[] s_drifts =
        [(Palette.Snow, false, 2.6f), (Palette.Amber, true, 2.4f), (Palette.Glow, true, 3), (Palette.Crimson.Tone(.45f), false, 3.2f),
            (Palette.Violet.Tone(.5f), true, 2.6f)];

    /// <summary>
    /// Numbered from 1 by their place, so SIGN_1 is the snowflake. A new sign belongs at the end,
    /// since one put in between would renumber those after it, among them SIGN_3, which SIIT_BOX
    /// shows.
    /// </summary>
    static readonly (MaterialIconKind Icon, Finish Finish)[] s_signs =
    [
        (MaterialIconKind.Snowflake, Finish.Of(Palette.Water, .6f)), (MaterialIconKind.Fire, Finish.Blood),
        (MaterialIconKind.WhiteBalanceSunny, Finish.Gold),
        (MaterialIconKind.FlowerTulip, Finish.Jade), (MaterialIconKind.MoonWaningCrescent, Finish.Magic),
        (MaterialIconKind.Crown, Finish.Gold), (MaterialIconKind.SwordCross, Finish.Steel), (MaterialIconKind.StarShooting, Finish.Water),
    ];

    public void Add(SpriteBook.Writer book)
    {
        for (var i = 0; i < s_castles.Length; i++)
        {
            // The number, drift and phase are locals of the loop body because the recipes capture
            // them. They would all share the loop's own i, which has moved on by the time a
            // picture is painted.
            var number = i + 1;
            var build = s_castles[i];
            var drift = s_drifts[i];
            book.Add($"CastleSkin_{number}", MapThingArt.Standing(288, 162, .78f, build) with { Margin = 82 });
            // Gives CSKIN_1, CSKIN7_1 and CSIT_1 for the first castle, all drawn from the castle's
            // picture that was added just above.
            AddIcons(book, "CSKIN", "CSIT", number, () => Small($"CastleSkin_{number}"));
            for (var frame = 0; frame < Frames; frame++)
            {
                var phase = frame / (float)Frames;
                book.Add($"castle_fx_{number}_{frame}", new SpriteRecipe(220, 170, margin: 10, (canvas, box) =>
                    Drift(canvas, box, drift, phase)));
            }
        }
        // Index counts from 0 while the names count from 1, hence the i + 1.
        foreach (var (i, (icon, finish)) in s_signs.Index())
            AddIcons(book, "SIGN", "SIIT", i + 1, () => new(Side, Side, (canvas, box) =>
                Icons.Pin(canvas, icon, box.Inset(box.Width * .06f), finish)));
        book.Add("skin_stage", new SpriteRecipe(564, 226, margin: 10, static (canvas, box) =>
        {
            // Engine has to be named here, since plain Frames would mean the constant of this
            // class. The plate returns the room within its rim, and the meadow is cut to that.
            var room = Engine.Frames.Plate(canvas, box, Skin.Panel with { Cut = 12, RimWidth = 3 });
            using var clip = Brush.Cut(room, 10);
            canvas.Inside(clip, () => Ground.Meadow(canvas, room, 4));
        }));
        for (var i = 0; i < Trees; i++)
        {
            // A copy for each round, as the recipe would otherwise see the last value of i and
            // every grove would look alike.
            var seed = i;
            book.Add($"{Tree}{i}", MapThingArt.Standing(150, 106, 1.2f, kit => Grove(kit, seed)));
        }
        // The digits from the name and MapRelations.Own together make the castle name that Small
        // looks up.
        book.AddPattern(@"CSKIN_default_(\d+)", static match => Small(match.Groups[1].Value + MapRelations.Own));
        book.AddLater("MS_common", static () => new(Side, Side, static (canvas, box) =>
            Icons.Pin(canvas, MaterialIconKind.Wardrobe, box.Inset(8), Finish.Stone)));
        book.AddLater("MSIT_common", static () => new(Side, Side, static (canvas, box) =>
            Icons.Pin(canvas, MaterialIconKind.Puzzle, box.Inset(8), Finish.Stone)));
        // HSKINA12 asks for hero H12 in look 1, and HSKINB12 for the same hero in look 2. A hero
        // without a row or an icon gives null.
        book.AddPattern(@"HSKIN([AB])(\d+)", static match => Dressed(match.Groups[1].Value, match.Groups[2].Value));
        foreach (var (name, content) in new[] { ("CSIT_BOX", "CSKIN_3"), ("MSIT_BOX", "MS_3"), ("SIIT_BOX", "SIGN_3"),
            ("HSKINBOX_1", "icon_Wardrobe@Cloth"), ("STONE_BOX", "SKIN_STONE2") })
            book.AddLater(name, () => Boxed(content));
    }

    /// <summary>A hero in the clothes that an item brings.</summary>
    static SpriteRecipe? Dressed(string look, string hero) => ConfigManager.GetConfig("hero", "H" + hero)?.GetString("icon") is { } face
        ? SpriteBook.Find(HeroController.GetHeroSkinHeadIcon(face, look == "A" ? 1 : 2)) : null;

    /// <summary>A picture with a sign in its corner: pieces of a thing, or the thing for a while.</summary>
    public static SpriteRecipe Marked(SpriteRecipe whole, MaterialIconKind mark) => new(Side, Side, (canvas, box) =>
    {
        // The whole goes first so that the sign lies over it. The sign takes 46% of the width in
        // the lower right corner, about 39 of 84.
        whole.Paint(canvas, box);
        var size = box.Width * .46f;
        Icons.Pin(canvas, mark, Brush.Box(box.Right - size, box.Bottom - size, size, size),
            mark == MaterialIconKind.Clock ? Finish.Water : Finish.Gold);
    });

    /// <summary>
    /// Adds three pictures for a number: the plain one, one with a clock under the name with a 7,
    /// and one with a puzzle piece under the second name. Each calls paint for a recipe of its own.
    /// </summary>
    static void AddIcons(SpriteBook.Writer book, string whole, string piece, int number, Func<SpriteRecipe> paint)
    {
        book.AddLater($"{whole}_{number}", paint);
        book.AddLater($"{whole}7_{number}", () => Marked(paint(), MaterialIconKind.Clock));
        book.AddLater($"{piece}_{number}", () => Marked(paint(), MaterialIconKind.Puzzle));
    }

    /// <summary>A castle in a square.</summary>
    static SpriteRecipe Small(string castle) => new(Side, Side, (canvas, box) =>
    {
        // There is no fallback: a castle name that isn't in the book throws when the icon is
        // painted.
        var recipe = SpriteBook.Find(castle)!;
        // Half as wide again as the box, 126 for 84, so 21 goes over the edge on either side and
        // the castle itself fills the icon. The height keeps the proportions, and the .46 sets the
        // middle a little below that of the box.
        var width = box.Width * 1.5f;
        var height = width * recipe.Height / recipe.Width;
        recipe.Paint(canvas, Brush.Box(box.MidX - width / 2, box.MidY - height * .46f, width, height));
    });

    static SpriteRecipe Boxed(string content) => new(Side, Side, (canvas, box) =>
    {
        SpriteBook.Find("item_Chest_Jade")!.Paint(canvas, box);
        var (width, height) = (box.Width, box.Height);
        // The content begins at 48% of the width and is 52% wide, so it ends just at the right
        // edge, and likewise at the bottom.
        SpriteBook.Find(content)!.Paint(canvas, Brush.Box(box.MidX - width * .02f, box.MidY - height * .02f, width * .52f, height * .52f));
    });

    /// <summary>
    /// The seed decides everything, so a grove looks the same each time it is painted. Even seeds
    /// give trees and odd ones pines; seeds 0 to 5 give 1, 2, 3, 1, 2 and 3 of them.
    /// </summary>
    static void Grove(Kit kit, int seed)
    {
        var random = new Random(seed);
        for (var i = 0; i <= seed % 3; i++)
        {
            // Each further tree stands 20 further along y, from -20 to at most 20, and x lies
            // between -22 and 21.
            var (x, y) = (random.Next(-22, 22), i * 20 - 20);
            if (seed % 2 == 0) kit.Tree(x, y, 1.1f);
            else kit.Pine(x, y, 1.1f);
        }
    }

    static void Drift(SKCanvas canvas, SKRect box, (SKColor Color, bool Rises, float Size) look, float phase)
    {
        // The fixed seed gives the same 22 specks in all pictures of a round, and only the phase
        // moves them. The draws must therefore not depend on the phase.
        var random = new Random(5);
        for (var i = 0; i < 22; i++)
        {
            var x = random.NextSingle();
            // Past 1 a speck starts again: one that begins at .9 is at .15 when the phase is .25.
            var way = (random.NextSingle() + phase) % 1;
            var size = look.Size * (.6f + random.NextSingle() * .7f);
            var y = look.Rises ? 1 - way : way;
            var sway = MathF.Sin((way + x) * MathF.Tau) * 6;
            // Nothing at the start and the end of the way and full in the middle, which hides the
            // jump from one edge to the other.
            var light = MathF.Sin(way * MathF.PI);
            canvas.Glow(box.Left + x * box.Width + sway, box.Top + y * box.Height, size * 3, look.Color.Fade(.5f * light));
            canvas.Dot(box.Left + x * box.Width + sway, box.Top + y * box.Height, size * .6f, look.Color.Tone(.4f).Fade(light));
        }
    }

    /// <summary>A castle from above: four towers at the corners of a court, a hall in the middle, and a gate in front.</summary>
    static Kit Court(Kit kit, Surface wall, Surface roof, SKColor banner, Action<Kit, float, float, float, float> top, float tall)
    {
        // The parts are added from the back corner at -62, -62 to the front one at 62, 62, where
        // the gate is. The base is 7 high and everything stands on it, so crenels begin at 7 plus
        // the wall's height: 41 for 34, 55 for 48.
        kit.Box(0, 0, 0, 164, 164, 7, wall.In(wall.Color.Tone(-.12f)));
        Tower(-62, -62, 18, 74);
        kit.Box(-6, -62, 7, 92, 12, 34, wall).Crenels(-6, -62, 41, 92, 12).Box(-62, -6, 7, 12, 92, 34, wall).Crenels(-62, -6, 41, 12, 92);
        Tower(-26, -26, 24, tall);
        kit.Box(4, 4, 7, 66, 66, 62, wall, face =>
        {
            face.Windows(3, 18, 9, 16);
            face.Banner(33, 6, 22, 42, banner, MaterialIconKind.Crown);
        }, static face => face.Windows(3, 18, 9, 16));
        // The hall is 62 high, so its top begins at 69. A radius of 38 lets it reach past the
        // hall's half side of 33.
        top(kit, 4, 4, 69, 38);
        Tower(62, -62, 18, 62);
        kit.Box(62, 0, 7, 12, 100, 34, wall).Crenels(62, 0, 41, 12, 100);
        Tower(-62, 62, 18, 62);
        kit.Box(0, 62, 7, 104, 12, 34, wall).Crenels(0, 62, 41, 104, 12)
            .Box(0, 68, 7, 42, 18, 48, wall, static face => face.Gate(21, 24, 31)).Crenels(0, 68, 55, 42, 18);
        Tower(62, 62, 20, 62);
        return kit;

        void Tower(float x, float y, float radius, float height)
        {
            // Above a height of 90 a tower has three windows, which only the main one reaches,
            // with 100 to 128. Its top starts 2 above the wall and is 2 wider.
            kit.Tower(x, y, 7, radius, height, wall, windows: height > 90 ? 3 : 1);
            top(kit, x, y, 9 + height, radius + 2);
        }
    }

    static void Frost(Kit kit)
    {
        var ice = Palette.Water.Tone(.3f);
        // What stands behind the castle is added before Court, and what stands before it
        // afterwards. Court returns the kit so that the calls can go on.
        kit.Pine(-100, 10, 1.5f, snow: true).Pine(-20, -100, 1.6f, snow: true);
        Court(kit, Surface.Masonry.In(Palette.Snow.Mix(Palette.Sky, .22f)), Surface.Slates.In(ice), Palette.Sky,
            (k, x, y, z, radius) => k.Crystal(x - radius * .35f, y, z, radius / 13, ice)
                .Crystal(x + radius * .4f, y, z, radius / 15, Palette.Sky.Tone(.35f)).Crystal(x, y, z, radius / 8.5f, ice), 104)
            .Pine(100, 40, 1.4f, snow: true).Pine(40, 104, 1.3f, snow: true);
    }

    static void Ember(Kit kit)
    {
        var roof = Surface.Slates.In(Palette.Crimson.Tone(-.15f));
        // The smoke starts at the tip of the main tower: its top begins at 9 + 128 = 137, and the
        // cone adds 26 * 1.5 = 39, which makes 176. Another height for the tower needs another
        // start for the smoke.
        Court(kit, Surface.Masonry.In(Palette.Ink.Mix(Palette.Rock, .42f)), roof, Palette.Crimson,
            (k, x, y, z, radius) => k.Cone(x, y, z, radius, radius * 1.5f, roof)
                .Light(x, y, z + 4, radius * 2.2f, Palette.Amber.Fade(.55f)), 128)
            .Smoke(-26, -26, 176, 1.2f, Palette.Ink.Mix(Palette.Crimson, .3f)).Crystal(94, 74, 0, 1.3f, Palette.Amber)
            .Crystal(74, 98, 0, 1.6f, Palette.Crimson)
            .Light(0, 90, 14, 46, Palette.Amber.Fade(.6f)).Rock(-96, 40, 1.3f, Palette.Ink.Tone(.2f));
    }

    static void Sun(Kit kit)
    {
        var gold = Surface.Slates.In(Palette.Amber.Tone(.12f));
        // The light at 120 sits on the hall's dome, which begins at 69 and is 38 * 1.35, about 51,
        // high.
        Court(kit, Surface.Masonry.In(Palette.Plaster.Tone(.25f)), gold, Palette.Teal,
            (k, x, y, z, radius) => k.Dome(x, y, z, radius, radius * 1.35f, gold).Flag(x, y, z + radius, radius * .9f, Palette.Teal), 112)
            .Light(4, 4, 120, 60, Palette.Glow.Fade(.5f)).Tree(98, 40, 1.3f, Palette.Leaf).Tree(38, 102, 1.3f, Palette.Leaf);
    }

    static void Rose(Kit kit)
    {
        var pink = Palette.Crimson.Tone(.45f);
        var roof = Surface.Tiles.In(Palette.Crimson.Mix(Palette.Vellum, .35f));
        kit.Tree(-100, 10, 1.7f, pink).Tree(0, -102, 1.8f, pink);
        Court(kit, Surface.Masonry.In(Palette.Vellum), roof, Palette.Leaf,
            (k, x, y, z, radius) => k.Cone(x, y, z, radius * 1.05f, radius * 2, roof), 100)
            .Hedge(-34, 88, 44, 12, 12, Palette.Crimson).Hedge(44, 88, 50, 12, 12, Palette.Crimson)
            .Hedge(88, 0, 12, 90, 12, Palette.Crimson)
            .Tree(102, 66, 1.6f, pink).Tree(60, 108, 1.4f, pink);
    }

    static void Night(Kit kit)
    {
        var roof = Surface.Slates.In(Palette.Grape);
        // The cones are 2.7 times their radius, the steepest of all the castles, and the lights
        // hang 16 below the foot of each roof.
        Court(kit, Surface.Masonry.In(Palette.Heather.Tone(.16f)), roof, Palette.Violet,
            (k, x, y, z, radius) => k.Cone(x, y, z, radius, radius * 2.7f, roof)
                .Light(x, y, z - 16, radius * 1.3f, Palette.Violet.Tone(.4f).Fade(.6f)), 122)
            .Crystal(96, 58, 0, 1.7f, Palette.Violet).Crystal(60, 98, 0, 1.4f, Palette.Sky).Crystal(-94, 30, 0, 1.5f, Palette.Violet);
    }
}
