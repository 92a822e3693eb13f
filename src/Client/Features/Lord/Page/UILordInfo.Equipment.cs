/*
 * Draws the two sets of equipment and the buttons beside them. UpdateEquipment walks through
 * s_sets, shows the list whose kind matches showEquipType and lets ShowSlot fill each place from
 * the lord's record. SwitchEquip flips the stored choice and draws again. The red dots come from
 * the guide's nodes, and HasNews sums them up for a whole set.
 */
namespace Crownmere;

/// <remarks>What the lord wears: six ordinary pieces and six ancient ones, of which the player sees one set at a time.</remarks>
public sealed partial class UILordInfo
{
    /// <summary>
    /// The first two are the values kept under the third, and they must match the kinds in s_sets.
    /// </summary>
    const string General = "general", Ancient = "ancient", Shown = "lord_equip_cut";
    const int Slots = 6;

    /// <summary>Where each set is shown and kept, what marks it, how an empty place looks, and what opens.</summary>
    static readonly (string Kind, string List, string Worn, string Node, string Empty, Action<int, string> Open)[] s_sets =
    [
        (General, "EquipList", "equip_on", "lord.equip", "EQ0_", UILordEquipBagNew.Show),
        (Ancient, "AncientEquipList", "ancient_equip_on", "lord.ancientEquip", "AEQ0_", UILordAncientEquipBag.Show),
    ];

    /// <summary>The set that shows, also the next time.</summary>
    static string showEquipType
    {
        // A player who has never switched has nothing stored and sees the ordinary set.
        get => PlayerPrefsManager.GetString(Shown, "") is { Length: > 0 } chosen ? chosen : General;
        set => PlayerPrefsManager.SetString(Shown, value, 0);
    }

    void SwitchEquip()
    {
        showEquipType = showEquipType == Ancient ? General : Ancient;
        UpdateEquipment();
    }

    void UpdateEquipment()
    {
        foreach (var (kind, list, worn, node, empty, open) in s_sets)
        {
            xSubObject(list).SetActive(showEquipType == kind);
            // Places count from 1, as do their objects, the keys in the record and the guide's
            // nodes.
            for (var slot = 1; slot <= Slots; slot++)
                ShowSlot(xSubObject($"{list}/{slot}"), slot, m_lordData.GetSubJsonTree($"{worn}.{slot}"), node, empty, open);
        }
        xWidget<Sprite>("btn_equipCut/Icon").SetSpriteName(showEquipType == General ? "btn_putongzhuangbei" : "btn_yuanguzhuangbei");
        // The dot speaks for the set that is hidden, so that its news isn't missed. The index
        // relies on the order of s_sets: ordinary at 0, ancient at 1.
        xSubObject("btn_equipCut").SetGuidePoint(HasNews(s_sets[showEquipType == General ? 1 : 0]));
        UpdateSigns();
        // Comes after UpdateSigns, which decides which of the buttons show.
        xSubObject("outfit").LayRow(gap: 12);
    }

    static void ShowSlot(GameObject place, int slot, JsonTree? piece, string node, string empty, Action<int, string> open)
    {
        var box = place.GetComponent<XZemViewBox>()!;
        var (id, idu) = (piece?.GetString("id") ?? "", piece?.GetString("eq_idu"));
        var canUpgrade = piece is not null && Guide.IsNeedHandle($"{node}.can_upgrade.{slot}");
        // Filling concerns an empty place and upgrading a worn piece, so the two can't both be
        // true.
        var canFill = piece is null && Guide.IsNeedHandle($"{node}.can_equip.{slot}");
        box.showTip = false;
        // The box is used again at each refresh, so what the last piece left is cleared first.
        box.Clear();
        if (piece is null)
            box.SetIcon(empty + slot);
        else
            box.SetLordEquipItem(new(idu, id, piece, ZemItemController.GetItemCfg(id) ?? JsonTree.Empty));
        box.icon!.Alpha = piece is null ? 0.4f : 1;
        // An empty place shows its dimmed picture until something fits there; then the plus sign
        // replaces it.
        box.icon!.gameObject.SetActive(!canFill);
        place.GetElement("add").SetActive(canFill);
        box.SetRedPoint(canUpgrade);
        // The red dot goes first: a piece that can be both upgraded and advanced shows the dot
        // without this mark.
        place.GetElement("upgrade").SetActive(piece is not null && !canUpgrade && Guide.IsNeedHandle($"{node}.can_advance.idu.{idu}"));
        // The slot is this method's own parameter, so each listener keeps its number. A lambda in
        // the caller's loop would share one variable, which ends at 7.
        place.SetListener(_ => open(slot, "lord"));
    }

    /// <summary>Whether there is something to do in a set.</summary>
    static bool HasNews((string Kind, string List, string Worn, string Node, string Empty, Action<int, string> Open) set) =>
        Enumerable.Range(1, Slots).Any(slot =>
            Guide.IsNeedHandle($"{set.Node}.can_upgrade.{slot}") || Guide.IsNeedHandle($"{set.Node}.can_equip.{slot}"))
        || m_lordData.GetSubJsonTreeList(set.Worn).Exists(piece =>
            Guide.IsNeedHandle($"{set.Node}.can_advance.idu.{piece.GetString("eq_idu")}"));

    /// <summary>The outfits, suits, hallow and title beside him.</summary>
    void UpdateSigns()
    {
        var outfit = m_lordData.GetInt("quickEquipId");
        xSubObject("btn_changeEquipping").SetActive(Lord.GetEquipmentChangeNum() > 0);
        xWidget<Sprite>("btn_changeEquipping/Icon").SetSpriteName("btn_zhuangbei");
        // Zero means that no outfit is chosen, and then no number is shown.
        xSubObject("btn_changeEquipping/Text").SetActive(outfit > 0);
        xLabel("btn_changeEquipping/Text/Lbl").SetInt(outfit);
        xSubObject("btn_changeEquipping").SetGuidePoint(Guide.IsNeedHandle("lord.quickEquip"));

        xSubObject("btn_suit").SetActive(Features.CheckFeatureIsUnlock("LORD_SUIT"));
        xWidget<Sprite>("btn_suit/Icon").SetSpriteName("btn_taozhuang");
        xSubObject("btn_suit").SetPossible(m_lordData.GetInt("atlas") != 0);
        xSubObject("btn_suit").SetGuidePoint(Guide.IsNeedHandle("lord.suit") || Guide.IsNeedHandle("lord.suitUpgrade"));

        // A closed feature and an empty hand both give null, which leads to the default picture
        // below.
        var hallow = Features.CheckFeatureIsUnlock("HALLOWS") ? GlobalManager.main_actor.GetHallowrController().Worn : null;
        xWidget<Sprite>("btn_hallow/Icon").SetSpriteName(hallow ?? "btn_chaojishengqi");
        xWidget<Sprite>("btn_lordTitle/Icon").SetSpriteName("btn_chenghao");
    }

    static void OpenSuits()
    {
        // This comes before the check of the feature, so a lord without an atlas gets this message
        // even while suits are closed.
        if (m_lordData.GetInt("atlas") == 0)
            UIMgr.instance.ShowMessage("firstBFOpen");
        else
            IfOpen("LORD_SUIT", UILordSuit.Show)!();
    }
}
