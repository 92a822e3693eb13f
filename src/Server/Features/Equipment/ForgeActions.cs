namespace Crownmere.Server;

/// <summary>The forge: takes pieces apart and turns materials into each other.</summary>
[Answers("ItemAction")]
public sealed class ForgeActions(GameServer server) : ActionGroup(server)
{
    const string Forge = "B22";

    /// <summary>What of its materials a piece still holds, and what strength it must hand on first.</summary>
    const double Kept = 0.5;
    const string TooStrong = "eq_resolve";

    public override void MakeVeteran(Player player)
    {
        foreach (var id in Server.Tables["lord_eq_material"].Keys)
            player.Change(id, 40 / Server.Tables["item"].GetInt(id + ".quality", 1));
    }

    public JsonTree? equipDecompose(Player player, JsonTree request)
    {
        var idu = request.Id("equip_idu");
        if (!CityOf(player).Positions(Forge).Any() || IsWorkingOn(player, idu))
            throw new Refusal(Refusal.BadRequest);
        var piece = PieceActions.Take(player, idu);
        if (piece.GetInt("lv") >= Server.Tables["tolvar_rule"].GetInt(TooStrong))
            throw new Refusal(Refusal.BadRequest);
        var (materials, gains) = (Server.Tables["lord_eq_advance"].GetSubJsonTree(piece.GetString("id") + ".need_item")!, new JsonTree());
        foreach (var id in materials.Keys)
            gains.AddInt64(id, Math.Max(1, (long)(materials.GetInt64(id) * Kept)));
        // Its gems fall out.
        foreach (var gem in piece.GetSubJsonTree("gem")?.Values.OfType<string>() ?? [])
            gains.AddInt64(gem, 1);
        return JsonTree.Create("syncItem", player.Receive(gains));
    }

    /// <summary>Makes some of a material from lower ones, as far down as it takes.</summary>
    public JsonTree? lordItemCompose(Player player, JsonTree request)
    {
        var (id, count) = (request.Id("item_id"), request.Count("item_num"));
        var used = ForgeMaterials.Used(Server.Tables["lord_eq_material"], player.Count, id, count, out var isMissing);
        if (isMissing)
            throw new Refusal(Refusal.NotEnough);
        return JsonTree.Create("syncItem", new List<JsonTree>([.. used.Keys.Select(below => player.Change(below, -used.GetInt64(below))), player.Change(id, count)]));
    }

    /// <summary>Splits some of a material. The client takes what is split out of the bag itself.</summary>
    public JsonTree? lordItemDecompose(Player player, JsonTree request)
    {
        var (id, count) = (request.Id("item_id"), request.Count("item_num"));
        var below = Server.Tables["lord_eq_material"].GetString(id + ".pre_eq_id");
        if (below == "" || player.Count(id) < count)
            throw new Refusal(Refusal.NotEnough);
        player.Change(id, -count);
        return JsonTree.Create("syncItem", new List<JsonTree> { player.Change(below, count * ForgeMaterials.Ratio) });
    }

    /// <summary>Whether the smith makes this piece now. It lies in the bag already.</summary>
    internal bool IsWorkingOn(Player player, string idu) => CityOf(player).Positions(Forge).Any(place =>
        CityOf(player).Building(place) is var forge && forge.GetString("eq_f_idu") == idu && forge.GetInt64("eq_f_t") > Now);
}
