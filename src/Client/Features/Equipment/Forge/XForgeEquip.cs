/*
 * Shows a piece to be forged with its materials, effects, price and time, and starts the work.
 * Init keeps what the window was opened with, SetShowData picks the kind on display, and UpdateUI
 * must follow to draw it. A tap on the way changes the kind on display but not m_in_id or m_idu,
 * so the two can differ. DoForging compares them to decide whether the chosen piece itself is
 * used.
 */
namespace Crownmere;

/// <summary>
/// The smith's anvil: what he makes, out of what, for which price, and what it can become after that. A new piece comes from materials
/// alone; any other also takes the one before it.
/// </summary>
public sealed class XForgeEquip : XUIBehaviour
{
    const int Materials = 4, Shown = 6;

    /// <summary>The id that the panel was opened with, and the piece that the lord has chosen for it.</summary>
    string m_in_id = "", m_idu = "";

    /// <summary>
    /// The kind on display and the one before it, which is used up in the making. The second is
    /// empty for a piece made from materials alone.
    /// </summary>
    LordEquipData m_showEquipCfg, m_curEquipCfg;
    List<string> m_wayList = [];
    EquipController.EquipTypeEnum m_equipType;
    Action? m_done;
    int m_need_diamond, m_strength;

    /// <summary>Runs when the player has made the smith faster.</summary>
    internal UIEventCallback? Hurried { get; set; }

    long Gold => m_showEquipCfg.AdvanceConfig.GetInt64("consume_g.G");

    protected override void Awake()
    {
        xButton("btn_forge").SetListener(_ => DoForging(EquipController.WithGold));
        // Reads m_need_diamond at the click, so the amount is the one UpdateBtn last put on the
        // button. Forging starts from the callback of UseDiamond.
        xButton("btn_diamond_forge").SetListener(_ => Shop.UseDiamond(m_need_diamond, () => DoForging(EquipController.WithDiamonds),
            show_message_box: false));
        foreach (var path in new[] { "bagView.item_list", "maincity.building_list", "user_info.score", "lord.equip_bag" })
            Player.SetPropertyChangeEventListenerNextFrameOnce(path, "forge", this, _ => UpdateUI(false));
    }

    /// <param name="id">What shall be made.</param>
    /// <param name="idu">The piece that becomes it; empty when the player didn't begin with one.</param>
    /// <param name="done">Runs when the smith has begun.</param>
    public void Init(string id, string idu, EquipController.EquipTypeEnum equipType, Action? done)
    {
        (m_in_id, m_idu, m_equipType, m_done) = (id, idu, equipType, done);
        m_wayList = GetAdvanceWay(id);
        SetShowData(id);
    }

    public void UpdateUI(bool update_way)
    {
        // The listeners set in Awake can call this before Init has chosen a piece.
        if (m_in_id == "")
            return;
        UpdateForeView();
        if (update_way)
            UpdateAdcanveWayView();
        UpdateProp();
        UpdateBtnOrProgress();
    }

    /// <summary>A kind and all that it can still become.</summary>
    static List<string> GetAdvanceWay(string id)
    {
        // Follows the links until a row is missing or its link is empty; they must not form a
        // ring, or this wouldn't end. If A becomes B and B becomes C, opening with B gives B, C.
        List<string> way = [id];
        while (EquipController.AdvanceRow(way[^1])?.GetString("advance_eq_id") is { Length: > 0 } next)
            way.Add(next);
        return way;
    }

    void SetShowData(string id)
    {
        m_showEquipCfg = Gear.GetLordEquipInCfg(id);
        m_curEquipCfg = Gear.GetLordEquipInCfg(m_showEquipCfg.LastLvEquipId);
        // A piece keeps its strength in the fire.
        var used = m_idu != "" && id == m_in_id ? m_idu : Gear.GetEquipIdu(m_curEquipCfg.Id);
        // The chosen piece counts only while the kind it was chosen for is on display; otherwise
        // Gear names a piece of the kind before. Ancient equipment gives the level when the
        // ordinary lookup finds no piece with an EquipJt.
        m_strength = Gear.GetEquipByIdu(used) is { EquipJt: not null } own ? own.eq_lv : Gear.GetAncientEquipByIdu(used).eq_lv;
    }

    void UpdateForeView()
    {
        var materials = m_showEquipCfg.AdvanceConfig.GetTree("need_item");
        xWidget<XZemViewBox>("ToEquip").SetLordEquipItem(m_showEquipCfg);
        foreach (var part in new[] { "FromEquip", "line" })
            xSubObject(part).SetActive(!m_curEquipCfg.IsEmpty());
        if (!m_curEquipCfg.IsEmpty())
            ShowNeed("FromEquip", m_curEquipCfg.Id, 1, Gear.GetEquipCount(m_curEquipCfg.Id));
        for (var i = 1; i <= Materials; i++)
        {
            // Materials take the boxes in the order of their keys. With two of them, boxes 3 and 4
            // get null and are hidden.
            var id = materials.Keys.ElementAtOrDefault(i - 1);
            xSubObject($"need/{i}").SetActive(id is not null);
            if (id is null)
                continue;
            ShowNeed($"need/{i}", id, materials.GetInt(id), Bag.GetItemCount64(id));
            xWidget<XZemViewBox>($"need/{i}").gameObject.SetListener(_ => UIEquipMaterial.ShowTarget(id));
        }
        xSubObject("need").LayRow(gap: 12);
    }

    /// <summary>Something that is used up, and how much of it there is.</summary>
    void ShowNeed(string box, string id, long count, long owned)
    {
        xWidget<XZemViewBox>(box).SetItem(id, 0);
        xWidget<XZemViewBox>(box).SetLblText(XUtil.OutOf(owned, count, Tints.WorseOnDark));
    }

    void UpdateAdcanveWayView() => xWidget<XList>("way").Fill(m_wayList.Take(Shown), (cell, id) =>
    {
        var box = cell.GetComponent<XZemViewBox>()!;
        box.SetItem(id, 0);
        if (id == m_showEquipCfg.Id)
            XZemViewBox.s_current = box;
        cell.SetListener(_ =>
        {
            // Marked by hand, since UpdateUI(false) doesn't fill this list again. The mark is
            // static, so setting it takes it from the box that had it.
            XZemViewBox.s_current = box;
            SetShowData(id);
            UpdateUI(false);
        });
    });

    void UpdateProp()
    {
        xLabel("nameLbl").SetText(m_showEquipCfg.LocalizationName + (m_strength > 0 ? $" {BuildingStars.Level(m_strength)}" : ""));
        xLabel("typeLbl").SetText(m_showEquipCfg.LocalizationTypeName);
        // Both sides are reckoned with the same strength, so the rows show what the change of kind
        // does. An effect that the old kind lacks gets an empty old value.
        var (now, next) = (EffectsOf(m_curEquipCfg), EffectsOf(m_showEquipCfg));
        xWidget<XList>("xlist").Fill(next.Keys, (row, key) => row.GetComponent<Change>()!.Show(Localization.Get("buff_name_" + key),
            now.ContainsKey(key) ? PropertyFormatMgr.FormatPropValue(key, now.GetFloat(key)) : "",
            PropertyFormatMgr.FormatPropValue(key, next.GetFloat(key)), next.GetFloat(key).CompareTo(now.GetFloat(key))));
        xWidget<Cost>("GLbl").Show("G", Gold, () => UIUseResourceItems.ShowUI(enItemType.GOLD_RES, Gold, UpdateProp));
    }

    JsonTree EffectsOf(LordEquipData piece) =>
        ZemItemController.GetLordEquipProp(ConfigManager.GetConfig("tolvar_eq_effect", piece.Id), m_strength);

    void UpdateBtnOrProgress()
    {
        // Passes itself as the callback, so the buttons can return when the smith is done. While
        // he is busy UpdateBtn is skipped, and m_need_diamond keeps its last value.
        var isBusy = xWidget<XForgeTimeProgress>("ForgeTimeProgress").UpdateTimeProgress(UpdateBtnOrProgress, Hurried);
        xSubObject("btn_G").SetActive(!isBusy);
        if (!isBusy)
            UpdateBtn();
    }

    void UpdateBtn()
    {
        var seconds = m_showEquipCfg.AdvanceConfig.GetInt("forging_time");
        var real = EquipController.GetRealForgeTime(seconds);
        var isNew = m_curEquipCfg.IsEmpty();
        // The diamonds pay for the time and for the gold that is missing: at a price of 500 with
        // 200 in hand, 300 is passed on.
        m_need_diamond = (int)DiamondPrices.AtOnce(Tables, real, [("G", Gold - Lord.gold)]);
        xLabel("btn_forge/time").SetText(XCountdown.GetTimeString(real));
        xLabel("btn_forge/desc").SetText(Localization.Get(isNew ? "word_Forging" : "word_advanced"));
        xWidget<PriceTag>("btn_diamond_forge").Show("D", m_need_diamond);
        xLabel("btn_diamond_forge/desc").SetText(Localization.Get(isNew ? "word_ForgingNow" : "word_advanceNow"));
        xSubObject("OriginalTime").SetActive(real != seconds);
        xLabel("OriginalTime").SetText(Localization.Get("forge_without_bonus", XCountdown.GetTimeString(seconds)));
        // An upgrade is checked by the kind that goes in, a new piece by its own id.
        var from = isNew ? m_showEquipCfg.Id : m_curEquipCfg.Id;
        xSubObject("btn_forge").SetPossible(Gear.CheckEquipCanUpgrade(from, out _, EquipController.WithGold, !isNew, false));
        xSubObject("btn_diamond_forge").SetPossible(Gear.CheckEquipCanUpgrade(from, out _, EquipController.WithDiamonds, !isNew, false));
    }

    void DoForging(int type)
    {
        UIMgr.instance.PlaySound("sound/forge_1");
        UIEventCallback begun = _ => m_done?.Invoke();
        // Say a piece of kind A was chosen to become B. With B on display that very piece goes
        // into the fire. After a tap on C it is the wrong kind, as C is made out of B, so the
        // upgrade goes by kind and m_idu is left out.
        if (m_curEquipCfg.IsEmpty())
            Gear.EquipForging(type, m_showEquipCfg.Id, begun, true);
        else if (m_idu == "" || m_in_id != m_showEquipCfg.Id)
            Gear.EquipUpgrade(type, m_curEquipCfg.Id, begun, m_equipType, true);
        else
            Gear.EquipUpgradeByIdu(type, m_curEquipCfg.Id, m_idu, begun, m_equipType, true);
    }
}
