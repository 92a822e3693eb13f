namespace Crownmere.Server;

/// <summary>What the castle's overviews show, and the bonuses that items give the city.</summary>
[Answers("BuildingAction")]
public sealed class CastleActions(GameServer server) : ActionGroup(server)
{
    /// <summary>The bonus of items that keep armies away.</summary>
    internal const string Shield = "10_shield";

    const string Buffs = "mainCityBuff", Boons = Buffs + ".buff_info", Temples = "AncientKingdomBuff";

    /// <summary>The main screen counts the blessings of held temples before anybody looks at them.</summary>
    public override void Greet(Player player, JsonTree info) =>
        player.State.SetSubJsonTreeList($"{Buffs}.{Temples}", Wonders.BlessingsFor(player));

    /// <summary>That number follows when his alliance wins or loses a temple, and when he has another alliance.</summary>
    public override void Adjust(Player player)
    {
        if (!player.HasAccount)
            return;
        var given = Wonders.BlessingsFor(player);
        if (Ids(given).SequenceEqual(Ids(player.State.GetSubJsonTreeList($"{Buffs}.{Temples}"))))
            return;
        player.State.SetSubJsonTreeList($"{Buffs}.{Temples}", given);

        static IEnumerable<string> Ids(List<JsonTree> blessings) => blessings.Select(static one => one.GetString("uniqueId"));
    }

    public JsonTree? mainCityView(Player player, JsonTree request)
    {
        // The client asks again and again for a bonus that has ended, so both forget those.
        var running = player.State.GetSubJsonTree(Boons) ?? new();
        foreach (var (item, _) in running.Rows.Where(boon => boon.Row.GetInt64("endTime") <= Now).ToList())
            running.Remove(item);
        return JsonTree.Create("buff_info", running, "soldierCave", player.State.GetSubJsonTree("shelter_data"),
            Temples, Wonders.BlessingsFor(player),
            FeverActions.End, player.State.GetInt64(FeverActions.End), FeverActions.Total, player.State.GetInt64(FeverActions.Total),
            SkinKind.Castle.Worn, Group<CastleSkinActions>().Summary(player),
            SkinKind.March.Worn, Group<MarchSkinActions>().Summary(player),
            SkinKind.Sign.Worn, Group<SignSkinActions>().Summary(player));
    }

    /// <summary>Figures of the army and of the city's defence. A castle counts by its old level until the next one is built.</summary>
    public JsonTree? mainCityBattleView(Player player, JsonTree request)
    {
        var (wall, aid, marches) = (Group<WallActions>().Data(player), Group<AidActions>(), Marches);
        return JsonTree.Create("maxSoldier", marches.OwnArmy(new(player)), "maxMarch", marches.Limit(player),
            "spd_train", player.Buff("10_spd_train", Now),
            "hurt", player.State.GetSubJsonTreeList("soldier_list").Sum(static kind => kind.GetInt64("hurt")),
            "beds", Group<HospitalActions>().Beds(player),
            "wall_hp", wall.GetInt64("wall_info.hp"), "wall_max_hp", wall.GetInt64("wall_info.max_hp"),
            "traps", WallActions.TrapCount(wall), "trap_limit", Group<WallActions>().Effect(player).GetInt64("trap_num"),
            "allies", aid.Helpers(player), "ally_limit", aid.Most(player));
    }

    /// <summary>Uses an item whose effect works on the whole city for a time; a missing one is bought.</summary>
    public JsonTree? useMainCityBuff(Player player, JsonTree request)
    {
        var item = request.Id("buffId");
        var effects = Server.Tables["item"].GetSubJsonTree(item + ".effect");
        if (effects is null || effects.GetInt64("time") is not (> 0 and var seconds))
            throw new Refusal(Refusal.BadRequest);
        var isShield = effects.ContainsKey(Shield);
        if (isShield && Group<FeverActions>().Has(player))
            throw new Refusal(FeverActions.Restless);
        Group<HallowActions>().PayFor(player, request, item);
        Prices.TakeOrBuy(player, item, 1);
        if (item.StartsWith("RESG", StringComparison.Ordinal))
            Report(player, Deed.Bless);

        player.Default(Boons, new JsonTree());
        var running = player.State.GetSubJsonTree(Boons)!;
        var end = seconds + running.Rows.Where(boon => BoonRules.GoesOn(Server.Tables, boon.Id, item))
            .Select(static boon => boon.Row.GetInt64("endTime")).Append(Now).Max();
        foreach (var other in running.Keys.Where(other => BoonRules.AreRivals(Server.Tables, other, item)).ToList())
            running.Remove(other);
        running[item] = JsonTree.Create("startTime", Now, "endTime", end);
        foreach (var key in effects.Keys.Where(key => key != "time"))
            Strengthen(player, item, key, effects.GetDouble(key), end);
        Server.Standing.Renew(player);
        if (isShield)
        {
            Group<PrisonActions>().ReleaseAll(player);
            Castles.TellOfPeace(player, end);
        }
        return JsonTree.Create("time_buff", player.State["time_buff"], "buff_info", running);
    }

    /// <summary>Takes down the shield over a lord's city.</summary>
    internal void EndShield(Player lord)
    {
        if (lord.State.GetSubJsonTreeList("time_buff." + Shield) is not { Count: > 0 } shields)
            return;
        var ended = new JsonTree();
        foreach (var shield in shields)
            ended[shield.GetString("item")] = JsonTree.Create("endTime", 0);
        lord.State.GetSubJsonTree(Boons)!.Merge(ended);
        lord.State.GetSubJsonTree("time_buff")!.Remove(Shield);
        lord.Push(ZemMsgNo.ACK_BUFF, new JsonTree());
        Castles.Tell(lord);
    }

    /// <summary>Gives a bonus for a time.</summary>
    /// <param name="source">The item or building that it comes from.</param>
    internal void Strengthen(Player player, string source, string bonus, double add, long end)
    {
        player.Default("time_buff", new JsonTree());
        // What has ended and what the new one ends counts for all that has come until now.
        Server.Standing.BookGains(player);
        foreach (var key in MarchRules.Strengthened(bonus))
            player.State.SetSubJsonTreeList("time_buff." + key, [.. player.State.GetSubJsonTreeList("time_buff." + key)
                .Where(boon => boon.GetInt64("endTime") > Now && !BoonRules.AreRivals(Server.Tables, boon.GetString("item"), source))
                .Append(JsonTree.Create("add", add, "startTime", Now, "endTime", end, "item", source))]);
    }
}
