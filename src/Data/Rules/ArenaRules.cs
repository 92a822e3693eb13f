namespace Crownmere;

/// <summary>More attacks in an arena than a day brings.</summary>
public static class ArenaRules
{
    /// <summary>What one costs in diamonds; -1 when it can't be had.</summary>
    /// <param name="number">Its number on this day.</param>
    public static int AttackPrice(ITables tables, int number) =>
        Steps.RowAt(tables["cross_arena_buy"], number, "min", "max")?.GetInt("price") ?? -1;
}
