namespace Crownmere;

/// <summary>One piece of the lord's equipment: its own id and values, and the row of its kind in the table "item".</summary>
/// <param name="idu">Its own id; none for a kind that the player doesn't have.</param>
/// <param name="equipJt">Its own values in the player's data: what is written here is written there.</param>
public readonly struct LordEquipData(string? idu, string? id, JsonTree? equipJt, JsonTree? itemCfg) : IEquatable<LordEquipData>
{
    /// <summary>What the places are called, from the helmet on.</summary>
    static readonly string[] s_places =
        ["", "word_equp_helmet", "word_equp_weapon", "word_equp_gloves", "word_equp_armor", "word_equp_shoes", "word_equp_ring"]; // sic

    static readonly string[] s_grounds =
        ["diban_huise", "diban_huise", "diban_lvse", "diban_lanse", "diban_zise", "diban_huangse", "diban_hongse"];

    public string? Idu => idu;

    public string Id => id ?? "";

    public JsonTree ItemCfg => itemCfg ?? JsonTree.Empty;

    public JsonTree? EquipJt => equipJt;

    /// <summary>How far it is strengthened.</summary>
    public int eq_lv
    {
        get => Get("lv");
        set => equipJt?.SetInt("lv", value);
    }

    /// <summary>Blessings, which make the next attempt to strengthen it succeed once there are enough.</summary>
    public int eq_bl
    {
        get => eq_bt > Now ? Get("bl") : 0;
        set => equipJt?.SetInt("bl", value);
    }

    /// <summary>Until when the blessings last.</summary>
    public int eq_bt
    {
        get => Get("bt");
        set => equipJt?.SetInt("bt", value);
    }

    public int Quality => ItemCfg.GetInt("quality");

    public EquipController.ELordEquipKind EquipKind => ItemCfg.GetInt("eq_kind") is not 0 and var kind
        ? (EquipController.ELordEquipKind)kind : EquipController.ELordEquipKind.None;

    /// <summary>The key of its name.</summary>
    public string Name => ItemCfg.GetString("name");

    public string LocalizationName =>
        $"{XColorTable.ItemQualityToBBCode(Quality)}{Localization.Get(Name)} {EquipController.GetEquipQualityName(Quality, true, true)}[-]";

    public string LocalizationNameWithLv => $"{LocalizationName} {Tints.Plain}{BuildingStars.Level(eq_lv)}[-]";

    /// <summary>Its name and level for narrow places: only its colour says how good it is.</summary>
    public string ShortNameWithLv =>
        $"{XColorTable.ItemQualityToBBCode(Quality)}{Localization.Get(Name)}[-] {Tints.Plain}{BuildingStars.Level(eq_lv)}[-]";

    /// <summary>The level that a lord needs to wear it.</summary>
    public int need_lordlv => ItemCfg.GetInt("effect.need_lordlv");

    public int Lv => need_lordlv;

    /// <summary>Where it is worn.</summary>
    public int Site => ItemCfg.GetInt("effect.site");

    public int SpacialType => ItemCfg.GetInt("special_type"); // sic

    /// <summary>The gems in its sockets.</summary>
    public JsonTree GemData => GetGemData(equipJt);

    /// <summary>What it adds as strong as it is. A kind is as strong as the piece of it that the player has.</summary>
    public JsonTree Effect => equipJt is null ? Bag.GetLordEquipProp(Id, 0)
        : ZemItemController.GetLordEquipProp(ConfigManager.GetConfig("tolvar_eq_effect", Id), eq_lv);

    public JsonTree BaseEffect => ZemItemController.GetLordEquipBaseProp(Id);

    /// <summary>How it is made; empty when it can't be.</summary>
    public JsonTree AdvanceConfig => EquipController.AdvanceRow(Id) ?? new();

    public JsonTree NextAdvanceConfig => EquipController.AdvanceRow(NextLvEquipId) ?? new();

    /// <summary>What it becomes in the forge; empty for the best of its line.</summary>
    public string NextLvEquipId => AdvanceConfig.GetString("advance_eq_id");

    public string LastLvEquipId => AdvanceConfig.GetString("pre_eq_id");

    public string LocalizationTypeName => Site is > 0 and var site && site < s_places.Length ? Localization.Get(s_places[site]) : "";

    public string QualitySprite => s_grounds.ElementAtOrDefault(Quality) ?? s_grounds[0];

    public static JsonTree GetGemData(JsonTree? equip) => equip?.GetSubJsonTree("gem") ?? new();

    public List<int> GetConditionState() => EquipController.GetConditionState(Id);

    public bool IsEmpty() => string.IsNullOrEmpty(id) && string.IsNullOrEmpty(idu);

    public bool Equals(LordEquipData other) => Idu == other.Idu;

    public override bool Equals(object? obj) => obj is LordEquipData other && Equals(other);

    public override int GetHashCode() => idu?.GetHashCode(StringComparison.Ordinal) ?? 0;

    public static bool operator ==(LordEquipData one, LordEquipData other) => one.Equals(other);

    public static bool operator !=(LordEquipData one, LordEquipData other) => !one.Equals(other);

    /// <summary>Whether a piece is of a better quality than another. Anything is better than nothing.</summary>
    public static bool operator >(LordEquipData one, LordEquipData other) =>
        !one.IsEmpty() && (other.IsEmpty() || one.Quality > other.Quality);

    public static bool operator <(LordEquipData one, LordEquipData other) => other > one;

    int Get(string value) => equipJt?.GetInt(value) ?? 0;
}
