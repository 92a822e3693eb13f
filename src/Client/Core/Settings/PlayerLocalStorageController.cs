namespace Crownmere;

/// <summary>Values of the present player on this device. Other players here have their own.</summary>
public sealed class PlayerLocalStorageController : XActorBehaviour
{
    string m_actor_id = "";

    public override void OnStart() => m_actor_id = Player.GetString("id") is { Length: > 0 } id ? id : Player.GetString("lord.uid");

    /// <summary>
    /// A new world gives its players the ids that others had in the old one. What this device remembers under them isn't theirs.
    /// </summary>
    public static void ForgetNamesake(PropController player)
    {
        var key = player.GetString("lord.uidk");
        var id = player.GetString("lord.uid");
        var born = player.GetInt("reg_time");
        var mark = key + ".reg_time";
        if (key == "" || PlayerPrefs.GetInt(mark) == born)
            return;
        if (PlayerPrefs.HasKey(mark))
            PlayerPrefs.DeleteKeys(name => name.Contains(key) || name.StartsWith(id + "_", StringComparison.Ordinal));
        PlayerPrefs.SetInt(mark, born);
    }

    public string __GetStorageKey(string key) => $"{m_actor_id}_{key}";

    public string GetString(string key, string def) => PlayerPrefs.GetString(__GetStorageKey(key), def);

    public void SetString(string key, string val) => PlayerPrefs.SetString(__GetStorageKey(key), val);

    public int GetInt(string key, int def) => PlayerPrefs.GetInt(__GetStorageKey(key), def);

    public void SetInt(string key, int val) => PlayerPrefs.SetInt(__GetStorageKey(key), val);

    public void Save() => PlayerPrefs.Save();
}
