namespace Crownmere.Server;

/// <summary>
/// Skins of one kind. A lord has some for good and some for a while, and wears one, which strengthens him more than the others do. On the
/// map he may show another one that is his for good.
/// </summary>
public abstract class SkinActions(GameServer server, SkinKind kind) : ActionGroup(server), ISellPacks, IKeepForGood
{
    const string Packs = SkinKind.Record + ".list", Level = "lv", End = "e_t";

    string Worn { get; } = $"{SkinKind.Record}.{kind.Worn}";

    string Owned { get; } = $"{SkinKind.Record}.{kind.Owned}";

    string OnMap { get; } = $"{SkinKind.Record}.{kind.OnMap}";

    WornBefore Earlier { get; } = new(kind.Worn + "_before", kind.Worn + "_lasting");

    JsonTree Items => Server.Tables[kind.Table];

    public override void Prepare(Player player)
    {
        player.Default(Packs, new JsonTree());
        player.Default(OnMap, "");
        player.Default(Owned, new JsonTree());
        player.Default(Worn, SkinKind.Default);
        OfferPacks(player);
        // Lords of the server have theirs from the beginning.
        if (Server.Tables["neighbour"].GetString($"{player.Id}.{kind.Worn}") is { Length: > 0 } skin && !Has(player, skin))
        {
            Give(player, skin, SkinKind.ForEver);
            player.State.SetString(Worn, skin);
        }
    }

    public override void MakeVeteran(Player player)
    {
        Give(player, "1", SkinKind.ForEver);
        Give(player, "2", Now + 5 * Span.Day);
        player.State.SetInt($"{Owned}.1.{Level}", 2);
        player.State.SetString(Worn, "1");
        foreach (var item in Items.Keys)
            player.Change(item, -player.Count(item));
        foreach (var (item, count) in new[]
            { ($"{kind.Icon}3", 1), ($"{kind.Icon[..^1]}7_3", 2), ($"{kind.Fragment}1", 60), ($"{kind.Fragment}4", 45),
                ($"{kind.Fragment}5", 6), ($"{kind.Fragment}BOX", 4) })
            player.Change(item, count - player.Count(item));
    }

    /// <summary>What has run out is gone, and the lord wears again what he wore before it.</summary>
    public override void Settle(Player player)
    {
        var owned = player.State.GetSubJsonTree(Owned)!;
        var over = owned.GetKeysArray().Where(skin => !Has(player, skin)).ToList();
        if (over.Count == 0)
            return;
        foreach (var skin in over)
            owned.Remove(skin);
        if (over.Contains(player.State.GetString(Worn)))
            player.State.SetString(Worn,
                Earlier.Latest(player, skin => skin == SkinKind.Default || Has(player, skin), SkinKind.Default));
        Castles.Tell(player);
    }

    public override void AddBuffs(Player player, JsonTree buffs)
    {
        foreach (var row in Gains(player))
            buffs.AddNumberic(Effects.Sum(JsonTree.Create("1", row)));
    }

    public override long Power(Player player) => Skins(player).Sum(skin => Rows(player, skin)
        .Sum(row => row.GetInt64("activation_strength") + (skin == player.State.GetString(Worn) ? row.GetInt64("use_strength") : 0)));

    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (deed == Deed.Purchase && Server.Tables["payment_pc_h5"].GetString(what + ".type") == kind.Pack)
            OfferPacks(player);
    }

    public JsonTree? list(Player player, JsonTree request) => JsonTree.Create(kind.Worn, player.State.GetString(Worn),
        kind.Owned, player.State.GetSubJsonTree(Owned), kind.OnMap, player.State.GetString(OnMap), "pack", OfferPacks(player));

    /// <summary>Makes skins of their pieces.</summary>
    public JsonTree? compose(Player player, JsonTree request)
    {
        var (item, count) = (request.Id("item_id"), request.Count("item_num"));
        if (Items.GetSubJsonTree(item) is not { } row || row.GetSubJsonTree("exchange") is not { Count: > 0 } pieces)
            throw new Refusal(Refusal.BadRequest);
        // It could never be used, and the pieces raise the skin.
        if (IsForGood(player, row.GetString("cate_id")) || row.GetInt64("time_limit") == 0 && player.Count(item) + count > 1)
            throw new Refusal("skin_is_yours");
        player.Pay(pieces, count);
        return JsonTree.Create("syncItem", new List<JsonTree> { player.Change(item, count) });
    }

    /// <summary>
    /// Puts on what an item brings. Days are added to those that are left; what is there for good needs none, so the item becomes pieces.
    /// </summary>
    public JsonTree? useSkin(Player player, JsonTree request)
    {
        var item = request.Id("item_id");
        if (Items.GetSubJsonTree(item) is not { } row)
            throw new Refusal(Refusal.BadRequest);
        var (skin, seconds) = (row.GetString("cate_id"), row.GetInt64("time_limit"));
        player.Pay(JsonTree.Create(item, 1));
        if (IsForGood(player, skin))
        {
            var pieces = row.GetSubJsonTree("exchange") ?? throw new Refusal("skin_is_yours");
            return JsonTree.Create("syncItem", player.Receive(pieces));
        }
        Give(player, skin, seconds == 0 ? SkinKind.ForEver : Math.Max(Now, player.State.GetInt64($"{Owned}.{skin}.{End}")) + seconds);
        Wear(player, skin);
        return Changed(player, JsonTree.Create(kind.Worn, skin));
    }

    /// <summary>Wears another skin; without one, what all others wear.</summary>
    public JsonTree? change(Player player, JsonTree request)
    {
        var skin = request.OptionalId("skin_id") is { Length: > 0 } id ? id : SkinKind.Default;
        if (skin != SkinKind.Default && !Has(player, skin))
            throw new Refusal(Refusal.BadRequest);
        Wear(player, skin);
        return Changed(player, JsonTree.Create(kind.Worn, skin));
    }

    /// <summary>Chooses what the map shows whatever is worn; nothing lets it show just that.</summary>
    public void setMapSkin(Player player, JsonTree request)
    {
        var skin = request.OptionalId("skin_id") ?? "";
        if (skin is not ("" or SkinKind.Default) && !IsKept(player, skin))
            throw new Refusal(Refusal.BadRequest);
        player.State.SetString(OnMap, skin);
        Castles.Tell(player);
    }

    public JsonTree? lvUp(Player player, JsonTree request)
    {
        var skin = request.Id("skin_id");
        var next = player.State.GetInt($"{Owned}.{skin}.{Level}") + 1;
        if (!IsForGood(player, skin) || Server.Tables[kind.Levels].GetSubJsonTree($"{skin}.1.{next}.exchange") is not { } price)
            throw new Refusal(Refusal.BadRequest);
        player.Pay(price);
        player.State.SetInt($"{Owned}.{skin}.{Level}", next);
        return Changed(player, new());
    }

    /// <summary>Of the packs for a skin one at a time is sold, and none to a lord who has the skin for good, on or in his bag.</summary>
    string? ISellPacks.WhyNot(Player player, string pack, JsonTree row) => row.GetString("type") != kind.Pack ? null
        : IsKept(player, row.GetString("sort")) ? "skin_is_yours"
        : player.State.GetString($"{Packs}.{kind.Pack}_{row.GetString("sort")}") != pack ? "pack_not_on_sale" : null;

    bool ISellPacks.IsVoid(Player player, string pack, JsonTree row) =>
        row.GetString("type") == kind.Pack && IsKept(player, row.GetString("sort"));

    bool IKeepForGood.Keeps(Player player, string item) => Items.GetSubJsonTree(item) is { } row && row.GetInt("time_limit") == 0
        && (player.Count(item) > 0 || IsForGood(player, row.GetString("cate_id")));

    /// <summary>What others see on the map: a skin and its end, or nothing.</summary>
    internal string Shown(Player player)
    {
        var skin = player.State.GetString(OnMap) is { Length: > 0 } chosen ? chosen : player.State.GetString(Worn);
        var end = player.State.GetInt64($"{Owned}.{skin}.{End}");
        return skin is "" or SkinKind.Default ? "" : $"{skin}_{(end == 0 ? SkinKind.ForEver : end)}";
    }

    /// <summary>The skin that a lord wears; nothing for what everybody has.</summary>
    internal string WornBy(Player player) => player.State.GetString(Worn) is var skin and not SkinKind.Default ? skin : "";

    /// <summary>The skin that a lord wears, with all that the kind gives him.</summary>
    internal JsonTree Summary(Player player)
    {
        var sum = new JsonTree();
        foreach (var row in Gains(player))
            sum.AddNumberic(Effects.Sum(JsonTree.Create("1", row)));
        return JsonTree.Create("skin", WornBy(player), "buff", sum);
    }

    /// <summary>Notes for each skin the first pack that the lord hasn't bought; "0" when he has all.</summary>
    JsonTree OfferPacks(Player player)
    {
        var (offers, packs) = (new JsonTree(), Server.Tables["payment_pc_h5"]);
        foreach (var family in packs.Keys.Where(pack => packs.GetString(pack + ".type") == kind.Pack)
            .GroupBy(pack => $"{kind.Pack}_{packs.GetString(pack + ".sort")}"))
            offers[family.Key] = family.FirstOrDefault(pack => PackActions.Count(player, pack) == 0, "0");
        player.State.GetSubJsonTree(Packs)!.Merge(offers);
        return offers;
    }

    bool Has(Player player, string skin) => IsForGood(player, skin) || Server.Standing.IsAhead(player.State.GetInt64($"{Owned}.{skin}.{End}"));

    bool IsForGood(Player player, string skin) => player.State.GetInt64($"{Owned}.{skin}.{End}") == SkinKind.ForEver;

    /// <summary>Whether a skin is his for good, or will be when he puts it on.</summary>
    bool IsKept(Player player, string skin) => IsForGood(player, skin) || Items.Keys.Any(item =>
        Items.GetString(item + ".cate_id") == skin && Items.GetInt(item + ".time_limit") == 0 && player.Count(item) > 0);

    void Wear(Player player, string skin)
    {
        if (player.State.GetString(Worn) is var before && before != skin)
            Earlier.Add(player, before);
        player.State.SetString(Worn, skin);
    }

    void Give(Player player, string skin, long end)
    {
        player.Default($"{Owned}.{skin}", JsonTree.Create(Level, 0));
        player.State.SetInt64($"{Owned}.{skin}.{End}", end);
    }

    IEnumerable<string> Skins(Player player) => (player.State.GetSubJsonTree(Owned) ?? []).GetKeysArray().Where(skin => Has(player, skin));

    IEnumerable<JsonTree> Rows(Player player, string skin) =>
        (Server.Tables[kind.Levels].GetSubJsonTree(skin) ?? []).Values.OfType<JsonTree>()
            .Select(group => group.GetSubJsonTree(player.State.GetString($"{Owned}.{skin}.{Level}"))).OfType<JsonTree>();

    IEnumerable<JsonTree> Gains(Player player) => Skins(player).SelectMany(skin => Rows(player, skin)
        .Where(row => row.GetInt("type_num") == SkinKind.WhileOwned || skin == player.State.GetString(Worn)));

    /// <summary>The reply tells the lord's new power, so that it must be known now.</summary>
    JsonTree Changed(Player player, JsonTree reply)
    {
        Server.Standing.Renew(player);
        Castles.Tell(player);
        reply[kind.Owned] = player.State.GetSubJsonTree(Owned);
        reply["lord_sword"] = player.State.GetInt64("lord.sword");
        return reply;
    }
}

/// <summary>How castles look.</summary>
[Answers("CastleSkinAction")]
public sealed class CastleSkinActions(GameServer server) : SkinActions(server, SkinKind.Castle);

/// <summary>How armies look on their way.</summary>
[Answers("MarchSkinAction")]
public sealed class MarchSkinActions(GameServer server) : SkinActions(server, SkinKind.March);

/// <summary>What stands beside a lord's words on the map.</summary>
[Answers("SignatureSkinAction")]
public sealed class SignSkinActions(GameServer server) : SkinActions(server, SkinKind.Sign);
