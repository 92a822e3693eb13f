namespace Crownmere;

/// <summary>What client and server both name of a lord's looks.</summary>
public static class LookRules
{
    /// <summary>How it stands with a face or a frame, its "status".</summary>
    public const int NotOwned = 1, Owned = 2, InUse = 3, New = 4;

    /// <summary>The "type" of a row of "lord_head".</summary>
    public const int Face = 1, Frame = 2, RareFrame = 3;

    /// <summary>How a lord rides out: on a mount of his grade, on a special one, or not at all.</summary>
    public const int RideNormal = 1, RideSpecial = 2, Rest = 3;
}
