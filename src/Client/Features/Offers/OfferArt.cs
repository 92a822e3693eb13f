namespace Crownmere;

/// <summary>What lies behind that which is offered for a time.</summary>
sealed class OfferArt : IRecipes
{
    /// <summary>The stalls of the variety market: with gifts, with packs, and with the best.</summary>
    static readonly (string Name, SkiaSharp.SKColor Rim)[] s_slots =
        [("muban_daoju", Palette.Sand), ("mubanlan_daoju", Palette.Sky), ("mubanzi_daoju", Palette.Violet)];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var (name, rim) in s_slots)
            book.Add(name, new SpriteRecipe(548, 116, margin: Skin.Row.Margin, (canvas, box) =>
                Frames.Plate(canvas, box, Skin.Row with { Rim = rim, RimWidth = 3 })).Stretching(Skin.Row.Cut + 4));
    }
}
