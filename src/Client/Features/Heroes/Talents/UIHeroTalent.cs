namespace Crownmere;

/// <summary>The talents of a hero: opening places, studying, and looking for other talents. Its second tab lets heroes exchange them.</summary>
public sealed partial class UIHeroTalent : XUI
{
    const string TalentTab = "btn_talent", ExchangeTab = "btn_exchange", AskFirst = "SHOW_REFRESH_CHECK_BOX";
    const int Yes = 1, No = 2;

    string m_hero_id = "", m_selected_slot = "", m_select_type = "";

    public UIHeroTalent() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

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
    public static bool showRefreshCheckBox
    {
        get => PlayerPrefs.GetInt(AskFirst, Yes) == Yes;
        set => PlayerPrefs.SetInt(AskFirst, value ? Yes : No);
    }

    public static void Show(string heroId) => UIMgr.instance.ShowUI("HeroTalentUI", JsonTree.Create("heroId", heroId));

    public override void OnStart()
    {
        base.OnStart();
        RefreshOn("bagView.item_list");
        xWidget<UIToggleEx>("ToggleBtn").SetListener(OnTab);
        xButton("btn_one").SetListener(_ => Study(1));
        xButton("btn_ten").SetListener(_ => Study(2));
        xButton("btn_help").SetListener(_ => UIRule.Show(0,
            m_select_type == TalentTab ? HeroTalentController.HeroTalentRule() : Localization.Get("heroTaExchangeRule"), "word_ruleDescription"));
        xButton("ContainerTianfushu").SetListener(static _ => UIBuyItems.ShowUI(HeroTalentController.GIFT_REEL));
        xButton("ContainerJiaoHuanQuan").SetListener(static _ => UIBuyItems.ShowUI(HeroTalentController.GIFT_EXCHANGE));
        xButton("Container_hunshi").SetListener(_ => BringStones());
        xButton("Container_tianfushi").SetListener(static _ => UIStoredValueNew.Show("hero_gift", "boss_tips11"));
        xButton("btn_return").SetListener(_ => ShowPage("ContainerHeroList"));
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Update_Hero_Talent_UI, this, OnUpdateData);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_hero_id = e.ps.GetString("heroId");
        (m_selected_slot, m_select_type) = ("", "");
        xWidget<UIToggleEx>("ToggleBtn").SetTab(TalentTab, true);
        xWidget<ScrollView>("DownInfo").ResetPosition();
    }

    public void UpdateUI()
    {
        var isTalents = m_select_type == TalentTab;
        ShowPage(isTalents ? "ContainerHeroTalent" : "ContainerHeroList");
        if (isTalents)
            UpdateHeroTalentUI();
        else
            UpdateHeroList();
    }

    public void UpdateHeroTalentUI()
    {
        if (m_selected_slot == "")
            m_selected_slot = "1";
        UpdateUpInfo();
        UpdateBtn();
        xWidget<XList>("DownInfo").Fill(HeroTalentController.SlotsOf(m_hero_id), ShowSlot);
        UpdateSelectedSlotEffect();
    }

    protected override void Refresh()
    {
        UpdateUpInfo();
        UpdateJiaoHuanQuan();
    }

    void OnUpdateData(XEvent e)
    {
        if (gameObject.Active)
            UpdateHeroTalentUI();
    }

    void OnTab()
    {
        var tab = xWidget<UIToggleEx>("ToggleBtn").currentTab!.gameObject.Name;
        if (tab == ExchangeTab && !Features.CheckFeatureIsUnlock("GIFT_CHANGE"))
        {
            UIMgr.instance.ShowMessage("Maincity_not_open");
            xWidget<UIToggleEx>("ToggleBtn").SetTab(TalentTab, false);
        }
        else if (tab != m_select_type)
        {
            m_select_type = tab;
            UpdateUI();
        }
    }

    void ShowPage(string shown)
    {
        foreach (var page in (ReadOnlySpan<string>)["ContainerHeroTalent", "ContainerHeroList", "ContainerExchange"])
            xSubObject(page).SetActive(page == shown);
    }

    void UpdateUpInfo()
    {
        if (Heroes.GetHeroByID(m_hero_id) is not { } hero)
            return;
        xWidget<XHeroHead>("UpInfo/head").SetHead(hero, true, false, "", false, false, true);
        Count("Container_hunshi", HeroTalentController.GetHeroStoneNums(m_hero_id));
        Count("ContainerTianfushu", HeroTalentController.GetHeroTalentBookItemNums());
        Count("Container_tianfushi", Bag.GetItemCount(HeroTalentController.GIFT_STONE));
        xSubObject("Container_tianfushi").SetActive(hero.GetInt("grade") == 4);
        xLabel("label_dailyTimes").SetText(Localization.Get("heroTaReset", XUtil.ToFormatString(HeroTalentController.GetAllHeroRefreshTimes(), 1),
            XUtil.ToFormatString(HeroTalentController.MaxAllHeroRefreshTimesDaily(), 1)));
        foreach (var stone in (ReadOnlySpan<string>)["Container_hunshi", "btn_one", "btn_ten"])
            xSubObject(stone).GetWidget<Sprite>("icon").SetSpriteName(ZemItemController.GetItemIcon(hero.GetString("soulstone")));

        void Count(string what, int count) => xSubObject(what).GetWidget<Label>("label_num").SetText(XUtil.ToFormatString(count, 1));
    }

    void UpdateBtn()
    {
        xSubObject("btn_one").GetWidget<Label>("label_num").SetText($"{HeroTalentController.ComprehendOneTimeNeedStoneNums(m_hero_id, m_selected_slot)}");
        xSubObject("btn_ten").GetWidget<Label>("label_num").SetText($"{HeroTalentController.ComprehendTenTimesNeedStoneNums(m_hero_id, m_selected_slot)}");
    }

    void UpdateSelectedSlotEffect()
    {
        foreach (var cell in xWidget<XList>("DownInfo").gameObject.Children)
            cell.GetElement("bg_selected").SetActive(cell.Name == m_selected_slot && HeroTalentController.IsUnlockHeroTalentSlot(m_hero_id, cell.Name));
    }

    void ShowSlot(GameObject cell, string slot)
    {
        TalentCell.ShowSlot(cell, m_hero_id, slot);
        cell.GetElement("state_lock").SetListener(_ => Open(slot));
        cell.GetElement("state_unlock").SetListener(_ =>
        {
            selected_slot = slot;
            UpdateSelectedSlotEffect();
        });
        var (tries, most) = (HeroTalentController.GetHeroTalentRefreshTime(m_hero_id, slot), HeroTalentController.MaxHeroSlotRefreshTimesDaily());
        var isSpent = tries >= most;
        cell.GetWidget<Sprite>("btn_refresh").SetSpriteName(isSpent ? "btn_zixuan" : "btn_shuaxin");
        cell.GetWidget<Label>("label_times").SetText(isSpent
            ? $"{HeroTalentController.GetHeroChooseTimes(m_hero_id, slot)}/{TalentChoice.Most}" : $"{tries}/{most}");
        cell.GetWidget<Label>("label_buff_value").SetText(TalentCell.Percent(HeroTalentController.HeroTalentBuffValueBySlot(m_hero_id, slot)));
        cell.GetElement("btn_refresh").SetListener(_ => Renew(slot));
    }

    void Open(string slot)
    {
        if (!HeroTalentController.IsCanUnlockSlot(m_hero_id, slot))
            UIMgr.instance.ShowMessage(Localization.Get("plzUnlockTeam", int.Parse(slot) - 1));
        else
            UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("heroTaDiaUse", HeroTalentController.UnlockTalentSlotNeedDiamond(m_hero_id, slot)),
                () => Talents.UnlockHeroTalentSlot(m_hero_id, int.Parse(slot), null));
    }

    void Study(int type)
    {
        if (HeroTalentController.IsServerTimeEnough(m_selected_slot))
            Talents.ComprehendTalent(m_hero_id, m_selected_slot, type, null);
        else
            UIMgr.instance.ShowMessage(TalentCell.NotYet(m_selected_slot));
    }

    /// <summary>Looks for another talent as long as the day's tries last; then the player may choose one.</summary>
    void Renew(string slot)
    {
        if (!HeroTalentController.IsServerTimeEnough(slot))
            UIMgr.instance.ShowMessage(TalentCell.NotYet(slot));
        else if (HeroTalentController.GetHeroTalentRefreshTime(m_hero_id, slot) >= HeroTalentController.MaxHeroSlotRefreshTimesDaily())
            TalentChoice.Offer(m_hero_id, slot);
        else if (showRefreshCheckBox)
            UIMgr.instance.ShowOKCancelMessageBox3("heroTaConfirmUse", answer =>
            {
                if (answer.GetInt("btnIndex") != 1)
                    return;
                showRefreshCheckBox = !answer.GetBool("check_box");
                Send();
            }, customTexts: ["word_ok"], check_box: true);
        else
            Send();

        void Send() => Talents.RefreshSlotTalent(m_hero_id, slot, HeroTalentController.HeroTalentIdBySlot(m_hero_id, slot),
            HeroTalentController.HeroTalentBuffValueBySlot(m_hero_id, slot), null);
    }

    void BringStones()
    {
        if (HeroController.GetHeroSStrong(m_hero_id) is { } stone)
        {
            UIExchangeHeroStone.Show(stone, m_hero_id, "HeroTalentUI");
            CloseUI();
        }
        else
            UIMgr.instance.ShowMessage("msg_cant_exchange_Hstone");
    }
}
