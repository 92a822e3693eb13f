namespace Crownmere;

/// <summary>What armies gather, and what the villages add that stand under their protection meanwhile.</summary>
public static class GatherRules
{
    /// <summary>How it stands with armies that gather by themselves.</summary>
    public const int Idle = 0, Running = 1, Paused = 2;

    /// <summary>Villages thank the lords of castles higher than the first of these, and those from the second on with all they can.</summary>
    const int SmallCastle = 10, GreatCastle = 20;

    /// <summary>How heavy one of a good is.</summary>
    public static int Weight(ITables tables, string good) => Math.Max(1, tables["item"].GetInt(good + ".item_weight"));

    /// <summary>
    /// How many soldiers of a kind an army waits for that gathers by itself: those whom its lord has chosen, but not the dead nor those in
    /// bed, nor those who gather already.
    /// </summary>
    /// <param name="kind">The lord's soldiers of that kind: "curnum" at home, and "march".</param>
    /// <param name="chosen">How many he has chosen.</param>
    /// <param name="others">How many of them are out with other armies for which he has chosen soldiers.</param>
    public static int Awaited(JsonTree? kind, int chosen, int others) =>
        Math.Clamp(kind is null ? 0 : kind.GetInt("curnum") + kind.GetInt("march") - others, 0, chosen);

    /// <summary>
    /// What the villages send for an amount that was gathered: as much as a field of the lord's own, as high as his castle, yields in the
    /// time that it takes. So gatherers are worth their way in every castle, while the land itself yields the same to all.
    /// </summary>
    public static long Thanks(ITables tables, string good, long amount, int castle)
    {
        var field = tables["building"].Rows.Select(kind => kind.Row.GetTree($"{castle}.effect"))
            .FirstOrDefault(effect => effect.GetString("p_target") == good);
        var seconds = amount * Weight(tables, good) * Span.Hour / tables["tolvar_rule"].GetDouble("collect_speed");
        var share = Math.Clamp((castle - SmallCastle) / (double)(GreatCastle - SmallCastle), 0, 1);
        return field is null ? 0 : (long)(share * seconds * field.GetDouble("p_speed"));
    }
}
