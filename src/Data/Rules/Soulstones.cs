namespace Crownmere;

/// <summary>How many of his soulstones a hero takes to come, and for each star after that.</summary>
public static class Soulstones
{
    /// <summary>The "type" of their rows in the table "item".</summary>
    public const int Type = 2;

    /// <summary>So many their store sells at once.</summary>
    public const int AtOnce = 5;

    /// <param name="hero">The row of one who hasn't come yet.</param>
    public static int ToCall(ITables tables, JsonTree hero) => ForStar(tables, hero, hero.GetInt("star"));

    public static int ForNextStar(ITables tables, JsonTree hero) => ForStar(tables, hero, hero.GetInt("star", 1) + 1);

    /// <summary>Whether a hero who has come needs no more stones than the player has.</summary>
    public static bool IsFull(ITables tables, JsonTree hero, long owned) =>
        (hero.GetInt("quality") - HeroGrowth.LastQuality(tables, hero.GetString("id")), hero.GetInt("star", 1)) switch
        {
            ( > 0, _) or (0, 5) => true,
            (0, 4) => owned >= ForStar(tables, hero, 5),
            _ => false,
        };

    /// <summary>How many of the player's stones a hero who has come needs no more.</summary>
    public static long Spare(ITables tables, JsonTree hero, long owned) => IsFull(tables, hero, 0) ? owned
        : IsFull(tables, hero, owned) ? owned - ForNextStar(tables, hero) : 0;

    public static int ForStar(ITables tables, JsonTree hero, int star) =>
        tables["hero_soulstone"].GetInt($"{hero.GetString("id")}.{hero.GetInt("quality", 1)}.{star}");
}
