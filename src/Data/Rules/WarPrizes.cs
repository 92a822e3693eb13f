namespace Crownmere;

/// <summary>
/// What points in the war between kingdoms bring, by the table "cross_task_reward". A lover among the prizes comes only once: whoever has
/// her gets the prizes of another row.
/// </summary>
public static class WarPrizes
{
    /// <summary>The aim that may bring a lover.</summary>
    public const string LoversAim = "4";

    const string Usual = "1", ForHerLord = "2";

    /// <summary>The aims of a kind of score with all that they bring.</summary>
    /// <param name="section">How strong the kingdoms are.</param>
    /// <param name="kind">"personal" or "union".</param>
    public static JsonTree? Of(JsonTree? table, int section, string kind) => table?.GetSubJsonTree($"{Usual}.{section}.{kind}");

    /// <summary>What one aim brings to a lord.</summary>
    /// <param name="prize">"reward_3" or, for the losers, "fail_reward_3".</param>
    /// <param name="hasLover">Whether he has the lover whom an item stands for.</param>
    public static JsonTree? Of(JsonTree? table, int section, string kind, string prize, Predicate<string> hasLover)
    {
        var usual = Of(table, section, kind)?.GetSubJsonTree(prize);
        return usual?.GetKeys().Exists(hasLover) == true ? table!.GetSubJsonTree($"{ForHerLord}.{section}.{kind}.{prize}") ?? usual : usual;
    }
}
