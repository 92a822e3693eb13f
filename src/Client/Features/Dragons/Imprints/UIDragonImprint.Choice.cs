/*
 * Draws the panel for entry m_select of m_list and passes the player's decision on it to Dragon.
 * UpdateImprintSelect is the way in, called once the list or the choice has changed; it fills
 * picture, name and effects, then leaves the buttons to ShowWearing or ShowCasting, depending on
 * the tab. The button listeners hold the imprint that was drawn, so a new choice needs a new
 * drawing. When an answer comes, Refresh builds list and panel again. IsBetter, CanEnhance and
 * CanCast also decide the marks in the list.
 */
namespace Crownmere;

/// <remarks>The chosen imprint: what it does, and what can be done with it.</remarks>
public sealed partial class UIDragonImprint
{
    /// <summary>
    /// Wear casts these numbers to int for Dragon.SetImprint, so they are part of the request and
    /// not free to change.
    /// </summary>
    enum Wearing { PutOn = 1, TakeOff = 2, Change = 3 }

    /// <summary>
    /// Grade counts before level: against a worn grade 3 at +5, a grade 4 at +0 is better, another
    /// grade 3 at +5 is not.
    /// </summary>
    static bool IsBetter(Imprint imprint, Imprint? worn) =>
        !imprint.IsWorn && (worn is null || (imprint.Grade, imprint.Lv).CompareTo((worn.Grade, worn.Lv)) > 0);

    static bool CanEnhance(Imprint imprint) => imprint.IsWorn && DragonController.CanUpgradeImprint(imprint.Item, imprint.Lv);

    /// <summary>
    /// When nothing is worn but a copy lies in the store, casting gets no mark, because that copy
    /// can be put on first.
    /// </summary>
    bool CanCast(Imprint imprint) => Dragon.CanCastingImprint(m_curIptPos, imprint.Row)
        && (Imprint.Worn(m_curIptPos) is not null || !HasStored(m_curIptPos));

    void UpdateImprintSelect()
    {
        // Gives null for -1 and for a place past the end, so an empty list shows the hint instead
        // of failing.
        var chosen = m_list.ElementAtOrDefault(m_select);
        xSubObject("panel").SetActive(chosen is not null);
        xSubObject("DownItemHint").SetActive(chosen is null);
        if (chosen is null)
            return;
        // Materials stand in the store's list as imprints of level 0; position 0 tells them apart,
        // and they have no grade or effects to show.
        var (item, isMaterial) = (ZemItemController.GetItemCfg(chosen.Item), chosen.Pos == 0);
        var box = xWidget<XZemViewBox>("vb");
        if (isMaterial)
        {
            box.SetItem(chosen.Item, 1);
            box.SetTLLblText("");
        }
        else
        {
            chosen.ShowIn(box);
        }
        xLabel("itemName").SetText(ZemItemController.GetItemName(item) + (chosen.Lv > 0 ? $" ({chosen.Lv})" : ""));
        xLabel("itemNote").SetText(ZemItemController.GetItemDes(item));
        DragonBuffs.Show(xWidget<XList>("effects"), isMaterial ? JsonTree.Empty : DragonController.ImprintBuff(chosen.Item, chosen.Lv));
        xSubObject("wear").SetActive(IsImprintPage && IsMine);
        xSubObject("casting").SetActive(IsImprintPage && !IsMine);
        if (!IsImprintPage)
            return;
        if (IsMine)
            ShowWearing(chosen);
        else
            ShowCasting(chosen);
    }

    void ShowWearing(Imprint chosen)
    {
        var worn = Imprint.Worn(m_curIptPos);
        var kind = chosen.IsWorn ? Wearing.TakeOff : worn is null ? Wearing.PutOn : Wearing.Change;
        var (equip, enhance) = (xButton("btnEquip"), xButton("btnEnhance"));
        equip.SetTextKey(kind switch { Wearing.TakeOff => "dragonSignTurnOff2", Wearing.PutOn => "word_set", _ => "word_change" });
        equip.SetBack(kind == Wearing.TakeOff);
        equip.SetGuidePoint(IsBetter(chosen, worn));
        equip.SetListener(_ => Wear(kind, chosen, worn));
        enhance.SetTextKey(chosen.IsTop ? "word_maxLevel" : "word_strengthen");
        enhance.gameObject.SetPossible(!chosen.IsTop);
        enhance.SetGuidePoint(CanEnhance(chosen));
        // Position 0 tells the next screen that the imprint lies in the store.
        enhance.SetListener(_ => UIDragonImprintReinforce.Show(chosen.Item, chosen.Lv, chosen.IsWorn ? m_curIptPos : 0));
    }

    void Wear(Wearing kind, Imprint chosen, Imprint? worn)
    {
        if (chosen.Key == worn?.Key && kind == Wearing.Change)
        {
            // The one is as good as the other.
            Say("dragonSignChange", 0);
            return;
        }
        Dragon.SetImprint((int)kind, m_curIptPos, chosen.Key, _ =>
        {
            // The new strength less the old: 500 in place of a worn 300 says +200, and taking off
            // the 300 says -300.
            Say(kind switch { Wearing.TakeOff => "dragonSignTurnOff", Wearing.PutOn => "GEM_tips2", _ => "dragonSignChange" },
                (kind == Wearing.TakeOff ? 0 : StrengthOf(chosen)) - (worn is null ? 0 : StrengthOf(worn)));
            // With -1, Refresh picks the first entry, where the worn imprint stands. After taking
            // off, the choice is kept, and Find follows the imprint into the store by its key.
            if (kind != Wearing.TakeOff)
                m_select = -1;
            Refresh();
        });

        static int StrengthOf(Imprint imprint) => DragonController.ImprintBuff(imprint.Item, imprint.Lv).GetInt("power.val");
    }

    /// <summary>Tells what was done, and what it means for the lord's power.</summary>
    static void Say(string key, int power) => UIMgr.instance.ShowMessage(
        $"{Localization.Get(key)}  {Localization.Get("word_fightingF")}"
            + $"{(power < 0 ? $"{Tints.Worse} {power:N0}" : $"{Tints.Plain} +{power:N0}")}[-]");

    void ShowCasting(Imprint chosen)
    {
        var last = Dragon.GetImprintUnlockGrade(m_curIptPos);
        var need = chosen.Row.GetTree("need_item");
        xWidget<XList>("needs").Fill(need.GetKeys(), (cell, item) =>
            cell.GetComponent<Cost>()!.Show(item, need.GetInt64(item), () => UIGetItem.Show("Item", item, null, need.GetInt(item))));
        var button = xButton("btnCasting");
        // Grades up to the last one cast have no button.
        button.gameObject.SetActive(last < chosen.Grade);
        button.SetTextKey(chosen.Grade == 1 ? "dragonCasting" : "word_advanced");
        button.SetGuidePoint(CanCast(chosen));
        var (isGrey, error) = CheckCastingBtnGrey(chosen.Grade, last);
        button.gameObject.SetPossible(!isGrey);
        button.SetListener(_ =>
        {
            if (error != "")
                UIMgr.instance.ShowMessage(error);
            else if (!Bag.HasAll(need))
                UIMgr.instance.ShowMessage("no_enough_part");
            else
                Dragon.MakeImprint(chosen.Item, Imprint.Worn(m_curIptPos) is null ? 0 : 1, _ => Refresh());
        });
    }

    /// <summary>Whether a grade is out of reach, and what is in its way. One that only has to wait for strength isn't closed.</summary>
    (bool IsGrey, string Error) CheckCastingBtnGrey(int grade, int last)
    {
        // Grades are cast in order: after grade 2 only grade 3 is within reach, and grade 4 is
        // grey.
        if (grade != last + 1)
            return (true, "mussVerbessert");
        // The worn imprint must be at its top level first. Until then the button isn't grey, but a
        // click only shows the message.
        if (Dragon.GetImprint(m_curIptPos) is { } imprint)
            return (false, imprint.GetInt("lv") >= DragonController.TopLevel(imprint.GetString("id")) ? "" : "mussVerbessert");
        return grade == 1 ? (false, "") : (true, Localization.Get("dragonUnlockSign",
            ZemItemController.GetItemName(DragonController.GetImprintId(m_curIptPos, 1) ?? "")));
    }
}
