namespace Crownmere;

/// <summary>What only the post needs: the row of a mail that nobody has read yet.</summary>
sealed class MailArt : IRecipes
{
    static readonly Skin s_row = Skin.Row with { Rim = Palette.Amber, RimWidth = 3 };

    public void Add(SpriteBook.Writer book)
    {
        var row = new SpriteRecipe(540, 88, static (canvas, box) => Frames.Plate(canvas, box, s_row)) { Margin = s_row.Margin };
        book.Add("row_new", row.Stretching(s_row.Cut + 4));
    }
}
