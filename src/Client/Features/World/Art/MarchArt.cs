/*
 * Registers the sheets of marching and fighting armies, their icons, the arrows of their ways and
 * a bubble. AddSheet and AddFight split a sheet into numbered pictures and give each a direction
 * and a phase; the inner Add wraps them in recipes whose origin is the picture's middle. March and
 * Fight then find everybody's spot with Place, sort by depth and draw through Put. Icon paints a
 * picture of a finished sheet again, so it relies on the same numbering.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>
/// Armies on the world map, from above and a little aside, and the arrows of their ways. A sheet holds the same steps for five directions,
/// from away over right to towards the viewer; those to the left are its mirror. The sheets "…Atk" show how they fight.
/// </summary>
sealed partial class MarchArt : IRecipes
{
    /// <summary>What marches look like, as <see cref="XArmyLine"/> uses them.</summary>
    public const string Troop = "anim_npc/March1", Host = "anim_npc/March2", Hunters = "anim_npc/March3", Cart = "anim_npc/March4",
        Scout = "anim_npc/March5", Lord = "anim_npc/March6";

    /// <summary>Pictures of a direction: armies in step need fewer.</summary>
    public const int Steps = 6, FineSteps = 8;

    /// <summary>
    /// The units in which armies are drawn. With the origin in the middle, x runs from -66 to 66
    /// and y from -52 to 52.
    /// </summary>
    const float Width = 132, Height = 104;

    /// <summary>How much higher than wide the land is seen.</summary>
    const float Flat = .55f;

    /// <summary>Five directions on the land: x to the right, y towards the viewer.</summary>
    static readonly Vector2[] s_ways = [new(0, -1), Vector2.Normalize(new(1, -1)), new(1, 0), Vector2.Normalize(new(1, 1)), new(0, 1)];

    /// <summary>
    /// These must stay above the armies and in the same part of the class: static fields are set in
    /// the order of the text, and the tables below copy these people when they are made.
    /// </summary>
    static readonly Person
        s_sword = new(Palette.Teal, Headgear.Helmet, Tool.Sword), s_spear = new(Palette.Sky, Headgear.Helmet, Tool.Spear),
        s_bow = new(Palette.Leaf, Headgear.Hood, Tool.Bow), s_mage = new(Palette.Violet, Headgear.Hat, Tool.Staff),
        s_knight = new(Palette.Crimson, Headgear.Helmet, Tool.Spear, OnHorse: true),
        s_hunter = new(Palette.Umber, Headgear.Hood, Tool.Spear),
        s_rider = new(Palette.Leaf, Headgear.Hood, Tool.None, OnHorse: true),
        s_lord = new(Palette.Violet, Headgear.Helmet, Tool.Sword, OnHorse: true);

    /// <summary>Who stands where: ranks to the front and files to the right, in steps.</summary>
    static readonly (Person Who, float Front, float Right)[]
        s_troop = [(s_knight, 1.1f, 0), (s_sword, 0, -1), (s_sword, 0, 1), (s_spear, -1, -1), (s_spear, -1, 1), (s_bow, -1.9f, 0)],
        s_host =
        [
            (s_knight, 1.7f, -.7f), (s_knight, 1.7f, .7f), (s_sword, .5f, -1.3f), (s_sword, .5f, 0), (s_sword, .5f, 1.3f),
            (s_spear, -.5f, -1.3f),
            (s_spear, -.5f, 0), (s_spear, -.5f, 1.3f), (s_bow, -1.5f, -.8f), (s_mage, -1.5f, .8f),
        ],
        s_hunters = [(s_hunter, .9f, -.6f), (s_bow, .4f, .9f), (s_hunter, -.7f, -.8f), (s_bow, -1.2f, .5f)],
        s_scout = [(s_rider, 0, 0)], s_lords = [(s_lord, .7f, 0), (s_spear, -.8f, -.9f), (s_spear, -.8f, .9f)];

    static readonly (string Name, SKColor Color)[] s_lines =
    [
        ("army_line_1", Palette.Crimson), ("army_line_2", Palette.Amber), ("army_line_3", Palette.Leaf), ("army_line_4", Palette.Sky),
        ("army_line_rebel", Palette.Crimson), ("army_line_rebel_self", Palette.Leaf),
    ];

    /// <summary>Armies in lists: those who go look to the right, those who come home to the left.</summary>
    static readonly (string Name, string Sheet, int Way)[] s_icons =
    [
        ("march_1", Troop, 2), ("march_2", Troop, -2), ("march_3", Scout, 2), ("march_4", Scout, -2), ("march_5", Hunters, 2),
        ("march_6", Hunters, -2),
        ("march_7", Host, 2), ("march_8", Cart, 2), ("march_9", Cart, -2), ("march_14", Lord, -2),
    ];

    public void Add(SpriteBook.Writer book)
    {
        AddSheet(book, Troop, Steps, s_troop, Palette.Teal);
        AddSheet(book, Host, Steps, s_host, Palette.Crimson);
        AddSheet(book, Hunters, FineSteps, s_hunters, null);
        // The cart itself stands at the middle of the formation, and its only guard walks 1.9
        // steps behind.
        AddSheet(book, Cart, FineSteps, [(s_spear, -1.9f, .5f)], null, withCart: true);
        AddSheet(book, Scout, Steps, s_scout, null);
        AddSheet(book, Lord, FineSteps, s_lords, Palette.Violet);
        // The troop fights in its own sheet, behind its last direction.
        AddFight(book, Troop, FirstFight, FightSteps, s_troop);
        // These fights have sheets of their own and so start at 0, with 9 and 10 pictures, unlike
        // the usual troop's.
        AddFight(book, Host + "Atk", 0, 9, s_host);
        AddFight(book, Hunters + "Atk", 0, 10, s_hunters);
        AddSkins(book);
        foreach (var (name, color) in s_lines)
            book.Add(name, new SpriteRecipe(24, 14, margin: 0, (canvas, box) => Arrow(canvas, box, color)));
        // A negative way is no direction of its own: -2 is the picture of direction 2, mirrored by
        // Icon.
        foreach (var (name, sheet, way) in s_icons)
            book.AddLater(name, () => Icon(sheet, way));
        book.Add("march_bubble", 46, 50, static (canvas, box) => Bubble(canvas, box));
    }

    /// <summary>
    /// Numbers the pictures direction by direction: way * steps + step.
    /// </summary>
    static void AddSheet(SpriteBook.Writer book, string sheet, int steps, (Person, float, float)[] army, SKColor? banner,
        bool withCart = false)
    {
        for (var i = 0; i < s_ways.Length * steps; i++)
        {
            // With 6 steps, picture 8 is direction 1 at phase 2/6. The phase stops short of 1,
            // since phase 1 would show the first picture twice when the steps repeat.
            var (way, phase) = (i / steps, i % steps / (float)steps);
            Add(book, sheet, i, canvas => March(canvas, way, phase, army, banner, withCart));
        }
    }

    static void AddFight(SpriteBook.Writer book, string sheet, int first, int count, (Person, float, float)[] army)
    {
        for (var i = 0; i < count; i++)
        {
            // The cast keeps this from being a division of whole numbers, which would give 0 for
            // every picture.
            var phase = i / (float)count;
            Add(book, sheet, first + i, canvas => Fight(canvas, phase, army));
        }
    }

    /// <summary>
    /// The number has at least two digits, as in "anim_npc/March1/07". Icon and Sheet build the
    /// same names to find pictures, so the format must change in all of them together.
    /// </summary>
    static void Add(SpriteBook.Writer book, string sheet, int number, Action<SKCanvas> paint) =>
        book.Add($"{sheet}/{number:00}", new SpriteRecipe(Width, Height, margin: 8, (canvas, box) =>
        {
            // Saved and restored around the painter, so that its moves and scales don't leak into
            // what is drawn next.
            canvas.Save();
            canvas.Translate(box.MidX, box.MidY);
            canvas.Scale(box.Height / Height);
            paint(canvas);
            canvas.Restore();
        }));

    /// <summary>An army in a square, from its sheet.</summary>
    static SpriteRecipe Icon(string sheet, int way) => new(84, 84, (canvas, box) =>
    {
        // Must agree with the steps that Add gives to each sheet; otherwise the number below would
        // land in another direction.
        var steps = sheet is Hunters or Cart or Lord ? FineSteps : Steps;
        // The second step of the direction: for way 2 that is picture 13 with 6 steps and 17 with
        // 8. The sheet is looked up at painting, and must be in the book by then.
        var recipe = SpriteBook.Find($"{sheet}/{Math.Abs(way) * steps + 1:00}")!;
        // A lone rider fills little of his picture, so he is enlarged: in a box 84 wide the scale
        // is about 1.35, against .81 for the others.
        var scale = box.Width / (sheet == Scout ? 62 : 104);
        canvas.Save();
        canvas.Translate(box.MidX, box.MidY);
        canvas.Scale(way < 0 ? -scale : scale, scale);
        // A box of the sheet's own size around the origin makes the scale and the shift inside Add
        // come to 1 and 0, so only the transforms set here count.
        recipe.Paint(canvas, new(-Width / 2, -Height / 2, Width / 2, Height / 2));
        canvas.Restore();
    });

    static void March(SKCanvas canvas, int way, float phase, (Person Who, float Front, float Right)[] army, SKColor? banner, bool withCart)
    {
        // Everybody's stride is shifted by .37 of a turn from the one before, so they don't walk
        // in lockstep. The phase counts as a whole turn, which lets the last step lead back into
        // the first. Directions 0 and 1 go away from the viewer and show backs.
        var things = army.Select((one, i) => (At: Place(way, one.Front, one.Right), Draw: (Action<SKCanvas>)(c =>
            one.Who.Draw(c, new(MathF.Sin((phase + i * .37f) * MathF.Tau), one.Who.Hand == Tool.Spear ? 12 : 0, IsAway: way < 2)))))
            .ToList();
        if (banner is { } color)
            things.Add((Place(way, -.1f, 0), c => Banner(c, color, phase)));
        if (withCart)
            things.Add((Place(way, 0, 0), c => DrawCart(c, phase)));
        // Who stands lower in the picture is nearer and must be drawn later. OrderBy keeps the
        // order of equals, so going right, where the leader, the last one and the banner are all
        // at y 12, the banner comes over them.
        foreach (var (at, draw) in things.OrderBy(static thing => thing.At.Y))
            Put(canvas, at, way, draw);
    }

    /// <summary>All look to the right, where dust and sparks fly.</summary>
    static void Fight(SKCanvas canvas, float phase, (Person Who, float Front, float Right)[] army)
    {
        const int right = 2;
        // Five puffs of dust that rise by 7 and fade from .75 to .35 in the course of the fight.
        for (var i = 0; i < 5; i++)
            canvas.Glow(34 + i % 3 * 8, 12 - i * 6 + phase * -7, 13 + i % 2 * 5, Palette.Sand.Fade(.75f - .4f * phase), .7f);
        // The index is taken before sorting, so a person's rhythm belongs to his place in the
        // table and not to the order of drawing.
        foreach (var (who, front, side, i) in army.Select(static (one, i) => (one.Who, one.Front, one.Right, i))
            .OrderBy(static one => Place(right, one.Front, one.Right).Y))
        {
            var swing = MathF.Sin((phase + i * .29f) * MathF.Tau);
            // Only the forward half of the swing moves the body, by up to a quarter step, about 4
            // units; in the other half he stays in his place. The second number of the pose runs
            // from -90 to 20.
            Put(canvas, Place(right, front + Math.Max(0, swing) * .25f, side), right, c => who.Draw(c, new(swing * .5f, -35 + swing * 55)));
        }
        for (var i = 0; i < 3; i++)
        {
            // The three sparks are a third of the time apart, so they flare in turn. Each grows
            // from 4 to 13 and shrinks again.
            var (time, at) = ((phase + i / 3f) % 1, new Vector2(40 + i * 7, -18 + i * 13));
            Spark(canvas, at, 4 + 9 * MathF.Sin(time * MathF.PI));
        }
    }

    /// <summary>
    /// Turns a place in the formation into a point of the picture, relative to its middle.
    /// </summary>
    static Vector2 Place(int way, float front, float right)
    {
        const float apart = 17;
        // "across" is the direction turned by a quarter. Going right, a right of 1 means 17 units
        // towards the viewer, which the line below makes 17 * .55 * 1.35 + 12, about 24.6.
        var (to, across) = (s_ways[way], new Vector2(-s_ways[way].Y, s_ways[way].X));
        var place = to * front * apart + across * right * apart;
        // Depth is pressed flat, then stretched like the people in Put. The 12 lowers the feet,
        // since bodies rise from them towards the middle.
        return new(place.X, place.Y * Flat * 1.35f + 12);
    }

    /// <summary>People look to the left by themselves. What comes or goes straight is seen shorter.</summary>
    static void Put(SKCanvas canvas, Vector2 at, int way, Action<SKCanvas> draw)
    {
        canvas.Save();
        canvas.Translate(at.X, at.Y);
        // The negative width turns things to the right, so whatever is passed here has to be drawn
        // looking left, the cart too. Straight ways need no turning, and are narrower instead.
        canvas.Scale(way is 0 or 4 ? 1.1f : -1.35f, 1.35f);
        draw(canvas);
        canvas.Restore();
    }

    static void Banner(SKCanvas canvas, SKColor color, float phase)
    {
        var wave = MathF.Sin(phase * MathF.Tau) * 2;
        canvas.Line(0, 0, 0, -44, Palette.Ink, 4);
        canvas.Line(0, 0, 0, -44, Palette.Wood, 2);
        canvas.Dot(0, -45, 2.6f, Palette.BrassLight);
        // The invariant culture matters: a decimal comma from the player's language would break
        // the path's numbers.
        using var cloth =
            Brush.Svg(
                FormattableString.Invariant($"M1 -43 Q10 {-46 + wave} 20 {-42 - wave} L15 -35 L20 {-28 - wave} Q10 {-32 + wave} 1 -28 Z"));
        canvas.Line(cloth, Palette.Ink, 2.6f);
        canvas.Fill(cloth, color.Tone(.25f), color.Tone(-.15f));
        canvas.Dot(8, -36, 2.6f, Palette.BrassLight);
    }

    /// <summary>
    /// Drawn going left, with the horse in front at x -21; Put turns it round. Load and wheels come
    /// later, so they lie over the cart's body.
    /// </summary>
    static void DrawCart(SKCanvas canvas, float phase)
    {
        canvas.Oval(2, 0, 30, 6, Palette.Ink.Fade(.3f));
        canvas.Save();
        canvas.Translate(-21, 1);
        new Person(Palette.Tile, Headgear.Straw, Tool.None, OnHorse: true).Draw(canvas, new(MathF.Sin(phase * MathF.Tau)));
        canvas.Restore();
        Part("M-6 -7 L28 -7 L31 -18 L-8 -18 Z", Palette.Wood);
        Part("M-4 -18 Q-2 -29 6 -28 Q12 -29 13 -18 Z", Palette.Straw);
        Part("M11 -18 Q13 -31 20 -30 Q28 -28 27 -18 Z", Palette.Sand);
        foreach (var x in new[] { 1f, 22f })
        {
            canvas.Dot(x, -4, 6.4f, Palette.Ink);
            canvas.Dot(x, -4, 4.8f, Palette.Wood.Tone(.2f));
            for (var spoke = 0; spoke < 3; spoke++)
            {
                // Three lines through the hub look like six spokes, so a sixth of a turn brings
                // the wheel back to the same look. That is how far it turns from phase 0 to 1, and
                // the loop closes without a jump.
                var (sin, cos) = MathF.SinCos(-phase * MathF.Tau / 6 + spoke * MathF.PI / 3);
                canvas.Line(x - cos * 4.4f, -4 - sin * 4.4f, x + cos * 4.4f, -4 + sin * 4.4f, Palette.Umber, 1.3f);
            }
        }

        // The outline is stroked first and the fill laid over its inner half, so only the outer
        // half of the line shows.
        void Part(string data, SKColor color)
        {
            using var path = Brush.Svg(data);
            canvas.Line(path, Palette.Ink.Fade(.85f), 2);
            canvas.Fill(path, color.Tone(.16f), color.Tone(-.16f));
        }
    }

    static void Spark(SKCanvas canvas, Vector2 at, float size)
    {
        // Eight corners, every second one at .35 of the size, make a star with four points: at
        // size 10 they lie 10 and 3.5 from the middle.
        var corners = Enumerable.Range(0, 8).Select(i =>
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 4);
            return new SKPoint(at.X + cos * size * (i % 2 == 0 ? 1 : .35f), at.Y + sin * size * (i % 2 == 0 ? 1 : .35f));
        }).ToArray();
        using var star = Brush.Poly(corners);
        canvas.Line(star, Palette.Amber, 2);
        canvas.Fill(star, Palette.Vellum);
    }

    static void Bubble(SKCanvas canvas, SKRect box)
    {
        using var head = Brush.Ellipse(box.MidX, box.Top + 21, 21, 20);
        using var tail = Brush.Poly(new(box.MidX - 9, box.Top + 37), new(box.MidX - 3, box.Bottom - 2), new(box.MidX + 6, box.Top + 38));
        // Head and tail overlap and are joined before the outline is drawn, so no line runs
        // between them.
        using var whole = head.Op(tail, SKPathOp.Union);
        canvas.Line(whole, Palette.Ink, 4);
        canvas.Fill(whole, Palette.Vellum, Palette.Parchment);
    }

    static void Arrow(SKCanvas canvas, SKRect box, SKColor color)
    {
        // Points to the right. The last corner lies inside the left edge and cuts the notch that
        // makes it a chevron.
        using var arrow = Brush.Poly(new(box.Left + 2, box.Top + 2), new(box.Left + 9, box.Top + 2), new(box.Right - 6, box.MidY),
            new(box.Left + 9, box.Bottom - 2), new(box.Left + 2, box.Bottom - 2), new(box.Left + 10, box.MidY));
        canvas.Line(arrow, Palette.Ink.Fade(.75f), 3);
        canvas.Fill(arrow, color.Tone(.45f), color.Tone(.1f));
    }
}
