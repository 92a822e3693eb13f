namespace Crownmere;

/// <remarks>Shows items, parts of suits and rewards.</remarks>
public sealed partial class XViewBox
{
    const int HeroMemory = 4, Finding = 6, Fragment = 8, Gem = 9;
    const int Precious = 7;

    /// <summary>The icon for each kind of reward, in the order in which they count.</summary>
    static readonly (string Key, string Icon)[] s_rewards =
    [
        ("diamond", "i-301"), ("stamina", "i-311"), ("i-321", "icon_energy"), ("honor", "arena_honor"), ("e_medal", "icon_adventure_medal"),
        ("w_boss_score", "world_boss_score"), ("exp", "EXP"), ("money", "icon_jinbi1"),
    ];

    /// <summary>The icons for rewards that have none of their own.</summary>
    static readonly (string Key, string Icon)[] s_resources =
    [
        ("wood", "chengbao_icon_wood"), ("water", "chengbao_icon_water"), ("crystal", "chengbao_icon_crystal"),
        ("king_score", "king_score"),
    ];

    /// <summary>Shows an item of the table "item".</summary>
    public void SetItem(string itemID, int count = 1) => SetItem(Row("item", itemID, "count", count));

    /// <summary>Shows an item with its own values and those of its row.</summary>
    public void SetItem(JsonTree item)
    {
        Begin(item);
        if (showCount && item.GetInt("count") is > 0 and var count)
            SetRbText($"{count}");
        var type = item.GetInt("type");
        if (showTip && type != Gem && (type == HeroMemory || item.GetStringList("drop_source_list").Count > 0))
            AnswerPress();
    }

    public void SetSuitPartItem(string need_item, int needCount, JsonTree itemList) =>
        SetSuitPartItem(Row("item", need_item, "needCount", needCount), itemList);

    /// <summary>A part with how many the player has, by item id, and needs; too few are red.</summary>
    public void SetSuitPartItem(JsonTree item, JsonTree? itemList)
    {
        item["icon"] = item.GetString("iconName");
        Begin(item);
        if (showCount && item.GetInt("needCount") is >= 0 and var need)
        {
            var own = itemList?.GetInt(item.GetString("id")) ?? 0;
            item["ItemCount"] = own;
            SetRbText(XUtil.OutOf(own, need, Tints.Worse));
        }
        ExplainOnTap(item);
    }

    public void SetSkillItem(string skill) => SetSkillItem(Row("skill", skill));

    public void SetSkillItem(JsonTree item)
    {
        Begin(item);
        ExplainOnTap(item);
    }

    /// <summary>Shows a reward: its first item, else the icon of what it brings.</summary>
    public void SetReward(JsonTree cfg)
    {
        Clear();
        SetMaskTexture("item");
        if (cfg.GetStringList("item_list") is [var first, ..])
        {
            SetItem(first);
            return;
        }
        var own = cfg.GetString("icon");
        ShowPrecious(IconOf(s_rewards) ?? (own != "" ? own : IconOf(s_resources) ?? "MainUI_Icon_Email"));

        string? IconOf((string Key, string Icon)[] kinds) => kinds.FirstOrDefault(kind => cfg.GetInt(kind.Key) != 0).Icon;
    }

    public void SetMoney() => ShowPrecious("icon_jinbi1");

    public void SetDiamond() => ShowPrecious("i-301");

    public void SetExp() => ShowPrecious("EXP");

    public void SetStamina() => ShowPrecious("i-311");

    public void SetWood() => ShowPrecious("chengbao_icon_wood");

    public void SetWater() => ShowPrecious("chengbao_icon_water");

    public void SetCrystal() => ShowPrecious("chengbao_icon_crystal");

    static JsonTree Row(string table, string id, params ReadOnlySpan<object?> own)
    {
        var tree = JsonTree.Create(own);
        tree.prototype = ConfigManager.GetConfig(table, id);
        return tree;
    }

    void ShowPrecious(string icon)
    {
        SetIcon(icon);
        ShowFrame(s_itemQualityBorders, Precious);
    }

    /// <summary>Shows an item's icon in the frame of its kind and quality.</summary>
    void Begin(JsonTree item)
    {
        gameObject.SetActive(true);
        Clear();
        SetIcon(item.GetString("icon"));
        var (type, quality) = (item.GetInt("type"), item.GetInt("quality"));
        switch (type)
        {
            case HeroMemory or Fragment:
                SetLtImg(type == HeroMemory ? "hero_stone" : "Icon_Fragment");
                ShowFrame(s_fragmentQualityBorders, quality);
                SetMaskTexture("fragment");
                SetBg("fragment_bg");
                break;
            case Finding:
                ShowFrame(s_findingQualityBorders, quality);
                SetTopText(Localization.Get("s_finding"));
                SetMaskTexture("finding");
                break;
            default:
                ShowFrame(s_itemQualityBorders, quality);
                SetMaskTexture("item");
                return;
        }
        if (item.GetInt("hero_id") is var hero and not 0 && ConfigManager.GetConfig("object", hero) is { } row)
            SetStar(row.GetInt("star"));
    }

    void ExplainOnTap(JsonTree item)
    {
        if (showTip)
            gameObject.SetTip(() => UITip.ShowZemItemTip(item, showCanUseHero));
    }

    /// <summary>The box sounds under the finger and does nothing else.</summary>
    void AnswerPress() => gameObject.SetPressListener(static (_, _) => { });
}
