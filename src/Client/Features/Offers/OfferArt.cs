using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>The scenes behind what is offered for a time.</summary>
sealed class OfferArt : IRecipes
{
    /// <summary>The stalls of the variety market: with gifts, with packs, and with the best.</summary>
    static readonly (string Name, SkiaSharp.SKColor Rim)[] s_slots =
        [("muban_daoju", Palette.Sand), ("mubanlan_daoju", Palette.Sky), ("mubanzi_daoju", Palette.Violet)];

    /// <summary>Carts that carry more and more.</summary>
    static readonly (K Glyph, Finish Finish)[] s_carts =
    [
        (K.TrainCarHopper, Finish.Copper), (K.TrainCarHopperFull, Finish.Jade), (K.TrainCarGondolaFull, Finish.Water),
        (K.TrainCarBoxFull, Finish.Magic), (K.TrainCarAutorack, Finish.Gold),
    ];

    static readonly (string Thing, string Kit)[] s_things =
    [
        ("PALACE_COIN", "item_Coin_Gold_Crown@Blood"), ("PT1", "item_Coin_Magic_StarFourPoints@Gold"),
        ("MINERAL_ACCELERATOR", "item_Scroll_Copper_TrainCarHopper@Gold"),
    ];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var (thing, kit) in s_things)
            book.AddLater(thing, () => SpriteBook.Find(kit)!);
        foreach (var (name, rim) in s_slots)
            book.Add(name, new SpriteRecipe(548, 116, margin: Skin.Row.Margin, (canvas, box) =>
                Frames.Plate(canvas, box, Skin.Row with { Rim = rim, RimWidth = 3 })).Stretching(Skin.Row.Cut + 4));
        for (var i = 0; i < s_carts.Length; i++)
        {
            var (glyph, finish) = s_carts[i];
            book.AddLater($"icon_kuangchejiasulibao{i + 1}", () => Emblem.Alone(glyph, finish, 76));
        }
    }
}
