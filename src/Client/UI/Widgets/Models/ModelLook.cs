using Crownmere.Engine.Figures;

namespace Crownmere;

/// <summary>Says how the figure behind a model's resource path looks: "hero/captain", or "captain_2" for his second skin.</summary>
public static class ModelLook
{
    public static FigureRow Of(string path)
    {
        var name = path[(path.LastIndexOf('/') + 1)..];
        return FigureTable.Find(name) ?? Strangers.Of(name);
    }
}
