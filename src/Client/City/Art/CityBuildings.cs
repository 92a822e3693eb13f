using SkiaSharp;

namespace Crownmere;

/// <summary>The buildings of the city by their kinds, "B1" and on.</summary>
sealed class CityBuildings : IRecipes
{
    /// <summary>How far the foot of every building lies above the lower edge of its picture.</summary>
    const float Foot = 46;

    static readonly Dictionary<string, BuildingKind> s_kinds = new()
    {
        ["B0"] = BuildingKind.Plot, ["B1"] = BuildingKind.Castle, ["B2"] = BuildingKind.Gate, ["B3"] = BuildingKind.Sawmill, ["B4"] = BuildingKind.Quarry,
        ["B5"] = BuildingKind.IronMine, ["B6"] = BuildingKind.Farm, ["B7"] = BuildingKind.Barracks, ["B8"] = BuildingKind.Barracks,
        ["B9"] = BuildingKind.Barracks, ["B10"] = BuildingKind.Institute, ["B11"] = BuildingKind.House, ["B13"] = BuildingKind.Watchtower,
        ["B15"] = BuildingKind.Tavern, ["B17"] = BuildingKind.Hospital, ["B18"] = BuildingKind.Embassy, ["B19"] = BuildingKind.Institute,
        ["B20"] = BuildingKind.Cottage, ["B30"] = BuildingKind.Gate, ["B40"] = BuildingKind.DragonLair,
    };

    public void Add(SpriteBook.Writer book)
    {
        for (var i = 0; i <= 41; i++)
        {
            var kind = s_kinds.GetValueOrDefault($"B{i}", BuildingKind.Cottage);
            book.Add($"B{i}", Recipe(kind, kind == BuildingKind.Castle ? new(330, 330) : new(170, 150)));
        }
    }

    static SpriteRecipe Recipe(BuildingKind kind, SKSize size) => new(size.Width, size.Height, (canvas, box) =>
    {
        var part = Math.Min(box.Width / size.Width, box.Height / size.Height);
        var scene = new Landscape();
        scene.Add(box.MidX, box.Bottom - Foot * part, CityPlan.Scale * part, kit => kit.Build(kind));
        scene.Draw(canvas, 1.2f * part);
    }) { Margin = 70 };
}
