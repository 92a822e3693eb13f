using Crownmere.Engine.Figures;
using SkiaSharp;

namespace Crownmere;

/// <summary>Where the lord's children live, learn and marry, what they need, and the signs of their skills.</summary>
sealed class ChildArt : IRecipes
{
    const float Width = 640, Height = 1136, Floor = 830;

    static readonly (string Name, string Kit)[] s_things =
    [
        ("SEAL", "item_Coin_Blood_ShieldSword@Gold"), ("BOUQUET", "item_None_Blood_FlowerTulip"),
        ("CHILD_CN1", "item_Scroll_Paper_Pencil@Wood"),
    ];

    /// <summary>For whom a skill is, by the number in its picture's name, and what it raises.</summary>
    static readonly Dictionary<string, string> s_served = new()
    {
        ["0"] = "AccountGroup@Jade", ["1"] = "ShieldAccount@Steel", ["2"] = "BowArrow@Wood", ["3"] = "Horse@Leather",
        ["4"] = "MagicStaff@Magic", ["5"] = "Spear@Wood", ["9"] = "ShieldSword@Gold", ["10"] = "Castle@Stone",
    };

    static readonly Dictionary<string, string> s_raised = new()
    {
        ["atk"] = "Sword@Blood", ["dmg_up"] = "Fire@Blood", ["hp"] = "Heart@Blood", ["def_p"] = "Shield@Water",
        ["def_m"] = "ShieldStar@Magic",
    };

    public void Add(SpriteBook.Writer book)
    {
        foreach (var (name, kit) in s_things)
            book.AddLater(name, () => SpriteBook.Find(kit)!);
        book.Add("child_room", Width, Height, static (canvas, box) => Within(canvas, box, Nursery));
        book.Add("child_hall", Width, Height, static (canvas, box) => Within(canvas, box, Hall));
        book.AddPattern("CSK_(10|[0-9])_(atk|hp|def_p|def_m|all)", static match => Sign(match.Groups[1].Value, match.Groups[2].Value));
        book.AddPattern("CSK_dmg_up_(10|[0-9])", static match => Sign(match.Groups[1].Value, "dmg_up"));
    }

    /// <summary>Who is served, and in the corner what is raised.</summary>
    static SpriteRecipe? Sign(string who, string what) => s_served.TryGetValue(who, out var served) ? new(64, 64, (canvas, box) =>
    {
        var (isOne, size) = (s_raised.TryGetValue(what, out var raised), box.Width * 0.8f);
        SpriteBook.Find("icon_" + served)!.Paint(canvas, isOne ? Brush.Box(box.Left, box.Top, size, size) : box);
        if (isOne)
            SpriteBook.Find("icon_" + raised)!.Paint(canvas, Brush.Box(box.MidX, box.MidY, box.Width / 2, box.Height / 2));
    }) : null;

    static void Within(SKCanvas canvas, SKRect box, Action<SKCanvas> paint)
    {
        canvas.Save();
        canvas.Translate(box.Left, box.Top);
        canvas.Scale(box.Width / Width, box.Height / Height);
        paint(canvas);
        canvas.Restore();
    }

    /// <summary>A bright room with flags, a window into the garden, blocks and a ball.</summary>
    static void Nursery(SKCanvas canvas)
    {
        using var wall = Brush.Rect(Brush.Box(0, 0, Width, Floor));
        canvas.Fill(wall, Palette.Sky.Tone(0.3f), Palette.Vellum.Mix(Palette.Sky, 0.25f));
        for (var i = 0; i < 140; i++)
            canvas.Dot(30 + i % 10 * 64 + i / 10 % 2 * 32, 30 + i / 10 * 58, 5, Palette.Snow.Fade(0.3f));
        using var window = Brush.Round(Brush.Box(200, 250, 240, 300), 30);
        canvas.Inside(window, () =>
        {
            canvas.Fill(window, Palette.Sky.Tone(0.1f), Palette.Snow);
            canvas.Dot(390, 310, 30, Palette.Amber.Tone(0.3f));
            canvas.Oval(260, 560, 150, 70, Palette.Leaf.Tone(-0.1f));
            canvas.Oval(400, 570, 140, 60, Palette.Forest.Tone(0.1f));
        });
        canvas.Line(320, 250, 320, 550, Palette.Wood, 8);
        canvas.Line(200, 400, 440, 400, Palette.Wood, 8);
        canvas.Line(window, Palette.Wood.Tone(-0.15f), 14);
        SKColor[] flags = [Palette.Tile, Palette.Amber, Palette.Leaf, Palette.Violet];
        for (var i = 0; i < 13; i++)
        {
            var (x, y) = (10 + i * 50f, 216 - MathF.Abs(i - 6) * 5f);
            using var flag = Brush.Poly(new(x, y), new(x + 40, y + (i < 6 ? 5 : -5)), new(x + 20, y + 46));
            canvas.Fill(flag, flags[i % flags.Length].Tone(0.1f), flags[i % flags.Length].Tone(-0.15f));
        }
        Boards(canvas, Palette.Wood.Tone(0.15f), Palette.Wood.Tone(-0.3f));
        canvas.Oval(320, 930, 260, 62, Palette.Teal.Tone(-0.2f));
        canvas.Oval(320, 930, 228, 50, Palette.Vellum);
        canvas.Oval(320, 930, 214, 45, Palette.Teal);
        foreach (var (x, y, color) in (ReadOnlySpan<(float, float, SKColor)>)
            [(46, 800, Palette.Tile), (104, 800, Palette.Leaf), (74, 744, Palette.Amber)])
        {
            using var block = Brush.Round(Brush.Box(x, y, 54, 54), 6);
            canvas.Fill(block, color.Tone(0.15f), color.Tone(-0.2f));
            canvas.Line(block, Palette.Ink.Fade(0.4f), 2);
        }
        canvas.Dot(556, 826, 36, Palette.Crimson);
        canvas.Oval(556, 826, 36, 12, Palette.Snow);
        canvas.Dot(544, 808, 8, Palette.Snow.Fade(0.5f));
    }

    /// <summary>A hall with banners between its pillars.</summary>
    static void Hall(SKCanvas canvas)
    {
        using var wall = Brush.Rect(Brush.Box(0, 0, Width, Floor));
        canvas.Fill(wall, Palette.Slate.Tone(-0.3f), Palette.Slate.Tone(0.15f));
        for (var row = 0; row < 14; row++)
            for (var x = row % 2 * -45; x < Width; x += 90)
            {
                using var stone = Brush.Round(Brush.Box(x + 2, row * 60 + 2, 86, 56), 5);
                canvas.Line(stone, Palette.Ink.Fade(0.16f), 2);
            }
        canvas.Glow(320, 520, 420, Palette.Glow.Fade(0.4f));
        SKColor[] cloths = [Palette.Crimson, Palette.Teal, Palette.Violet];
        foreach (var (i, cloth) in cloths.Index())
        {
            var x = 100 + i * 150f;
            using var banner = Brush.Poly(new(x, 230), new(x + 140, 230), new(x + 140, 540), new(x + 70, 600), new(x, 540));
            canvas.Fill(banner, cloth.Tone(0.05f), cloth.Tone(-0.35f));
            canvas.Line(banner, Palette.Brass, 5);
            SpriteBook.Find("icon_ShieldSword@Gold")!.Paint(canvas, Brush.Box(x + 30, 330, 80, 80));
        }
        foreach (var x in (ReadOnlySpan<float>)[10, 558])
        {
            using var pillar = Brush.Rect(Brush.Box(x, 0, 72, Floor));
            canvas.Fill(pillar, Palette.Vellum.Tone(-0.25f), Palette.Slate, across: true);
            using var foot = Brush.Round(Brush.Box(x - 12, Floor - 46, 96, 50), 6);
            canvas.Fill(foot, Palette.Vellum.Tone(-0.2f), Palette.Slate);
        }
        Boards(canvas, Palette.Slate.Tone(0.05f), Palette.Slate.Tone(-0.45f));
        using var carpet = Brush.Poly(new(210, Floor), new(430, Floor), new(560, Height), new(80, Height));
        canvas.Fill(carpet, Palette.Crimson.Tone(-0.05f), Palette.Crimson.Tone(-0.4f));
        canvas.Line(carpet, Palette.Brass, 6);
    }

    static void Boards(SKCanvas canvas, SKColor far, SKColor near)
    {
        using var floor = Brush.Rect(Brush.Box(0, Floor, Width, Height - Floor));
        canvas.Fill(floor, far, near);
        for (var x = -400; x <= 1040; x += 90)
            canvas.Line(320 + (x - 320) * 0.62f, Floor, x, Height, Palette.Ink.Fade(0.3f), 3);
    }
}
