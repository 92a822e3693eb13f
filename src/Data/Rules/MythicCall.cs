namespace Crownmere;

/// <summary>
/// What comes when the stars call. Of the heroes in a call's pool one comes most often; the player may choose another, and then the two
/// change places. Heroes stand there as their soul stones.
/// </summary>
public static class MythicCall
{
    /// <summary>The hero who comes most often as long as nobody is chosen; null in a pool without one.</summary>
    public static string? MainHero(JsonTree? pool) =>
        pool?.Values.OfType<JsonTree>().FirstOrDefault(static prize => prize.GetInt("isMain") == 1)?.GetString("item");

    /// <summary>The prizes of a pool as the other draws have theirs: "odds", and "item" with the item's number by its id.</summary>
    /// <param name="pool">The row of the table "hero_mythic_call".</param>
    /// <param name="chosen">The hero whom the player has chosen; "" for none.</param>
    public static JsonTree Prizes(JsonTree? pool, string chosen)
    {
        var (main, prizes) = (MainHero(pool), new JsonTree());
        foreach (var (key, prize) in (pool ?? []).Rows)
        {
            var item = prize.GetString("item");
            if (main is not null && chosen != "")
                item = item == chosen ? main : item == main ? chosen : item;
            prizes[key] = JsonTree.Create("odds", prize["odds"], "item", JsonTree.Create(item, prize.GetInt("num")));
        }
        return prizes;
    }

    /// <summary>A reward that promises the main hero brings the chosen one.</summary>
    public static JsonTree Reward(JsonTree? reward, string? main, string chosen)
    {
        var items = new JsonTree();
        foreach (var id in reward?.Keys ?? [])
        {
            var item = id == main && chosen != "" ? chosen : id;
            items[item] = items.GetInt(item) + reward!.GetInt(id);
        }
        return items;
    }
}
