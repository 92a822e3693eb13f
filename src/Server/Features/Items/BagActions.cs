namespace Crownmere.Server;

/// <summary>The bag.</summary>
[Answers("ItemAction")]
public sealed class BagActions(GameServer server) : ActionGroup(server)
{
    const int NotInBag = 99;

    /// <summary>What the player is told of an item that he can't need just now.</summary>
    const string ForNothing = "item_for_nothing";

    /// <summary>How speed-ups name the smith's work.</summary>
    const string Forging = "forging";

    const int VeteranResources = 50_000_000, VeteranDiamonds = 200_000, VeteranArenaCoins = 2500, VeteranPackMoney = 2000,
        VeteranItems = 50;

    /// <summary>It moves a young city once, and is used before anything else that moves one.</summary>
    const string FirstWind = "TRANSFER_NOVICE";

    /// <summary>The value of "isDiamond" that lets diamonds buy what is missing.</summary>
    const int MayBuy = 2;

    /// <summary>Plenty of everything.</summary>
    public override void MakeVeteran(Player player)
    {
        var items = Server.Tables["item"];
        foreach (var id in items.Keys.Where(id => PurseRules.Holds(id) || items.GetInt(id + ".pack") != NotInBag))
            player.Change(id, id switch
            {
                "D" => VeteranDiamonds,
                FirstWind => -player.Count(id),
                "HCOIN" => VeteranArenaCoins,
                "D_R" => VeteranPackMoney,
                // No page takes vouchers.
                "CCP" => 0,
                _ => PurseRules.Holds(id) ? VeteranResources : VeteranItems,
            });
    }

    public JsonTree? bagView(Player player, JsonTree request) => player.State.GetSubJsonTree("bagView");

    /// <summary>Uses a number of one item, for itself or on the work in a building.</summary>
    public JsonTree? useAllItem(Player player, JsonTree request)
    {
        var (item, count) = (request.Id("itemId"), request.Count("itemNum"));
        if (request.OptionalId("object") is { Length: > 0 } building)
            return SpeedUp(player, building, item, count);
        if (request.Number("isDiamond") == MayBuy)
            Prices.BuyMissing(player, item, count);
        return Use(player, item, count);
    }

    /// <summary>Opens several kinds of packs at once, of goods or of stones for the wall: "item_json_str" tells how many of each.</summary>
    public JsonTree? useMultiAllItem(Player player, JsonTree request)
    {
        var items = request.Counts("item_json_str");
        if (items.Keys.Any(item => player.Count(item) < items.GetInt64(item)))
            throw new Refusal(Refusal.NotEnough);
        if (items.Keys.Any(item => Server.Tables["item"].GetSubJsonTree(item + ".effect")?.Keys.All(IsSupply) != true))
            throw new Refusal(Refusal.BadRequest);
        var (changes, extra) = (new List<JsonTree>(), new JsonTree());
        foreach (var used in items.Keys.Select(item => Use(player, item, items.GetInt64(item))))
        {
            changes.AddRange(used.GetSubJsonTreeList("syncItem"));
            extra.Merge(used.GetSubJsonTree("extra")!);
        }
        return JsonTree.Create("syncItem", changes, "extra", extra);

        static bool IsSupply(string effect) => PurseRules.Holds(effect) || effect == "wall_hp";
    }

    /// <summary>What the bag holds of the kinds that a list of items shows.</summary>
    public JsonTree? classification(Player player, JsonTree request)
    {
        var have = new JsonTree();
        var kind = request.Number("type");
        foreach (var item in player.State.GetSubJsonTree("bagView.item_list")!.Keys)
            if (Server.Tables["item"].GetInt(item + ".type") == kind)
                have[item] = player.Count(item);
        return JsonTree.Create("have", have);
    }

    /// <summary>Opens boxes; one kind lets the player choose.</summary>
    public JsonTree? openbag(Player player, JsonTree request)
    {
        var (item, count) = (request.Id("item_id"), request.Count("item_num"));
        if (count < 1 || player.Count(item) < count)
            throw new Refusal(Refusal.NotEnough);
        // Hero stones work by the ten only.
        var each = Math.Max(1, Server.Tables["item"].GetInt64(item + ".use_num"));
        if (count % each != 0)
            throw new Refusal(Refusal.BadRequest);
        var rewards = request.ContainsKey("item_index") ? Choose(player, item, request.Id("item_index"), count)
            : Group<TeamYieldActions>().Held(player, item, count) ?? Draw(item, count / each);
        player.Change(item, -count);
        return JsonTree.Create("reward_list", rewards, "syncItem", player.Receive(rewards));
    }

    [Command("<item> [count]: everyone gets a gift")]
    public string gift(string arguments)
    {
        var parts = arguments.Split(' ');
        var count = parts.Length > 1 ? long.Parse(parts[1]) : 1;
        if (!Server.Tables["item"].ContainsKey(parts[0]))
            return $"There is no item {parts[0]}";
        foreach (var player in Server.Players.TakePresent())
            player.Change(parts[0], count);
        return "";
    }

    /// <summary>What the player chooses. Where luck decides, he can't.</summary>
    JsonTree Choose(Player player, string box, string index, long count)
    {
        var choices = Server.Tables["f_lottery_list"].GetSubJsonTree(Server.Tables["item"].GetString(box + ".funct_id"));
        if (choices?.GetSubJsonTree(index + ".item") is not { } choice || choices.HaveOwnValue(index + ".odds"))
            throw new Refusal(Refusal.BadRequest);
        Group<Exchange>().CheckOwned(player, choice, count);
        var rewards = new JsonTree();
        foreach (var id in choice.Keys)
            rewards[id] = choice.GetInt64(id) * count;
        return rewards;
    }

    /// <summary>Some boxes hold what their row in "f_lottery_list" shows: all that is certain, and one of the other things.</summary>
    JsonTree? DrawLots(string box, long count)
    {
        var lots = Server.Tables["f_lottery_list"].GetSubJsonTree(Server.Tables["item"].GetString(box + ".funct_id"))
            ?.Values.OfType<JsonTree>().ToList();
        if (lots?.Exists(static lot => lot.ContainsKey("odds")) != true)
            return null;
        var rewards = new JsonTree();
        var chances = lots.FindAll(static lot => lot.GetDouble("odds") < 1);
        for (var i = 0; i < count; i++)
        {
            foreach (var lot in lots.Where(static lot => lot.GetDouble("odds") >= 1))
                rewards.AddNumberic(lot.GetSubJsonTree("item")!);
            if (chances.Count > 0)
                rewards.AddNumberic(Lots.Draw(chances, Server.Chance).GetSubJsonTree("item")!);
        }
        return rewards;
    }

    JsonTree Draw(string box, long count)
    {
        if (DrawLots(box, count) is { } drawnLots)
            return drawnLots;
        var content = Server.Tables["item"].GetStringList(box + ".random_box_item_list").Chunk(3).ToList();
        if (content.Count == 0)
            throw new Refusal(Refusal.BadRequest);
        var rewards = new JsonTree();
        for (var i = 0; i < count; i++)
        {
            var drawn = Draw(content);
            rewards[drawn[0]] = rewards.GetInt64(drawn[0]) + long.Parse(drawn[1]);
        }
        return rewards;
    }

    /// <summary>Picks one entry (item, count, weight) of a box.</summary>
    string[] Draw(List<string[]> content)
    {
        var weights = content.ConvertAll(entry => int.Parse(entry[2]));
        var place = Server.Chance.Next(weights.Sum());
        var index = 0;
        while ((place -= weights[index]) >= 0)
            index++;
        return content[index];
    }

    JsonTree SpeedUp(Player player, string idu, string item, long count)
    {
        var city = CityOf(player);
        var place = idu == Forging
            ? city.Positions(EnumBuildName.Blacksmith).FirstOrDefault() ?? throw new Refusal(Refusal.BadRequest) : idu;
        // Traps are built and mended outside the city's buildings.
        var works = idu is "train" or "repair" ? Group<WallActions>().WorkOf(player, idu)
            : idu == WallActions.Wall ? Group<WallActions>().RestOf(player)
            // The building itself may be raised meanwhile; that work has a request of its own.
            : city.WorkIn(place).Where(static work => work.Kind != WorkKind.Build);
        var work = works.FirstOrDefault(work => Hourglasses.Seconds(Server.Tables, item, work.Effect) > 0)
            ?? throw new Refusal("msg_use_failed");
        return JsonTree.Create("extra", JsonTree.Create("endTime", Prices.SpeedUp(player, work, item, count, Now)));
    }

    /// <summary>
    /// Uses items for what their effect says, as many of them as bring something; the first entry of the reply's list is the used item.
    /// </summary>
    JsonTree Use(Player player, string item, long count)
    {
        var effects = Server.Tables["item"].GetTree(item + ".effect");
        if (count < 1 || player.Count(item) < count)
            throw new Refusal("no_enough_item", JsonTree.Create("syncItem", new List<JsonTree> { player.Change(item, 0) }));

        var (gains, extra) = (new List<JsonTree>(), new JsonTree());
        foreach (var key in effects.Keys)
        {
            var each = effects.GetInt64(key);
            var amount = each * count;
            if (PurseRules.Holds(key))
                gains.Add(player.Change(key, amount));
            else if (key == "en")
                (extra["a_power"], extra["a_power_t"]) =
                    (Fill(ref count, more => Group<LordActions>().AddEnergy(player, more * each)), player.State["a_power_t"]);
            else if (key == "Lord_exp")
                extra["lordExp"] = Group<LordActions>().AddExperience(player, amount);
            else if (key == "wall_hp")
                extra["wall_hp"] = Fill(ref count, more => Group<WallActions>().Mend(player, more * each));
            else if (key == "head_frame")
            {
                // Some come with each season, and one that stays is enough.
                var isNew = !Group<LookActions>().HasForGood(player, item);
                if (isNew)
                    extra.Merge(Group<LookActions>().GiveFrame(player, item, amount));
                if ((!isNew ? count : amount == 0 ? count - 1 : 0) is > 0 and var spare)
                    gains.Add(player.Change("D", Rules.GetInt64("spare_frame") * spare));
            }
            else if (key == "water")
                extra[key] = Fill(ref count, flasks =>
                    Group<ChurchActions>().Pour(player, Server.Tables["item"].GetInt64(item + ".item_time"), flasks));
            else if (key == "wall_fire")
            {
                if (!FireActions.IsBurning(player, Now))
                    throw new Refusal(ForNothing);
                Group<FireActions>().PutFireOut(player);
                (extra[key], count) = (0, 1);
            }
        }
        if (gains.Count == 0 && extra.IsEmpty())
            throw new Refusal(Refusal.BadRequest);
        return JsonTree.Create("syncItem", new List<JsonTree>([player.Change(item, -count), .. gains]),
            "extra", extra);
    }

    /// <summary>Adds to what can be full, such as the lord's energy. Items that would bring nothing stay in the bag.</summary>
    /// <param name="count">So many at most; then how many were used.</param>
    /// <param name="add">Uses some, and gives how much there is then.</param>
    static long Fill(ref long count, Func<long, long> add)
    {
        var before = add(0);
        if (add(1) - before is not (> 0 and var each))
            throw new Refusal(ForNothing);
        var now = add(count - 1);
        count = (now - before + each - 1) / each;
        return now;
    }
}
