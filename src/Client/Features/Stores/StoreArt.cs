using SkiaSharp;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>The market: a stall at night, the signs of the stores, and what they take.</summary>
sealed class StoreArt : IRecipes
{
    const float Width = 588, Height = 104, Stripe = 42;

    static readonly string[] s_goods =
    [
        "icon_ShieldSword@Steel", "icon_TimerSand@Copper", "icon_DiamondStone@Magic", "icon_TreasureChest@Gold", "icon_BottleTonic@Leaf",
        "icon_Star@Gold",
        "icon_Barrel@Wood", "icon_Anvil@Steel",
    ];

    static readonly (string Store, K Glyph, Finish Finish)[] s_signs =
    [
        ("jingjishangdian", K.Trophy, Finish.Gold), ("fenjieshangdian", K.Recycle, Finish.Jade),
        ("shenmishangdian", K.HorseVariant, Finish.Leather),
        ("vipshangdian", K.Crown, Finish.Gold), ("tehuishangdian", K.Tag, Finish.Blood), ("shangcheng", K.Storefront, Finish.Copper),
        ("huoyueshangdian", K.CalendarStar, Finish.Water),
    ];

    static readonly (string Money, string Kit)[] s_money =
        [("MP", "item_Shard_Steel_Recycle@Copper"), ("SS", "item_Sack_Water_Creation@Cream")];

    public void Add(SpriteBook.Writer book)
    {
        book.Add("market_stall", Width, Height, Stall);
        foreach (var (store, glyph, finish) in s_signs)
            book.AddLater("btn_" + store, () => Emblem.Alone(glyph, finish, 48));
        foreach (var (money, kit) in s_money)
            book.AddLater(money, () => SpriteBook.Find(kit)!);
    }

    static void Stall(SKCanvas canvas, SKRect box)
    {
        using var frame = Brush.Round(box, 10);
        canvas.Inside(frame, () =>
        {
            canvas.Save();
            canvas.Translate(box.Left, box.Top);
            canvas.Scale(box.Width / Width, box.Height / Height);
            new EveningLand(7, Width, Height).Paint(canvas);
            foreach (var x in (ReadOnlySpan<float>)[80, 294, 508])
                canvas.Glow(x, 52, 70, Palette.Amber.Fade(.55f));
            using var counter = Brush.Rect(Brush.Box(0, 80, Width, 24));
            canvas.Fill(counter, Palette.Wood.Tone(.1f), Palette.Wood.Tone(-.35f));
            canvas.Line(0, 80, Width, 80, Palette.Ink, 3);
            for (var i = 0; i < s_goods.Length; i++)
                SpriteBook.Find(s_goods[i])!.Paint(canvas, Brush.Box(26 + i * 71, 42, 40, 40));
            // The awning hangs in scallops.
            for (var (i, x) = (0, 0f); x < Width; i++, x += Stripe)
            {
                using var cloth = Brush.Round(Brush.Box(x, -20, Stripe, 54), Stripe / 2);
                var colour = i % 2 == 0 ? Palette.Crimson : Palette.Vellum;
                canvas.Fill(cloth, colour.Tone(-.15f), colour.Tone(.05f));
                canvas.Line(cloth, Palette.Ink, 2);
            }
            canvas.Restore();
        });
        canvas.Line(frame, Palette.Brass, 2.5f);
    }
}
