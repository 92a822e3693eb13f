using SkiaSharp;

namespace Crownmere;

/// <summary>
/// A screen with the whole map in small. All that it shows is placed from the picture's upper left corner, and what is tapped there leads
/// the world map to its cell.
/// </summary>
public abstract class MiniMapScreen : XUI
{
    const string WorldMapUI = "WorldMapUI";

    LandPlan? m_shown;

    protected int mapWidth { get; private set; }

    protected int mapHeight { get; private set; }

    protected float mapPicW { get; private set; }

    protected float mapPicH { get; private set; }

    /// <summary>The width of a column, and the height of two rows.</summary>
    protected float gridW { get; private set; }

    protected float gridH { get; private set; }

    protected GameObject mapCollider => xSubObject("MapCollider");

    /// <summary>The islands of the picture, by their numbers.</summary>
    protected static IEnumerable<int> Islands => MapMgr.instance.Land.Islands;

    /// <summary>Where a cell lies on the picture.</summary>
    public Vector2 MapToTiled(int x, int y)
    {
        MapMgr.instance.GetIsometricDisplayCoord(x, y, out var column, out var row);
        return new(MathF.Truncate(gridW * column + (row % 2 == 0 ? 0 : gridW / 2)), -MathF.Truncate(gridH * row / 2));
    }

    /// <summary>Draws the map on which the player is.</summary>
    protected void init()
    {
        var (map, picture) = (MapMgr.instance, xWidget<Widget>("MapCollider"));
        var land = map.Land;
        (mapWidth, mapHeight, mapPicW, mapPicH) = (map.mapW, map.mapH, picture.Width, picture.Height);
        (gridW, gridH) = (mapPicW / mapWidth, mapPicH / mapHeight * 2);
        if (m_shown == land.Plan)
            return;
        m_shown = land.Plan;
        var islands = xSubObject("islands");
        islands.DiscardChildren();
        foreach (var island in land.Islands)
        {
            var sprite = new GameObject($"{island}", islands).AddComponent<Sprite>();
            (sprite.SpriteName, sprite.Depth) = (MiniMapArt.NameOf(land.Plan, island), picture.Depth + 1);
            var (area, size) = (MiniMapArt.Area(land, island), mapPicW / MiniMapArt.Size);
            sprite.SetRect(area.Left * size, -area.Bottom * size, area.Width * size, area.Height * size);
        }
    }

    /// <summary>A closed island is grey.</summary>
    protected void SetIslandGrey(int island, bool isGrey) => xSubObject($"islands/{island}").GetComponent<Widget>().SetGrey(isGrey);

    /// <summary>The veins of ore that the map shows.</summary>
    protected static JsonTree Veins => WorldController.GetMapCoordinateCfgByMapId() ?? JsonTree.Empty;

    /// <summary>Puts a mark on a cell.</summary>
    protected GameObject AddMark(string container, Template template, int x, int y, bool isTapped = true)
    {
        var mark = template.Build(xSubObject(container));
        mark.LocalPosition = new(MapToTiled(x, y), 0);
        if (isTapped)
            mark.SetListener(_ => GoTo(x, y));
        return mark;
    }

    /// <summary>Shows where fields of each level begin; the zones lie one inside the other.</summary>
    protected void ShowLevels()
    {
        var zones = ConfigManager.GetTable("tolvar_resource_coordinate");
        foreach (var zone in xSubObject("resourceLocation").Children)
        {
            var corners = zones.GetSubJsonTree(zone.Name);
            zone.SetActive(corners is not null);
            if (corners is null)
                continue;
            var from = MapToTiled(corners.GetInt("1.0"), corners.GetInt("1.1"));
            var to = MapToTiled(corners.GetInt("3.2"), corners.GetInt("3.3"));
            zone.GetComponent<Widget>()!.SetRect(from.X, to.Y, to.X - from.X, from.Y - to.Y);
            zone.GetWidget<Label>("rice").SetText(BuildingStars.Level(zone.Name));
        }
    }

    /// <summary>Closes the screen and leads the world map to a cell.</summary>
    protected void GoTo(int x, int y)
    {
        UIMgr.instance.OnEvent(WorldMapUI, "OnScrollTo", JsonTree.Create("x", x, "y", y));
        CloseUI();
    }

    /// <summary>Where the picture was tapped, from its upper left corner.</summary>
    protected Vector2 TappedPlace()
    {
        var place = mapCollider.ToLocal(Desktop.ToWorld(Touches.Current.Window));
        return new(place.X, place.Y);
    }

    /// <summary>A building's name on its plate.</summary>
    protected static void ShowName(GameObject mark, string name, int y)
    {
        const int Air = 14;
        var (label, plate) = (mark.GetWidget<Label>("lbl"), mark.GetWidget<Widget>("plate"));
        label.SetText(name);
        plate.Width = label.Width + Air;
        label.gameObject.LocalPosition = plate.gameObject.LocalPosition = new(0, y, 0);
    }

    /// <summary>A building's picture, so high.</summary>
    protected static void ShowBuilding(GameObject mark, string picture, int height)
    {
        var build = mark.GetWidget<Sprite>("build");
        build.SetSpriteNameAndAdjust(picture);
        (build.Width, build.Height) = (build.Width * height / Math.Max(1, build.Height), height);
    }

    /// <summary>Signs that would lie on a building, a name or another sign go to the nearest free place.</summary>
    protected static void StepAside(IEnumerable<GameObject> signs, IEnumerable<GameObject> buildings)
    {
        const int Farthest = 72, Step = 6, Ways = 12;
        var taken = buildings.SelectMany(static mark => new[] { Area(mark, "build"), Area(mark, "plate") }).ToList();
        foreach (var sign in signs)
        {
            var area = Area(sign, "build");
            // All ways of a distance, then the next distance.
            var ways = Enumerable.Range(0, Farthest / Step * Ways).Select(static way =>
            {
                var (sin, cos) = MathF.SinCos(way % Ways * MathF.Tau / Ways);
                return new Vector3(cos, sin, 0) * (way / Ways * Step);
            });
            var aside = ways.FirstOrDefault(way => !taken.Exists(Moved(area, way).IntersectsWith));
            sign.LocalPosition += aside;
            taken.Add(Moved(area, aside));
        }

        static SKRect Moved(SKRect area, Vector3 way) => SKRect.Create(area.Left + way.X, area.Top + way.Y, area.Width, area.Height);
    }

    /// <summary>What a part of a mark covers.</summary>
    static SKRect Area(GameObject mark, string part)
    {
        if (Elements.Find<Widget>(mark, part) is not { gameObject.ActiveSelf: true } widget)
            return SKRect.Empty;
        var middle = mark.LocalPosition + widget.gameObject.LocalPosition;
        return SKRect.Create(middle.X - widget.Width / 2f, middle.Y - widget.Height / 2f, widget.Width, widget.Height);
    }
}
