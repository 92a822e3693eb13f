namespace Crownmere;

/// <remarks>What the lord has. Lists are new and in the order of his data; what isn't there is an empty piece.</remarks>
public sealed partial class EquipController
{
    const string Stored = "equip_bag";

    readonly Dictionary<(ELordEquipKind Kind, int Place, int Type), List<string>> m_lines = [];
    Dictionary<string, LordEquipData>? m_catalogue;

    /// <summary>How a kind of equipment is made and what it becomes.</summary>
    public static JsonTree? AdvanceRow(string id) => id == "" ? null : ConfigManager.GetConfig("lord_eq_advance", id);

    public static bool CheckIsAncientEq(string id) => AdvanceRow(id)?.GetInt("type") == GearRules.Ancient;

    /// <summary>The pieces for a place in one part of the lord's record: "equip_on", "ancient_equip_on" or "equip_bag".</summary>
    public List<LordEquipData> GetEquipInContent(ELordEquipType type, string content) => [.. Pieces(content).Where(piece =>
    {
        if (piece.ItemCfg.IsEmpty())
            GlobalManager.LogError($"Equip Not Fount In ItemCfg, id:{piece.Id}, idu:{piece.Idu}"); // sic
        return !piece.ItemCfg.IsEmpty() && (type == ELordEquipType.ALL || piece.Site == (int)type);
    })];

    public List<LordEquipData> GetLordEquipOn(ELordEquipType type, Comparison<LordEquipData>? comparison = null) =>
        Sorted(GetEquipInContent(type, s_general.Worn), comparison);

    public List<LordEquipData> GetLordAncientEquipOn(ELordEquipType type, Comparison<LordEquipData>? comparison = null) =>
        Sorted(GetEquipInContent(type, s_ancient.Worn), comparison);

    /// <summary>What he has of both sets and doesn't wear.</summary>
    public List<LordEquipData> GetAllLordEquipBag(ELordEquipType type, Comparison<LordEquipData>? comparison = null) =>
        Sorted(GetEquipInContent(type, Stored), comparison);

    public List<LordEquipData> GetLordEquipBag(ELordEquipType type, Comparison<LordEquipData>? comparison = null) =>
        GetAllLordEquipBag(type, comparison).FindAll(static piece => !CheckIsAncientEq(piece.Id));

    public List<LordEquipData> GetLordAncientEquipBag(ELordEquipType type, Comparison<LordEquipData>? comparison = null) =>
        GetAllLordEquipBag(type, comparison).FindAll(static piece => CheckIsAncientEq(piece.Id));

    public List<LordEquipData> GetAllLordEquip(ELordEquipType type, Comparison<LordEquipData>? comparison = null) =>
        Sorted([.. GetLordEquipOn(type), .. GetLordEquipBag(type)], comparison);

    public List<LordEquipData> GetAllLordAncientEquip(ELordEquipType type, Comparison<LordEquipData>? comparison = null) =>
        Sorted([.. GetLordAncientEquipOn(type), .. GetLordAncientEquipBag(type)], comparison);

    public LordEquipData GetSingleLordEquipOn(ELordEquipType type) => GetLordEquipOn(type).FirstOrDefault();

    public LordEquipData GetSingleLordAncientEquipOn(ELordEquipType type) => GetLordAncientEquipOn(type).FirstOrDefault();

    /// <summary>What he wears of the ordinary set and all that he doesn't wear.</summary>
    /// <param name="lvLimit">Only what is strengthened less; below 0 all.</param>
    public List<LordEquipData> GetAllEquipList(int lvLimit) =>
        [.. Pieces(s_general.Worn).Concat(Pieces(Stored)).Where(piece => lvLimit < 0 || piece.eq_lv < lvLimit)];

    public LordEquipData GetEquipByIduInOn(string? equipIdu) => Pieces(s_general.Worn).FirstOrDefault(piece => piece.Idu == equipIdu);

    public LordEquipData GetAncientEquipByIduInOn(string? equipIdu) => Pieces(s_ancient.Worn)
        .FirstOrDefault(piece => piece.Idu == equipIdu);

    public LordEquipData GetEquipByIduInBag(string? equipIdu) => Pieces(Stored).FirstOrDefault(piece => piece.Idu == equipIdu);

    public LordEquipData GetEquipByIdu(string? equipIdu) =>
        GetEquipByIduInOn(equipIdu) is { Idu: not null } worn ? worn : GetEquipByIduInBag(equipIdu);

    public LordEquipData GetAncientEquipByIdu(string? equipIdu) =>
        GetAncientEquipByIduInOn(equipIdu) is { Idu: not null } worn ? worn : GetEquipByIduInBag(equipIdu);

    /// <summary>The first piece of a kind, worn or not.</summary>
    public LordEquipData GetEquipById(string id) => All.FirstOrDefault(piece => piece.Id == id);

    /// <summary>The place where a piece is worn; -1 when it isn't.</summary>
    public int GetEquipOnPosition(string? equipIdu) => Position(s_general, equipIdu);

    public int GetAncientEquipOnPosition(string? equipIdu) => Position(s_ancient, equipIdu);

    /// <summary>The first worn piece of a kind, by its own id.</summary>
    public string? GetEquipIduFromOn(string id) =>
        Pieces((CheckIsAncientEq(id) ? s_ancient : s_general).Worn).FirstOrDefault(piece => piece.Id == id).Idu;

    public string? GetEquipIduFromBag(string id) => Pieces(Stored).FirstOrDefault(piece => piece.Id == id).Idu;

    public string? GetEquipIdu(string id) => GetEquipIduFromOn(id) ?? GetEquipIduFromBag(id);

    public bool HasEquip(string id) => new[] { s_general.Worn, s_ancient.Worn, Stored }.Any(content =>
        Player.GetTree("lord." + content).Values.Any(piece =>
            piece is JsonTree own && own.GetString("id") == id));

    public int GetEquipCountFromOn(string id) => GetEquipCount(id) - GetEquipCountFromBag(id);

    public int GetEquipCountFromBag(string id) => Pieces(Stored).Count(piece => piece.Id == id);

    public int GetEquipCount(string id) => All.Count(piece => piece.Id == id);

    /// <summary>How far the first piece of a kind is strengthened; -1 when there is none but in the ancient set.</summary>
    public int EquipStrengthenLv(string id) =>
        Pieces(s_general.Worn).Concat(Pieces(Stored)).FirstOrDefault(piece => piece.Id == id) is { Idu: not null } own ? own.eq_lv : -1;

    /// <summary>Whether the forge can't make anything better of a kind.</summary>
    public bool IsLordEquipMaxLv(string id) => GetLordEquipInCfg(id).NextLvEquipId == "";

    /// <summary>All kinds of equipment that there are.</summary>
    public Dictionary<string, LordEquipData> GetAllLordEquipInCfg() => m_catalogue ??= Bag.GetItemsByType(enItemType.EQUIPMENT_LORD)
        .ToDictionary(static row => row.GetString("id"), static row => new LordEquipData(null, row.GetString("id"), null, row));

    public Dictionary<string, LordEquipData> GetAllLordEquipInCfg(ELordEquipKind kind, Predicate<LordEquipData>? check_fun = null) =>
        GetAllLordEquipInCfg().Where(pair =>
            (kind == ELordEquipKind.All || pair.Value.EquipKind == kind) && check_fun?.Invoke(pair.Value) != false).ToDictionary();

    public LordEquipData GetLordEquipInCfg(string id) => GetAllLordEquipInCfg().GetValueOrDefault(id);

    /// <summary>The line of a kind: all that is worn at a place and made of each other, from the simplest on.</summary>
    /// <param name="type">That of the table "lord_eq_advance".</param>
    public List<string> GetEquipByPos(string id, int pos, int type)
    {
        var kind = GetLordEquipInCfg(id).EquipKind;
        if (m_lines.TryGetValue((kind, pos, type), out var line))
            return line;
        return m_lines[(kind, pos, type)] = [.. ConfigManager.GetTable("lord_eq_advance")
            .Where(row => row.Value is JsonTree made && made.GetInt("pos") == pos && made.GetInt("type") == type
                && GetLordEquipInCfg(row.Key).EquipKind == kind)
            .OrderBy(static row => ((JsonTree)row.Value!).GetInt("grade")).Select(static row => row.Key)];
    }

    IEnumerable<LordEquipData> All => Pieces(s_general.Worn).Concat(Pieces(s_ancient.Worn)).Concat(Pieces(Stored));

    IEnumerable<LordEquipData> Pieces(string content)
    {
        foreach (var (key, piece) in Player.GetTree("lord." + content).Rows)
            yield return new(piece.GetString("eq_idu") is { Length: > 0 } idu ? idu : key, piece.GetString("id"), piece,
                ZemItemController.GetItemCfg(piece.GetString("id")));
    }

    int Position(Outfit outfit, string? equipIdu)
    {
        foreach (var (place, value) in Player.GetTree("lord." + outfit.Worn))
            if (!string.IsNullOrEmpty(equipIdu) && value is JsonTree piece && piece.GetString("eq_idu") == equipIdu)
                return int.Parse(place);
        return -1;
    }

    static List<LordEquipData> Sorted(List<LordEquipData> pieces, Comparison<LordEquipData>? comparison)
    {
        if (comparison is not null)
            pieces.Sort(comparison);
        return pieces;
    }
}
