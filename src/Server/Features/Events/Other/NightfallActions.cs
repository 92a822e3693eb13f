namespace Crownmere.Server;

/// <summary>Nightfall: monsters leave their hearts behind, and lures are made of them that bring a lair near the player's city.</summary>
[Answers("ItemAction")]
public sealed class NightfallActions(GameServer server) : TimedEvent(server, "BITEFIGHT")
{
    const string Heart = "HEART_M", Herb = "NIGHT_HERB", Recipes = "item_compose";

    public override void MakeVeteran(Player player)
    {
        Calendar.Begin(Key);
        player.Change(Heart, 40);
        player.Change(Herb, 12);
        player.Change("LURE1", 1);
    }

    /// <summary>What lures are made of is found by the way.</summary>
    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (PlayOf(player) is null)
            return;
        foreach (var item in (ReadOnlySpan<string>)[Heart, Herb])
            Finds.Give(player, Server.Tables["nightfall_find"].GetSubJsonTree(item)!, item, deed, count);
    }

    /// <summary>Makes items out of others, also when the night is over.</summary>
    public JsonTree? composeItem(Player player, JsonTree request)
    {
        var (item, count) = (request.Id("item_id"), request.Count("item_num"));
        var needs = Server.Tables.Row(Recipes, item);
        player.Pay(needs, count);
        return JsonTree.Create("syncItem", new List<JsonTree> { player.Change(item, count) });
    }
}

/// <summary>Lures a lair's monsters out into the open, near the city of who calls them.</summary>
[Answers("WorldwarAction")]
public sealed class LureActions(GameServer server) : ActionGroup(server)
{
    const int FarX = 16, FarY = 30;

    const string NotInMines = "wold_diggings_caozuo2";

    public JsonTree? callActivityLair(Player player, JsonTree request)
    {
        var (item, (k, homeX, homeY)) = (request.Id("item_id"), Castles.Place(player));
        var level = Server.Tables.Row("item", item).GetInt("lair");
        // No lair shows there, and the lure would be lost.
        if (Kingdoms.Plan(k) == LandPlan.MineWar)
            throw new Refusal(NotInMines);
        var kingdom = Kingdoms.Take(k);
        if (level < 1 || Group<Wilds>().Clearing(kingdom, (homeX, homeY), (FarX, FarY), Server.Chance, isRoomy: true) is not var (x, y))
            throw new Refusal(Refusal.BadRequest);
        player.Pay(JsonTree.Create(item, 1));
        Group<Wilds>().Call(player, kingdom, x, y, level);
        return JsonTree.Create("pos", JsonTree.Create("x", x, "y", y, "k", k));
    }
}
