using B = Crownmere.Engine.BuildingKind;

namespace Crownmere;

/// <summary>The pictures with which players are welcomed who come back.</summary>
sealed class ReturnArt : IRecipes
{
    public void Add(SpriteBook.Writer book) => book.Add(
        new EventPicture("event_return", Land.Grass, Palette.Glow, [B.Gate, B.Castle, B.Tavern, B.House, B.Cottage]),
        new EventPicture("event_rebate", Land.Desert, Palette.Violet, [B.DiamondWorks, B.Treasury, B.WarCart, B.Tent, B.House]));
}
