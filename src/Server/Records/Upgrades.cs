namespace Crownmere.Server;

/// <summary>
/// What older saves call or mean otherwise, one step after the other. A step on the main branch stays as it is, since saves count them.
/// </summary>
public static class Upgrades
{
    public static readonly IReadOnlyList<Action<Store>> Steps =
    [
        // Friends' letters took the place of Letters of Call.
        static store => store.Change("player", static player => Replace(player, "CALL_LETTER", "SHIP")),
        // Numbers of the agenda's entries never return. Some may still wait for one that has gone, so the next one is far from it.
        static store =>
        {
            var last = store.Read("agenda").Select(static entry => long.Parse(entry.Id)).DefaultIfEmpty().Max();
            store.Change("realm", realm =>
            {
                realm.SetInt64("state.entries", last + 1000);
                return realm;
            });
        },
        static store => End(store, "AllianceLife.Plead", "CharmActions.Come", "ChatLife.Chatter", "FriendLife.Come",
            "HeroFighterActions.Come", "MarchLife.SetOut", "RallyActions.CallAgain", "RebelActions.CallForAllies", "Rivals.SetOut",
            "SiteActions.PlantNext", "Suitors.Court"),
    ];

    /// <summary>Removes what neighbours had planned. They begin anew when a player comes.</summary>
    static void End(Store store, params string[] deeds) =>
        store.Change("agenda", entry => deeds.Contains(entry.GetString("state.method")) ? null : entry);

    /// <summary>Turns what a player has of one item into as many of another.</summary>
    static JsonTree Replace(JsonTree player, string item, string other)
    {
        if (player.GetSubJsonTree("state.bagView.item_list") is { } bag && bag.ContainsKey(item))
        {
            bag.AddInt64(other, bag.GetInt64(item));
            bag.Remove(item);
        }
        return player;
    }
}
