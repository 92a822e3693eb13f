namespace Crownmere.Server;

/// <summary>Gives ancient pieces their stars, and adds effects to the best pieces by chance.</summary>
[Answers("LordAction")]
public sealed class RefineActions(GameServer server) : ActionGroup(server)
{
    /// <summary>The least that shows: a hundredth of a per cent.</summary>
    const double Least = 0.0001;

    public JsonTree? equipStarUp(Player player, JsonTree request)
    {
        var piece = PieceActions.Find(player, request.Id("equip_idu"));
        var stars = piece.GetInt("slv") + 1;
        if (Made(piece).GetInt("type") != GearRules.Ancient
            || Server.Tables["ancient_eq_star"].GetSubJsonTree($"{stars}.need") is not { } price)
            throw new Refusal(Refusal.BadRequest);
        player.Pay(price);
        piece["slv"] = stars;
        Server.Standing.Renew(player);
        return JsonTree.Create("lv", stars);
    }

    /// <summary>Rolls new effects for all open places but the locked ones.</summary>
    public JsonTree? equipSuccinct(Player player, JsonTree request)
    {
        var piece = PieceActions.Find(player, request.Id("equip_idu"));
        var set = SetOf(piece);
        var refined = piece.GetSubJsonTree("inct")?.Clone() ?? new();
        var locked = request.ContainsKey("lock") ? request.Ids("lock") : [];
        if (Made(piece).GetInt("grade") <= GearRules.LastPlainGrade || locked.Count > 0 && locked.Count >= refined.GetInt("u")
            || locked.Exists(slot => !refined.HaveOwnValue("b." + slot))
            || Rules.GetSubJsonTree($"{set}lock_expend{locked.Count}") is not { } price)
            throw new Refusal(Refusal.BadRequest);
        player.Pay(price);
        piece["inct"] = Roll(set, refined, locked);
        Server.Standing.Renew(player);
        return JsonTree.Create("inct", refined);
    }

    /// <summary>What the stars and effects of a piece have cost, without the locks.</summary>
    internal JsonTree Spent(JsonTree piece)
    {
        var spent = new JsonTree();
        for (var stars = 1; stars <= piece.GetInt("slv"); stars++)
            spent.AddNumberic(Server.Tables["ancient_eq_star"].GetTree($"{stars}.need"));
        var price = Rules.GetTree(SetOf(piece) + "lock_expend0");
        for (var times = 0; times < piece.GetInt("inct.n"); times++)
            spent.AddNumberic(price);
        return spent;
    }

    /// <summary>A piece that has been refined for long.</summary>
    internal JsonTree Example() => Roll("ancient_refine_", JsonTree.Create("n", 13), []);

    JsonTree Roll(string set, JsonTree refined, List<string> locked)
    {
        var effects = Server.Tables[set + "effect_rule"];
        refined.AddInt("n", 1);
        refined["l"] = locked;
        refined["u"] = Rules.GetSubJsonTree(set + "unlock")!.Keys.Count(times => int.Parse(times) <= refined.GetInt("n"));
        for (var slot = 1; slot <= refined.GetInt("u"); slot++)
        {
            if (locked.Contains($"{slot}"))
                continue;
            var taken = refined.GetSubJsonTreeList("b").Select(static one => one.GetString("id"));
            var free = effects.Keys.Except(taken).ToList();
            var id = Server.Chance.Pick(free);
            // Two dice: the lesser one counts, so that high grades are rare.
            var bands = effects.GetSubJsonTree(id + ".buff")!;
            var band = bands.GetSubJsonTree($"{1 + Math.Min(Server.Chance.Next(bands.Count), Server.Chance.Next(bands.Count))}")!;
            var (least, most) = (band.GetDouble("min"), band.GetDouble("max"));
            refined.SetSubJsonTree($"b.{slot}",
                JsonTree.Create("id", id, "val", Math.Max(Least, Math.Round(least + (most - least) * (1 - Server.Chance.NextDouble()), 4))));
        }
        return refined;
    }

    /// <summary>How the rules for a piece's effects begin.</summary>
    string SetOf(JsonTree piece) => Made(piece).GetInt("type") == GearRules.Ancient ? "ancient_refine_" : "refine_";

    JsonTree Made(JsonTree piece) => Server.Tables["lord_eq_advance"].GetSubJsonTree(piece.GetString("id"))!;
}
