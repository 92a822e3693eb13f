/*
 * Registers one event picture under the name mine_war_scene: grass land, a violet palette and five
 * building kinds.
 */
using B = Crownmere.Engine.BuildingKind;

namespace Crownmere;

/// <summary>The picture of the mine war.</summary>
sealed class MineWarArt : IRecipes
{
    public void Add(SpriteBook.Writer book) =>
        book.Add(new EventPicture("mine_war_scene", Land.Grass, Palette.Violet, [B.Forge, B.IronMine, B.Quarry, B.Tent, B.WarCart]));
}
