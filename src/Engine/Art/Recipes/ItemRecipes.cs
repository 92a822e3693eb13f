/*
 * Registers item pictures, each 56 by 56 with a name that starts with "item_". An ItemLook holds a
 * vessel, a finish and perhaps a glyph, and its Draw paints the body through Vessels and then the
 * glyph over it through Icons. ItemRecipes.Add enters the fixed looks first and then one pattern
 * that reads the same parts out of a name. Nothing is painted while recipes are added: the book
 * keeps each look's Draw and it runs later, with whatever canvas and box the caller has.
 */
namespace Crownmere.Engine;

/// <summary>An item as a recipe: a vessel, what it is made of, and a glyph that says what it holds.</summary>
public sealed record ItemLook(Vessel Vessel, Finish Finish, MaterialIconKind? Glyph = null, Finish? GlyphFinish = null)
{
    public void Draw(SKCanvas canvas, SKRect box)
    {
        // The item stays square in any box: it takes the shorter side and sits in the middle. A
        // box 80 wide and 56 high at 0, 0 gives a side of 56, moved 12 to the right.
        var side = Math.Min(box.Width, box.Height);
        box = Brush.Box(box.MidX - side / 2, box.MidY - side / 2, side, side);
        Vessels.Draw(canvas, Vessel, box, Finish);
        // Looks without a glyph, such as the chests and crystals, end here with the bare body.
        if (Glyph is not { } glyph) return;
        // Emblem answers in shares of the square, so the numbers must be multiplied by the side. A
        // sack in a 56 box has (.5, .62, .5): the glyph is 28 wide, centred at 28, 34.72, and its
        // corner lies at 14, 20.72.
        var (x, y, size) = Vessels.Emblem(Vessel);
        size *= side;
        var spot = Brush.Box(box.Left + side * x - size / 2, box.Top + side * y - size / 2, size, size);
        // With Vessel.None there is no body to show the item's finish, so the glyph takes it:
        // "sword" is a gold sword. On a real body the glyph is cream unless the look names a
        // finish, as with the hammer on "speedup_building".
        Icons.Pin(canvas, glyph, spot, GlyphFinish ?? (Vessel == Vessel.None ? Finish : Finish.Cream));
    }
}

/// <summary>
/// The pictures of items, without slot and number. Besides the named ones any name like "item_Flask_Blood_Heart" or
/// "item_Sack_Cloth_Barley@Gold" works: vessel, finish, glyph, finish of the glyph.
/// </summary>
sealed class ItemRecipes : IRecipes
{
    /// <summary>
    /// Keys lack the "item_" that Add puts before them. They begin in lower case while the pattern
    /// in Add wants a capital, so the two kinds of name can't meet. A key written twice raises no
    /// error here: the later entry replaces the earlier one.
    /// </summary>
    static readonly Dictionary<string, ItemLook> Looks = new()
    {
        ["sack_food"] = new(Vessel.Sack, Finish.Cloth, MaterialIconKind.Barley, Finish.Gold),
        ["sack_wood"] = new(Vessel.Sack, Finish.Cloth, MaterialIconKind.PineTree, Finish.Leaf),
        ["sack_stone"] = new(Vessel.Sack, Finish.Cloth, MaterialIconKind.Wall, Finish.Stone),
        ["sack_iron"] = new(Vessel.Sack, Finish.Jade, MaterialIconKind.Anvil, Finish.Steel),
        ["sack_silver"] = new(Vessel.Sack, Finish.Water, MaterialIconKind.Coins, Finish.Gold),
        ["sack_diamond"] = new(Vessel.Sack, Finish.Magic, MaterialIconKind.DiamondStone, Finish.Water),
        ["chest_wood"] = new(Vessel.Chest, Finish.Wood),
        ["chest_steel"] = new(Vessel.Chest, Finish.Steel),
        ["chest_royal"] = new(Vessel.Chest, Finish.Blood),
        ["chest_magic"] = new(Vessel.Chest, Finish.Magic),
        ["speedup"] = new(Vessel.Hourglass, Finish.Leaf),
        ["speedup_building"] = new(Vessel.Hourglass, Finish.Water, MaterialIconKind.Hammer),
        ["speedup_training"] = new(Vessel.Hourglass, Finish.Blood, MaterialIconKind.Sword),
        ["speedup_research"] = new(Vessel.Hourglass, Finish.Magic, MaterialIconKind.FlaskRoundBottom),
        ["speedup_healing"] = new(Vessel.Hourglass, Finish.Leaf, MaterialIconKind.Heart),
        ["draught_healing"] = new(Vessel.Flask, Finish.Blood, MaterialIconKind.Heart),
        ["draught_stamina"] = new(Vessel.Flask, Finish.Leaf, MaterialIconKind.Flash, Finish.Gold),
        ["draught_mana"] = new(Vessel.Flask, Finish.Water, MaterialIconKind.Creation),
        ["draught_dragon"] = new(Vessel.Flask, Finish.Gold, MaterialIconKind.Fire, Finish.Blood),
        ["order_march"] = new(Vessel.Scroll, Finish.Water, MaterialIconKind.Flag, Finish.Blood),
        ["teleport"] = new(Vessel.Scroll, Finish.Magic, MaterialIconKind.MapMarker, Finish.Jade),
        ["treaty"] = new(Vessel.Scroll, Finish.Jade, MaterialIconKind.Shield, Finish.Water),
        ["letter_recruitment"] = new(Vessel.Scroll, Finish.Wood, MaterialIconKind.AccountPlus, Finish.Copper),
        ["book_tactics"] = new(Vessel.Tome, Finish.Blood, MaterialIconKind.SwordCross, Finish.Gold),
        ["book_growth"] = new(Vessel.Tome, Finish.Leaf, MaterialIconKind.Sprout),
        ["book_stars"] = new(Vessel.Tome, Finish.Magic, MaterialIconKind.StarFourPoints, Finish.Gold),
        ["book_building"] = new(Vessel.Tome, Finish.Leather, MaterialIconKind.Hammer),
        ["medal_arena"] = new(Vessel.Coin, Finish.Steel, MaterialIconKind.Sword, Finish.Gold),
        ["medal_crown"] = new(Vessel.Coin, Finish.Gold, MaterialIconKind.Crown),
        ["medal_alliance"] = new(Vessel.Coin, Finish.Copper, MaterialIconKind.HandCoin),
        ["crystal_frost"] = new(Vessel.Crystal, Finish.Water),
        ["crystal_blood"] = new(Vessel.Crystal, Finish.Blood),
        ["crystal_sun"] = new(Vessel.Crystal, Finish.Gold),
        ["shard_hero"] = new(Vessel.Shard, Finish.Magic, MaterialIconKind.Account, Finish.Gold),
        ["shard_beast"] = new(Vessel.Shard, Finish.Leaf, MaterialIconKind.Paw, Finish.Gold),
        ["sword"] = new(Vessel.None, Finish.Gold, MaterialIconKind.Sword),
        ["shield"] = new(Vessel.None, Finish.Water, MaterialIconKind.ShieldCrossOutline),
        ["bow"] = new(Vessel.None, Finish.Wood, MaterialIconKind.BowArrow),
        ["axe"] = new(Vessel.None, Finish.Steel, MaterialIconKind.AxeBattle),
        ["ring"] = new(Vessel.None, Finish.Gold, MaterialIconKind.Ring),
        ["horn"] = new(Vessel.None, Finish.Copper, MaterialIconKind.Bugle),
        ["orb_seer"] = new(Vessel.Orb, Finish.Jade, MaterialIconKind.Eye),
        ["egg_dragon"] = new(Vessel.None, Finish.Blood, MaterialIconKind.Egg),
    };

    public void Add(SpriteBook.Writer book)
    {
        foreach (var (name, look) in Looks) book.Add("item_" + name, 56, 56, look.Draw);
        // The book fits the pattern to the whole name. "item_Sack_Cloth_Barley@Gold" gives Sack,
        // Cloth, Barley and Gold; "item_Flask_Blood" leaves the last two groups unmatched. A
        // finish after "@" is only read behind a glyph, so "item_Sack_Cloth@Gold" does not fit at
        // all.
        book.AddPattern(@"item_([A-Z]\w*?)_([A-Z]\w*?)(?:_(\w+?)(?:@(\w+))?)?", match =>
        {
            // Vessel names must match the enum in case as well. Null declines the name, and the
            // book goes on to its other patterns.
            if (!Enum.TryParse<Vessel>(match.Groups[1].Value, out var vessel)
                || Finish.Find(match.Groups[2].Value) is not { } finish) return null;
            if (!match.Groups[3].Success) return new(56, 56, new ItemLook(vessel, finish).Draw);
            // An unknown glyph declines too. Without an "@" part the look gets null in place of
            // the second finish, which leaves the choice of the glyph's colour to Draw.
            return Icons.Find(match.Groups[3].Value) is { } glyph && Finish.Find(match.Groups[4].Value) is { } second
                ? new(56, 56, new ItemLook(vessel, finish, glyph, match.Groups[4].Success ? second : null).Draw) : null;
        });
    }
}
