namespace Crownmere;

/// <summary>What client and server both name of the arenas.</summary>
public static class ArenaRules
{
    /// <summary>The arena of every day, and that of the ancient realm.</summary>
    public const int Arena = 1, Ancient = 2;

    /// <summary>The numbers under which those who defend the player there are saved, and the three teams in the advanced arena.</summary>
    public const int ArenaForm = 200, AncientForm = 500, DefenceForm = 600;

    /// <summary>So many others a player may save.</summary>
    public const int MostSaved = 5;

    /// <summary>The number under which those three teams are asked for.</summary>
    public const int Defence = 9;

    /// <summary>How many teams meet in the advanced arena.</summary>
    public const int Teams = 3;

    /// <summary>What a report says: how a fight ended for the attacker, and whether it changed their places.</summary>
    public const int Won = 1, Lost = 2, Climbed = 2;

    /// <summary>What one more attack than a day brings costs in diamonds; -1 when it can't be had.</summary>
    /// <param name="number">Its number on this day.</param>
    public static int AttackPrice(ITables tables, int number) =>
        Steps.RowAt(tables["cross_arena_buy"], number, "min", "max")?.GetInt("price") ?? -1;
}
