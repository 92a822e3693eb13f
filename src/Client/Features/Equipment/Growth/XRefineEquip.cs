/*
 * Shows the random effects of one piece and refines them for a price. Show binds the piece and
 * UpdateUI draws it from its "inct" data; locks chosen by the player live only in m_locked until
 * Refine sends them. A click goes through CheckUpRefine, then CheckRareBuff, which may put a
 * question first, and ends in Refine. When the request succeeds and the panel is still active,
 * UpdateUI redraws everything and takes the locks from the piece again.
 */
namespace Crownmere;

/// <summary>Adds effects to a piece by chance. Those that the player locks stay as they are, which costs more.</summary>
public sealed class XRefineEquip : XUIBehaviour
{
    const int RareGrade = 5;

    LordEquipData m_equip;
    EquipController.EquipTypeEnum m_equipType;
    bool canRefine = true;

    /// <summary>The places whose effects stay.</summary>
    SortedSet<int> m_locked = [];

    /// <summary>
    /// In this tree "u" is the number of open slots, "b" maps slot numbers to effects, "l" lists
    /// the locked slots and "n" is counted against the opening thresholds.
    /// </summary>
    JsonTree Refined => m_equip.EquipJt?.GetSubJsonTree("inct") ?? JsonTree.Empty;

    string Rule => m_equipType == EquipController.EquipTypeEnum.Ancient ? "ancient_refine_" : "refine_";

    /// <summary>
    /// Follows m_locked at each read: two locks on an ancient piece look up
    /// "ancient_refine_lock_expend2", none on another piece "refine_lock_expend0".
    /// </summary>
    JsonTree Price => ConfigManager.rules.GetTree($"{Rule}lock_expend{m_locked.Count}");

    public void Show(LordEquipData equip, EquipController.EquipTypeEnum equipType)
    {
        (m_equip, m_equipType, canRefine) = (equip, equipType, true);
        xButton("btnRefine").SetListener(_ => Click());
        // Calls UpdateBtn rather than UpdateUI, which would reload m_locked and drop locks that
        // aren't sent yet.
        Player.SetPropertyChangeEventListenerNextFrameOnce("bagView.item_list", "refine", this, _ => UpdateBtn());
        UpdateUI();
    }

    /// <param name="tip">Why not.</param>
    public bool CheckUpRefine(out string tip)
    {
        // The first reason that applies wins. Locks must leave at least one open slot to change:
        // with "u" at 3, two locks pass and three don't. The test for more than zero locks lets a
        // piece without open slots through, since 0 >= 0 would otherwise block it.
        tip = m_equip.AdvanceConfig.GetInt("grade") <= GearRules.LastPlainGrade ? "temperingOne"
            : m_locked.Count > 0 && m_locked.Count >= Refined.GetInt("u") ? "temperingAn4"
            : Bag.HasAll(Price) ? "" : "prison_74";
        return tip == "";
    }

    /// <summary>Whether an effect of a high grade could be lost.</summary>
    public bool CheckRareBuff() => Refined.GetTree("b").Any(slot => slot.Value is JsonTree buff
        && !m_locked.Contains(int.Parse(slot.Key))
        && EquipController.GetBuffGrade(m_equipType, buff.GetString("id"), buff.GetFloat("val")) >= RareGrade);

    void UpdateUI()
    {
        xWidget<XZemViewBox>("SelectVb").SetLordEquipItem(m_equip);
        xLabel("NameLbl").SetText(m_equip.LocalizationName);
        xLabel("LvLbl").SetText(BuildingStars.Level(m_equip.eq_lv));
        UILordEquipBag.ShowEffects(xWidget<XList>("Attribute"), m_equip.Effect,
            ZemItemController.GetLordEquipStarProp(m_equip.Id, m_equip.EquipJt?.GetInt("slv") ?? 0));
        m_locked = [.. Refined.GetStringList("l").Select(int.Parse)];
        // Each key is the count at which a slot opens, and its position gives the slot number, so
        // the order of the keys matters: the third key belongs to slot 3.
        var slots = ConfigManager.rules.GetSubJsonTree(Rule + "unlock")?.Keys.Select(int.Parse).ToList() ?? [];
        xWidget<XList>("buffList").Fill(slots.Select(static (opensAt, i) => (Slot: i + 1, opensAt)), (row, place) =>
            ShowSlot(row, place.Slot, place.opensAt));
        UpdateBtn();
    }

    void ShowSlot(GameObject row, int slot, int opensAt)
    {
        // Null for a slot that isn't open, and also for an open one without an effect; both are
        // drawn as closed.
        var buff = slot <= Refined.GetInt("u") ? Refined.GetSubJsonTree($"b.{slot}") : null;
        row.GetElement("unlockInfo").SetActive(buff is not null);
        row.GetElement("lockInfo").SetActive(buff is null);
        if (buff is null)
        {
            // With a threshold of 10 and "n" at 7 this shows 3; the floor keeps it from going
            // below 0.
            row.GetWidget<Label>("remainingNum").SetText(Localization.Get("temperingAn1", Math.Max(0, opensAt - Refined.GetInt("n"))));
            return;
        }
        var (id, value) = (buff.GetString("id"), buff.GetFloat("val"));
        var percent = EquipController.GetBuffPercent(m_equipType, id, value, out var colour);
        var tint = XColorTable.ColorToBBCode(colour);
        row.GetWidget<Label>("name")
            .SetText($"{tint}{Localization.Get("buff_name_" + id)} +{PropertyFormatMgr.FormatPropValue(id, value)}[-]");
        row.GetWidget<Label>("percent").SetText($"{tint}{percent}[-]");
        ShowLock();
        row.GetElement("lock").SetListener(_ =>
        {
            // Remove returns false when the slot wasn't locked, so one click handler serves both
            // directions.
            if (!m_locked.Remove(slot))
                m_locked.Add(slot);
            ShowLock();
            // The number of locks decides both the price and whether refining is allowed.
            UpdateBtn();
        });

        void ShowLock() => row.GetWidget<Sprite>("lock/icon").SetSpriteName(m_locked.Contains(slot) ? "icon_suo" : "icon_jiesuo");
    }

    void UpdateBtn()
    {
        if (m_equip.IsEmpty())
            return;
        foreach (var stone in (ReadOnlySpan<string>)["normal", "special"])
            xWidget<Amount>(stone).ShowOwned();
        xWidget<Costs>("price").Show(Price.Select(static item => (item.Key, Convert.ToInt64(item.Value))));
        xSubObject("btnRefine").SetPossible(CheckUpRefine(out _));
    }

    void Click()
    {
        if (!canRefine)
            return;
        if (!CheckUpRefine(out var tip))
            UIMgr.instance.ShowMessage(tip);
        else if (CheckRareBuff())
            UIMgr.instance.ShowOKCancelMessageBox("temperingAn3", Refine);
        else
            Refine();
    }

    void Refine()
    {
        // Blocks further clicks until the answer, which clears the flag even after an error so
        // that the player can try again.
        canRefine = false;
        Gear.EquipSuccinct(m_equip.Idu!, string.Join(',', m_locked), m_equipType, (error, _) =>
        {
            canRefine = true;
            if (error == HttpController.Ok && gameObject.Alive()?.Active == true)
                UpdateUI();
        });
    }
}
