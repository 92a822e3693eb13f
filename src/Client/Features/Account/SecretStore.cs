namespace Crownmere;

/// <summary>
/// Passwords of the player, kept by the system's own store of secrets and never in plain files. Where there is none they last
/// until the game ends, and the player is told so once.
/// </summary>
public static class SecretStore
{
    const string Told = "secrets_not_kept";

    static readonly Dictionary<string, string> s_known = [];

    /// <summary>The store of this system; null where there is none.</summary>
    public static ISecretKeeper? Keeper
    {
        get;
        set
        {
            field = value;
            s_known.Clear();
        }
    } = OperatingSystem.IsWindows() ? new WindowsSecrets() : OperatingSystem.IsMacOS() ? new MacSecrets()
        : OperatingSystem.IsLinux() ? new LinuxSecrets() : null;

    /// <summary>Tells the secrets of one home from those of others in the same store; empty for the user's own.</summary>
    public static string Home { get; set; } = "";

    public static string Get(string key)
    {
        if (s_known.TryGetValue(key, out var known))
            return known;
        // Asking the store takes time, so the settings say whether it holds anything; an older game kept the secret itself there.
        if (PlayerPrefs.GetString(key) is { Length: > 0 } plain)
            Set(key, plain);
        else
            s_known[key] = PlayerPrefs.GetInt(Mark(key)) == 1 ? Keeper?.Read(key + Home) ?? "" : "";
        return s_known[key];
    }

    public static void Set(string key, string secret)
    {
        PlayerPrefs.DeleteKey(key);
        if (s_known.GetValueOrDefault(key) == secret)
            return;
        s_known[key] = secret;
        var isKept = PlayerPrefs.GetInt(Mark(key)) == 1;
        if (secret == "" && !isKept)
            return;
        var done = Keeper?.Write(key + Home, secret) == true;
        PlayerPrefs.SetInt(Mark(key), done && secret != "" ? 1 : 0);
        if (done || secret == "" || PlayerPrefs.GetInt(Told) == 1)
            return;
        PlayerPrefs.SetInt(Told, 1);
        UIMgr.instance.ShowMessage("secret_not_kept");
    }

    static string Mark(string key) => key + ".kept";
}

/// <summary>A system's store of secrets.</summary>
public interface ISecretKeeper
{
    string? Read(string key);

    /// <summary>Keeps a secret, or removes it when it is empty. False when the store can't be used.</summary>
    bool Write(string key, string secret);
}
