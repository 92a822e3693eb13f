namespace Crownmere;

/// <summary>Remembers on this device what each player has opened already. What he hasn't keeps its red dot.</summary>
public sealed class ZemRedPointController : XActorBehaviour
{
    /// <summary>What can be opened. The names stand in the settings.</summary>
    public enum RedPointType { kingdomActivity = 0 }

    const int Unopened = 1;

    public static ZemRedPointController Instance => GlobalManager.main_actor.GetComponent<ZemRedPointController>()!;

    /// <summary>Joins the parts that aren't empty by dots.</summary>
    public static string? GetDotString(List<string>? parts) =>
        parts is not { Count: > 0 }
            ? null
            : string.Concat(parts.Select((part, i) => part is null or "" || i == parts.Count - 1 ? part : part + "."));

    public static bool HasUidkRed(string key) => PlayerPrefs.HasKey(key);

    public static bool HasUidkRed(string uidk, RedPointType type, string diff) => HasUidkRed(GetDotString([uidk, type.ToString(), diff])!);

    public bool HasUidkRed(RedPointType type, string diff) => HasUidkRed(Key(type, diff));

    /// <summary>Whether a thing is marked as not yet opened.</summary>
    public bool GetUidkRed(RedPointType type, string diff) => PlayerPrefs.GetInt(Key(type, diff), 0) == Unopened;

    /// <summary>Whether a thing is marked as not yet opened. What the player has never met is marked first.</summary>
    public bool GetFirstClickUidkRed(RedPointType type, string diff)
    {
        if (!HasUidkRed(type, diff))
            SetUidkInt(type, diff, Unopened);
        return GetUidkRed(type, diff);
    }

    public void SetUidkInt(RedPointType type, string diff, int val) => PlayerPrefs.SetInt(Key(type, diff), val);

    string Key(RedPointType type, string diff) => GetDotString([Player.GetString("lord.uidk"), type.ToString(), diff])!;
}
