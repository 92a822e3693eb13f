/*
 * Shows one skill's level and experience, and offers either a list of items or, once one is
 * chosen, a bar for how many to use. Choose switches between the two by setting m_selectItemId and
 * calling Refresh, which draws everything anew and ends in ShowUse if the choice still holds.
 * ShowUse sets the bar's limit, and AddExpPreview then works out what the number on the bar would
 * bring. The experience of a skill is a running total over all levels, and so are the thresholds
 * in Levels, which is why both are subtracted from each other rather than added.
 */
namespace Crownmere;

/// <summary>Teaches a skill of the dragon with items, and shows beforehand what that brings.</summary>
public sealed class UIDragonSkillUpLv : XUI
{
    /// <summary>What the player is about to use; "" while he has the choice.</summary>
    string m_selectItemId = "";

    public UIDragonSkillUpLv() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string SkillId => viewData!.GetString("skillId");

    /// <summary>
    /// An unlearned skill gives an empty tree, so level and experience read as 0.
    /// </summary>
    JsonTree Skill => Dragon.SkillInfo(SkillId) ?? JsonTree.Empty;

    XNumSelectProcessBar Amount => xWidget<XNumSelectProcessBar>("slider");

    JsonTree Levels => ConfigManager.GetRow("lair_skill_lv", SkillId);

    public static void Show(string id) => UIMgr.instance.ShowUI("DragonSkillUpLvUI", JsonTree.Create("skillId", id));

    public override void OnStart()
    {
        // WhileOpen wraps the reply that clears the choice and brings the item list back.
        xButton("btnOk").SetListener(_ => Dragon.RequestDragonSkillUpLv(SkillId, m_selectItemId, Amount.curNum, WhileOpen(_ => Choose(""))));
        xButton("btnCancel").SetListener(_ => Choose(""));
        xButton("btnReset").SetListener(_ =>
        {
            if (Skill.GetInt("exp") > 0)
                UIDragonResetSkill.Show(UIDragonResetSkill.resetType.resetLv, SkillId);
        });
        RefreshOn("dragon.sk", "bagView.item_list");
    }

    public override void OnShow(XEvent e) => Choose("");

    protected override void Refresh()
    {
        var (level, exp) = (Skill.GetInt("lv"), Skill.GetInt("exp"));
        var next = Levels.GetSubJsonTree($"{level + 1}.1");
        // Without a next level the comparison with null is false, so the last level doesn't count
        // as held back by the dragon.
        var isHeld = next?.GetInt("need_lair_lv") > Dragon.CurLv();
        xWidget<DragonSkillHead>("head").Show(SkillId);
        xSubObject("btnReset").SetPossible(exp > 0);
        xLabel("labAddLv").SetText("");
        xLabel("labAddExp").SetText("");
        xSubObject("useItemPage").SetActive(false);
        xSubObject("itemList").SetActive(next is not null && !isHeld);
        xSubObject("notice").SetActive(next is null || isHeld);
        xLabel("notice").SetText(next is null ? Localization.Get("word_maxLevel")
            : Localization.Get("dragonContinueLevelUp", next.GetInt("need_lair_lv")));
        UpdateBuff(level + 1);
        if (next is null)
        {
            xWidget<Slider>("exp").Value = 1;
            xLabel("exp/Label").SetText(Localization.Get("max"));
            return;
        }
        // Takes off the total at which this level began. With 130 in all and a level that began at
        // 100, the bar shows 30.
        var gained = exp - Levels.GetInt($"{level}.1.exp");
        var need = DragonController.SkillLvMaxExp(SkillId, level);
        xWidget<Slider>("exp").Value = need == 0 ? 1 : Math.Clamp((float)gained / need, 0, 1);
        xLabel("exp/Label").SetText($"{LocalizationMgr.FormatNumberByResource2(gained)}/{LocalizationMgr.FormatNumberByResource2(need)}");
        xWidget<XList>("itemList").Fill(Bag.GetItemsByType(enItemType.DragonSkillExp), ShowItem);
        // Refresh also runs when the bag changes, so a chosen item may be used up by now. ShowUse
        // needs at least one, as its Clamp throws when the upper bound is below 1.
        if (m_selectItemId != "" && !isHeld && Bag.GetItemCount(m_selectItemId) > 0)
            ShowUse();
    }

    void Choose(string item)
    {
        m_selectItemId = item;
        Refresh();
    }

    /// <summary>What the player has he can use; the rest he can buy or look for.</summary>
    void ShowItem(GameObject cell, JsonTree item)
    {
        var (id, box) = (item.GetString("id"), cell.GetComponent<XZemViewBox>()!);
        var count = Bag.GetItemCount(id);
        box.showCount = true;
        box.SetItem(id, count);
        // The first case that fits wins: use what is there, buy it, or look for it. With none of
        // them the cell gets no listener here.
        Action? act = count > 0 ? () => Choose(id)
            : item.GetInt("quick_buy") == 1 ? () => UIBuyItems.ShowUI(id, 1, _ => Refresh())
            : item.GetSubJsonTree("get_way") is not null ? () => UIGetItem.Show("Item", id)
            : null;
        if (act is null)
            return;
        if (count < 1)
            box.SetTopRightImg("btn_jiahao");
        cell.SetListener(_ => act());
    }

    /// <summary>Begins with as many as there are, but no more than the dragon's level lets the skill use.</summary>
    void ShowUse()
    {
        var item = m_selectItemId;
        xSubObject("itemList").SetActive(false);
        xSubObject("useItemPage").SetActive(true);
        xWidget<XZemViewBox>("useItem").SetItem(item, 1);
        // Finds the last level that the dragon's level allows. TakeWhile stops at the first one
        // that asks too much, so the keys must come in rising order.
        var target = Levels.GetKeys().TakeWhile(level => Levels.GetInt(level + ".1.need_lair_lv") <= Dragon.CurLv()).LastOrDefault() ?? "1";
        var left = Levels.GetInt(target + ".1.exp") - Skill.GetInt("exp");
        // An item without experience would otherwise make the next line divide by zero.
        var each = Math.Max(1, ExpOf(item));
        // Rounds up, so that the last item may overshoot: with 250 left and 100 each, (250 + 99) /
        // 100 gives 3. Clamp keeps at least 1, even if nothing is left to gain, and no more than
        // the bag holds.
        Amount.SetNum(Math.Clamp((left + each - 1) / each, 1, Bag.GetItemCount(item)),
            XNumSelectProcessBar.NumDisplayFormat.Num, AddExpPreview);
        // The preview reads the bar's number, so the bar must be set before.
        AddExpPreview();
    }

    void AddExpPreview()
    {
        var (level, gain) = (Skill.GetInt("lv"), ExpOf(m_selectItemId) * Amount.curNum);
        var reach = level;
        // Climbs while the total covers the next threshold and the dragon's level permits it. With
        // 50 gained so far, 260 more, and thresholds of 100 and 300 for levels 2 and 3, a skill at
        // level 1 reaches 3.
        while (Levels.GetSubJsonTree($"{reach + 1}.1") is { } next && next.GetInt("exp") <= Skill.GetInt("exp") + gain
            && next.GetInt("need_lair_lv") <= Dragon.CurLv())
            reach++;
        xLabel("labAddExp").SetText($"{Tints.Better}+{LocalizationMgr.FormatNumberByResource2(gain)}[-]");
        xLabel("labAddLv").SetText(BuildingStars.Level(Change.Judge($"+{reach - level}", reach - level)));
        xLabel("itemName").SetText($"{ZemItemController.GetItemName(m_selectItemId)}  {XUtil.OutOf(Amount.curNum, Amount.MaxNum)}");
        UpdateBuff(reach);
    }

    /// <summary>
    /// Compares the present level with the given one. If that has no effects, as past the last
    /// level, the present ones stand alone.
    /// </summary>
    void UpdateBuff(int nextLv)
    {
        var list = xWidget<XList>("list");
        var next = DragonController.SkillBuffByLv(SkillId, nextLv);
        var now = DragonController.SkillBuffByLv(SkillId, Skill.GetInt("lv"));
        if (next.IsEmpty())
            DragonBuffs.Show(list, now);
        else
            DragonBuffs.Compare(list, now, next);
    }

    static int ExpOf(string item) => ZemItemController.GetItemCfg(item)?.GetInt("effect.LS_EXP") ?? 0;
}
