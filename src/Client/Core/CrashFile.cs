namespace Crownmere;

/// <summary>
/// Knows what the game was doing when it last reported a failure, and writes that beside the settings when the program dies,
/// so that the player has something to send.
/// </summary>
public static class CrashFile
{
    static string s_context = "";

    public static string Name => Path.Combine(Path.GetDirectoryName(PlayerPrefs.FileName)!, "crash.txt");

    /// <summary>Takes down the state of the game. Only for its own thread.</summary>
    internal static void Note(JsonTree? ctx)
    {
        var facts = new JsonTree();
        try
        {
            Collect(facts);
        }
        catch (Exception ex)
        {
            // A report must not bring forth the next one.
            GlobalManager.LogError(ex.Message);
        }
        s_context = Secrets.Mask($"{facts}\n{ctx}");
    }

    public static void Write(object problem)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Name)!);
        File.WriteAllText(Name,
            $"Crownmere {VersionNo.core_version_string}, {DeviceClock.Now}\n{s_context}\n{Secrets.Mask($"{problem}")}\n");
    }

    static void Collect(JsonTree facts)
    {
        facts["lang"] = LocalizationMgr.languageShortCode;
        facts["state"] = GlobalManager.currentState?.name;
        facts["main_actor_null"] = GlobalManager.main_actor is null;
        facts["is_quitting"] = GlobalManager.isQuitting;
        facts["serverUrl"] = ResourceManager.serverUrl;
        // Before the log-in, whoever played last.
        var lord = GlobalManager.main_actor?.GetComponent<MainActorController>();
        facts["name"] = lord?.name ?? PlayerPrefs.GetString("actor_name");
        facts["lv"] = lord?.level ?? PlayerPrefs.GetInt("actor_lv");
        facts["id"] = lord?.id ?? PlayerPrefs.GetString("actor_id");
        facts["uid"] = lord?.uidk ?? PlayerPrefs.GetString("actor_uid");
        facts["vip_level"] = lord?.vip_level ?? PlayerPrefs.GetInt("actor_vip_level");
    }
}
