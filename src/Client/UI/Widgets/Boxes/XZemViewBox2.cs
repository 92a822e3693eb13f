/*
 * Draws an item, either from its table row or from a tree with values of its own. Both ways end in
 * the SetItem that takes a tree, which empties the box and then fills in icon, mask, plate, count,
 * tip and time limits; equipment takes the same path and then sets its own tip. Icons reach the
 * screen through Draw. One static field, shared by the boxes of this type, holds the chosen one.
 */
namespace Crownmere;

/// <summary>A plainer item box whose plate is a part of its own, "bg". Its layout is the part "item_box2".</summary>
public class XZemViewBox2 : ItemBox
{
    static XZemViewBox2? s_chosen;

    /// <summary>The box that was chosen last, whether it still shows or not.</summary>
    public static XZemViewBox2? s_current
    {
        get => s_chosen;
        set
        {
            // Needs the old box as well as the new one, so it must run before the field is
            // overwritten.
            MoveMark(s_chosen, value);
            s_chosen = value;
        }
    }

    protected override string Plate
    {
        get => Elements.Find<Sprite>(gameObject, "bg")?.SpriteName ?? "";
        set => SetItemBg(value);
    }

    public void SetItem(string itemID, long count, bool needMask = true)
    {
        var item = JsonTree.Create("count", count);
        // The tree itself holds just the count; icon name and type come from the table row behind
        // it.
        item.prototype = ConfigManager.GetConfig("item", itemID);
        SetItem(item, needMask);
    }

    public void SetItem(JsonTree item, bool needMask = true)
    {
        // Must come first: it hides the icon and texts and drops the listeners that the steps
        // below set up again.
        Clear();
        var name = item.GetString("iconName");
        SetIcon(XStyleMgr.CheckSpriteName(name) ? name : UnknownItem);
        if (item.GetInt("type") == Soulstones.Type)
            SetTopLeftImg("hero_stone");
        if (needMask)
            SetMaskTexture("item");
        SetBgSpriteByQuality(QualityOf(item));
        if (showCount)
            SetLblText(Amount(item.GetInt64("count")));
        OnTap(showTip, () => UITip.ShowZemItemTip(item));
        ShowHours(item);
        ShowDayLimit(item, "d");
    }

    public void SetLordEquipItem(LordEquipData equip_data, bool needMask = true, bool needClear = true)
    {
        SetItem(equip_data.ItemCfg, needMask);
        OnTap(showTip, () => UITip.ShowLordEquipTip(equip_data));
    }

    public override void SetIcon(string? iconname)
    {
        icon?.ClearTexture();
        Draw(iconname, false);
    }

    /// <summary>
    /// An empty name, or one without an atlas, leaves the present icon untouched; the overload
    /// without the flag checks neither.
    /// </summary>
    public override void SetIcon(string? spriteName, bool adjustSize)
    {
        if (string.IsNullOrEmpty(spriteName))
            return;
        if (XStyleMgr.GetAtlas(spriteName) is null)
            GlobalManager.LogError(spriteName + " atlas not found");
        else
            Draw(spriteName, adjustSize);
    }

    /// <summary>
    /// Changes the border alone; the plate goes through SetItemBg.
    /// </summary>
    public override void SetBg(string? spriteName) => border.SetSpriteName(spriteName);

    public void SetItemBg(string? spriteName) => Elements.Find<Sprite>(gameObject, "bg").SetSpriteName(spriteName);

    public override void SetGray(bool b)
    {
        base.SetGray(b);
        // Draw also puts the picture on this sprite, so it has to turn grey too.
        Part<Sprite>("Icon").SetGrey(b);
    }

    public override void Clear()
    {
        SetGray(false);
        Part<Label>("Text/Lbl").SetText("");
        Part<Label>("Text/TMLbl").SetText("");
        Hide("Text", "military", "Icon", "TopLeftImg", "TopRightImg");
        ClearListener();
        SetBgSpriteByQuality(0);
        SetStar(0);
        HideDayLimit();
    }

    protected override void Choose() => s_current = this;

    protected override string Amount(long n) => XUtil.ToFormatString(n, 1);

    void Draw(string? name, bool adjustSize)
    {
        Show("Icon", true);
        icon?.SetTextureBySpriteName(XStyleMgr.GetAtlas(name), name, adjustSize);
        Part<Sprite>("Icon").SetSpriteName(name);
    }
}
