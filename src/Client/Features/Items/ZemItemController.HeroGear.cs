namespace Crownmere;

/// <remarks>Gear for heroes that lies in the bag, in piles of pieces that are alike.</remarks>
public sealed partial class ZemItemController
{
    /// <summary>What a piece adds at its level.</summary>
    public static JsonTree? GetEquipCp(JsonTree equip) => GetEquipCp(equip.GetString("id"), HeroController.GetHeroEquipLv(equip));

    public static JsonTree? GetEquipCp(string id, int level) => Kind(id).GetSubJsonTree($"{level}.cp");

    /// <summary>By this pieces are compared.</summary>
    public static int GetEquipStrength(JsonTree? equip) =>
        equip is null ? 0 : Kind(equip.GetString("id")).GetInt($"{HeroController.GetHeroEquipLv(equip)}.strength");

    /// <summary>What another piece learns from an item, be it a stone or a piece too.</summary>
    public static int GetEquipTotalExp(JsonTree item) => item.GetInt("type") == (int)enItemType.EQ_EXP
        ? item.GetInt("effect.eq_exp") : HeroGear.Worth(Kind(item.GetString("id")), item.GetInt("exp"));

    /// <summary>Lets a piece answer for its item too: name, quality, picture.</summary>
    public static JsonTree? SetEquipItemCfg(JsonTree? equip)
    {
        if (equip is { Count: > 0 })
            equip.prototype ??= GetItemCfg(equip.GetString("id"));
        return equip?.prototype;
    }

    public JsonTree? GetHeroEquip(string uid) => Player.GetSubJsonTree($"{HeroGear.Bag}.{uid}");

    /// <summary>All piles, each as a piece with its "num".</summary>
    public List<JsonTree> GetHeroEquipList()
    {
        var (bag, pieces) = (Player.GetTree(HeroGear.Bag), new List<JsonTree>());
        foreach (var uid in bag.GetKeysArray())
        {
            if (bag.GetSubJsonTree(uid) is not { } piece || Kind(piece.GetString("id")).IsEmpty())
                continue;
            piece["unid"] = uid;
            SetEquipItemCfg(piece);
            pieces.Add(piece);
        }
        return pieces;
    }

    public List<JsonTree> GetEquipListByHeroType(int hero_type) =>
        GetHeroEquipList().FindAll(piece => Kind(piece.GetString("id")).GetInt("0.hero_type") == hero_type);

    /// <summary>What a hero could wear in a place.</summary>
    public List<JsonTree> GetHeroPosCanOnEquipList(JsonTree hero, int pos) =>
        GetEquipListByHeroType(hero.GetInt("hero_type")).FindAll(piece => Kind(piece.GetString("id")).GetInt("0.pos") == pos);

    /// <summary>Takes over which piles there are. What the server doesn't repeat about one stays as it was.</summary>
    public void UpdateHeroEquip(JsonTree? data)
    {
        var (bag, piles) = (Player.GetTree(HeroGear.Bag), new JsonTree());
        foreach (var (uid, news) in (data ?? []).Rows)
            if (news.GetInt("num") > 0)
            {
                var pile = bag.GetSubJsonTree(uid)?.Clone() ?? [];
                pile.Merge(news);
                piles[uid] = pile;
            }
        Player.SetSubJsonTree(HeroGear.Bag, piles, true);
    }

    /// <summary>The piles as what other pieces can learn from, the least first.</summary>
    /// <param name="start_temmId">The number of the first.</param>
    public List<Equip> EquipClassified(int start_temmId) => // sic
        [.. GetHeroEquipList().Select(static piece => (Piece: piece, Exp: GetEquipTotalExp(piece)))
            .OrderBy(static one => one.Exp).ThenBy(static one => one.Piece.GetString("id"), StringComparer.Ordinal)
            .Select((one, i) => new Equip(start_temmId + i, one.Piece.GetString("id"), one.Piece.GetString("unid"), one.Exp,
                one.Piece.GetInt("num"), one.Piece))];

    static JsonTree Kind(string id) => ConfigManager.GetRow("hero_eq", id);

    /// <summary>Puts new pieces on their pile.</summary>
    JsonTree MoreGear(string id, int count) => new()
    {
        [$"{HeroGear.Bag}.{id}"] = JsonTree.Create("id", id, "unid", id, "exp", 0, "num", (GetHeroEquip(id)?.GetInt("num") ?? 0) + count),
    };
}
