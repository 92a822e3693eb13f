namespace Crownmere.Server;

/// <summary>How a fight between lords has ended; all that is told of it later comes from here.</summary>
/// <param name="IsWon">The attackers have won.</param>
/// <param name="Place">Where they fought.</param>
/// <param name="Attacker">The lord who attacked.</param>
/// <param name="Defender">The lord who was attacked.</param>
/// <param name="Attackers">The attacker's soldiers by their ids: "sum" before the fight, and how many are "hurt" and "dead" since.</param>
/// <param name="Defenders">The same of the defender.</param>
/// <param name="Loot">What the attackers carry away.</param>
public sealed record FightResult(bool IsWon, (int K, int X, int Y) Place, Player Attacker, Player Defender, JsonTree Attackers, JsonTree Defenders, JsonTree Loot)
{
    /// <summary>The soldiers of one side, counted.</summary>
    /// <param name="what">"sum", "hurt" or "dead".</param>
    public static long Count(JsonTree side, string what) => side.Values.OfType<JsonTree>().Sum(kind => kind.GetInt64(what));
}
