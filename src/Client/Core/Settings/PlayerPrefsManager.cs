namespace Crownmere;

/// <summary>Remembers choices on this device, some of them only for a while: "don't ask again today".</summary>
public static class PlayerPrefsManager
{
    const string ActiveTime = "active_time.";

    public static void SetInt(string key, int value, int active_seconds)
    {
        PlayerPrefs.SetInt(key, value);
        SetEnd(key, active_seconds);
    }

    public static void SetString(string key, string value, int active_seconds)
    {
        PlayerPrefs.SetString(key, value);
        SetEnd(key, active_seconds);
    }

    public static void SetFloat(string key, float value, int active_seconds)
    {
        PlayerPrefs.SetFloat(key, value);
        SetEnd(key, active_seconds);
    }

    public static int GetInt(string key, int default_value) =>
        CheckKeyIsActive(key) ? PlayerPrefs.GetInt(key, default_value) : default_value;

    public static string GetString(string key, string default_value) =>
        CheckKeyIsActive(key) ? PlayerPrefs.GetString(key, default_value) : default_value;

    public static float GetFloat(string key, float default_value) =>
        CheckKeyIsActive(key) ? PlayerPrefs.GetFloat(key, default_value) : default_value;

    public static bool CheckKeyIsActive(string key)
    {
        var end = GetKeyActiveTime(key);
        return end < 1 || GetTotalScondes(DeviceClock.Now) < end;
    }

    /// <summary>When a key ends, in seconds of the device's own clock; 0 for never.</summary>
    public static int GetKeyActiveTime(string key) => PlayerPrefs.GetInt(ActiveTime + key);

    public static int GetTotalScondes(DateTime time) => (int)Math.Round((time - DateTime.UnixEpoch).TotalSeconds); // sic

    // Storing without a lifetime leaves an earlier end in force.
    static void SetEnd(string key, int active_seconds)
    {
        if (active_seconds >= 1)
            PlayerPrefs.SetInt(ActiveTime + key, GetTotalScondes(DeviceClock.Now.AddSeconds(active_seconds)));
    }
}
