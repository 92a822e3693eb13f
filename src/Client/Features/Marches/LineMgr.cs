namespace Crownmere;

/// <summary>Keeps the lines of all marches in view, each named after its march, and takes them up again for others.</summary>
public sealed class LineMgr : XSmartBehaviour
{
    const string Parked = "line_cache";

    readonly Dictionary<string, XArmyLine> m_lines = [];
    readonly Stack<XArmyLine> m_lineCache = [];

    /// <summary>What lines are made from; set by the layout.</summary>
    Template m_lineSource = null!;

    public IReadOnlyCollection<string> Names => m_lines.Keys;

    public IReadOnlyCollection<XArmyLine> Lines => m_lines.Values;

    public XArmyLine? GetLine(string name) => m_lines.GetValueOrDefault(name);

    /// <summary>Shows a march anew.</summary>
    public void DrawLine(string name, JsonTree march, List<MarchPathInfo> path)
    {
        if (!m_lines.TryGetValue(name, out var line))
        {
            if (!m_lineCache.TryPop(out line))
                line = m_lineSource.Build(gameObject).GetComponent<XArmyLine>()!;
            line.gameObject.Name = name;
            line.gameObject.SetActive(true);
            m_lines[name] = line;
        }
        try
        {
            line.UpdateLine(march, path);
        }
        catch (Exception e)
        {
            // One march that can't be shown must not take the others with it.
            GlobalManager.LogException(e, march);
        }
    }

    public void FreeLine(string name)
    {
        if (!m_lines.Remove(name, out var line))
            return;
        line.gameObject.Name = Parked;
        line.gameObject.SetActive(false);
        m_lineCache.Push(line);
    }

    public void FreeAllLine()
    {
        foreach (var name in m_lines.Keys.ToArray())
            FreeLine(name);
    }

    public override void OnRenderFrameUpdate()
    {
        foreach (var line in m_lines.Values)
            line.UpdatePos();
    }
}
