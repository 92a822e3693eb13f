namespace Crownmere;

/// <summary>Who claims a cell: every flag and wonder whose land reaches it, and the one that it belongs to.</summary>
public sealed class MapTerritoryInfo
{
    /// <summary>A wonder's land. No flag can take it.</summary>
    public bool isWonder { get; set; }

    /// <summary>The claim that counts. Its id is the key of the cell on which the flag or wonder stands.</summary>
    public string flagId { get; set; } = "";

    public OrderedDictionary<string, MapFlagInfo> info { get; } = [];

    public string gid => info.GetValueOrDefault(flagId).gid ?? "";

    /// <summary>Whether the territory is in force.</summary>
    public bool isActivity => info.GetValueOrDefault(flagId).isActivity;

    /// <summary>One claim, and the alliance behind it.</summary>
    /// <param name="gid">The alliance.</param>
    /// <param name="time">When the flag was set: the earliest counts.</param>
    /// <param name="gKid">The alliance's kingdom.</param>
    /// <param name="isActivity">Whether the claim is in force.</param>
    /// <param name="isWonder">Whether a wonder makes it.</param>
    /// <param name="gImg">The alliance's banner.</param>
    /// <param name="createGName">Its name, and the short one.</param>
    /// <param name="createGSName">The short name.</param>
    /// <param name="colorId">The colour of its land in the ancient realm; null for none.</param>
    public readonly record struct MapFlagInfo(string gid, int time, int gKid, bool isActivity, bool isWonder, string gImg,
        string createGName, string createGSName, string? colorId);
}
