namespace Crownmere.Server;

/// <summary>Outfits that a lord keeps ready: the pieces of his ordinary set by their places, and the gems in them.</summary>
[Answers("LordAction")]
public sealed class OutfitActions(GameServer server) : ActionGroup(server)
{
    const string Used = "lord.quickEquipId";
    const string Names = "lord.equip_name";
    const int LongestName = 16;

    public JsonTree? saveQuickEquip(Player player, JsonTree request)
    {
        Keep(player, Outfit(player, request));
        return JsonTree.Create("preset", player.State.GetSubJsonTree(GearRules.Outfits));
    }

    /// <summary>Puts on what the lord still has of an outfit, and takes off the rest.</summary>
    public JsonTree? quickEquip(Player player, JsonTree request)
    {
        var id = Outfit(player, request);
        if (player.State.GetSubJsonTree($"{GearRules.Outfits}.{id}") is not { Count: > 0 } outfit)
            throw new Refusal(Refusal.BadRequest);
        var pieces = Group<PieceActions>();
        foreach (var place in player.State.GetSubJsonTree(GearRules.Worn)!.GetKeysArray())
            PieceActions.TakeOff(player, $"{GearRules.Worn}.{place}");
        foreach (var (_, piece) in outfit.Rows)
            if (player.State.GetSubJsonTree($"{GearRules.Stored}.{piece.GetString("eq_idu")}") is not null
                && !Group<ForgeActions>().IsWorkingOn(player, piece.GetString("eq_idu")))
                pieces.PutOn(player, piece.GetString("eq_idu"));
        SetGems(player, outfit);
        player.State.SetInt(Used, id);
        Server.Standing.Renew(player);
        return JsonTree.Create("quickEquipId", id, "sword", player.State.GetInt64("lord.sword"),
            "equip_on", player.State.GetSubJsonTree(GearRules.Worn), "equip_bag", player.State.GetSubJsonTree(GearRules.Stored));
    }

    public JsonTree? equipRename(Player player, JsonTree request)
    {
        var name = request.Text("name", LongestName);
        player.State.SetString($"{Names}.{Outfit(player, request)}", name);
        return JsonTree.Create("name", name);
    }

    /// <summary>The player may have changed his language.</summary>
    internal void RenewNames(Player player)
    {
        foreach (var id in player.State.GetSubJsonTree(Names)?.GetKeysArray() ?? [])
            player.State.SetString($"{Names}.{id}", Group<Languages>().Renew(player, player.State.GetString($"{Names}.{id}")));
    }

    /// <summary>An outfit as reports name it; null for who wears none that he has saved.</summary>
    /// <param name="id">0 for the one that the lord wears.</param>
    internal static JsonTree? PageOf(Player player, int id) => (id > 0 ? id : player.State.GetInt(Used)) is > 0 and var worn
        ? JsonTree.Create("id", $"{worn}", "n", player.State.GetString($"{Names}.{worn}")) : null;

    /// <summary>How many there may be depends on the castle. The level that it is being built to counts, as it does on the page.</summary>
    int Outfit(Player player, JsonTree request) =>
        request.Number("qk_id", 1, GearRules.MostOutfits(Server.Tables, CityOf(player).Building(City.Castle).GetInt("build_lv")));

    /// <summary>Keeps what the lord wears now.</summary>
    internal static void Keep(Player player, int id)
    {
        var outfit = new JsonTree();
        foreach (var (place, piece) in player.State.GetSubJsonTree(GearRules.Worn)!.Rows)
        {
            outfit[place] = JsonTree.Create("eq_idu", piece.GetString("eq_idu"));
            if (piece.GetSubJsonTree("gem")?.Clone() is { } gems)
                outfit.SetSubJsonTree($"{place}.gem", gems);
        }
        player.State.SetSubJsonTree($"{GearRules.Outfits}.{id}", outfit);
    }

    /// <summary>Puts the gems of an outfit back into its pieces, from the bag or from pieces that aren't worn.</summary>
    void SetGems(Player player, JsonTree outfit)
    {
        var worn = player.State.GetSubJsonTree(GearRules.Worn)!;
        foreach (var piece in worn.Values.OfType<JsonTree>())
            Empty(piece);
        foreach (var (place, kept) in outfit.Rows)
            if (worn.GetSubJsonTree(place) is { } piece)
                foreach (var (socket, gem) in GemRules.Fit(Server.Tables, piece, kept).Where(one => Find(one.Value)))
                {
                    player.Change(gem, -1);
                    piece.SetString($"gem.{socket}", gem);
                }

        bool Find(string gem)
        {
            if (player.Count(gem) == 0 && player.State.GetSubJsonTreeList(GearRules.Stored).Find(one => Holds(one, gem)) is { } other)
                Empty(other);
            return player.Count(gem) > 0;
        }

        void Empty(JsonTree piece)
        {
            foreach (var gem in piece.GetSubJsonTree("gem")?.Values.OfType<string>().ToList() ?? [])
                player.Change(gem, 1);
            piece.Remove("gem");
        }
    }

    static bool Holds(JsonTree piece, string gem) => piece.GetSubJsonTree("gem")?.Values.Contains(gem) == true;
}
