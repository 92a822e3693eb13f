namespace Crownmere;

/// <remarks>The buttons through which features are entered: which ones a place of the screen shows, and in what order.</remarks>
public sealed partial class FeatureController
{
    const int WorldMap = 3;

    readonly Dictionary<string, Func<int, bool>> m_hidden = [];

    static JsonTree Rows => ConfigManager.GetTable(Features);

    /// <summary>
    /// Lets a feature take its button away for reasons of its own, by the main screen's state (1 city, 2 level, 3 world map).
    /// </summary>
    public void HideEntryWhen(string id, Func<int, bool> isHidden) => m_hidden[id] = isHidden;

    /// <summary>The buttons of one side of the main screen in one of its states.</summary>
    public List<string> getCfgByType(int type_mobile, int direction, bool isUnlock)
    {
        var onMineWarMap = type_mobile == WorldMap && GlobalManager.is_lord_in_mine_war_map;
        // The main screen asks for all its sides with every reply, and a query would make something for each row.
        var ids = new List<string>();
        foreach (var (id, row) in Rows)
        {
            var cfg = (JsonTree)row!;
            if (cfg.GetInt("direction") == direction && cfg.GetInt("mine_war_show") == 1 == onMineWarMap
                && cfg.GetSubJsonTree("type_mobile") is { } states && states.GetKeys().Exists(key => states.GetInt(key) == type_mobile)
                && (!isUnlock || CheckFeatureIsUnlock(id, cfg)) && !IsHidden(id, type_mobile) && FeatureDoors.Leads(id))
                ids.Add(id);
        }
        return Sorted(ids);
    }

    /// <summary>The buttons of a screen that gathers several features.</summary>
    public List<string> getCfgByFatherType(string type, bool isUnlock) =>
        Sorted(
            from row in Rows
            let cfg = (JsonTree)row.Value!
            where cfg.GetString("farther_entrance") == type && !IsClosedByServer(row.Key) // sic
                && (!isUnlock && cfg.GetInt("open") == OpenWhileLocked || CheckFeatureIsUnlock(row.Key, cfg))
                && !IsHidden(row.Key, 0)
            select row.Key);

    /// <summary>The order of two buttons. It calls no two equal, so it won't do for sorting a list.</summary>
    public int sortCfgList(string idA, string idB) => Weight(idA) > Weight(idB) ? 1 : -1;

    public string? GetIcon(string id) => GetFeatureCfg(id)?.GetString("icon");

    /// <summary>The icon of the outermost button through which one gets to a feature.</summary>
    public string? GetFatherEnterIcon(string id)
    {
        var cfg = GetFeatureCfg(id);
        while (cfg?.GetString("farther_entrance") is { Length: > 0 } parent)
            cfg = GetFeatureCfg(parent);
        return cfg?.GetString("icon");
    }

    public GameObject? FindGameObjectBySpriteName(GameObject? go, string name) =>
        go?.GetComponentsInChildren<Sprite>(inactiveToo: true).Find(sprite => sprite.SpriteName == name)?.gameObject;

    /// <summary>What a lord gets on reaching a level, by feature; for the announcement only what is worth one.</summary>
    public JsonTree GetUnlockFunctionByLordLv(int lv, bool select_reminder)
    {
        var unlocked = JsonTree.Create();
        foreach (var (id, row) in Rows)
        {
            if (row is JsonTree cfg && cfg.GetInt("lord_lv") == lv && (!select_reminder || cfg.GetInt("reminder") == 1)
                && CheckFeatureIsUnlock(id, cfg))
                unlocked[id] = cfg;
        }
        return unlocked;
    }

    /// <summary>The first thing that keeps a feature closed, in words; of a closed parent the parent's.</summary>
    public string GetUnlockTip(string id)
    {
        if (GetFeatureCfg(id) is not { } cfg)
            return "";
        if (IsClosed(id))
            return Localization.Get("word_funnOpen");
        if (!IsParentUnlock(cfg))
            return GetUnlockTip(cfg.GetString("farther_entrance"));
        if (!IsBuildLvEnough(cfg))
            return Localization.Get("Maincity_259", Localization.Get("build_name_" + cfg.GetString("need_build")), cfg.GetInt("build_lv"));
        if (!IsLordLvEnough(cfg))
            return Localization.Get("needs_lord_level", cfg.GetInt("lord_lv"));
        if (!IsPassLevel(cfg))
            return Localization.Get("barrier_unlock_tips1", LevelOrder(cfg.GetString("arrier_auto_fire")));
        if (!DoorRules.HasHero(Tables, Player.__GetJsonTree(), cfg))
            return Localization.Get("needs_talented_hero");
        if (!DoorRules.HasRight(Tables, Player.__GetJsonTree(), cfg))
            return Localization.Get("Maincity_1_86");
        return Localization.Get("word_funnOpen");
    }

    public void ShowUnlockTip(string id, bool showIcon) => UIMgr.instance.ShowMessage(GetUnlockTip(id), showIcon);

    /// <summary>Whether nothing is left of the feasts with which a newcomer is welcomed.</summary>
    public bool IsCelebrationFinish()
    {
        var events = Activities;
        bool IsOver(int ranking, string feature) => !CheckFeatureIsUnlock(feature)
            || events.CheckCelRankOpenState(ranking) == 3 && !Guide.IsNeedHandle($"celebration.rank.{ranking}");
        return !events.NoobViewIsOpen() && IsOver(1, "STRENGTH_RANK") && IsOver(2, "LORD_RANK") && IsOver(3, "CITY_RANK")
            && (events.CheckCelRankOpenState(4) == 3 || Player.GetInt("svip_lv") == 0 || !CheckFeatureIsUnlock("payment_rank"))
            && !events.SevenDayIsOpen(1) && !events.SevenDayIsOpen(2) && !events.LoginInsIsOpen()
            // Whoever has linked his phone has its gift there, and may still need a VIP level for it.
            && Player.GetInt("binding_data.phonebind") != 1;
    }

    void AddOwnEntryRules()
    {
        HideEntryWhen("CELEBRATION", _ => IsCelebrationFinish());
        HideEntryWhen("GROWTH_FUND2", _ => Activities.CheckGrowthPlanIsShowMain() != 2);
        HideEntryWhen("CROSS_EMPIRE", state => state == WorldMap && !IsNowIn("empireView.start_time", "empireView.end_time"));
        HideEntryWhen("BACK", _ => !Shop.IsBackPaymentGiftShow());
        HideEntryWhen("PAYMENT FEEDBACK", _ => Player.GetSubJsonTree("getMonthAccumulatedView") is not { } month
            || ConfigManager.rules.GetFloat("payment_n") * month.GetInt("avg_money") > month.GetInt("act_money"));
        HideEntryWhen("INVITE", _ => CheckFeatureIsGMSee("INVITE") && !Player.isAdmin());
        HideEntryWhen("QUESTION", _ => Player.GetInt("survey_submit") != 0);
        HideEntryWhen("SERVICE", static _ => !AIHelpMgr.IsOffered);
        HideEntryWhen("CONTACT", static _ => ResourceManager.serverConfig.GetString("support_mail") == "");
        HideEntryWhen("AGREEMENT", static _ => !UIUserAgreementMessageBox.IsOffered);
    }

    bool IsHidden(string id, int state) => m_hidden.TryGetValue(id, out var isHidden) && isHidden(state);

    bool IsClosedByServer(string id) => CheckFuncIsOpenByServer(id) is { } server
        && (server.GetInt("open") == Closed || server.GetInt("gm_see") == ForAdministrators && !Player.isAdmin());

    static List<string> Sorted(IEnumerable<string> ids) => [.. ids.OrderBy(Weight)];

    static int Weight(string id) => Rows.GetInt($"{id}.weight");
}
