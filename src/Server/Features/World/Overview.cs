namespace Crownmere.Server;

/// <summary>What players can learn of a whole kingdom at once: its mini map, and what can be searched for there.</summary>
[Answers("GroupAction")]
public sealed class Overview(GameServer server) : ActionGroup(server)
{
    /// <summary>A setting of an alliance: 1 when only its officers see where everybody lives.</summary>
    const string MapRight = "map_view";

    const string NoRight = "msg_code_208";

    /// <summary>Where armies have fought lately, among the notes of a kingdom, and for how many seconds mini maps show it.</summary>
    const string Battles = "battles";

    const int BattleShows = 10 * Span.Minute;

    /// <summary>What the mini map shows of a kingdom, without one of the player's own.</summary>
    public JsonTree? getMapViewPos(Player player, JsonTree request)
    {
        var kingdom = Kingdoms.Of(request.ContainsKey("kid") ? request.Number("kid") : Castles.Place(player).K);
        var plan = Kingdoms.Plan(kingdom.Number);
        var alliance = Alliances.Of(player);
        var times = Wonders.OpeningTimes(kingdom.Number);
        var opening = times.GetInt64(WonderRules.Throne);
        var whole = new MapView(kingdom.Number, plan.Columns, plan.Rows / 2, 2 * plan.Columns, plan.Rows);
        IMapCells[] holders = [Group<Territories>(), Wonders];
        var land = holders.SelectMany(group => group.In(kingdom, whole)).Select(static cell => JsonTree.Create(
            "x", cell.X, "y", cell.Y, "mapTp", cell.Tp, "gId", cell.CreateGid != "" ? cell.CreateGid : cell.Gid, "id", cell.Info.Id,
            "buildId", cell.Info.BuildId, "setTime", cell.Info.SetTime, "isActivity", cell.Info.IsActivity)).ToList();
        var ids = land.Select(static cell => cell.GetString("gId")).Append(alliance?.Id ?? "").Distinct();
        return JsonTree.Create(
            "npc_ids", Server.Tables["tolvar_monster"].Values.OfType<JsonTree>().Where(static row => row.GetString("res_path") == "")
                .Select(static row => row.GetString("type")).Distinct().ToList(),
            "map", land, "groupList", Banners(kingdom.Number, ids), "pos", alliance is null ? new() : Members(alliance, player),
            "wonderOpenTime", times, "boundId", Wonders.Kings(kingdom.Number).Count,
            "openTimeArr", JsonTree.Create("1", opening), "openTime", opening > Now ? opening : 0,
            "view", alliance?.State.GetInt(MapRight) ?? 0, "mini_map_fire_list", BattlesIn(kingdom),
            "unionBattle_pos", Group<BattleActions>().RaidersOf(player) is { } enemy
                ? Places(enemy, Alliances.Members(enemy)) : new());
    }

    /// <summary>Mini maps show for a while that armies have fought on a cell.</summary>
    /// <param name="place">The cell.</param>
    /// <param name="isWar">Whether it was about a city or a wonder. Hunters leave nothing but smoke.</param>
    internal void MarkBattle((int K, int X, int Y) place, bool isWar)
    {
        var ((k, x, y), kingdom) = (place, Kingdoms.Take(place.K));
        var battles = BattlesIn(kingdom);
        var end = Now + BattleShows;
        var sign = isWar ? BattleSign.Fire : BattleSign.Smoke;
        battles[$"{k}_{x}_{y}"] = JsonTree.Create("et", end, "tp", sign);
        kingdom.Notes[Battles] = battles;
        foreach (var player in Kingdoms.Watching(view => view.K == k))
            player.Push(ZemMsgNo.ACK_MAP_BATTLE, JsonTree.Create("k", k, "x", x, "y", y, "et", end, "tp", sign));
    }

    /// <summary>The leader decides who sees where the members live.</summary>
    public JsonTree? setMapViewFlag(Player player, JsonTree request)
    {
        var alliance = Alliances.TakeOf(player);
        if (alliance.LeaderId != player.Id)
            throw new Refusal(NoRight);
        alliance.State.SetInt(MapRight, request.Number("view", 0, 1));
        return JsonTree.Create("view", alliance.State.GetInt(MapRight));
    }

    JsonTree BattlesIn(Kingdom kingdom)
    {
        var battles = new JsonTree();
        foreach (var (place, sign) in kingdom.Notes.GetTree(Battles).Rows)
            if (sign.GetInt64("et") > Now)
                battles[place] = sign.Clone();
        return battles;
    }

    JsonTree Banners(int k, IEnumerable<string> ids)
    {
        var banners = new JsonTree();
        foreach (var id in ids)
            if (Alliances.Find(id)?.State is { } alliance)
                banners[id] = JsonTree.Create("g_img", alliance.GetString("g_img"), "gKid", alliance.GetInt("s_id"),
                    "colorId", Group<RealmSeasons>().ColorIn(k, alliance.GetInt("s_id")));
        return banners;
    }

    /// <summary>Where the other members live, by their posts.</summary>
    JsonTree Members(Alliance alliance, Player player)
    {
        if (alliance.State.GetInt(MapRight) == 1 && alliance.PostOf(player.Id) < Alliance.Deputy)
            return new();
        return Places(alliance, Alliances.Members(alliance).Where(member => member.Id != player.Id));
    }

    static JsonTree Places(Alliance alliance, IEnumerable<Player> members)
    {
        var places = new JsonTree();
        foreach (var post in members.GroupBy(member => alliance.PostOf(member.Id)))
            places[$"{post.Key}"] = post.Select(Castles.Place).Select(static place => new List<int> { place.K, place.X, place.Y }).ToList();
        return places;
    }
}
