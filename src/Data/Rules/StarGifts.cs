namespace Crownmere;

/// <summary>Whoever has all blessings of the stars gets something for the points beyond the last one.</summary>
public static class StarGifts
{
    /// <summary>What a player names in place of a blessing, and in place of one chest of the hoard.</summary>
    public const string Beyond = "99", AllChests = "99";

    /// <summary>So many chests the hoard has at once.</summary>
    public const int Chests = 9;

    /// <summary>How many of these gifts wait.</summary>
    /// <param name="taken">How many he has had.</param>
    public static long Waiting(ITables tables, long points, long taken)
    {
        var (blessings, each) = (tables["star_bless"], tables["tolvar_rule"].GetInt64("extra_score"));
        return each == 0 ? 0 : (points - blessings.GetInt64($"{blessings.Count}.need_score")) / each - taken;
    }
}
