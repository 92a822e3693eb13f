namespace Crownmere;

/// <summary>What can come of a draw, and how likely it is.</summary>
static class DrawPrizes
{
    /// <summary>The prizes as the tables have them: "odds", and "item" with an item's number by its id.</summary>
    /// <param name="type">"common", "advanced" or "mythic".</param>
    /// <param name="view">The tavern's state, of which mythic prizes depend.</param>
    public static JsonTree? OddsOf(string type, JsonTree? view) => type switch
    {
        "common" => ConfigManager.GetConfig("f_lottery_list", "1"),
        "advanced" => ConfigManager.GetConfig("f_lottery_list", "3"),
        "mythic" when new MythicCallView(view).Prizes is { Count: > 0 } prizes => prizes,
        _ => null,
    };

    /// <summary>Items with their numbers, in the order of the table.</summary>
    public static IEnumerable<(string Item, int Count)> Of(string type, JsonTree? view) =>
        from prize in OddsOf(type, view)?.Values.OfType<JsonTree>() ?? []
        let content = prize.GetSubJsonTree("item")
        where content is { Count: > 0 }
        select (content.Keys.First(), content.GetInt(content.Keys.First()));
}
