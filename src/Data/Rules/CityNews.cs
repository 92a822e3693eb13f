namespace Crownmere;

/// <summary>What happens to a city from outside: a burning wall, a city driven away, and gifts that make up for it.</summary>
public static class CityNews
{
    /// <summary>What the message about it says.</summary>
    public const int WallBurns = 1, GiftCame = 2, CityMoved = 3;

    /// <summary>Where the player's data says whether a gift waits to be fetched: 1 when it does.</summary>
    public const string GiftWaits = "compensate_reward_fn";

    /// <summary>The wall's "fire_type" while it burns.</summary>
    public const int OnFire = 2;
}
