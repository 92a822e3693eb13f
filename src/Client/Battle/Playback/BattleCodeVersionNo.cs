namespace Crownmere;

/// <summary>The version of the rules of battle. A record of one version can't be fought again by another.</summary>
public static class BattleCodeVersionNo
{
    public const int CORE_MAJOR = 0;
    public const int CORE_MINOR = 0;
    public const int CORE_PATCH = 25;
    public const int RELEASE_NO = 13;

    public static string core_version_string { get; } = $"{CORE_MAJOR}.{CORE_MINOR}.{CORE_PATCH}";

    public static int core_version { get; } = StringToInt(core_version_string);

    public static int release_no => RELEASE_NO;

    /// <summary>Up to three numbers with dots between them as one that can be compared.</summary>
    public static int StringToInt(string version)
    {
        var number = 0;
        foreach (var part in version.Split('.').Take(3))
        {
            if (!int.TryParse(part, out var value))
                break;
            number = number * 256 + value;
        }
        return number;
    }
}
