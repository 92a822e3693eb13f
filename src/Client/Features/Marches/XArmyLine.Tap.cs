namespace Crownmere;

/// <remarks>A tap on an army may also mean another one that walks there, or what stands below it.</remarks>
public sealed partial class XArmyLine
{
    /// <summary>What lies so near to an army's middle may be meant.</summary>
    const float Reach = 30;

    static readonly (int X, int Y)[] s_near = [(-2, 0), (-1, -1), (0, -2), (-1, 1), (0, 0), (1, -1), (0, 2), (1, 1), (2, 0)];

    void OnTap()
    {
        var (cells, marches) = (CellsBelow().ToList(), MarchesHere().ToList());
        if (cells.Count + marches.Count > 1)
            UIArmySelect.Show(cells, marches);
        else if (marches.Count == 1)
            UIArmyMarchDetail.Show(marchInfo);
        else
            UIWorldMap.OpenCell(cells.FirstOrDefault());
    }

    IEnumerable<JsonTree> CellsBelow()
    {
        var (at, k) = (ArmyPos, Player.GetInt("k"));
        Vector2[] square = [at + new Vector2(-Reach, -Reach), at + new Vector2(Reach, -Reach), at + new Vector2(Reach, Reach),
            at + new Vector2(-Reach, Reach)];
        MapMgr.instance.LocalPosToMapItemCoord(at, out var x, out var y);
        return s_near.Where(near =>
            WorldController.RhombusRectangleCollider(MapMgr.instance.GetRhombusVector(x + near.X, y + near.Y), square))
            .Select(near => WorldMap.GetMapGridData(k, x + near.X, y + near.Y)).OfType<JsonTree>()
            .Where(static cell => cell.GetInt("tp") != 0 && cell.GetString("info.id") != Rebels);
    }

    /// <summary>The armies on this one's cell, with itself. Rebels aren't to be talked to.</summary>
    IEnumerable<JsonTree> MarchesHere()
    {
        MapMgr.instance.LocalPosToMapItemCoord(ArmyPos, out var x, out var y);
        return gameObject.GetComponentInParent<LineMgr>()!.Lines.Where(line =>
        {
            MapMgr.instance.LocalPosToMapItemCoord(line.ArmyPos, out var itsX, out var itsY);
            return (itsX, itsY) == (x, y) && line.marchInfo.GetString("uid") != "rebel";
        }).Select(static line => line.marchInfo);
    }
}
