/*
 * Lets the player choose one kind of food and an amount, and shows the level and gains that would
 * follow. Choose sets m_useItemId and calls Refresh, which shows the list of food while it is
 * empty and the amount bar otherwise. UpdateUseItem sets the bar's limit, and OnAmount redraws the
 * preview for each number, using GetReachLevel. Feed sends the request, and its reply goes back to
 * the list. Experience is counted here from the beginning of the dragon's present level.
 */
namespace Crownmere;

/// <summary>Feeds the dragon many of one kind at once, and shows beforehand how far that takes it.</summary>
public sealed class UIDragonNextLv : XUI
{
    /// <summary>
    /// Empty while the player still has the choice of food.
    /// </summary>
    string m_useItemId = "";

    public UIDragonNextLv() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    XNumSelectProcessBar Amount => xWidget<XNumSelectProcessBar>("xNumSelect");

    /// <summary>
    /// Is 0 without a choice or for an item that has no such effect, so whoever divides by it must
    /// check first.
    /// </summary>
    int FoodValue => ZemItemController.GetItemCfg(m_useItemId)?.GetInt("effect.LS_EXP") ?? 0;

    public static void Show() => UIMgr.instance.ShowUI("DragonNextLvUI");

    public override void OnStart()
    {
        xButton("btnCancel").SetListener(_ => Choose(""));
        xButton("btnOk").SetListener(_ => Feed());
        RefreshOn("bagView.item_list", "dragon.d_a");
    }

    public override void OnShow(XEvent e) => Choose("");

    /// <summary>The level that a dragon reaches with so much since the beginning of its present one.</summary>
    public static int GetReachLevel(int curLv, int curMaxLv, int exp)
    {
        var level = curLv;
        // GetUpExp gives the sum from the start of curLv, so exp must include what the dragon
        // already has. If level 11 takes 100 and level 12 takes 250, a dragon at 10 reaches 11
        // with 240 and 12 with 260, but never passes curMaxLv.
        while (level < curMaxLv && exp >= DragonController.GetUpExp(curLv, level + 1))
            level++;
        return level;
    }

    protected override void Refresh()
    {
        var (level, cap) = (Dragon.CurLv(), Dragon.CurMaxLv());
        var (exp, need) = (Dragon.CurExp(), DragonController.LvMaxExp(level));
        // Full means the cap of the present form and star. The hint about a breakthrough goes by
        // the highest level of all, so it can show before the cap is reached.
        var isFull = level >= cap;
        xLabel("DragonName").SetText($"{DragonController.GetQualityName(Dragon.CurQuality())}   {BuildingStars.Level(level)}");
        xWidget<Slider>("exp").Value = isFull || need == 0 ? 1 : Math.Clamp((float)exp / need, 0, 1);
        xLabel("exp/Label").SetText(isFull ? Localization.Get("max") : XUtil.OutOf(exp, need));
        xLabel("AddLv").SetText("");
        xLabel("AddExp").SetText("");
        xSubObject("lvLimit").SetActive(isFull);
        xSubObject("breakthroughHint").SetActive(level < Dragon.MaxLv);
        // While the dragon can still grow, exactly one of the two views is open; at the cap both
        // are closed.
        xSubObject("ItemView").SetActive(!isFull && m_useItemId == "");
        xSubObject("useItemView").SetActive(!isFull && m_useItemId != "");
        // Starts with the very next level. With a chosen food, OnAmount replaces this at the end
        // of the same pass.
        UpdateBuff(level + 1);
        UpdateNextSkill();
        if (isFull)
            return;
        if (m_useItemId == "")
            UpdateItem();
        else
            UpdateUseItem();
    }

    void Choose(string food)
    {
        m_useItemId = food;
        Refresh();
    }

    /// <summary>What the dragon gives now and with another level. At the highest one there is nothing to compare.</summary>
    void UpdateBuff(int nextLv)
    {
        var quality = Dragon.CurQuality();
        var star = Dragon.CurStar();
        var level = Dragon.CurLv();
        var cap = Dragon.CurMaxLv();
        var list = xWidget<XList>("list");
        var now = DragonController.GetDragonBuff(quality, star, level, true);
        // The caller may pass a level beyond the cap, as Refresh does with level + 1, so the
        // comparison is cut off there.
        if (level >= cap)
            DragonBuffs.Show(list, now);
        else
            DragonBuffs.Compare(list, now, DragonController.GetDragonBuff(quality, star, Math.Min(nextLv, cap), true));
    }

    void UpdateNextSkill()
    {
        // Null when no skill is left to learn, and then only the note about that is shown.
        var next = Dragon.NextSkillId();
        xSubObject("UnlockAllSkill").SetActive(next is null);
        xSubObject("nextSkill").SetActive(next is not null);
        if (next is null)
            return;
        var id = next.GetString("id");
        xWidget<Sprite>("skillIcon").SetSpriteName(DragonController.SkillIcon(id));
        xLabel("labUnlock").SetText($"{Localization.Get(DragonController.SkillName(id))}\n"
            + Localization.Get("dragonUnlockNewSkill", $"{Tints.Better}{next.GetInt("lv")}[-]"));
        xSubObject("skillIcon").SetTip(() =>
        {
            // Runs when the tip is asked for, and shows what the skill does at its first level.
            var buffs = DragonController.SkillBuffByLv(id, 1).Values.OfType<JsonTree>();
            UITip.ShowTextTip(string.Join('\n', buffs.Select(static buff => $"{buff.GetString("name")}: {buff.GetString("value")}")
                .Prepend(Localization.Get(DragonController.SkillName(id)))));
        });
    }

    void UpdateItem() => xWidget<XList>("itemList").Fill(Bag.GetItemsByType(enItemType.DragonExp), (cell, food) =>
    {
        var (id, box) = (food.GetString("id"), cell.GetComponent<XZemViewBox>()!);
        var (count, hasWays) = (Bag.GetItemCount(id), food.GetSubJsonTree("get_way") is not null);
        box.showCount = true;
        box.SetItem(id, count);
        if (hasWays && count < 1)
            box.SetTopRightImg("btn_jiahao");
        // Uses the count from this pass, which holds because a change of the bag fills the list
        // again.
        box.gameObject.SetListener(_ =>
        {
            if (count > 0)
                Choose(id);
            else if (hasWays)
                UIGetItem.Show("Item", id);
            else
                UIMgr.instance.ShowMessage("dragonDonntHaveFood");
        });
    });

    /// <summary>Offers no more than there is, and no more than the dragon can use.</summary>
    void UpdateUseItem()
    {
        var owned = Bag.GetItemCount(m_useItemId);
        // GetUpExp counts from the start of the level, so what has been eaten since is taken off.
        var left = DragonController.GetUpExp(Dragon.CurLv(), Dragon.CurMaxLv()) - Dragon.CurExp();
        // Rounds up to fill the last level: 250 left at 100 each gives (250 + 99) / 100 = 3, or 2
        // if only 2 are owned. With nothing left, or food without value, the limit is 1 and the
        // division is skipped.
        var limit = left > 0 && FoodValue > 0 ? Math.Min((left + FoodValue - 1) / FoodValue, owned) : 1;
        xWidget<XZemViewBox>("useItem").SetItem(m_useItemId, 1);
        Amount.SetNum(limit, XNumSelectProcessBar.NumDisplayFormat.Num, OnAmount);
        // The texts depend on the bar's number, so this follows SetNum.
        OnAmount();
    }

    void OnAmount()
    {
        var (level, gain) = (Dragon.CurLv(), FoodValue * Amount.curNum);
        // Both sums run from the start of the present level, as GetReachLevel expects.
        var reach = GetReachLevel(level, Dragon.CurMaxLv(), gain + Dragon.CurExp());
        xLabel("AddLv").SetText(reach == level ? "" : BuildingStars.Level($"{Tints.Better}+{reach - level}[-]"));
        xLabel("AddExp").SetText(gain < 1 ? "" : $"{Tints.Better}+{LocalizationMgr.FormatNumberByResource2(gain)}[-]");
        xLabel("labItemNum").SetText(ZemItemController.GetItemName(m_useItemId) + "  "
            + Localization.Get("word_Numbers", XUtil.OutOf(Amount.curNum, Amount.MaxNum)));
        // An amount too small for a level still shows what the next one would bring.
        UpdateBuff(Math.Max(level + 1, reach));
    }

    void Feed()
    {
        // Kept from before the request, so that the reply can tell whether a level was gained or
        // only experience.
        var level = Dragon.CurLv();
        if (Amount.curNum < 1)
            UIMgr.instance.ShowMessage("formation_noSelectN");
        else
            Dragon.RequestAddDragonExp(m_useItemId, Amount.curNum, () =>
            {
                Choose("");
                if (Dragon.CurLv() > level)
                    UIMgr.instance.ShowMessage("updateSu");
            });
    }
}
