namespace Crownmere;

/// <summary>What a move into another kingdom costs, and when the other lords of an account stand in its way.</summary>
public static class MoveRules
{
    /// <summary>What moves a beginner's city anywhere, a grown one into a kingdom of the empire, and into any other.</summary>
    public const string Novice = "TRANSFER_NOVICE", ForEmpire = "EMPIRE_IMMIGRANT", ForOthers = "TRANSFER_IMMIGRANT";

    /// <summary>The kind of kingdom that belongs to the empire.</summary>
    public const int EmpireKind = 5;

    /// <param name="cost">How many it takes without a discount.</param>
    /// <param name="discount">The part that is left of the price.</param>
    public static int Cost(string item, int cost, float discount) => item is Novice or ForEmpire ? 1 : Math.Max(1, (int)(discount * cost));

    /// <summary>The lords of the account who live in a kingdom already.</summary>
    /// <param name="lords">All of them, with "curKid" and "bornKid", where each lives and was born.</param>
    public static List<JsonTree> LordsIn(IEnumerable<JsonTree> lords, int k) => [.. lords.Where(lord => lord.GetInt("curKid") == k)];

    /// <summary>
    /// Somebody who has moved there from elsewhere keeps the other lords out, unless one of those who live here comes from there.
    /// </summary>
    public static bool IsTaken(List<JsonTree> lords, int here, int there) => LordsIn(lords, there) is [var one]
        && one.GetInt("bornKid") != there && !LordsIn(lords, here).Exists(lord => lord.GetInt("bornKid") == there);
}
