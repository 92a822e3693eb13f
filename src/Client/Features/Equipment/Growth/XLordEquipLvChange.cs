/*
 * Lets the player pick a second piece and exchange levels with it for a price in stones. Show
 * fills the list and starts with no target; a click on a cell goes to SetTargetEquip, which
 * redraws the second box and the button, and Transfer asks for consent before the request. When
 * the answer comes, the screen closes and the bag is told to show the site of the target.
 */
namespace Crownmere;

/// <summary>Lets a piece change its strength with a weaker one.</summary>
public sealed class XLordEquipLvChange : XUIBehaviour
{
    const string Stone = "TS";

    LordEquipData m_cur_equip, m_target_equip;

    /// <summary>
    /// At least 1, even if the rule is zero or negative.
    /// </summary>
    static int Price => Math.Max(1, ConfigManager.rules.GetInt("need_TS"));

    List<LordEquipData> Weaker => Gear.GetAllEquipList(m_cur_equip.eq_lv);

    public void Show(LordEquipData equip)
    {
        m_cur_equip = equip;
        xButton("btn_change_lv").SetListener(_ => Transfer());
        ShowPiece("eq_1", "label_name_cur", "label_lv_cur", equip);
        xWidget<Cost>("stones").Show(Stone, Price, static () => UIStoredValueNew.Show("forge", "boss_tips11"));
        xSubObject("label_no_equip").SetActive(Weaker.Count == 0);
        // Leaves out the piece itself and the kinds whose upgrade entry is 0, the same test that
        // UILordEquipOperation puts to the first piece.
        var some = Weaker.FindAll(piece => piece.Idu != equip.Idu && EquipController.KindRow(piece.EquipKind).GetInt("upgrade") != 0);
        xWidget<XList>("list").Fill(some, (cell, piece) =>
        {
            var box = cell.GetComponent<XZemViewBox>()!;
            box.SetLordEquipItem(piece);
            box.SetListener(JsonTree.Empty, _ => SetTargetEquip(piece));
        });
        // Sets the same target again when the bag's items change, which recounts the stones for
        // the button.
        Player.SetPropertyChangeEventListenerNextFrameOnce("bagView.item_list", "change", this, _ => SetTargetEquip(m_target_equip));
        // Drops the target of an earlier showing, so that a new piece never starts with an old
        // partner.
        SetTargetEquip(default);
    }

    public void SetTargetEquip(LordEquipData data)
    {
        m_target_equip = data;
        ShowPiece("eq_2", "label_name_target", "label_lv_target", data);
        xSubObject("btn_change_lv").SetPossible(!data.IsEmpty() && Bag.GetItemCount(Stone) >= Price);
    }

    void ShowPiece(string box, string name, string level, LordEquipData piece)
    {
        xWidget<XZemViewBox>(box).Clear();
        if (!piece.IsEmpty())
            xWidget<XZemViewBox>(box).SetLordEquipItem(piece);
        xLabel(name).SetText(piece.IsEmpty() ? Localization.Get("equip_choose_below") : piece.LocalizationName);
        xLabel(level).SetText(BuildingStars.Level(piece.eq_lv));
    }

    void Transfer()
    {
        // Both are kept from here on, so the question and the request speak of the same two pieces
        // even if the target changes meanwhile. With levels 12 and 5 the question is given 5, 12
        // and 5.
        var (from, to) = (m_cur_equip, m_target_equip);
        if (to.IsEmpty())
        {
            if (Weaker.Count > 0)
                UIMgr.instance.ShowMessage("plzChooseEqi");
        }
        else if (Bag.GetItemCount(Stone) < Price)
            EquipController.OfferStones("changeEqiDesc2", "boss_tips11");
        else
            UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("changeEqiDesc", to.eq_lv, from.eq_lv, to.eq_lv),
                () => EquipController.SetEqLvChange(from, to, _ =>
                {
                    UIMgr.instance.CloseUI("LordEquipOperationUI");
                    UIMgr.instance.OnEvent("LordEquipBagNewUI", "UpdateBagType", JsonTree.Create("bag", to.Site));
                }));
    }
}
