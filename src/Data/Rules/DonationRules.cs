namespace Crownmere;

/// <summary>What members can donate to the studies of their alliance.</summary>
public static class DonationRules
{
    /// <summary>How a member donates, and how often at once.</summary>
    public const int WithGoods = 1, WithDiamonds = 2, AtOnce = 10;

    const int Step = 10;

    /// <summary>How many donations of goods come back with time.</summary>
    public static int Most(ITables tables) => tables["lord_power"].GetInt("donation.power_max");

    /// <summary>Seconds until one more comes back.</summary>
    public static int Period(ITables tables) => tables["lord_power"].GetInt("donation.time");

    /// <summary>So many donations of a day grow dearer in diamonds.</summary>
    public static int Steps(ITables tables) => tables["tolvar_rule"].GetInt("donation_limit");

    /// <summary>The price of the next one in diamonds.</summary>
    /// <param name="left">How many of those steps are left.</param>
    public static int Diamonds(ITables tables, int left) => (Steps(tables) - left + 1) * Step;
}
