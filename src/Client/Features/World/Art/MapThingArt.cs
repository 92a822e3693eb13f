/*
 * Registers the pictures of what stands on the world maps. Add goes through the tables of castles,
 * fields and monsters, makes names from their numbers and hands the book one recipe for each
 * picture. Standing makes these recipes from an action that builds on a Kit; the action runs only
 * when the picture is painted, in a Landscape of its own. Beast turns a figure of another colour
 * into a canvas action, which is then set into such a scene as a prop.
 */
using Crownmere.Engine.Figures;
using Material.Icons;
using SkiaSharp;

namespace Crownmere;

/// <summary>
/// What stands on the world maps: castles, fields, camps, monsters and what alliances build. The numbers are those of the table
/// "world_map". A castle is roofed in the colour that its owner has for the player.
/// </summary>
sealed class MapThingArt : IRecipes
{
    /// <summary>Things stand on the middle of a cell, so far above the lower edge of their pictures.</summary>
    public const float Foot = 58;

    /// <summary>
    /// The tables fill ranges that start here: seven castles take 2 to 8, six fields 194 to 199,
    /// and the same six for alliances 200 to 205. The ranges touch, so a seventh field would take
    /// the name of the first alliance field, and its own alliance field that of Spar.
    /// </summary>
    const int FirstCastle = 2, Hold = 189, Lair = 190, Base = 191, Flag = 192, Ore = 193, FirstField = 194,
        FirstAllianceField = 200, Spar = 206;

    static readonly (string Suffix, SKColor Roof)[] s_owners =
        [("", Palette.Amber), (MapRelations.Own, Palette.Teal), (MapRelations.Ally, Palette.Sky), (MapRelations.Enemy, Palette.Crimson)];

    /// <summary>
    /// The place in the table is added to FirstCastle, so the order is part of the name. The last
    /// two share a look and differ in size only.
    /// </summary>
    static readonly (float Size, int Look)[] s_castles = [(.6f, 0), (.65f, 1), (.7f, 2), (.74f, 3), (.78f, 4), (.82f, 5), (.86f, 5)];

    /// <summary>
    /// The order gives the numbers here too: the bare rocks at index 4 are 198, and 204 with the
    /// flags of an alliance.
    /// </summary>
    static readonly Action<Kit>[] s_fields =
    [
        static kit => kit.Build(BuildingKind.Farm), static kit => kit.Build(BuildingKind.Sawmill),
        static kit => kit.Build(BuildingKind.Quarry),
        static kit => kit.Build(BuildingKind.IronMine),
        static kit => kit.Rock(-26, -20, 2, Palette.Rock).Rock(14, -30, 1.7f, Palette.Amber.Tone(-.1f))
            .Rock(-8, 12, 1.3f, Palette.Amber).Rock(30, 6, 1, Palette.Amber.Tone(.2f)).Barrel(-34, 30, 1.2f),
        static kit => kit.Build(BuildingKind.DiamondWorks),
    ];

    /// <summary>The beasts that fight, and the colour by which their kinds are told apart.</summary>
    static readonly (string Figure, SKColor Color)[] s_monsters =
        [("ogre", Dyes.Azure), ("drake", Dyes.Jade), ("ogre", Dyes.Ember), ("drake", Dyes.Mulberry), ("golem", Dyes.Ash)];

    public void Add(SpriteBook.Writer book)
    {
        for (var i = 0; i < s_castles.Length; i++)
        {
            var (size, look) = s_castles[i];
            // Seven castles with four roofs make 28 pictures. Both loops unpack into variables of
            // the single round, so each delayed build keeps its own roof and look.
            foreach (var (suffix, roof) in s_owners)
                book.Add(Name(FirstCastle + i) + suffix,
                    Standing(288, 162, size, kit => kit.Build(BuildingKind.Castle, roof, look)) with { Margin = 88 });
        }
        book.Add(Name(Hold), Standing(200, 130, 1.1f, static kit => kit.Build(BuildingKind.Tent)));
        book.Add(Name(Lair), Standing(230, 160, 1.35f, static kit => kit.Build(BuildingKind.DragonLair)) with { Margin = 60 });
        book.Add(Name(Base), Standing(230, 170, 1.35f, static kit => kit.Build(BuildingKind.WarHall)));
        book.Add(Name(Flag), Standing(210, 130, 1.1f, static kit => Guard(kit).Tower(0, 0, 0, 15, 34, Surface.Masonry)));
        // Where no banner of an alliance flies over it.
        book.Add("map_flag", Standing(230, 170, 1.35f, static kit => RaiseFlag(Guard(kit))));
        book.Add("alliance_flag", Standing(112, 84, .95f, RaiseFlag, foot: 12));
        book.Add(Name(Ore), Standing(220, 140, 1.2f, static kit => Crystals(kit, Palette.Violet)));
        book.Add(Name(Spar), Standing(220, 140, 1.2f, static kit => Crystals(kit, Palette.Water)));
        for (var i = 0; i < s_fields.Length; i++)
        {
            // The lambda below runs long after the loop. Were it to read s_fields[i] itself, it
            // would find i at 6, beyond the end of the table.
            var build = s_fields[i];
            book.Add(Name(FirstField + i), Standing(210, 140, 1.2f, build));
            // The alliance's field is the plain one with two flags at opposite corners, so a
            // change to a field's build shows in both.
            book.Add(Name(FirstAllianceField + i), Standing(210, 140, 1.2f, kit =>
            {
                build(kit);
                kit.Flag(-44, 44, 0, 44, Palette.Teal).Flag(46, -40, 0, 44, Palette.Teal);
            }));
        }
        book.Add("0", Standing(150, 130, 1.2f, static kit => kit.Rock(-10, 0, 2).Pin(16, 16, 20, MaterialIconKind.Help, 34, Finish.Stone)));
        for (var i = 0; i < s_monsters.Length; i++)
        {
            // Made once here and not inside the recipe, so the figure is looked up while the book
            // is filled, and a name missing from the table fails there and not at painting. The
            // names run from BS1 to BS5.
            var beast = Beast(s_monsters[i].Figure, s_monsters[i].Color, 64);
            book.Add($"BS{i + 1}_stand_01", Standing(150, 150, 1.75f, kit => kit.Shade(0, 0, 24).Prop(0, 0, 0, beast)));
        }
        var (wyrm, ashmaw) = (Beast("wyrm", Palette.Crimson, 68), Beast("drake", Palette.Ink.Mix(Palette.Violet, .35f).Tone(.15f), 66));
        book.Add("BS21_stand_01", Standing(190, 190, 2.3f, kit => kit.Rock(-20, -8, 1.2f).Shade(0, 0, 28).Prop(0, 0, 0, wyrm)));
        var perch = Standing(230, 220, 3.2f, kit => kit
            .Rock(-26, -14, 1.5f, Palette.Ink.Tone(.2f)).Rock(24, -20, 1.2f, Palette.Ink.Tone(.15f))
            .Shade(0, 0, 30).Prop(0, 0, 0, ashmaw));
        book.Add("BS11_stand_01", perch with { Margin = 88 });
        // One drawing action serves both names below.
        var rebel = SubjectArt.Standing(FigureTable.Find("raider")!, 50);
        // Their camp on the map, and on its own page.
        foreach (var name in (ReadOnlySpan<string>)["rebels_stand_01", "mapdarkest_icon_rebels"])
            book.Add(name, Standing(230, 170, 2, kit => kit.Flag(-30, -10, 0, 43, Palette.Crimson)
                .Shade(4, 4, 12).Prop(4, 4, 0, rebel)));
    }

    /// <summary>A figure whose skin has another colour.</summary>
    static Action<SKCanvas> Beast(string name, SKColor color, float height)
    {
        // The changes are made with "with", on copies, so the figure in the table keeps its
        // colours for others. A dragon's cloth takes the new colour as well; other bodies keep the
        // cloth they have.
        var figure = FigureTable.Find(name)!;
        var paint = figure.Paint with { Skin = color, Cloth = figure.Body == Body.Dragon ? color : figure.Paint.Cloth };
        return SubjectArt.Standing(figure with { Paint = paint }, height);
    }

    /// <summary>Those who guard a flag camp around it.</summary>
    static Kit Guard(Kit kit) => kit.Pavilion(-42, 14, 14, Palette.Teal).Pavilion(10, -44, 12, Palette.Amber)
        .Fence(-18, 44, 44).Fence(44, -18, 40, alongY: true).Crate(34, -26, 9).Barrel(-22, 34, 1.1f).Logs(36, 22, .8f);

    /// <summary>
    /// Returns nothing, so that it can be passed as a build of its own for "alliance_flag" and also
    /// be called on a kit that Guard has filled.
    /// </summary>
    static void RaiseFlag(Kit kit) => kit.Tower(0, 0, 0, 15, 34, Surface.Masonry).Flag(0, 0, 36, 44, Palette.Crimson);

    /// <summary>
    /// Width, height and foot are in the picture's own units; size is how large the thing stands in
    /// it. A low picture needs a smaller foot, as the 12 of "alliance_flag" shows.
    /// </summary>
    internal static SpriteRecipe Standing(float width, float height, float size, Action<Kit> build, float foot = Foot)
    {
        return new(width, height, margin: 36, Paint) { ScalesMargin = true };

        void Paint(SKCanvas canvas, SKRect box)
        {
            // Only the height sets the scale. A castle 162 high that is painted into a box of 324
            // gets scale 2: it stands 58 * 2 = 116 above the lower edge, and its size of .6
            // becomes 1.2.
            var scale = box.Height / height;
            // A new scene for each painting, or things would pile up when a recipe is painted
            // again.
            var scene = new Landscape();
            scene.Add(box.MidX, box.Bottom - foot * scale, size * scale, build);
            scene.Draw(canvas, 1.4f, scale);
        }
    }

    static void Crystals(Kit kit, SKColor color)
    {
        // Each crystal grows from a rock of .8 times its size, set a little aside from the rock's
        // middle.
        foreach (var (x, y, size) in new[] { (-26f, -22f, 1.5f), (16f, -26f, 2f), (-8f, 12f, 1.2f), (30f, 10f, 1.4f) })
            kit.Rock(x, y, size * .8f).Prop(x + 4, y + 4, 6, canvas =>
            {
                // The outlines below are drawn for size 1, 25 high with the tip upwards at
                // negative y; at size 2 the crystal is 50 high.
                canvas.Scale(size);
                using var body = Brush.Poly(new(-6, 0), new(-5, -17), new(0, -25), new(6, -16), new(6, 0));
                // The darker side shares the tip and the right edge with the body and must be
                // filled after it, or the body would cover it.
                using var side = Brush.Poly(new(1, 0), new(0, -25), new(6, -16), new(6, 0));
                canvas.Fill(body, color.Tone(.45f), color.Tone(.05f));
                canvas.Fill(side, color.Tone(-.1f), color.Tone(-.35f));
            });
    }

    static string Name(int tile) => tile.ToString();
}
