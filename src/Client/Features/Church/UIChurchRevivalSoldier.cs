namespace Crownmere;

/// <summary>The church: brings fallen soldiers back, by their souls or out of the emergency room.</summary>
public sealed partial class UIChurchRevivalSoldier : XUI
{
    const string SoulTab = "ChurchTab", EmergencyTab = "ReviveTab", Emergency = "EMERGENCY", Settings = "REPLACE";
    const string Flask = "WATER", SettingsSeen = "open_notice_setting_btn";
    const int OwnText = -1, Soldiers = 3, Grades = 6;

    /// <summary>The screen was opened for soldiers who fell in a war of alliances.</summary>
    const string War = "unionWar";

    /// <summary>The tabs that the player has seen since he came; they need no red dot.</summary>
    readonly HashSet<string> m_seen = [];

    string m_build_idu = "", m_type = "";

    /// <summary>Holy water as the player sees it: it rises while he watches.</summary>
    long m_curWaterNum;

    /// <summary>What the player's choice costs.</summary>
    long totalNeedWater;

    public UIChurchRevivalSoldier() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static JsonTree SoldierRows => ConfigManager.GetTable("soldier");

    string Tab => xWidget<UIToggleEx>("Tab").currentTab.Alive()?.gameObject.Name ?? "";

    /// <summary>"effect" of the church as it stands.</summary>
    JsonTree Effect => City.GetBuildByIdu(m_build_idu) is { } church
        ? ZemCityController.GetBuildingCfg(church.GetString("build_id"), church.GetInt("build_lv"))?.GetSubJsonTree("effect")
        ?? JsonTree.Empty
        : JsonTree.Empty;

    /// <summary>Opens the emergency room while somebody lies there, for that can't wait.</summary>
    /// <param name="build_idu">Where the church stands.</param>
    public static void Show(string build_idu)
    {
        if (!Features.CheckFeatureIsUnlock(EnumBuildName.Church))
        {
            Features.ShowUnlockTip(EnumBuildName.Church, false);
            return;
        }
        Church.GetIcuSoldierInfo(info => UIMgr.instance.ShowUI("ChurchRevivalSoldierUI", JsonTree.Create("build_idu", build_idu,
            "type", info.GetSubJsonTree("icu_list") is { Count: > 0 } && Features.CheckFeatureIsUnlock(Emergency) ? "revive" : "")));
    }

    public override void OnStart()
    {
        StartSmartUpdate();
        WireSouls();
        WireEmergency();
        xButton("ChurchDetailBtn").SetListener(_ => ExplainChurch());
        xButton("SetingBtn").SetListener(_ => OpenSettings()); // sic
        foreach (var flasks in (ReadOnlySpan<string>)["UseBtn", "BuySWBtn"])
            xButton(flasks).SetListener(_ => PourWater());
        xWidget<UIToggleEx>("Tab").SetListener(OpenTab);
        UIMgr.instance.eventService.SetEventListener(ZemCityController.EVENT_BUILD_COMPLETE, this, OnBuilt);
        RefreshOn("icuSoliderView", "icu_start_time", "churchView.water", "churchView.pro_time", "user_info.score.D",
            "user_info.vip_lv", "update_buff");
        // The first light of a day is the cheapest, and souls may be called back for diamonds again.
        RenewOn(() =>
        {
            Church.GetIcuSoldierInfo(null);
            Church.GetChurchInfo(WhileOpen(info =>
            {
                TakeAllowance(info);
                Refresh();
            }));
        }, NewDay);
    }

    public override void OnShow(XEvent e)
    {
        (m_type, m_build_idu) = (e.ps.GetString("type"), e.ps.GetString("build_idu"));
        (m_diamond_max_limit, m_diamond_used, m_proposed) = (0, 0, null);
        // Nobody is forgotten here because of what the player looked for the last time.
        (m_soldierGradeData, m_soldierTypeData) = (new(), new());
        xSubObject("SetingBtn").SetActive(Features.CheckFeatureIsUnlock(Settings) && m_type != War);
        xSubObject("SetingBtn").SetGuidePoint(PlayerPrefsManager.GetInt(SettingsSeen + Lord.uid, 0) == 0);
        xWidget<UIToggleEx>("Tab").SetTab(m_type is "" or War ? SoulTab : EmergencyTab, true);
    }

    public override void OnClose(XEvent e) => m_seen.Clear();

    /// <summary>What is left of the prices on the open tab.</summary>
    public float GetWaterMul() => ChurchRules.Discount(Player.GetSubJsonTree(Tab == SoulTab ? "churchView" : "icuSoliderView"), Now);

    public long GetWaterLimit() => ChurchRules.WaterLimit(Effect, Buffs.GetTotalBuffValue(BuffKeys.WATER_LIMIT));

    /// <summary>How much the well gives in a minute, while it isn't full.</summary>
    public long GetGatherSpd() => ChurchRules.WaterSpeed(Effect, Buffs.GetTotalBuffValue(BuffKeys.WATER_RECOVERY_SPD));

    /// <summary>How much the well gives in this minute. It rests when the water suffices for all souls.</summary>
    public long GetRecoverSpeed() => m_curWaterNum >= needWater ? 0
        : m_curWaterNum < GetWaterLimit() ? GetGatherSpd()
        : ChurchRules.FullWaterSpeed(Tables, GetGatherSpd(), Lord.vip_level);

    /// <summary>The souls aren't counted anew by themselves, since the player may be choosing, but what they cost is.</summary>
    protected override void Refresh()
    {
        if (IsActive() && Tab == EmergencyTab)
            UpdateReviveList();
        else if (IsActive())
        {
            CountWater();
            UpdateTopView();
            OnChosen();
        }
    }

    void OpenTab()
    {
        var known = viewData!.GetSubJsonTree("known");
        if (Tab == EmergencyTab && known is null && !Features.CheckFeatureIsUnlock(Emergency))
        {
            Features.ShowUnlockTip(Emergency, false);
            xWidget<UIToggleEx>("Tab").SetTab(SoulTab, true);
            return;
        }
        m_seen.Add(Tab);
        xLabel("title").SetTextKey(Tab == SoulTab ? "build_name_B38" : "emergencyRoom");
        xSubObject("ChurchPanel").SetActive(Tab == SoulTab);
        xSubObject("RevivePanel").SetActive(Tab == EmergencyTab);
        if (Tab == SoulTab && known is not null)
            NextFrame(_ => ShowSouls(known));
        else if (Tab == SoulTab)
            Church.GetChurchInfo(ShowSouls);
        else
            UpdateReviveList();
        UpdateRedPoint();
    }

    void UpdateRedPoint()
    {
        xSubObject(EmergencyTab)
            .SetGuidePoint(Church.soliderReviveTime >= 1 && !m_seen.Contains(EmergencyTab) && Features.CheckFeatureIsUnlock(Emergency));
        xSubObject(SoulTab).SetGuidePoint(!Church.SoulSoldierList.IsEmpty() && !m_seen.Contains(SoulTab));
    }

    void OnBuilt(XEvent e)
    {
        if (IsActive() && Tab == SoulTab && e.ps.GetString("idu") == m_build_idu)
            UpdateChurchUI();
    }

    /// <summary>Proposes as many flasks as the choice takes, or leads to where there are some.</summary>
    void PourWater()
    {
        if (Bag.GetItemCount(Flask) < 1)
        {
            UIGetItem.Show("Item", Flask, null, 1);
            return;
        }
        var each = ChurchRules.Flask(Effect, Buffs.GetTotalBuffValue(BuffKeys.WATER_RECOVERY_SPD),
            ZemItemController.GetItemCfg(Flask)?.GetInt("item_time") ?? 0);
        var missing = Math.Max(0, totalNeedWater - m_curWaterNum);
        Bag.bagUseItem(Flask, each < 1 ? 1 : (int)Math.Clamp((missing + each - 1) / each, 1, int.MaxValue), _ => OpenTab());
    }

    /// <summary>Tells what the souls of each grade cost.</summary>
    void ExplainChurch()
    {
        var prices = Enumerable.Range(1, Grades).Select(static grade => (object)SoldierRows.Values.OfType<JsonTree>()
            .Where(row => row.GetInt("sort") == Soldiers && row.GetInt("grade") == grade).Select(static row => row.GetInt("cost_water"))
            .FirstOrDefault());
        UIRule.Show(OwnText, Localization.Get("church_rule1",
            [XUtil.ToFormatString(ConfigManager.rules.GetInt64("max_water_limit"), 1), .. prices]), "word_ruleDescription");
    }

    void OpenSettings()
    {
        PlayerPrefsManager.SetInt(SettingsSeen + Lord.uid, 1, 0);
        xSubObject("SetingBtn").SetGuidePoint(false);
        UIMessageBoxToggle.Show(["34", "35"], static _ => UIRule.Show(OwnText, Localization.Get("HighSoldierReplaceLowDesc",
            $"{MathF.Round(ConfigManager.rules.GetFloat("B38_full_alarm") * 100)}%"), "word_ruleDescription"));
    }

    /// <summary>A price in holy water, with the old one in front of it while a discount runs.</summary>
    /// <param name="full">The water that it takes without a bonus.</param>
    void ShowWater(string button, long full)
    {
        if (totalNeedWater > 0)
            xWidget<PriceTag>(button).Show("icon_Water@Water", totalNeedWater, m_curWaterNum >= totalNeedWater, full);
        else
            xWidget<PriceTag>(button).Hide();
    }

    static string Share(long count, long limit) => Localization.Get("church_num_soul")
        + $" {Amount.Text(count)}/{Amount.Text(limit)}";
}
