/*
 * Registers a sign for each shelf of the shop in the sprite book, drawn from a glyph and a finish.
 */
using Material.Icons;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>The scenes behind the packs of the shop, and the signs of its shelves.</summary>
sealed class ShopArt : IRecipes
{
    static readonly (string Name, K Glyph, Finish Finish)[] s_signs =
    [
        ("jingjichangshangdian", K.StarCircle, Finish.Gold), ("zhanchanglibao", K.SwordCross, Finish.Steel),
        ("yingxionglibao", K.AccountStar, Finish.Jade),
        ("julonglibao", K.Fire, Finish.Blood), ("zhuangbanlibao", K.Crown, Finish.Gold), ("ziyuanlibao", K.Barrel, Finish.Cream),
        ("tehuilibao", K.TimerSand, Finish.Water), ("yuekalibao", K.CardAccountDetails, Finish.Water),
        ("zhuangbeilibao", K.Anvil, Finish.Steel),
        ("qingrenjielibao", K.Heart, Finish.Blood), ("huodonglibao", K.CalendarStar, Finish.Water),
        ("pifulibao", K.TshirtCrew, Finish.Magic),
        ("qitalibao", K.GiftOpen, Finish.Jade),
    ];

    public void Add(SpriteBook.Writer book)
    {
        // The prefix makes the sprite's full name: the row "yingxionglibao" is found as
        // "btn_yingxionglibao", which UIHeroRaise uses as the icon of its first tab. A changed
        // name here must be changed there too.
        foreach (var (name, glyph, finish) in s_signs)
            book.AddLater("btn_" + name, () => Emblem.Alone(glyph, finish, 48));
    }
}
