namespace Crownmere;

/// <summary>
/// Makes a piece stronger, one level for each attempt or, for lords of a high VIP level, as many as they choose. Failures bring
/// blessings, and enough of them make the next attempt succeed.
/// </summary>
public sealed partial class XLordEquipStrengthen : XUIBehaviour
{
    const string Hint = "SHOW_STRENGTH_EQUIP_HINT";

    LordEquipData m_equip_data;
    int m_last_bl;

    /// <summary>The lucky stone for the next attempt; empty for none.</summary>
    string selectedLuckyStoneId = "";

    /// <summary>The preference that spares the player the question before an attempt.</summary>
    static bool showStrengthEquipHint
    {
        get => PlayerPrefsManager.GetInt(Hint, 1) == 1;
        set => PlayerPrefsManager.SetInt(Hint, value ? 1 : 2, 0);
    }

    /// <summary>Whether the player goes several levels at once.</summary>
    bool open_one_key => xWidget<Toggle>("btn_switch").Value;

    XSelectNumWidget Target => xWidget<XSelectNumWidget>("NumSelectBar");

    /// <summary>The level that the next attempt aims at.</summary>
    int Wanted => open_one_key ? Target.GetNum() : m_equip_data.eq_lv + 1;

    /// <summary>How likely the next level is without a lucky stone.</summary>
    float Chance => EquipController.GetStrengthenSuccessFate(m_equip_data, m_equip_data.eq_lv + 1);

    public void Show(LordEquipData equip)
    {
        EndStrengthEquipFx();
        (m_equip_data, m_last_bl, selectedLuckyStoneId) = (equip, equip.eq_bl, "");
        xButton("btn_strengthen").SetListener(_ => Strengthen());
        xButton("btn_oneKey").SetListener(_ => Strengthen());
        xButton("tipsBtn").SetListener(_ => UIRule.Show(0, Localization.Get("zhuFuTiao",
            ConfigManager.GetConfig("lord_eq_str", $"{m_equip_data.eq_lv}")?.GetInt("retime") / Span.Day),
            "word_ruleDescription"));
        var several = xWidget<Toggle>("btn_switch");
        several.Value = false;
        several.OnChange.Clear();
        several.OnChange.Add(_ => Switch());
        Target.SetSelectNumWidget(0, 0, null);
        // The castle and the lord's VIP level say how far a piece can go, and how far it may fall.
        foreach (var path in (ReadOnlySpan<string>)["bagView.item_list", "maincity.building_list", "user_info.vip_lv"])
            Player.SetPropertyChangeEventListenerNextFrameOnce(path, "strength", this, _ => UpdateUI());
        UpdateUI();
    }

    public void UpdateUI()
    {
        if (m_equip_data.IsEmpty() || m_isPlaying)
            return;
        var (level, isMax) = (m_equip_data.eq_lv, EquipController.IsMaxLv(m_equip_data));
        xSubObject("label_max_lv").SetActive(isMax);
        xSubObject("price").SetActive(!isMax);
        xSubObject("ContainerBtn").SetActive(!isMax);
        xWidget<XZemViewBox>("eq_1").SetLordEquipItem(m_equip_data);
        xLabel("label_name").SetText(m_equip_data.LocalizationName);
        ShowLevel(level);
        var next = EquipController.GetNextSafeLv(level);
        xLabel("lab_cur_protect").SetText($"{Localization.Get("jetztLevel")}: {EquipController.GetSafeLv(level)}");
        xLabel("lab_next_protect").SetText(next < 0 ? "" : $"{Localization.Get("nextLevel")}: {next}");
        UpdateBlessingNum(m_equip_data.eq_bl, level);
        UpdateBlessingCountdown();
        UILordEquipStrengthenSuccess.ShowEffects(xWidget<XList>("list"), m_equip_data, level, isMax ? level : level + 1);
        UpdateLuckyStones();
        UpdateTarget();
    }

    /// <summary>The levels that can be chosen. Each attempt takes a lucky stone of the chosen kind.</summary>
    void UpdateTarget()
    {
        var (level, next) = (m_equip_data.eq_lv, EquipController.GetNextSafeLv(m_equip_data.eq_lv));
        var most = next > 0 ? next : EquipController.MaxEquipLv();
        if (selectedLuckyStoneId != "")
            most = StrengthRules.Reach(Tables, level, m_equip_data.eq_bl, Bag.GetItemCount(selectedLuckyStoneId), most);
        most = Math.Max(level + 1, most);
        // Who fetches more stones comes back to the level that he had chosen.
        Target.SetSelectNumWidget(level + 1, most, Math.Clamp(Target.GetNum(), level + 1, most), 1, _ => UpdatePrice());
    }

    void ShowLevel(int level) => xLabel("label_lv_cur").SetText(BuildingStars.Level(level));

    void UpdateBlessingNum(int bl, int eq_lv)
    {
        xSubObject("BlessingProcessBar").SetActive(eq_lv < EquipController.MaxEquipLv());
        if (m_last_bl != 0 && bl == 0)
            UIMgr.instance.ShowMessage("valueReset");
        m_last_bl = bl;
        var full = EquipController.BlessingsFor(eq_lv);
        xWidget<Slider>("blessings").Value = (float)bl / full;
        xLabel("blessings/Label").SetText(XUtil.OutOf(bl, full));
    }

    void UpdateBlessingCountdown()
    {
        var left = m_equip_data.eq_bt - Now;
        xSubObject("countdown").SetActive(left > 0);
        if (left > 0)
            xWidget<XCountdown>("countdown").StartCountdown(left, UpdateUI);
    }

    /// <summary>What the attempt costs and how likely it is.</summary>
    void UpdatePrice()
    {
        var (level, several) = (m_equip_data.eq_lv, open_one_key);
        Target.gameObject.SetActive(several);
        xSubObject("label_fate_success").SetActive(!several);
        var luck = ZemItemController.GetItemCfg(selectedLuckyStoneId)?.GetFloat("effect.eq_luck") ?? 0;
        xLabel("label_fate_success").SetText(Localization.Get("equipmentUpDesc2",
            XUtil.ToPercent(Math.Min(1, Chance + luck))));
        var stones = EquipController.NeedDuanZaoShiNum(level + 1, Wanted);
        xWidget<Cost>("stones").Show(EquipController.ForgingStone, stones, () => UIDuanZaoShiBuy.Show(stones));
        var gold = EquipController.GoldFor(level + 1, Wanted);
        xWidget<Cost>("gold").Show("G", gold, () => UIUseResourceItems.ShowUI(enItemType.GOLD_RES, gold, UpdatePrice));
        xSubObject("btn_strengthen").SetActive(!several);
        xSubObject("btn_oneKey").SetActive(several);
        foreach (var button in (ReadOnlySpan<string>)["btn_strengthen", "btn_oneKey"])
            xSubObject(button).SetPossible(EquipController.GetDuanZaoShiNum() >= stones && Lord.gold >= gold);
    }

    void Switch()
    {
        // The tick only stays for lords who may do so.
        if (open_one_key && !EquipController.IsUnlockOneKeyStrengthen(true))
            xWidget<Toggle>("btn_switch").Value = false;
        UpdateLuckyStones();
        UpdatePrice();
    }

    /// <summary>None where the next level is certain, unless the player goes on beyond it.</summary>
    List<string> GetCanUseLuckyStone() => Chance >= 1 && !open_one_key ? [] : Bag.GetBagItemIdsByType(enItemType.LordEqStrengthenLuckStone, id =>
        Bag.GetItemCount(id) > 0 && ZemItemController.GetItemCfg(id)?.GetInt("item_lv") <= m_equip_data.eq_lv);

    void UpdateLuckyStones()
    {
        var stones = GetCanUseLuckyStone();
        if (!stones.Contains(selectedLuckyStoneId))
            selectedLuckyStoneId = "";
        xSubObject("SelectLvBtn").SetActive(stones.Count > 0);
        List<string> choices = ["", .. stones];
        xWidget<XDropList>("SelectLvBtn").defaultIndex = choices.IndexOf(selectedLuckyStoneId);
        xWidget<XDropList>("SelectLvBtn").SetInfo(choices,
            static choice => (choice["cell"] as GameObject).GetWidget<Label>("name").SetText(Named(choice.GetString("data"))),
            choice =>
            {
                selectedLuckyStoneId = choice.GetString("data");
                xLabel("SelectLvBtn/value").SetText(Named(selectedLuckyStoneId));
                UpdateTarget();
            });

        static string Named(string stone) => stone == "" ? Localization.Get("useLuckStone")
            : $"{Localization.Get(EquipController.GetZemConfigItemName(stone))} ({Localization.Get("leftStone", Bag.GetItemCount(stone))})";
    }

    void Strengthen()
    {
        if (m_isPlaying)
        {
            Finish();
            return;
        }
        UIMgr.instance.PlaySound("sound/forge_1");
        if (EquipController.IsMaxLv(m_equip_data))
            UIMgr.instance.ShowMessage("equipmentUpDesc3");
        else if (EquipController.CheckDuanZaoShiEnough(m_equip_data, Wanted))
        {
            var promised = Chance;
            Confirm(() =>
            {
                // Blessings may run out while the player is asked.
                if (Chance < promised)
                    UIMgr.instance.ShowMessage("valueReset");
                else
                    Send(open_one_key ? Wanted : 0);
            });
        }
    }

    /// <summary>Warns once that an attempt can fail, and before each day's first lucky stone on the way through several levels.</summary>
    void Confirm(Action send)
    {
        if (showStrengthEquipHint)
            UIMgr.instance.ShowOKCancelMessageBox3(Localization.Get("eqiStrDesc1"), answer =>
            {
                showStrengthEquipHint = !answer.GetBool("check_box");
                ConfirmStone(send);
            }, null, "Maincity_43", customTexts: UIMgr.S_BtnKeys_OK_CANCLE, check_box: true,
                check_box_desc: Localization.Get("word_nPrompt"), pivot: Pivot.Center);
        else
            ConfirmStone(send);
    }

    void ConfirmStone(Action send)
    {
        if (open_one_key && selectedLuckyStoneId != "")
            UIMgr.instance.AskDaily(ZemShopController.KeyOf(ZemShopController.EUseDiamondTipFlag.USE_LORD_EQ_LUCKY_STONE),
                Localization.Get("luckStoneDesc"), send);
        else
            send();
    }
}
