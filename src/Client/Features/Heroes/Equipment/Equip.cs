namespace Crownmere;

/// <summary>Something that a piece of gear can learn from: a kind of stones, or a pile of other pieces.</summary>
/// <param name="TempId">Its number in the list.</param>
/// <param name="Id">The item.</param>
/// <param name="Uid">The pile; empty for stones.</param>
/// <param name="TotalExp">What one of them teaches.</param>
/// <param name="Count">How many there are.</param>
/// <param name="Item">The stone's row, or the piece.</param>
public sealed record Equip(int TempId, string Id, string Uid, int TotalExp, int Count, JsonTree Item)
{
    public int lv => Uid == "" ? 0 : HeroController.GetHeroEquipLv(Item);
}
