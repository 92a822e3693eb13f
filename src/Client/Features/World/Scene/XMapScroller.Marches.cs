using System.Runtime.CompilerServices;

namespace Crownmere;

/// <remarks>The marches that cross the view. Their ways end where nobody sees them, however long they are.</remarks>
public sealed partial class XMapScroller
{
    /// <summary>Ways go on so far beyond the edge of the screen.</summary>
    const float marchLineViewExtendSize = 170;

    /// <summary>So many marches come into view in one frame; others follow in the next, and the map moves on evenly.</summary>
    const int MostNewMarches = 2;

    /// <summary>The whole way of each march: a kingdom has hundreds, and all are looked at whenever the map moves.</summary>
    readonly ConditionalWeakTable<JsonTree, List<MarchPathInfo>> m_ways = [];

    LineMgr m_marches = null!;
    bool m_hasMarchNews, m_hasLateMarch;

    /// <summary>Shows all marches anew, for the world has told of them. Many set out at once, so this waits for the next frame.</summary>
    public void UpdateMarchLine() => m_hasMarchNews = true;

    /// <summary>Brings an army to the middle, if it is on the map.</summary>
    public void Follow(string marchId)
    {
        if (m_marches.GetLine(marchId) is { } line)
            SetMapCenterMoveTo(-line.ArmyPos.X, -line.ArmyPos.Y, false);
    }

    /// <summary>Lets the ways follow the view. Who comes into it is shown, and who leaves it isn't.</summary>
    void UpdateMarchLineClip()
    {
        foreach (var id in m_marches.Names.Where(static id => !WorldMap.marchInfoList.ContainsKey(id)).ToArray())
            m_marches.FreeLine(id);
        var half = UIMgr.desktopFullSize / (2 * m_scale) + new Vector2(marchLineViewExtendSize);
        var (lowest, highest) = (-m_sc.Offset - half, -m_sc.Offset + half);
        var (hasNews, room) = (m_hasMarchNews, MostNewMarches);
        m_hasMarchNews = m_hasLateMarch = false;
        foreach (var (id, march) in WorldMap.marchInfoList.Rows)
        {
            var way = m_ways.GetValue(march, WayOf);
            if (march.GetEnum<MarchTo>("to") == MarchTo.MARCH_TO_STAY || !IsSeen(way, lowest, highest))
            {
                m_marches.FreeLine(id);
                continue;
            }
            var line = m_marches.GetLine(id);
            if (line is null && room-- <= 0)
            {
                m_hasLateMarch = true;
                continue;
            }
            var path = way.ConvertAll(piece => piece with
            {
                inter = XUtil.GetRelationLine(piece.startPos, piece.endPos, lowest, highest, out var a, out var b, true) ? (a, b) : null,
            });
            if (hasNews || line is null)
                m_marches.DrawLine(id, march, path);
            else
                line.UpdateLineClip(path);
        }
        foreach (var shown in m_marches.Lines)
            shown.ScaleSigns(SignScale, Math.Min(1, Usual / m_scale));
        m_hasPlateNews |= hasNews || room < MostNewMarches;
    }

    static bool IsSeen(List<MarchPathInfo> way, Vector2 lowest, Vector2 highest)
    {
        foreach (var piece in way)
            if (XUtil.GetRelationLine(piece.startPos, piece.endPos, lowest, highest, out _, out _, true))
                return true;
        return false;
    }

    /// <summary>The straight parts of a march's way, from where it set out.</summary>
    static List<MarchPathInfo> WayOf(JsonTree march)
    {
        var cells = march.GetSubJsonTreeList("posPath").ConvertAll(static cell => At(cell, "x", "y"));
        if (cells.Count == 0)
            cells = [At(march, "startPosX", "startPosY"), At(march, "endPosX", "endPosY")];
        if (march.GetEnum<MarchTo>("to") != MarchTo.MARCH_TO_OUT)
            cells.Reverse();
        var steps = cells.Zip(cells.Skip(1)).Where(static step => step.First != step.Second).ToList();
        var length = steps.Sum(static step => Vector2.Distance(step.First, step.Second));
        var total = march.GetInt("endTime") - march.GetInt("startTime");
        var needTime = 0f;
        return steps.ConvertAll(step =>
        {
            var pathTime = Vector2.Distance(step.First, step.Second) / length * total;
            needTime += pathTime;
            return new MarchPathInfo(step.First, step.Second, needTime, pathTime, null);
        });

        static Vector2 At(JsonTree place, string x, string y) =>
            MapMgr.instance.MapItemWorldCoordToLocalPos(place.GetInt(x), place.GetInt(y));
    }
}
