namespace Crownmere;

/// <summary>The version of this client, which the addresses of its updates contain.</summary>
public static class VersionNo
{
    public const int CORE_MAJOR = 3;
    public const int CORE_MINOR = 9;
    public const int CORE_PATCH = 5;
    public const int RELEASE_NO = 200871;

    public static int core_version => CORE_MAJOR << 16 | CORE_MINOR << 8 | CORE_PATCH;

    public static string core_version_string => $"{CORE_MAJOR}.{CORE_MINOR}.{CORE_PATCH}";

    public static int release_no => RELEASE_NO;

    /// <summary>"3.9.5" as a number that can be compared; 0 for what is no version.</summary>
    public static int StringToInt(string version) => JsonTree.ToIntArray(version, '.') switch
    {
        [var major, var minor, var patch, ..] => (major << 16) + (minor << 8) + patch,
        [var major, var minor] => (major << 8) + minor,
        [var only] => only,
        _ => 0,
    };
}
