namespace Crownmere;

/// <summary>What client and server both name of alliances.</summary>
public static class AllianceRules
{
    /// <summary>The first of an alliance's bases, and its flags, by the table "union_build".</summary>
    public const string Base = "UB1", Flag = "UB9";

    /// <summary>The field of its studies whose skills gather energy.</summary>
    public const string Skills = "5";

    /// <summary>The ranking of donors that counts from the first day on.</summary>
    public const string InAll = "3";

    /// <summary>So many leagues there are for the tasks of alliances.</summary>
    public const int Leagues = 4;

    /// <summary>So many coins a member gets in a day at most.</summary>
    public const int MostCoins = 50000;
}
