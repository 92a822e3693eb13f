/*
 * Answers requests about wonders: the state of one, its past kings, who has held it for how many
 * seconds, and the gift of a temple. Each public method takes the asking player and his request,
 * gets its facts from Wonders and returns a tree as the reply; an unknown wonder or a gift that
 * isn't due ends in a Refusal. The methods differ in where they look: the view and the list of
 * kings take the kingdom from the request, the rankings from where the player's castle stands, and
 * the gift from what his alliance holds.
 */
namespace Crownmere.Server;

/// <summary>What lords read about a wonder: who holds it, who held it longest, and who has ruled.</summary>
[Answers("WorldwarAction")]
public sealed class WonderViews(GameServer server) : ActionGroup(server)
{
    public JsonTree? wonderView(Player player, JsonTree request)
    {
        var wonder = Wonders.Find(request.Number("k"), request.Id("wonderId")) ?? throw new Refusal(Refusal.BadRequest);
        var (alliance, holder) = (Wonders.AllianceOf(wonder), Wonders.HolderOf(wonder));
        // Holds the values for a wonder that nobody holds; the merge below replaces some of them.
        // Just one of the two times is filled in, depending on whether lords may fight now. The
        // end stays 0 during a fight over a wonder with neither contests nor a closing time.
        var view = JsonTree.Create("k", wonder.K, "x", wonder.Place.X, "y", wonder.Place.Y, "status", wonder.IsContested ? 1 : 0,
            "pkEndTime", wonder.IsContested ? wonder.End : 0, "nextOpenTime", wonder.IsContested ? 0 : wonder.Start,
            "show_reward", wonder.IsNew ? 1 : 0, "name", holder?.Name ?? "", "inConnect", 0, "isAlone", 0, "is_king", 0,
            "bridge_semi_open_et", Wonders.HalfOpenUntil(wonder),
            "temple_npc", holder is null && wonder.IsTemple ? 1 : 0,
            "temple_reward_get", Wonders.HasReward(wonder, player) ? 1 : 0);
        if (wonder.IsTemple)
        {
            view["buff_ids"] = wonder.Blessings();
            // These are the blessings after one more contest. On the last step they equal the
            // present ones: with 3 steps and 2 contests won, both calls pick index 2.
            view["temple_list"] = JsonTree.Create(wonder.Id, wonder.Blessings(after: 1));
        }
        if (alliance is not null && holder is not null)
            view.Merge(JsonTree.Create("uid", holder.Key, "head", holder.State.GetString("lord.head"),
                "lordShow", holder.State.GetString("lord.lordShow"), "gid", alliance.Id, "gName", alliance.State.GetString("g_name"),
                "gSName", alliance.State.GetString("g_s_name"), "gImg", alliance.State.GetString("g_img"),
                "gKid", alliance.State.GetInt("s_id"), "inConnect", Wonders.IsJoined(wonder, alliance) ? 1 : 0,
                "isAlone", Wonders.IsAlone(wonder, alliance) ? 1 : 0, "is_king", wonder.Type == WonderType.Big && !wonder.IsNew ? 1 : 0));
        return view;
    }

    public JsonTree? getHistoryKing(Player player, JsonTree request) => JsonTree.Create("list",
        Wonders.Kings(Kingdoms.Of(request.Number("k")).Number).Index().Select(reign =>
        {
            var king = Neighbours.Get(reign.Item.GetString("uid"));
            var row = Group<ArmyReports>().Describe(king);
            // Numbers follow the order in which Wonders.Kings lists the reigns, starting at 1.
            row.Merge(JsonTree.Create("bound", reign.Index + 1, "t", reign.Item["t"], "kid", MoveActions.HomeOf(king),
                "g_s_name", row["g_shortname"], "uid", king.Key));
            return row;
        }).ToList());
}

/// <summary>Who has held a wonder longest.</summary>
[Answers("RankingAction")]
public sealed class WonderRankings(GameServer server) : ActionGroup(server)
{
    public JsonTree? wonderHoldUserRank(Player player, JsonTree request)
    {
        var wonder = Named(player, request);
        // Seconds are keyed by lord. Those whose lord can't be found any more are dropped by Rank.
        var rows = Rank(Wonders.Held(wonder, "uid"));
        var keeper = Wonders.KeeperOf(wonder)?.Key;
        foreach (var row in rows)
            (row["time"], row["hold_type"]) = (row["score"], row.GetString("uidk") == keeper ? WonderRules.HeldForGood : WonderRules.Held);
        return Contest.Reply(rows, row => row.GetString("uidk") == player.Key);
    }

    public JsonTree? wonderHoldGroupRank(Player player, JsonTree request)
    {
        var held = Wonders.Held(Named(player, request), "gid");
        // Alliances that no longer exist drop out before the numbering, so ranks have no gaps.
        // Equal times still get different ranks: 500, 300 and 300 seconds become 1, 2 and 3.
        var alliances = held.GetKeys().Select(Alliances.Find).OfType<Alliance>().OrderByDescending(one => held.GetInt64(one.Id));
        return Contest.Reply([.. alliances.Select((alliance, i) =>
        {
            var card = Group<AllianceNews>().Card(alliance, player);
            card.Merge(JsonTree.Create("rank", i + 1, "time", held.GetInt64(alliance.Id), "gName", card["g_name"],
                "gSName", card["g_s_name"],
                "gKid", card.GetString("s_id"), "kid", card["s_id"]));
            return card;
        })], row => row.GetString("gid") == Alliances.Of(player)?.Id);
    }

    /// <summary>Lords by the seconds for which they have held something.</summary>
    internal List<JsonTree> Rank(JsonTree held) =>
        Group<Contest>().Rank(held.GetKeys().Select(Server.Players.Find).OfType<Player>(), lord => held.GetInt64(lord.Id));

    /// <summary>
    /// Wonders of different kingdoms share their ids, so the id alone isn't enough; the player's
    /// present kingdom decides which one is meant.
    /// </summary>
    Wonder Named(Player player, JsonTree request) =>
        Wonders.Find(Castles.Place(player).K, request.Id("id")) ?? throw new Refusal(Refusal.BadRequest);
}

/// <summary>The gifts of the ancient realm's temples to the allies who hold them.</summary>
[Answers("AncientAction")]
public sealed class TempleActions(GameServer server) : ActionGroup(server)
{
    public JsonTree? getTempleReward(Player player, JsonTree request)
    {
        // Whoever has gone home from the realm still has his gift.
        var id = request.Id("id");
        var choice = request.Id("index");
        var alliance = Alliances.Of(player);
        var temple = alliance is null ? null : Wonders.HeldBy(alliance).Find(wonder => wonder.Id == id);
        // Without an alliance or a matching temple the pattern fails first, so the later
        // conditions never see a null temple. A new ally has to wait: if the rule were 3600
        // seconds, one who joined 3599 seconds ago is refused, and one who joined 3600 seconds ago
        // isn't.
        if (temple?.Row.GetSubJsonTree("daily_reward." + choice) is not { } reward || !Wonders.HasReward(temple, player)
            || Now - player.State.GetInt64("group.join_time") < Rules.GetInt64("temple_reward_time"))
            throw new Refusal(Refusal.BadRequest);
        Wonders.TakeReward(temple, player);
        return JsonTree.Create("syncItem", player.Receive(reward));
    }
}
