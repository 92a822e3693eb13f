using B = Crownmere.Engine.BuildingKind;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>The scenes behind what is offered for a time.</summary>
sealed class OfferArt : IRecipes
{
    static readonly (string Key, Land Land, SkiaSharp.SKColor Light, B[] Buildings)[] s_scenes =
    [
        ("pass", Land.Grass, Palette.Violet, [B.RoseGarden, B.Manor, B.Church, B.Tent, B.Windmill]),
        ("mine", Land.Desert, Palette.Amber, [B.IronMine, B.Quarry, B.DiamondWorks, B.WarCart, B.Forge]),
    ];

    /// <summary>Carts that carry more and more.</summary>
    static readonly (K Glyph, Finish Finish)[] s_carts =
    [
        (K.TrainCarHopper, Finish.Copper), (K.TrainCarHopperFull, Finish.Jade), (K.TrainCarGondolaFull, Finish.Water),
        (K.TrainCarBoxFull, Finish.Magic), (K.TrainCarAutorack, Finish.Gold),
    ];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var (key, land, light, buildings) in s_scenes)
            book.Add($"storedvalue_{key}_bg", EventPictures.Scene(land, light, buildings));
        for (var i = 0; i < s_carts.Length; i++)
        {
            var (glyph, finish) = s_carts[i];
            book.AddLater($"icon_kuangchejiasulibao{i + 1}", () => Emblem.Alone(glyph, finish, 76));
        }
    }
}
