/*
 * Draws the alliances' borders over several frames. UpdateFlag hides the lines and gives the
 * cells, as ReadFlag understands them, to a new MiniTerritory; DrawBorders then works through its
 * queue, called once for each rendered frame. When the queue is empty, the lines appear and taps
 * are soon let through again. As long as m_territory isn't null, there is work left.
 */
using System.Diagnostics;

namespace Crownmere;

/// <remarks>The borders of all alliances. They take a while, so they come a few at a time and show together.</remarks>
public sealed partial class MiniWorld
{
    /// <summary>So long may the borders hold up a frame, in milliseconds.</summary>
    const int MostMilliseconds = 20;

    const int SecondsToRest = 1;

    MiniTerritory? m_territory;

    void UpdateFlag()
    {
        xWidget<MiniMapLines>("map").Clear();
        xSubObject("map").SetActive(false);
        // ReadFlag gives null for hidden wonders and for buildings of unknown size; OfType drops
        // these.
        m_territory = new(Data.GetSubJsonTreeList("map").Select(ReadFlag).OfType<MiniTerritory.Flag>(),
            static (x, y) => MapMgr.instance.GetTileProperty(x, y, "type"));
    }

    MiniTerritory.Flag? ReadFlag(JsonTree cell)
    {
        var isWonder = cell.GetEnum<MAP_TP>("mapTp") == MAP_TP.WONDER;
        var (id, gid) = (cell.GetString(isWonder ? "id" : "buildId"), cell.GetString("gId"));
        if (isWonder && HideWonder(id))
            return null;
        if (!MapMgr.instance.buildSize.TryGetValue(id, out var size))
        {
            GlobalManager.LogError("no buildSize of " + id);
            return null;
        }
        var isActivity = cell.GetInt("isActivity") == (int)TerritoryStatus.T_ACTIVITY;
        return new(cell.GetInt("x"), cell.GetInt("y"), size, cell.GetInt("setTime"), cell.GetInt("gId"),
            isActivity, isWonder, ColorOf(gid, isActivity));
    }

    /// <summary>In the ancient realm alliances choose a colour; elsewhere their banner has one.</summary>
    Color ColorOf(string gid, bool isActivity)
    {
        var alliance = Data.GetSubJsonTree("groupList")?.GetSubJsonTree(gid);
        // An empty gid never counts as own, even if the player's is empty too.
        var isOwn = gid != "" && gid == Alliance.gid;
        if (GlobalManager.IS_ANCIENT && alliance?.GetInt("colorId") >= 1
            && MapMgr.instance.GetAncientHonorColour(alliance.GetString("colorId"), out var honour, isOwn))
            return honour;
        // Also reached in the ancient realm if no colour was chosen. Other alliances show their
        // banner's colour only in an activity, and are gray otherwise.
        return (isActivity || isOwn) && MapMgr.instance.flagColor.TryGetValue(alliance?.GetString("g_img") ?? "", out var color)
            ? color : XColorTable.NameToColor("gray");
    }

    void DrawBorders()
    {
        if (m_territory is null)
            return;
        var (lines, watch) = (xWidget<MiniMapLines>("map"), Stopwatch.StartNew());
        // The time is checked between borders, not within one, so a long border is finished even
        // past the limit.
        while (watch.ElapsedMilliseconds <= MostMilliseconds && m_territory.Borders.TryDequeue(out var border))
            foreach (var line in MiniTerritory.Trace(border))
                lines.Add(MapToTiled(line.From.X, line.From.Y), MapToTiled(line.To.X, line.To.Y), line.Color, !line.IsActivity);
        if (m_territory.Borders.Count > 0)
            return;
        m_territory = null;
        lines.gameObject.SetActive(true);
        // With no borders at all the first call gets here, so the lock set by UpdateInfo is lifted
        // then too.
        DelayCall(SecondsToRest, _ => canClickMap = true);
    }
}
