using SkiaSharp;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>The halls of rulers, the badges of their titles, and what they give.</summary>
sealed class CourtArt : IRecipes
{
    const string Titles = "kingdom_title_", Holy = "holy_title_", Knights = "tarot_knights_title_";

    /// <summary>What helps has a bright badge, and what hinders a dull one.</summary>
    static readonly (string Title, SKColor Color, K Glyph)[] s_badges =
    [
        (Titles + 1, Palette.Amber, K.Crown), (Titles + 2, Palette.Violet, K.BookOpenVariant), (Titles + 3, Palette.Crimson, K.SwordCross),
        (Titles + 4, Palette.Sky, K.Hammer), (Titles + 5, Palette.Tile, K.Spear), (Titles + 6, Palette.Leaf, K.Barley),
        (Titles + 7, Palette.Teal, K.HeartPlus), (Titles + 8, Palette.Sky, K.HorseVariant), (Titles + 38, Palette.Amber, K.Gate),
        (Titles + 11, Palette.Iron, K.ShieldOff), (Titles + 12, Palette.Iron, K.Sleep), (Titles + 13, Palette.Iron, K.BowlMix),
        (Titles + 14, Palette.Iron, K.Snail),
        (Holy + 20, Palette.Amber, K.Church), (Holy + 21, Palette.Crimson, K.Sword), (Holy + 22, Palette.Sky, K.Shield),
        (Holy + 23, Palette.Leaf, K.Heart),
        (Holy + 24, Palette.Teal, K.Compass), (Holy + 25, Palette.Violet, K.BottleTonicPlus), (Holy + 26, Palette.Iron, K.ShieldOff),
        (Holy + 27, Palette.Iron, K.Snail),
        (Knights + 1, Palette.Violet, K.AutoFix), (Knights + 2, Palette.Leaf, K.Basket), (Knights + 3, Palette.Amber, K.Crown),
        (Knights + 4, Palette.Sky, K.ShieldSword),
        (Knights + 5, Palette.Teal, K.HandHeart), (Knights + 6, Palette.Tile, K.Horse), (Knights + 7, Palette.Crimson, K.LightningBolt),
        (Knights + 8, Palette.Iron, K.DramaMasks),
    ];

    static readonly (string Name, string Kit)[] s_same =
    [
        ("kingdom_buff_1", "icon_Hammer@Steel"), ("kingdom_buff_2", "icon_FlaskRoundBottom@Magic"), ("kingdom_buff_3", "icon_Sword@Steel"),
        ("kingdom_buff_4", "icon_Basket@Wood"), ("kingdom_buff_5", "icon_ShieldSword@Gold"),
        ("kingdom_reward_icon_1", "item_chest_royal"), ("kingdom_reward_icon_2", "item_Chest_Water"),
        ("kingdom_reward_icon_3", "item_chest_steel"),
        ("kingdom_reward_icon_4", "item_chest_wood"),
        ("EDICT1", "item_Scroll_Gold_Hammer@Steel"), ("EDICT2", "item_Scroll_Gold_FlaskRoundBottom@Magic"),
        ("EDICT3", "item_Scroll_Gold_Sword@Steel"),
        ("EDICT4", "item_Scroll_Gold_Basket@Wood"), ("EDICT5", "item_Scroll_Gold_ShieldSword@Blood"),
        ("EXPLOIT", "item_Coin_Steel_SwordCross@Blood"),
    ];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var (title, color, glyph) in s_badges)
            book.Add(title, 64, 64, (canvas, box) =>
            {
                Frames.Plate(canvas, box.Inset(box.Width * 0.05f), Skin.Enamel(color));
                Icons.Pin(canvas, glyph, box.Inset(box.Width * 0.2f), Finish.Cream);
            });
        foreach (var (name, kit) in s_same)
            book.AddLater(name, () => SpriteBook.Find(kit)!);
    }
}
