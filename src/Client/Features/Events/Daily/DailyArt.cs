/*
 * Registers further names for existing sprites: button_chumoweidao, for one, leads to
 * btn_chumoweidao. The lookups are passed as delegates, so Add itself finds nothing.
 * UIDailyActivity picks its tab icons by such button_ names.
 */
namespace Crownmere;

/// <summary>The pictures of the activities of the days.</summary>
sealed class DailyArt : IRecipes
{
    static readonly string[] s_tabs =
    [
        "zhanlizhishang", "ziyuanbaozhang", "qianjunwanma", "chumoweidao", "chuyouxunfang", "aiqingzhiyue", "zhengfenduomiao",
    ];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var tab in s_tabs)
            book.AddLater("button_" + tab, () => SpriteBook.Find("btn_" + tab)!);
        book.AddLater("AC", static () => SpriteBook.Find("item_Coin_Gold_Leaf@Leaf")!);
    }
}
