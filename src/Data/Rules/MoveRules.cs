namespace Crownmere;

/// <summary>What a move into another kingdom costs, and when the other lords of an account stand in its way.</summary>
public static class MoveRules
{
    /// <summary>What moves a beginner's city anywhere, a grown one into a kingdom of the empire, and into any other.</summary>
    public const string Novice = "TRANSFER_NOVICE", ForEmpire = "EMPIRE_IMMIGRANT", ForOthers = "TRANSFER_IMMIGRANT";

    /// <summary>What a newcomer is told whom a closed kingdom doesn't take in.</summary>
    public const string Closed = "creatrole";

    /// <summary>Only administrators enter a kingdom that is so "open".</summary>
    public const int ForTests = 2;

    /// <summary>The kind of kingdom that belongs to the empire.</summary>
    public const int EmpireKind = 5;

    /// <param name="cost">How many it takes without a discount.</param>
    /// <param name="discount">The part that is left of the price.</param>
    public static int Cost(string item, int cost, float discount) => item is Novice or ForEmpire ? 1 : Math.Max(1, (int)(discount * cost));

    /// <summary>A closed kingdom takes in nobody but those who have played for long or whose account has paid for much.</summary>
    /// <param name="kingdom">Its record.</param>
    /// <param name="svip">The highest rank among buyers that any lord of the account has.</param>
    /// <param name="age">For how many seconds the lord has been there.</param>
    public static bool IsClosed(ITables tables, JsonTree? kingdom, int svip, long age) => kingdom?.GetInt("lock_reg") == 1
        && svip < tables["tolvar_rule"].GetInt("move_limit_vip")
        && age < tables["tolvar_rule"].GetInt64("move_city_limit_day") * Span.Day;

    /// <summary>
    /// Nor may anybody begin anew in a closed kingdom whose account hasn't paid for much, or in one that has become part of another.
    /// </summary>
    /// <param name="svip">As for <see cref="IsClosed"/>.</param>
    public static bool MayFound(ITables tables, JsonTree? kingdom, int svip) =>
        kingdom?.GetInt("combine") != 1 && (kingdom?.GetInt("lock_reg") != 1 || svip >= tables["tolvar_rule"].GetInt("reg_limit_vip"));

    /// <summary>The lords of the account who live in a kingdom already.</summary>
    /// <param name="lords">All of them, with "curKid" and "bornKid", where each lives and was born.</param>
    public static List<JsonTree> LordsIn(IEnumerable<JsonTree> lords, int k) => [.. lords.Where(lord => lord.GetInt("curKid") == k)];

    /// <summary>
    /// Somebody who has moved there from elsewhere keeps the other lords out, unless one of those who live here comes from there.
    /// </summary>
    public static bool IsTaken(List<JsonTree> lords, int here, int there) => LordsIn(lords, there) is [var one]
        && one.GetInt("bornKid") != there && !LordsIn(lords, here).Exists(lord => lord.GetInt("bornKid") == there);
}
