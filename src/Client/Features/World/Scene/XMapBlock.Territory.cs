namespace Crownmere;

/// <remarks>The border of the territory that a cell belongs to: a line along each edge behind which other land begins.</remarks>
public sealed partial class XMapBlock
{
    const string Solid = "lingdishixian_bai_xie", Dashed = "lingdixuxian_bai_xie";

    const string SideCorner = "lingdishixian_bai_zuo", EndCorner = "lingdishixian_bai_xia";

    /// <summary>
    /// Where two edges of a territory meet at the corner of a cell that has neither: the side of that corner, its picture, and whether it
    /// is turned over. The sides count from the left one clockwise.
    /// </summary>
    static readonly (int Side, string Sprite, Flip Flip)[] s_corners =
    [
        (0, SideCorner, Flip.None), (2, EndCorner, Flip.Horizontally | Flip.Vertically),
        (4, SideCorner, Flip.Horizontally | Flip.Vertically), (6, EndCorner, Flip.None),
    ];

    /// <summary>The lines in the layout of the border.</summary>
    static readonly string[] s_edges = ["1", "2", "3", "4"];

    Template m_areaTemplate = null!;
    GameObject? areaSp;

    void SetTerritory(int k, int x, int y)
    {
        var land = WorldMap.territoryDic.GetValueOrDefault(WorldController.GetMapGridKey(k, x, y));
        bool[] sides = [];
        var isBorder = land is not null && WorldMap.CheckSide(k, x, y, land.gid, out sides);
        if (isBorder)
            areaSp ??= m_areaTemplate.Build(gameObject);
        areaSp?.SetActive(isBorder);
        if (!isBorder)
            return;

        var color = ColorOf(land!);
        for (var edge = 0; edge < s_edges.Length; edge++)
        {
            var line = areaSp!.Find(s_edges[edge])!.GetComponent<Sprite>()!;
            (line.SpriteName, line.Color) = (land!.isActivity ? Solid : Dashed, color);
            line.gameObject.SetActive(sides[2 * edge + 1]);
        }
        var notch = areaSp!.Find("Corner")!.GetComponent<Sprite>()!;
        var corner = land!.isActivity
            ? s_corners.FirstOrDefault(at => sides[at.Side] && !sides[at.Side + 1] && !sides[(at.Side + 7) % 8]) : default;
        notch.gameObject.SetActive(corner.Sprite is not null);
        if (corner.Sprite is null)
            return;
        (notch.SpriteName, notch.Flip, notch.Color) = (corner.Sprite, corner.Flip, color);
        notch.gameObject.LocalPosition = corner.Side switch
        {
            0 => new(-BLOCK_WIDTH / 2, 0, 0),
            2 => new(0, BLOCK_HEIGHT / 2, 0),
            4 => new(BLOCK_WIDTH / 2, 0, 0),
            _ => new(0, -BLOCK_HEIGHT / 2, 0),
        };
    }

    /// <summary>The colour of the alliance's banner; land that isn't in force is grey to all but its owners.</summary>
    static Color ColorOf(MapTerritoryInfo land)
    {
        var flag = land.info[land.flagId];
        var isOwn = flag.gid is not ("" or "0") && flag.gid == Alliance.gid;
        if (flag.colorId is { } id && MapMgr.instance.GetAncientHonorColour(id, out var honour, isOwn))
            return honour;
        if (!isOwn && (flag.gImg == "" || !land.isActivity))
            return XColorTable.NameToColor("gray");
        return MapMgr.instance.flagColor.GetValueOrDefault(flag.gImg, XColorTable.BBCodeToColor("000000"));
    }
}
