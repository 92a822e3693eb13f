namespace Crownmere.Server;

/// <summary>The forge: takes pieces apart and turns materials into each other.</summary>
[Answers("ItemAction")]
public sealed class ForgeActions(GameServer server) : ActionGroup(server)
{
    /// <summary>What of its materials a piece still holds, and what strength it must hand on first.</summary>
    const double Kept = 0.5;
    const string TooStrong = "eq_resolve";
    const string StillBusy = "msg_code_301";

    public override void MakeVeteran(Player player)
    {
        foreach (var id in Server.Tables["lord_eq_material"].Keys)
            player.Change(id, 40 / Server.Tables["item"].GetInt(id + ".quality", 1));
    }

    /// <summary>The smith rests when he is done.</summary>
    public override void Settle(Player player)
    {
        var city = CityOf(player);
        foreach (var forge in city.Positions(EnumBuildName.Blacksmith).Select(city.Building))
            if (forge.GetInt64("eq_f_t") is > 0 and var end && end <= Now)
                forge["eq_f_t"] = 0L;
    }

    /// <summary>Makes the first piece of a line. It lies in the bag at once, but can't be worn before it is done.</summary>
    public JsonTree? equipForging(Player player, JsonTree request)
    {
        var id = request.Id("eq_id");
        if (Made(id).GetString("pre_eq_id") != "")
            throw new Refusal(Refusal.BadRequest);
        CheckIsBetter(player, id);
        return Begin(player, request, id, Group<PieceActions>().Give(player, id));
    }

    /// <summary>Makes the next of its line out of a piece of the bag.</summary>
    public JsonTree? equipUpgrade(Player player, JsonTree request)
    {
        var idu = request.Id("equip_idu");
        var piece = player.State.GetSubJsonTree($"lord.equip_bag.{idu}") ?? throw new Refusal(Refusal.BadRequest);
        var next = Made(piece.GetString("id")).GetString("advance_eq_id");
        CheckIsBetter(player, next);
        piece["id"] = next;
        return Begin(player, request, next, idu);
    }

    /// <summary>Takes a piece apart. Half of all that went into it comes back, but for its strength, which can be handed on.</summary>
    public JsonTree? equipDecompose(Player player, JsonTree request)
    {
        var idu = request.Id("equip_idu");
        if (!CityOf(player).Positions(EnumBuildName.Blacksmith).Any())
            throw new Refusal(Refusal.BadRequest);
        if (IsWorkingOn(player, idu))
            throw new Refusal(PieceActions.AtSmith);
        var piece = PieceActions.Take(player, idu);
        if (piece.GetInt("lv") >= Rules.GetInt(TooStrong))
            throw new Refusal(Refusal.BadRequest);
        var (materials, gains) = (Group<RefineActions>().Spent(piece), new JsonTree());
        for (var id = piece.GetString("id"); id != ""; id = Made(id).GetString("pre_eq_id"))
            materials.AddNumberic(Made(id).GetTree("need_item"));
        foreach (var id in materials.GetKeys())
            gains[id] = Math.Max(1, (long)(materials.GetDouble(id) * Kept));
        // Its gems fall out.
        foreach (var gem in piece.GetSubJsonTree("gem")?.Values.OfType<string>() ?? [])
            gains.AddInt64(gem, 1);
        Server.Standing.Renew(player);
        return JsonTree.Create("syncItem", player.Receive(gains));
    }

    /// <summary>Makes some of a material from lower ones, as far down as it takes.</summary>
    public JsonTree? lordItemCompose(Player player, JsonTree request)
    {
        var (id, count) = (request.Id("item_id"), request.Count("item_num"));
        var used = ForgeMaterials.Used(Server.Tables, player.Count, id, count, out var isMissing);
        if (isMissing)
            throw new Refusal(Refusal.NotEnough);
        var spent = used.Keys.Select(below => player.Change(below, -used.GetInt64(below)));
        return JsonTree.Create("syncItem", new List<JsonTree>([.. spent, player.Change(id, count)]));
    }

    /// <summary>Splits some of a material.</summary>
    public JsonTree? lordItemDecompose(Player player, JsonTree request)
    {
        var (id, count) = (request.Id("item_id"), request.Count("item_num"));
        var below = Server.Tables["lord_eq_material"].GetString(id + ".pre_eq_id");
        if (below == "" || player.Count(id) < count)
            throw new Refusal(Refusal.NotEnough);
        player.Change(id, -count);
        return JsonTree.Create("syncItem", new List<JsonTree> { player.Change(below, count * ForgeMaterials.Ratio) });
    }

    /// <summary>Takes the price and sets the smith to work: for his time and gold (type 1), or at once for diamonds (2).</summary>
    JsonTree Begin(Player player, JsonTree request, string id, string idu)
    {
        var (city, type) = (CityOf(player), request.Number("type", 1, 2));
        var forge = city.Positions(EnumBuildName.Blacksmith).Select(city.Building).FirstOrDefault()
            ?? throw new Refusal("msg_forging_tips1");
        var busy = forge.GetInt64("eq_f_t");
        if (busy > Now)
            throw new Refusal(StillBusy, JsonTree.Create("end_time", busy));
        var row = Made(id);
        if (player.State.GetInt("lord.lv") < row.GetInt("lord_lv"))
            throw new Refusal(PieceActions.LordTooYoung);
        var seconds = ForgeRules.Seconds(row.GetInt("forging_time"),
            city.Row(EnumBuildName.Blacksmith, Math.Max(1, city.LevelOf(EnumBuildName.Blacksmith))), player.Buff("10_forging_time", Now));
        var price = row.GetSubJsonTree("consume_g")!;
        var materials = row.GetSubJsonTree("need_item")!;
        if (materials.Keys.Any(item => player.Count(item) < materials.GetInt64(item)))
            throw new Refusal(Refusal.NotEnough);
        if (type == 1)
            player.Pay(price);
        else
            Prices.PayNow(player, price, 1, seconds);
        var end = type == 1 ? Now + seconds : Now;
        forge["eq_f_t"] = end > Now ? end : 0L;
        forge["eq_f_idu"] = idu;
        Server.Standing.Renew(player);
        return JsonTree.Create("eq_idu", idu, "end_time", end,
            "syncItem", materials.Keys.Select(item => player.Change(item, -materials.GetInt64(item))).ToList());
    }

    /// <summary>A lord has each line of equipment once: the smith makes nothing that is no better than what he has.</summary>
    void CheckIsBetter(Player player, string id)
    {
        var (made, kind) = (Made(id), Server.Tables["item"].GetInt(id + ".eq_kind"));
        var owned = PieceActions.All(player).Select(static piece => piece.GetString("id"));
        if (owned.Any(own => Server.Tables["item"].GetInt(own + ".eq_kind") == kind
            && Made(own).GetInt("pos") == made.GetInt("pos") && Made(own).GetInt("grade") >= made.GetInt("grade")))
            throw new Refusal("msg_Inadequate_Equ_1");
    }

    JsonTree Made(string id) =>
        (id == "" ? null : Server.Tables["lord_eq_advance"].GetSubJsonTree(id)) ?? throw new Refusal(Refusal.BadRequest);

    /// <summary>Whether the smith makes this piece now. It lies in the bag already.</summary>
    internal bool IsWorkingOn(Player player, string idu) => GearRules.IsAtSmith(player.State, idu, Now);
}
