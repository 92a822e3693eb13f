namespace Crownmere;

/// <summary>
/// The marks of wonders: that lords fight for them, that only some may cross a bridge, and the way to those of an alliance.
/// </summary>
sealed class WonderArt : IRecipes
{
    static readonly (string Id, string Kit)[] s_marks =
        [("icon_bankaifangzhuangtai", "icon_Bridge@Copper"), ("icon_qiguanjiacheng", "icon_Castle@Gold")];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var (mark, kit) in s_marks)
            book.AddLater(mark, () => SpriteBook.Find(kit)!);
    }
}
