namespace Crownmere;

/// <summary>
/// The game's static data: named tables of heroes, buildings, items and much more. A table is read when it is first asked
/// for and shared from then on, so nobody may change what comes from here.
/// </summary>
public sealed partial class ConfigManager : Component
{
    static readonly Dictionary<string, JsonTree?> m_scripts = [];
    static List<string> scriptNames = [];
    static JsonTree m_scriptFix = JsonTree.Empty;
    static JsonTree? m_misc;
    static JsonTree? m_formula;

    public static ConfigManager instance { get; private set; } = null!;

    /// <summary>Single settings of the game.</summary>
    public static JsonTree misc => Keep(ref m_misc, "misc") ?? JsonTree.Empty;

    /// <summary>The numbers in the rules of city and world.</summary>
    public static JsonTree rules => GetTable("tolvar_rule");

    /// <summary>The numbers in the formulas of battles.</summary>
    public static JsonTree? formula => Keep(ref m_formula, "formula");

    public static JsonTree? currency => GetConfig("currency");

    protected override void Awake() => instance = this;

    public static void AddPreloadScriptNames(List<string> scriptNames) => ConfigManager.scriptNames = scriptNames;

    /// <summary>Reads the tables that must be there early, among them the one that patches others.</summary>
    public static void Preload()
    {
        foreach (var name in scriptNames)
            if (__LoadScript(name) is { } table && name == "script_fix")
                m_scriptFix = table;
    }

    /// <summary>A whole table; none when it doesn't exist.</summary>
    public static JsonTree? GetConfig(string scriptName) => Table(GetScriptName(scriptName));

    /// <summary>One row of a table.</summary>
    public static JsonTree? GetConfig(string scriptName, string key)
    {
        if (string.IsNullOrEmpty(key) || Table(GetScriptName(scriptName))?.GetSubJsonTree(key) is not { } row)
            return null;
        row.frozen = true;
        return row;
    }

    public static JsonTree? GetConfig(string scriptName, int key) => GetConfig(scriptName, key.ToString());

    /// <summary>A table for those who only read it; an empty one when it doesn't exist.</summary>
    public static JsonTree GetTable(string name) => GetConfig(name) ?? JsonTree.Empty;

    /// <summary>A row of a table for those who only read it; an empty one when it doesn't exist.</summary>
    public static JsonTree GetRow(string table, string key) => GetConfig(table, key) ?? JsonTree.Empty;

    public static JsonTree GetRow(string table, int key) => GetConfig(table, key) ?? JsonTree.Empty;

    public static JsonTree? GetConfigExcludeWarZone(string scriptName) => Table(GetScriptNameExcludeWarZone(scriptName));

    public static bool IsLoaded(string name) => m_scripts.ContainsKey(name);

    public static void UnloadConfig(string scriptName) => m_scripts.Remove(scriptName);

    public static void ReloadConfig(string scriptName)
    {
        UnloadConfig(scriptName);
        LoadJsonScript(scriptName);
    }

    /// <summary>Forgets all tables; they are read again from the archive that has come meanwhile.</summary>
    public static void ClearScript()
    {
        m_scripts.Clear();
        s_ahead.Clear();
        warZoneDic.Clear();
        (m_misc, m_formula) = (null, null);
    }

    static JsonTree? Table(string name)
    {
        __CheckLoad(name);
        var table = m_scripts.GetValueOrDefault(name);
        if (table is not null)
            table.frozen = true;
        return table;
    }

    // A first reading that failed must not settle the matter.
    static JsonTree? Keep(ref JsonTree? kept, string name) => kept ?? (GetConfig(name) is { Count: > 0 } table ? kept = table : null);

    /// <summary>All tables, for rules.</summary>
    internal sealed class View : ITables
    {
        public JsonTree this[string name] => GetTable(name);
    }
}

public static partial class Game
{
    /// <summary>The tables, for the rules in src/Data that the server reckons by too.</summary>
    public static ITables Tables { get; } = new ConfigManager.View();
}
