namespace Crownmere;

/// <summary>A source of an item, for <see cref="UIBuyNormal"/>.</summary>
/// <param name="type">1 a pack, 2 an item that turns into it, 3 the ways to an item, 4 the next pack of a series.</param>
/// <param name="sort">Lower ones come first.</param>
/// <param name="param">The id; for a series its packs in "list", and in "pay" those that are bought.</param>
public sealed record BuyNormalItem(int type, int sort, object? param);
