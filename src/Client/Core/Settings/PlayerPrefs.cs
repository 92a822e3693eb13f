namespace Crownmere;

/// <summary>
/// Small values that stay on this device. Until <see cref="Open"/> names a file they last as long as the program; then
/// changes reach the file within a second.
/// </summary>
public static class PlayerPrefs
{
    const int SaveDelay = 1000, NextTry = 60_000;

    static readonly Lock s_lock = new();
    static readonly Timer s_saver = new(static _ => Save());
    static JsonTree s_values = new();
    static string? s_file;
    static bool s_changed;

    /// <summary>Where the settings of a user belong on this system.</summary>
    public static string UserFile => Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.ApplicationData, Environment.SpecialFolderOption.DoNotVerify),
        "crownmere", "settings.json");

    /// <summary>The file that is open, or else the user's own.</summary>
    public static string FileName => s_file ?? UserFile;

    static PlayerPrefs() => AppDomain.CurrentDomain.ProcessExit += static (_, _) => Save();

    /// <summary>Reads the values of a file and keeps them there from now on; null forgets them all.</summary>
    public static void Open(string? file)
    {
        Save();
        lock (s_lock)
            (s_file, s_values, s_changed) = (file, Read(file), false);
    }

    public static bool HasKey(string key)
    {
        lock (s_lock)
            return s_values.ContainsKey(key);
    }

    public static int GetInt(string key, int def = 0) => Get(key) switch
    {
        int number => number,
        long number => (int)number,
        _ => def,
    };

    public static float GetFloat(string key, float def = 0) => Get(key) switch
    {
        float or double or int or long => Convert.ToSingle(Get(key)),
        _ => def,
    };

    public static string GetString(string key, string def = "") => Get(key) as string ?? def;

    public static void SetInt(string key, int value) => Set(key, value);

    public static void SetFloat(string key, float value) => Set(key, value);

    public static void SetString(string key, string value) => Set(key, value);

    public static void DeleteKey(string key) => Set(key, null);

    public static void DeleteKeys(Predicate<string> which)
    {
        lock (s_lock)
            foreach (var key in s_values.Keys.Where(key => which(key)).ToList())
                Set(key, null);
    }

    public static void Save()
    {
        lock (s_lock)
        {
            if (!s_changed || s_file is null)
                return;
            s_changed = false;
            try
            {
                PrivateFiles.Write(s_file, s_values.ToString());
            }
            catch (Exception ex) when (ex is IOException or UnauthorizedAccessException)
            {
                GlobalManager.LogError($"The settings could not be saved: {ex.Message}");
                // A full disk may have room again by then, or when the game ends.
                s_changed = true;
                s_saver.Change(NextTry, Timeout.Infinite);
            }
        }
    }

    static object? Get(string key)
    {
        lock (s_lock)
            return s_values[key];
    }

    static void Set(string key, object? value)
    {
        lock (s_lock)
        {
            if (Equals(s_values[key], value))
                return;
            if (value is null)
                s_values.Remove(KeyValuePair.Create(key, s_values[key]));
            else
                s_values[key] = value;
            if (!s_changed)
                s_saver.Change(SaveDelay, Timeout.Infinite);
            s_changed = true;
        }
    }

    static JsonTree Read(string? file)
    {
        if (!File.Exists(file))
            return new();
        try
        {
            if (JsonTree.Parse(File.ReadAllText(file)) is { } values)
                return values;
            File.Copy(file, file + ".damaged", overwrite: true);
            PrivateFiles.Close(file + ".damaged");
            GlobalManager.LogError($"The settings in {file} are damaged. A copy was kept, and the game starts with new ones.");
        }
        catch (Exception ex) when (ex is IOException or UnauthorizedAccessException)
        {
            GlobalManager.LogError($"The settings could not be read: {ex.Message}");
        }
        return new();
    }
}
