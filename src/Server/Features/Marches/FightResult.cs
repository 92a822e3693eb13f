namespace Crownmere.Server;

/// <summary>How a fight between lords has ended; all that is told of it later comes from here.</summary>
/// <param name="IsWon">The attackers have won.</param>
/// <param name="Place">Where they fought.</param>
/// <param name="Loot">What the attackers carry away.</param>
public sealed record FightResult(bool IsWon, (int K, int X, int Y) Place, FightSide Attackers, FightSide Defenders, JsonTree Loot)
{
    /// <summary>Their soldiers were only lent to them. Nobody is beaten for good, and only their heroes have won something.</summary>
    public bool AreLent { get; init; }

    /// <summary>The attackers have caught the lord of the city.</summary>
    public bool IsLordCaught { get; init; }

    /// <summary>The text that tells the attackers why they haven't, when there is more to say than that he got away.</summary>
    public string? WhyLordIsFree { get; init; }
}

/// <summary>One side of a fight.</summary>
/// <param name="Lord">Whose soldiers they are.</param>
/// <param name="Soldiers">His soldiers by their ids: "sum" before the fight, how many are "hurt" and "dead" since, and how many have "risen" again.</param>
/// <param name="Heroes">The ids of those who led them.</param>
/// <param name="IsLed">The lord was there himself.</param>
/// <param name="Formation">How they stood; 0 as at home.</param>
public sealed record FightSide(Player Lord, JsonTree Soldiers, List<string> Heroes, bool IsLed, int Formation)
{
    /// <summary>Those who fought for him.</summary>
    public List<Helper> Helpers { get; init; } = [];

    /// <summary>How much of all that his side could bear the fight has cost.</summary>
    public double Broken { get; init; }

    /// <summary>Each army that fought there.</summary>
    public List<(Player Lord, JsonTree Soldiers, List<string> Heroes)> Armies =>
        [(Lord, Soldiers, Heroes), .. Helpers.Select(static helper => (helper.Lord, helper.Soldiers, helper.Heroes))];

    /// <summary>Whose armies these are. A lord may have several in one place.</summary>
    public IEnumerable<Player> Lords => Armies.Select(static army => army.Lord).Distinct();

    /// <summary>Those who fought for pay, as his soldiers. Nobody wins fame by beating them.</summary>
    public JsonTree Hired { get; init; } = JsonTree.Empty;

    /// <summary>More of his soldiers were out in the world than at home.</summary>
    public bool AreMostAway { get; init; }

    /// <summary>The traps of his city, as his soldiers.</summary>
    public JsonTree Traps { get; init; } = JsonTree.Empty;

    /// <summary>What made them better.</summary>
    public ArmyGains Gains { get; init; } = new(Lord);
}

/// <summary>A lord whose army fought in another's.</summary>
/// <param name="Soldiers">As those of the side.</param>
/// <param name="Loot">What he himself carries away.</param>
public sealed record Helper(Player Lord, JsonTree Soldiers, List<string> Heroes, JsonTree Loot);
