namespace Crownmere;

/// <summary>A screen that was opened, with its data; a page also remembers the pop-ups over it.</summary>
public sealed class UIOpenRecord(string uiName, JsonTree? cfg)
{
    readonly List<UIOpenRecord> m_subUIOpenRecords = [];

    public string uiName { get; } = uiName;

    public JsonTree? cfg { get; private set; } = cfg;

    /// <summary>Opening the same screen twice in a row counts once, with the newer data.</summary>
    public static void AddUIOpenRecord(List<UIOpenRecord> recordList, string uiName, JsonTree? cfg)
    {
        if (recordList.LastOrDefault() is { } last && last.uiName == uiName)
            last.cfg = cfg;
        else
            recordList.Add(new(uiName, cfg));
    }

    /// <summary>Removes the oldest record of a screen.</summary>
    public static void RemoveUIOpenRecord(List<UIOpenRecord> recordList, string uiName)
    {
        if (recordList.Find(record => record.uiName == uiName) is { } oldest)
            recordList.Remove(oldest);
    }

    public void AddSubUI(string name, JsonTree? cfg) => AddUIOpenRecord(m_subUIOpenRecords, name, cfg);

    public void RemoveSubUI(string name) => RemoveUIOpenRecord(m_subUIOpenRecords, name);

    public bool Contains(GameObject ui) => ui.Name == uiName || m_subUIOpenRecords.Exists(record => record.uiName == ui.Name);

    /// <summary>Takes the newest pop-up off.</summary>
    public UIOpenRecord? PopSubUI()
    {
        var last = m_subUIOpenRecords.LastOrDefault();
        if (last is not null)
            m_subUIOpenRecords.RemoveAt(m_subUIOpenRecords.Count - 1);
        return last;
    }
}
