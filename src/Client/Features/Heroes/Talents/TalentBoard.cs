/*
 * Draws one hero's or lover's places and turns clicks on them into calls to Owner, the controller
 * that holds the rules and talks to the server. A derived screen sets m_hero_id and then calls
 * UpdateHeroTalentUI, which draws counters, buttons, places and highlight in that order. Requests
 * go out without callbacks: the controller stores the talents from the reply and fires
 * Update_Hero_Talent_UI, which brings the board back to UpdateHeroTalentUI. Obstacle is the shared
 * rule for studying, used both to grey the buttons and to explain a refusal.
 */
namespace Crownmere;

/// <summary>The places of somebody's talents: opening them, studying, and looking for other talents.</summary>
public abstract class TalentBoard : XUI
{
    const int Yes = 1, No = 2;

    protected string m_hero_id = "", m_selected_slot = "";

    protected TalentBoard() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>The place that the player has chosen for his studies.</summary>
    public string selected_slot
    {
        get => m_selected_slot;
        set
        {
            m_selected_slot = value;
            UpdateBtn();
        }
    }

    /// <summary>Whether the player wants to be asked before a book is used.</summary>
    public bool showRefreshCheckBox
    {
        // A player who has never answered has no stored value and counts as Yes, so he is asked.
        get => PlayerPrefs.GetInt(AskFirst, Yes) == Yes;
        set => PlayerPrefs.SetInt(AskFirst, value ? Yes : No);
    }

    protected abstract TalentController Owner { get; }

    /// <summary>What keeps the chosen place from being studied; empty when nothing does.</summary>
    string Obstacle => !Owner.IsServerTimeEnough(m_selected_slot) ? TalentCell.NotYet(Owner, m_selected_slot)
        : !Owner.IsUnlockHeroTalentSlot(m_hero_id, m_selected_slot) ? Localization.Get("plzUnlockTeam", m_selected_slot)
        : Owner.ComprehendTimes(m_hero_id, m_selected_slot) >= Owner.MaxComprehendTimes(m_hero_id, m_selected_slot)
            ? Localization.Get("heroTaComOver") : "";

    /// <summary>Where the player's wish to be asked is kept.</summary>
    protected abstract string AskFirst { get; }

    public override void OnStart()
    {
        RefreshOn("bagView.item_list");
        xButton("btn_one").SetListener(_ => Study(1));
        xButton("btn_ten").SetListener(_ => Study(2));
        xButton("ContainerTianfushu").SetListener(_ => UIBuyItems.ShowUI(Owner.Reel));
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Update_Hero_Talent_UI, this, OnUpdateData);
    }

    public void UpdateHeroTalentUI()
    {
        // Writes the field and not the property, whose setter would update the buttons a second
        // time.
        if (m_selected_slot == "")
            m_selected_slot = "1";
        UpdateUpInfo();
        UpdateBtn();
        xWidget<XList>("DownInfo").Fill(Owner.SlotsOf(m_hero_id), ShowSlot);
        // Has to follow Fill, because it finds the chosen cell by its name, and
        // TalentCell.ShowSlot sets that name while the list is filled.
        UpdateSelectedSlotEffect();
    }

    protected override void Refresh() => UpdateUpInfo();

    protected virtual void UpdateUpInfo()
    {
        Count("Container_hunshi", Owner.GetHeroStoneNums(m_hero_id));
        Count("ContainerTianfushu", Owner.GetHeroTalentBookItemNums());
        Count("Container_tianfushi", Bag.GetItemCount(Owner.Stone));
        // Sets the tries of all heroes or lovers together against the day's common limit. The
        // count on a place in ShowSlot is another one, with its own limit.
        xLabel("label_dailyTimes").SetText(Localization.Get(Owner.Texts + "Reset", XUtil.ToFormatString(Owner.GetAllHeroRefreshTimes(), 1),
            XUtil.ToFormatString(TalentController.MaxAllHeroRefreshTimesDaily(), 1)));
        xSubObject("Container_hunshi").GetWidget<Sprite>("icon")
            .SetSpriteName(ZemItemController.GetItemIcon(Owner.StoneOf(m_hero_id)));

        void Count(string what, int count) => xSubObject(what).GetWidget<Label>("label_num").SetText(XUtil.ToFormatString(count, 1));
    }

    void OnUpdateData(XEvent e)
    {
        // A hidden board skips the event, so it must be drawn anew when it is shown again.
        if (gameObject.Active)
            UpdateHeroTalentUI();
    }

    void UpdateBtn()
    {
        Owner.ShowPrice(xWidget<PriceTag>("btn_one"), m_hero_id, Owner.ComprehendOneTimeNeedStoneNums(m_hero_id, m_selected_slot));
        // The price covers fewer than ten studies when fewer are left: at 5 stones each with 43 of
        // 50 done, it is 7 * 5 = 35. With none left it is the full ten again, but then Obstacle
        // greys the button.
        Owner.ShowPrice(xWidget<PriceTag>("btn_ten"), m_hero_id, Owner.ComprehendTenTimesNeedStoneNums(m_hero_id, m_selected_slot));
        foreach (var button in (ReadOnlySpan<string>)["btn_one", "btn_ten"])
            xSubObject(button).SetPossible(Obstacle == "");
    }

    void UpdateSelectedSlotEffect()
    {
        // A locked place can be the chosen one, as "1" is by default, but it gets no highlight.
        foreach (var cell in xWidget<XList>("DownInfo").gameObject.Children)
            cell.GetElement("bg_selected").SetActive(cell.Name == m_selected_slot && Owner.IsUnlockHeroTalentSlot(m_hero_id, cell.Name));
    }

    void ShowSlot(GameObject cell, string slot)
    {
        TalentCell.ShowSlot(cell, Owner, m_hero_id, slot);
        cell.GetElement("state_lock").SetListener(_ => Open(slot));
        cell.GetElement("state_unlock").SetListener(_ =>
        {
            // The setter updates prices and buttons but not the highlight, which is why that is
            // moved separately.
            selected_slot = slot;
            UpdateSelectedSlotEffect();
        });
        var tries = Owner.GetHeroTalentRefreshTime(m_hero_id, slot);
        var most = Owner.MaxHeroSlotRefreshTimesDaily();
        // Renew makes the same comparison, so picture and click must change together. With a limit
        // of 5, the label reads "4/5" after four tries; after the fifth it changes its meaning and
        // counts bought choices, such as "0/3" where three are allowed.
        var isSpent = tries >= most;
        cell.GetWidget<Sprite>("btn_refresh").SetSpriteName(isSpent ? "btn_zixuan" : "btn_shuaxin");
        cell.GetWidget<Label>("label_times")
            .SetText(isSpent ? $"{Owner.GetHeroChooseTimes(m_hero_id, slot)}/{Owner.MostChoices}" : $"{tries}/{most}");
        if (Owner.HeroTalentIdBySlot(m_hero_id, slot) is { Length: > 0 } talent)
            cell.GetWidget<Label>("label_buff_value").SetText(TalentCell.Effect(Owner.GetTalentCfg(talent, m_hero_id),
                Owner.HeroTalentBuffValueBySlot(m_hero_id, slot)));
        cell.GetElement("btn_refresh").SetListener(_ => Renew(slot));
    }

    void Open(string slot)
    {
        var price = Owner.UnlockTalentSlotNeedDiamond(m_hero_id, slot);
        // Place "3" needs place "2" open, and the message names that 2. Place "1" needs no other,
        // so the subtraction never shows 0.
        if (!Owner.IsCanUnlockSlot(m_hero_id, slot))
            UIMgr.instance.ShowMessage(Localization.Get("plzUnlockTeam", int.Parse(slot) - 1));
        else
            Agreement.To([("D", price)], () => UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("heroTaDiaUse", price),
                () => Owner.UnlockHeroTalentSlot(m_hero_id, int.Parse(slot), null)));
    }

    /// <summary>
    /// The type is 1 for one study and 2 for ten, as the server request expects it, and not the
    /// number of studies.
    /// </summary>
    void Study(int type)
    {
        if (Obstacle is { Length: > 0 } obstacle)
            UIMgr.instance.ShowMessage(obstacle);
        else
            Owner.ComprehendTalent(m_hero_id, m_selected_slot, type, null);
    }

    /// <summary>Looks for another talent as long as the day's tries last; then the player may choose one.</summary>
    void Renew(string slot)
    {
        // The order matters: a place that is too young is refused first, and spent tries lead to
        // the choice for diamonds before the player is asked about using a book.
        if (!Owner.IsServerTimeEnough(slot))
            UIMgr.instance.ShowMessage(TalentCell.NotYet(Owner, slot));
        else if (Owner.GetHeroTalentRefreshTime(m_hero_id, slot) >= Owner.MaxHeroSlotRefreshTimesDaily())
            TalentChoice.Offer(Owner, m_hero_id, slot);
        else if (showRefreshCheckBox)
            UIMgr.instance.ShowOKCancelMessageBox3(Owner.Texts + "ConfirmUse", answer =>
            {
                if (answer.GetInt("btnIndex") != 1)
                    return;
                // The box means "don't ask again", so a tick is stored as false. It is saved after
                // the player agrees; a tick on a cancelled box is lost.
                showRefreshCheckBox = !answer.GetBool("check_box");
                Send();
            }, customTexts: ["word_ok"], check_box: true, check_box_desc: "word_nPrompt");
        else
            Send();

        // Reads talent and value when the request goes out, not when the question opened, and
        // hands them on as the old side of the comparison in TalentFound.
        void Send() => Owner.RefreshSlotTalent(m_hero_id, slot, Owner.HeroTalentIdBySlot(m_hero_id, slot),
            Owner.HeroTalentBuffValueBySlot(m_hero_id, slot), null);
    }
}
