/*
 * Draws item icons from short recipes and holds the list of items that the game shows. Slot lays
 * the frame of the quality, hands the room inside it to Draw, and writes the label on top. Draw
 * paints the vessel first and then pins the glyph where Vessels.Emblem puts it for that vessel.
 * Draw alone gives the bare icon, without frame or label.
 */
namespace Crownmere.Engine;

/// <summary>An item icon as a recipe: vessel, material, glyph, quality and a short label (amount or time).</summary>
public sealed record ItemLook(string Name, int Quality, Vessel Vessel, Finish Finish, MaterialIconKind? Glyph = null, Finish? GlyphMaterial = null, string Label = "");

public static class Items
{
    /// <summary>A slot in the colour of the quality, with as many gems on its lower edge as the quality has steps.</summary>
    public static void Slot(SKCanvas canvas, SKRect box, ItemLook? item, bool chosen = false)
    {
        // An empty slot is a dent without a quality frame, and chosen has no effect on it.
        if (item is null)
        {
            Frames.Plate(canvas, box, Skin.Dent);
            return;
        }
        var room = Frames.Quality(canvas, box, item.Quality, chosen);
        // In a room of 100 by 100 the icon gets 82 by 82, moved up by 3, so it spans 6 to 88 from
        // the top. The margin follows the width on both axes.
        Draw(canvas, room.Inset(room.Width * .09f).Move(0, -room.Height * .03f), item);
        // The label comes last so that it lies over the icon. Its strip is 15 high whatever the
        // size of the slot, so in a small slot it covers more of the picture.
        if (item.Label != "") TextBrush.Draw(canvas, item.Label, new(room.Left, room.Bottom - 17, room.Right - 3, room.Bottom - 2), TextBrush.Small.At(13), 1);
    }

    public static void Draw(SKCanvas canvas, SKRect box, ItemLook item)
    {
        Vessels.Draw(canvas, item.Vessel, box, item.Finish);
        // Chests, hourglasses and crystals in the list have no glyph: the vessel is the whole
        // picture.
        if (item.Glyph is not { } glyph) return;
        var (x, y, size) = Vessels.Emblem(item.Vessel);
        var side = box.Width * size;
        // Emblem gives the middle and the size as shares of the box. With x .5 and size .4, a box
        // 80 wide gives a side of 32 that starts 24 from the left. The side follows the width
        // alone, so the glyph stays square in any box.
        var spot = Brush.Box(box.Left + box.Width * x - side / 2, box.Top + box.Height * y - side / 2, side, side);
        // A finish given for the glyph wins. Without one, a glyph on a vessel is cream to stand
        // out, as the heart on the healing draught, while an item without a vessel gives its own
        // finish to the glyph, as the gold of the oath blade.
        Icons.Pin(canvas, glyph, spot, item.GlyphMaterial ?? (item.Vessel == Vessel.None ? item.Finish : Finish.Cream));
    }

    /// <summary>
    /// These must stand above All: static fields are set in the order of the text, and the first
    /// sacks read Cloth.
    /// </summary>
    static readonly Finish Cloth = Finish.Of(Palette.Earth), Wine = Finish.Of(Palette.Crimson.Mix(Palette.Plum, .4f));

    /// <summary>
    /// Label is fixed text, so the amount in a name such as "Grain, 10K" has to be changed in both
    /// places. Where Label is passed by name after a glyph, the glyph's finish is left out and
    /// falls back to cream. Entries with Vessel.None bring a glyph, as they have no vessel to show.
    /// The array is shared, so callers should only read it.
    /// </summary>
    public static readonly ItemLook[] All =
    [
        new("Grain, 10K", 2, Vessel.Sack, Cloth, MaterialIconKind.Barley, Finish.Gold, "10K"),
        new("Wood, 10K", 2, Vessel.Sack, Cloth, MaterialIconKind.PineTree, Finish.Leaf, "10K"),
        new("Stone, 5K", 2, Vessel.Sack, Cloth, MaterialIconKind.Wall, Finish.Stone, "5K"),
        new("Iron, 5K", 3, Vessel.Sack, Finish.Jade, MaterialIconKind.Anvil, Finish.Steel, "5K"),
        new("Silver, 50K", 3, Vessel.Sack, Finish.Water, MaterialIconKind.Coins, Finish.Gold, "50K"),
        new("Diamonds, 100", 5, Vessel.Sack, Finish.Magic, MaterialIconKind.DiamondStone, Finish.Water, "100"),
        new("Wooden chest", 1, Vessel.Chest, Finish.Wood, Label: "12"),
        new("Royal chest", 5, Vessel.Chest, Finish.Blood, Label: "3"),
        new("Speed-up, 5 min", 1, Vessel.Hourglass, Finish.Stone, Label: "5m"),
        new("Speed-up, 1 h", 2, Vessel.Hourglass, Finish.Leaf, Label: "1h"),
        new("Speed-up, 8 h", 3, Vessel.Hourglass, Finish.Water, Label: "8h"),
        new("Speed-up, 24 h", 4, Vessel.Hourglass, Finish.Magic, Label: "24h"),
        new("Healing draught", 2, Vessel.Flask, Finish.Blood, MaterialIconKind.Heart, Label: "24"),
        new("Stamina draught", 3, Vessel.Flask, Finish.Leaf, MaterialIconKind.Flash, Finish.Gold, "8"),
        new("Mana draught", 4, Vessel.Flask, Finish.Water, MaterialIconKind.Creation, Label: "5"),
        new("Dragon tonic", 5, Vessel.Flask, Finish.Gold, MaterialIconKind.Fire, Finish.Blood, "1"),
        new("March order", 3, Vessel.Scroll, Finish.Water, MaterialIconKind.Flag, Finish.Blood, "6"),
        new("Teleport", 4, Vessel.Scroll, Finish.Magic, MaterialIconKind.MapMarker, Finish.Jade, "2"),
        new("Peace treaty", 4, Vessel.Scroll, Finish.Jade, MaterialIconKind.Shield, Finish.Water, "8h"),
        new("Letter of recruitment", 2, Vessel.Scroll, Finish.Wood, MaterialIconKind.AccountPlus, Finish.Copper, "9"),
        new("Book of tactics", 3, Vessel.Tome, Finish.Blood, MaterialIconKind.SwordCross, Finish.Gold, "7"),
        new("Book of growth", 2, Vessel.Tome, Finish.Leaf, MaterialIconKind.Sprout, Label: "15"),
        new("Book of stars", 5, Vessel.Tome, Finish.Magic, MaterialIconKind.StarFourPoints, Finish.Gold, "2"),
        new("Builder's manual", 1, Vessel.Tome, Finish.Leather, MaterialIconKind.Hammer, Label: "30"),
        new("Arena medal", 3, Vessel.Coin, Finish.Steel, MaterialIconKind.Sword, Finish.Gold, "240"),
        new("Crown token", 5, Vessel.Coin, Finish.Gold, MaterialIconKind.Crown, Label: "18"),
        new("Guild mark", 2, Vessel.Coin, Finish.Copper, MaterialIconKind.HandCoin, Label: "66"),
        new("Frost crystal", 3, Vessel.Crystal, Finish.Water, Label: "41"),
        new("Blood crystal", 4, Vessel.Crystal, Finish.Blood, Label: "12"),
        new("Sun crystal", 5, Vessel.Crystal, Finish.Gold, Label: "4"),
        new("Hero shard", 4, Vessel.Shard, Finish.Magic, MaterialIconKind.Account, Finish.Gold, "38"),
        new("Beast shard", 2, Vessel.Shard, Finish.Leaf, MaterialIconKind.Paw, Finish.Gold, "52"),
        new("Oath blade", 5, Vessel.None, Finish.Gold, MaterialIconKind.Sword),
        new("Tower shield", 3, Vessel.None, Finish.Water, MaterialIconKind.ShieldCrossOutline),
        new("Hunter's bow", 2, Vessel.None, Finish.Wood, MaterialIconKind.BowArrow),
        new("Battle axe", 4, Vessel.None, Finish.Steel, MaterialIconKind.AxeBattle),
        new("Signet ring", 4, Vessel.None, Finish.Gold, MaterialIconKind.Ring),
        new("War horn", 1, Vessel.None, Finish.Copper, MaterialIconKind.Bugle),
        new("Seer's orb", 5, Vessel.Orb, Finish.Jade, MaterialIconKind.Eye, Label: "1"),
        new("Dragon egg", 5, Vessel.None, Finish.Blood, MaterialIconKind.Egg, Label: "1"),
    ];
}
