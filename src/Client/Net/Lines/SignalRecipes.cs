namespace Crownmere;

/// <summary>The signs of a good and of a bad connection.</summary>
sealed class SignalRecipes : IRecipes
{
    public void Add(SpriteBook.Writer book)
    {
        book.AddPattern("xinhao_lv4ge", static _ => SpriteBook.Find("icon_SignalCellular3@Leaf"));
        book.AddPattern("icon_wuxinhao", static _ => SpriteBook.Find("icon_SignalCellular1@Blood"));
    }
}
