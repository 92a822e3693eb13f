using Crownmere.Engine.Figures;

namespace Crownmere.Engine;

/// <summary>
/// Faces: "portrait_captain" for those who fight as figures (with "_skin_2" in other clothes), and for any other name somebody who is
/// always the same.
/// "@" and a quality or a button colour choose the backdrop: "portrait_sylwen@5", "portrait_raider@crimson".
/// </summary>
sealed class PortraitRecipes : IRecipes
{
    public void Add(SpriteBook.Writer book)
    {
        book.AddPattern(@"portrait_(.+?)(?:@(\w+))?", match =>
        {
            var name = match.Groups[1].Value;
            var figure = FigureTable.Find(name.Replace("_skin_", "_")) ?? Strangers.Of(name);
            return FigureBust.Portrait(figure, Backdrop(match.Groups[2].Value));
        });
    }

    static SKColor Backdrop(string name) => name switch
    {
        "crimson" => Palette.Crimson,
        "amber" => Palette.Amber,
        "iron" => Palette.Iron,
        "leaf" => Palette.Leaf,
        "sky" => Palette.Sky,
        "violet" => Palette.Violet,
        [>= '1' and <= '6'] => Palette.Quality(name[0] - '0'),
        _ => Palette.Teal,
    };
}
