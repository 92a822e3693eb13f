namespace Crownmere;

/// <summary>
/// The box with which nearly every screen shows an item, a hero or a skill: <c>box.showCount = true; box.SetItem("RW1", 5);</c>
/// Its layout is the part "item_box".
/// </summary>
public class XZemViewBox : ItemBox
{
    static XZemViewBox? s_chosen;

    string m_itemId = "";
    string? m_fxName;
    bool m_clearListener = true;

    /// <summary>The chosen box of the screen, if it still shows.</summary>
    public static XZemViewBox? s_current
    {
        get => s_chosen.Alive() is { gameObject.Active: true, Enabled: true } box ? box : null;
        set
        {
            MoveMark(s_chosen, value);
            s_chosen = value;
        }
    }

    /// <summary>What it shows; "" for what is no item.</summary>
    public string ItemId => m_itemId;

    /// <summary>The box tells how much cheaper the item is now.</summary>
    public bool showDiscount { get; set; }

    /// <summary>How many of the item show.</summary>
    public long Count { get; set; }

    /// <summary>Says that the item costs nothing now; screens show it.</summary>
    public GameObject? freeFlag => gameObject.Find("freeFlag");

    protected override string Plate
    {
        get => button?.NormalSprite ?? GetComponent<Sprite>()?.SpriteName ?? "";
        set
        {
            if (button is { } face)
                face.SetButtonSpriteName(value);
            else
                GetComponent<Sprite>().SetSpriteName(value);
        }
    }

    /// <summary>Shows an item of the table "item".</summary>
    public void SetItem(string itemID, long count, bool needMask = true, bool needClear = true, string? fxName = null,
        bool clearListener = true)
    {
        if (itemID == m_itemId && count == Count && showCount && icon is not { Grey: true })
        {
            UpdateEffect(fxName);
            return;
        }
        var item = JsonTree.Create("count", count);
        item.prototype = ConfigManager.GetConfig("item", itemID);
        SetItem(item, needMask, needClear, fxName, clearListener);
        Count = count;
    }

    /// <summary>Shows an item with its own values and those of its row in the table "item".</summary>
    public void SetItem(JsonTree item, bool needMask = true, bool needClear = true, string? fxName = null, bool clearListener = true)
    {
        m_clearListener = clearListener;
        Clear();
        m_itemId = item.GetString("id");
        ShowIcon(item, needClear);
        if (item.GetInt("type") == Soulstones.Type)
            SetTopLeftImg("xiaohunshi");
        if (needMask)
            SetMaskTexture("item", m_itemId);
        SetBgSpriteByQuality(QualityOf(item));
        if (showCount)
            SetLblText(Amount(item.GetInt64("count")));
        OnTap(showTip, () => UITip.ShowZemItemTip(item));
        ShowDiscount();
        if (!ShowHours(item))
            Hide("Text/TMLbl", "Text/TMLblBg");
        gameObject.FindDeep("Multiple")?.SetActive(false);
        ShowDayLimit(item, Localization.Get("word_d_short"));
        UpdateEffect(fxName);
    }

    /// <summary>Shows a piece of equipment with its stars and its light.</summary>
    public void SetLordEquipItem(LordEquipData equip_data, bool needMask = true, bool needClear = true)
    {
        Clear();
        SetItem(equip_data.ItemCfg, needMask, needClear, Gear.GetEquipEffectName(equip_data.Idu));
        if (equip_data.EquipJt?.ContainsKey("slv") == true)
            SetStar(equip_data.EquipJt.GetInt("slv"));
        OnTap(showTip, () => UITip.ShowLordEquipTip(equip_data));
    }

    /// <summary>Shows the icon of an item and nothing else of it.</summary>
    public void SetId(string id, bool adjustSize = true)
    {
        if (string.IsNullOrEmpty(id))
            return;
        m_itemId = id;
        ShowIcon(ConfigManager.GetRow("item", id), adjustSize);
    }

    public override void SetIcon(string? iconname)
    {
        // What shows now is no longer the item that was set before.
        m_itemId = "";
        SetIcon(iconname, null);
    }

    /// <summary>Shows a sprite; one of a named set that isn't in it becomes the unknown item.</summary>
    public void SetIcon(string? iconname, string? hotUpdateAtlasName, bool needClear = true)
    {
        if (!string.IsNullOrEmpty(hotUpdateAtlasName) && !XStyleMgr.CheckSpriteName(iconname))
            iconname = UnknownItem;
        Show("Icon", true);
        if (icon is { } picture)
        {
            if (GetComponent<Widget>() is { } own)
                (picture.Width, picture.Height) = (own.Width, own.Height);
            if (needClear)
                picture.ClearTexture();
            iconname = InLanguage(iconname);
            picture.SetTextureBySpriteName(XStyleMgr.GetAtlas(iconname), iconname, true);
        }
        UpdateEffect(null);
    }

    public void SetIcon(string? iconname, long count)
    {
        SetIcon(iconname);
        if (showCount)
            SetLblText(Amount(count));
    }

    public override void SetIcon(string? spriteName, bool adjustSize)
    {
        if (string.IsNullOrEmpty(spriteName))
            return;
        if (XStyleMgr.GetAtlas(spriteName) is not { } atlas)
        {
            GlobalManager.LogError(spriteName + " atlas not found");
            return;
        }
        Show("Icon", true);
        icon?.ClearTexture();
        icon?.SetTextureBySpriteName(atlas, spriteName, adjustSize);
    }

    /// <summary>Shows a number such as "x2" in place of an item.</summary>
    public void SetMultiple(string str)
    {
        if (gameObject.FindDeep("Multiple")?.GetComponent<Label>() is not { } label)
            return;
        Show("Text", true);
        label.gameObject.SetActive(true);
        SetIcon("image_80fang");
        label.Text = str;
    }

    public override void SetBg(string? spriteName)
    {
        Plate = spriteName ?? "";
        border.SetSpriteName(spriteName);
    }

    public void SetRedPoint(bool b) => Show("point", b);

    /// <summary>Up to five stars; more are told as a number.</summary>
    public override void SetStar(int star)
    {
        var many = star > 5 && m_showStar;
        ShowStars(many ? 0 : star);
        Show("StarValue", many);
        if (many)
            Elements.Find<Label>(gameObject.Find("StarValue"), "StarNum").SetText($"x{star}");
    }

    /// <summary>Shows the light of this name and no other.</summary>
    public void SetEffect(string? fxName)
    {
        if (gameObject.FindDeep("Fx") is not { } lights)
            return;
        m_fxName = fxName;
        foreach (var light in lights.Children)
            light.SetActive(light.Name == fxName);
    }

    public void UpdateEffect(string? fxName)
    {
        if (fxName != m_fxName)
            SetEffect(fxName);
    }

    public override void ClearListener()
    {
        base.ClearListener();
        gameObject.ClearListener();
    }

    public override void Clear()
    {
        (m_itemId, Count) = ("", 0);
        SetGray(false);
        Part<Label>("Text/Lbl").SetText("");
        Part<Label>("Text/TMLbl").SetText("");
        Hide("Text", "military", "Icon", "TopLeftImg", "TopRightImg", "point", "CurOn", "DiscountSp");
        if (m_clearListener)
            ClearListener();
        SetBgSpriteByQuality(0);
        SetStar(0);
        if (s_current == this)
            s_current = null;
        HideDayLimit();
    }

    protected override void Choose() => s_current = this;

    protected override string Amount(long n) => XUtil.ToFormatString(n, 1);

    /// <summary>The titles of lords are written on their pictures.</summary>
    static string? InLanguage(string? name) =>
        !string.IsNullOrEmpty(name) && WidgetEx.GetLangSpriteKey(name) is { } variant
        && ConfigManager.GetConfig("lord_title") is { } titles
        && titles.Values.OfType<JsonTree>().Any(title => title.GetString("item_id") == name) ? variant : name;

    void ShowIcon(JsonTree item, bool needClear)
    {
        var name = item.GetString("iconName");
        SetIcon(XStyleMgr.CheckSpriteName(name) ? name : UnknownItem, null, needClear);
    }

    void ShowDiscount()
    {
        var share = showDiscount ? ConfigManager.GetRow("item_sell", m_itemId).GetFloat("ac_item_dis") : 0;
        // The full price, 1, is no discount.
        if (share is 0 or 1 || gameObject.Find("DiscountSp") is not { } badge)
            return;
        badge.SetActive(true);
        Elements.Find<Label>(badge, "DiscountLab").SetText(XUtil.ToDiscount(share));
    }
}
