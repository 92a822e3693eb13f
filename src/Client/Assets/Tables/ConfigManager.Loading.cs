using System.Collections;

namespace Crownmere;

/// <remarks>Reads tables. One table, "script_fix", names others to use instead or on top for a publisher.</remarks>
public sealed partial class ConfigManager
{
    /// <summary>How a table of a publisher goes together with the common one.</summary>
    enum PatchMode
    {
        None,
        Instead,
        OnTop,
    }

    /// <summary>The longest of the tables that every city needs.</summary>
    static readonly string[] s_early =
    [
        "f_funtion_unlock_h5", "building", "item", "soldier", "task_daily", "march_skin", "task_growth", "task_main", "lord_eq_advance",
        "lord_eq_material", "lord_eq", "hero", "hero_eq", "skill", "formula", "effect", "tolvar_mount_FB",
    ];

    /// <summary>Those that another thread reads.</summary>
    static readonly Dictionary<string, Task<JsonTree>> s_ahead = [];

    /// <summary>The tables that could not be read; the player hears of each once.</summary>
    readonly SortedSet<string> m_damaged = [];
    bool m_isDamageUntold;

    public static void __CheckLoad(string name)
    {
        if (!IsLoaded(Path.GetFileNameWithoutExtension(name)))
            LoadJsonScript(name);
    }

    /// <summary>Reads, patches and keeps a table. A table that is there already gets the new values in place.</summary>
    public static bool LoadJsonScript(string name)
    {
        var n = Path.GetFileNameWithoutExtension(name);
        try
        {
            var publisher = ResourceManager.serverConfig.GetString("publisher_name");
            var patch = publisher == "" ? null : m_scriptFix.GetSubJsonTree(n);
            if (!Read(n, patch?.GetEnum<PatchMode>("ex_mode") ?? PatchMode.None, patch?.GetString(publisher) ?? "", out var table))
                return false;
            if (m_scripts.GetValueOrDefault(n) is { isEmpty: false } kept && table is not null)
            {
                kept.Replace(table);
                GlobalManager.Log("reload script " + n);
            }
            else
                m_scripts[n] = table;
            return true;
        }
        catch (Exception ex)
        {
            GlobalManager.LogException(ex);
            m_scripts[n] = JsonTree.Empty;
            return false;
        }
    }

    /// <summary>Begins to read tables that came with the program and will soon be asked for.</summary>
    public static void ReadAhead()
    {
        foreach (var name in s_early)
            if (!IsLoaded(name))
                s_ahead[name] = Task.Run(() => TableText.Read(name, TextAsset.Find(name)?.text ?? ""));
    }

    /// <summary>Reads a table without keeping it.</summary>
    public static JsonTree? __LoadScript(string name)
    {
        var n = Path.GetFileNameWithoutExtension(name);
        try
        {
            if (s_ahead.Remove(n, out var table))
                return table.GetAwaiter().GetResult();
            return __LoadScriptAsString(n) is { } text ? TableText.Read(n, text) : null;
        }
        catch (TableException damage)
        {
            GlobalManager.LogError($"fail to parse json {n}: {damage.Message}");
            if (instance.IsAlive())
                instance.NoteDamage(n);
        }
        catch (Exception ex)
        {
            GlobalManager.LogException(ex);
        }
        return null;
    }

    public static string? __LoadScriptAsString(string name)
    {
        GlobalManager.Log("load script " + name);
        var n = Path.GetFileNameWithoutExtension(name);
        ResourceManager.DestroyAssetCache<TextAsset>(n);
        return ResourceManager.LoadTextFromZip(n) is { Length: > 0 } text ? text : null;
    }

    void NoteDamage(string table)
    {
        if (!m_damaged.Add(table) || m_isDamageUntold)
            return;
        m_isDamageUntold = true;
        StartRoutine(TellOfDamage());
    }

    /// <summary>Waits until the player has arrived somewhere, since each step on the way clears the screen.</summary>
    IEnumerator TellOfDamage()
    {
        do
            yield return new WaitSeconds(1);
        while (GlobalManager.currentBattleState is not { isStartOK: true });
        m_isDamageUntold = false;
        UIMgr.instance.ShowOKMessageBox(Localization.Get("tables_damaged", string.Join(", ", m_damaged)));
    }

    static bool Read(string name, PatchMode mode, string patchName, out JsonTree? table)
    {
        table = null;
        switch (mode)
        {
            case PatchMode.None:
                return Need(name, out table);
            case PatchMode.Instead:
                var other = patchName == "" ? name : patchName;
                if (!Need(other, out table))
                    return false;
                GlobalManager.Log("replace with " + other);
                return true;
            case PatchMode.OnTop:
                table = __LoadScript(name);
                if (patchName == "")
                    return true;
                if (!Need(patchName, out var patch))
                    return false;
                (table ?? throw new InvalidDataException($"There is no table {name} to lay {patchName} on.")).Replace(patch!);
                GlobalManager.Log("extend with " + patchName);
                return true;
            default:
                return true;
        }
    }

    static bool Need(string name, out JsonTree? table)
    {
        table = __LoadScript(name);
        if (table is not null)
            return true;
        GlobalManager.Log("fail to load " + name);
        Misses.Note("table", name);
        return false;
    }
}
