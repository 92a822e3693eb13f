namespace Crownmere;

/// <summary>What a hunt costs: the game shows beforehand what the server takes.</summary>
public static class HuntRules
{
    /// <summary>The highest level of common monsters.</summary>
    public const int HighestMonster = 5;

    /// <summary>So often an army attacks a monster on one march.</summary>
    public const int MostAttacks = 10;

    /// <summary>Energy for a number of attacks. Those on great beasts are paid one by one, so each is rounded.</summary>
    /// <param name="kind">Whom the army hunts.</param>
    /// <param name="each">The column "single_energy" of the monster.</param>
    /// <param name="times">How often it attacks.</param>
    /// <param name="bonus">0.25 lets the energy last for a quarter more.</param>
    /// <param name="map">The map on which it stands. Nobody tires of beasts and patrols in the mine war.</param>
    public static int Energy(MARCH_TP kind, float each, int times, float bonus, int map) =>
        kind != MARCH_TP.MARCH_TP_MONSTER_NEW ? (int)MathF.Round(each * times / (1 + bonus))
        : LandPlan.Of(map) == LandPlan.MineWar ? 0 : times * (int)MathF.Round(each / (1 + bonus));
}
