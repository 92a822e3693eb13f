using Material.Icons;
using B = Crownmere.Engine.BuildingKind;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>The pictures with which players are welcomed who come back.</summary>
sealed class ReturnArt : IRecipes
{
    static readonly (string Name, K Glyph, string Color)[] s_tabs =
    [
        ("btn_huiguidenglu", K.HandWave, "teal"), ("btn_huiguirenwu", K.ClipboardCheck, "sky"), ("btn_xiaofeifanli", K.DiamondStone, "violet"),
        ("btn_tehuilibao", K.GiftOpen, "amber"),
    ];

    public void Add(SpriteBook.Writer book)
    {
        book.Add(new EventPicture("event_return", Land.Grass, Palette.Glow, [B.Gate, B.Castle, B.Tavern, B.House, B.Cottage]),
            new EventPicture("event_rebate", Land.Desert, Palette.Violet, [B.DiamondWorks, B.Treasury, B.WarCart, B.Tent, B.House]));
        foreach (var (name, glyph, color) in s_tabs)
            book.AddPattern(name + Emblem.States, match => Emblem.OnButton(glyph, color, match.Groups[1].Value));
    }
}
