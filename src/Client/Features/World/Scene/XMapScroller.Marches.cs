namespace Crownmere;

/// <remarks>The marches that cross the view. Their ways end where nobody sees them, however long they are.</remarks>
public sealed partial class XMapScroller
{
    /// <summary>Ways go on so far beyond the edge of the screen.</summary>
    const float marchLineViewExtendSize = 170;

    LineMgr m_marches = null!;

    /// <summary>Shows all marches anew, for the world has told of them.</summary>
    public void UpdateMarchLine() => UpdateMarches(hasNews: true);

    /// <summary>Brings an army to the middle, if it is on the map.</summary>
    public void Follow(string marchId)
    {
        if (m_marches.GetLine(marchId) is { } line)
            SetMapCenterMoveTo(-line.ArmyPos.X, -line.ArmyPos.Y, false);
    }

    /// <summary>Lets the ways follow the view. Who comes into it is shown, and who leaves it isn't.</summary>
    void UpdateMarchLineClip() => UpdateMarches(hasNews: false);

    void UpdateMarches(bool hasNews)
    {
        foreach (var id in m_marches.Names.Where(static id => !WorldMap.marchInfoList.ContainsKey(id)).ToArray())
            m_marches.FreeLine(id);
        foreach (var (id, march) in WorldMap.marchInfoList.Rows)
        {
            var path = PathOf(march);
            if (march.GetEnum<MarchTo>("to") == MarchTo.MARCH_TO_STAY || !path.Exists(static piece => piece.inter is not null))
                m_marches.FreeLine(id);
            else if (hasNews || m_marches.GetLine(id) is not { } line)
                m_marches.DrawLine(id, march, path);
            else
                line.UpdateLineClip(path);
        }
        foreach (var line in m_marches.Lines)
            line.ScaleSigns(SignScale);
    }

    /// <summary>The straight parts of a march's way, from where it set out, and what of them is in view.</summary>
    List<MarchPathInfo> PathOf(JsonTree march)
    {
        var cells = march.GetSubJsonTreeList("posPath").ConvertAll(static cell => At(cell, "x", "y"));
        if (cells.Count == 0)
            cells = [At(march, "startPosX", "startPosY"), At(march, "endPosX", "endPosY")];
        if (march.GetEnum<MarchTo>("to") != MarchTo.MARCH_TO_OUT)
            cells.Reverse();
        var steps = cells.Zip(cells.Skip(1)).Where(static step => step.First != step.Second).ToList();
        var length = steps.Sum(static step => Vector2.Distance(step.First, step.Second));
        var total = march.GetInt("endTime") - march.GetInt("startTime");
        var half = UIMgr.desktopFullSize / (2 * m_scale) + new Vector2(marchLineViewExtendSize);
        var (lowest, highest) = (-m_sc.Offset - half, -m_sc.Offset + half);
        var needTime = 0f;
        return steps.ConvertAll(step =>
        {
            var (from, to) = step;
            var pathTime = Vector2.Distance(from, to) / length * total;
            needTime += pathTime;
            var isSeen = XUtil.GetRelationLine(from, to, lowest, highest, out var a, out var b, true);
            return new MarchPathInfo(from, to, needTime, pathTime, isSeen ? (a, b) : null);
        });

        static Vector2 At(JsonTree place, string x, string y) =>
            MapMgr.instance.MapItemWorldCoordToLocalPos(place.GetInt(x), place.GetInt(y));
    }
}
