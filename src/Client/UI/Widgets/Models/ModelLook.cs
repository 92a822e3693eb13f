using Crownmere.Engine.Figures;

namespace Crownmere;

/// <summary>Says how the figure behind a model's resource path looks: "hero/captain", or "captain_2" for his second skin.</summary>
public static class ModelLook
{
    static readonly FigureRow[] s_people = [.. FigureTable.Rows.Where(static row => row.Body != Body.Object)];

    public static FigureRow Of(string path)
    {
        var name = path[(path.LastIndexOf('/') + 1)..];
        // Names without a row of their own get the same figure every time.
        return FigureTable.Find(name) ?? s_people[(int)(name.Aggregate(17u, static (sum, letter) => sum * 31 + letter) % s_people.Length)];
    }
}
