namespace Crownmere;

/// <summary>What only the post needs: the row of a mail that nobody has read yet.</summary>
sealed class MailArt : IRecipes
{
    public void Add(SpriteBook.Writer book) => book.Add("row_new", new SpriteRecipe(540, 88, static (canvas, box) =>
        Frames.Plate(canvas, box, Skin.Row with { Rim = Palette.Amber, RimWidth = 3 })) { Margin = Skin.Row.Margin }.Stretching(Skin.Row.Cut + 4));
}
