using Crownmere.Engine.Figures;
using SkiaSharp;

namespace Crownmere;

/// <summary>Says how the figure behind a model's resource path looks: "hero/captain", or "captain_2" for his second skin.</summary>
public static class ModelLook
{
    static readonly FigureRow[] s_people = [.. FigureTable.Rows.Where(static row => row.Body != Body.Object)];

    /// <summary>Cloth and accent of the skins, after a figure's own colours.</summary>
    static readonly (SKColor Cloth, SKColor Accent)[] s_skins =
    [
        (Palette.Crimson, Palette.Amber), (Palette.Teal, Palette.Snow), (Palette.Violet, Palette.Glow), (Palette.Plum, Palette.Leaf),
        (Palette.Snow, Palette.Sky), (Palette.Forest, Palette.Brass),
    ];

    public static FigureRow Of(string path)
    {
        var name = path[(path.LastIndexOf('/') + 1)..];
        var ending = name.LastIndexOf('_');
        var skin = ending > 0 && int.TryParse(name.AsSpan(ending + 1), out var number) ? number : 0;
        if (skin > 0)
            name = name[..ending];
        // Names without a row of their own get the same figure every time.
        var row = Array.Find(FigureTable.Rows, row => row.Id == name)
            ?? s_people[(int)(name.Aggregate(17u, static (sum, letter) => sum * 31 + letter) % s_people.Length)];
        if (skin == 0)
            return row;
        var (cloth, accent) = s_skins[(skin - 1) % s_skins.Length];
        return row with { Paint = row.Paint with { Cloth = cloth, Accent = accent } };
    }
}
