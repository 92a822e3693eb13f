/*
 * Turns the id of a feature into the screen or action behind it. Open looks in s_special first,
 * for features whose target depends on the player's state or needs some work before, and then in
 * s_byId, which is built once from the compact table s_screens. Leads and HasScreen tell whether
 * there is something to open: a special feature counts as leading somewhere without a check, while
 * a plain one needs a screen that Doors knows with the same number of arguments.
 */
namespace Crownmere;

/// <summary>
/// Which screen each feature opens. Screens are named, so that a feature's door stands here before its screen does; until
/// then the table of features keeps it closed.
/// </summary>
public static class FeatureDoors
{
    /// <summary>Stands for the feature's own id among the arguments.</summary>
    const string Itself = "{id}";

    /// <summary>
    /// Ids that share a screen are joined by "|". The screen is a name alone or a name with a
    /// method, such as "UILevel.ShowLatest", followed by the arguments for it. Their number matters
    /// even where a value is null, because HasScreen asks Doors for a screen that takes that many;
    /// with a wrong count the feature stays closed. An id may stand in the table just once, since a
    /// second one makes the building of s_byId throw, and with it the first use of this class.
    /// </summary>
    static readonly (string Ids, string Screen, object?[] Arguments)[] s_screens =
    [
        ("ACCOUNT_NUMBERS1", "UILink.ShowUI", []),
        ("ACTIVITY|ACTIVITY_CALENDAR", "UIActivityDate", [null]),
        ("ANCIENT2|ANCIENT_NOTICE", "UIAncientExplain.ShowUI", []),
        ("ANCIENT_BAKING", "UIAncientAlchemist", []),
        ("ANCIENT_CARRY", "UIAncientTransportCart", []),
        ("ANCIENT_PIONEER", "UIAncientEmpirePioneer", []),
        ("AUTUMN_TREASURE", "UIAutumnTreasureHunt", []),
        ("B33", "UILoverHome", []),
        ("BAKING", "UIAlchemist", []),
        ("BARRIERALL", "UILevel.ShowLatest", []),
        ("BATTLE_PASS", "UIBattleSeason", ["RewardBox"]),
        ("BUILD_HIRE", "UIBuildHireTip", []),
        ("CARRY", "UITransportCart", []),
        ("CELEBRATION", "UICelebration", ["NoviceGift"]),
        ("CHAT", "UIChat", [""]),
        ("CROSS_TIME", "UICrossWarInfo", []),
        ("DANCE", "UILoverDance", []),
        ("DIAMOND|MYSTERY_SHOP", "UIMysteryStoreShop", ["MythShop"]),
        ("DWM", "UILimitBuyGift", []),
        ("Easter", "UIEasterCelebration", []),
        ("FESTIVAL_ACTIVITY", "UIFestivalActivity", []),
        ("FES_DAILY", "UIDailyFreeGiftPack", []),
        ("GIFT|H3|H7", "UIFirstStored.ShowInQueue", [Itself]),
        ("GLAMOUR", "UIKingOfCharm", []),
        ("GROWTH_FUND2", "UIWelfareActivity", ["GrowthPlanGift", true, null, false]),
        ("HERO", "UIAllHeroList", ["all"]),
        ("HERO_FIGHTER", "UIHeroFight", []),
        ("HERO_PASS", "UIHeroPass", [1]),
        ("IMGRANT_DISCOUNT", "UIEmigrantDiscount", []),
        ("INCREASE", "UICastleBuildingIncrease", [-1]),
        ("JOINT_OPS1|JOINT_OPS2", "UIJointOperation", [Itself]),
        ("KINGDOM_SALE", "UIKingdomSale", [0]),
        ("LORD", "UILordInfo", []),
        ("MAIL|MINE_MAIL", "UIEmailMain", []),
        ("MARCH|MINE_MARCH", "UIMarchInfo.ShowUI", []),
        ("MIGRATION", "UIMigrationNotice.ShowUI", []),
        ("MINE_ACTIVE_SKILL", "UIMiningAreaSkillMessage", []),
        ("MINE_COMMON_SKILL", "UIMiningAreaSkill", [""]),
        ("MINE_GUIDE", "UIMiningAreaGuide", []),
        ("MINE_HERO", "UIAllHeroList", [""]),
        ("MINE_HERO_RESURRECT", "UIMiningAreaHeroList", []),
        ("MINE_PACK|PACK", "UIPacket.ShowUI", [1]),
        ("MINE_WAR", "UIMiningArea", []),
        ("MORE", "UIOther", []),
        ("MYSTERY_BIDDING", "UIMysteryBidding", []),
        ("NEW_HERO_PASS", "UIHeroPass", [2]),
        ("OPEN_DAY", "UIKingdomActivity", ["1"]),
        ("PAYMENT", "UIStoredValue", []),
        ("PAYMENT_WELFARE", "UIWelfareActivity", ["VipGift", false, null, false]),
        ("PIONEER1", "UICelebration", ["EmpirePioneer"]),
        ("RENWU|RENWU2", "UITask", []),
        ("RETURN", "UIComeBackActivity", ["Login"]),
        ("ROYAL_PRIVILEGE", "UIKingdomSale", [1]),
        ("SCORE_SHOP", "UICelebration", ["IntegralStore"]),
        ("SIGNIN_DAILY", "UIDailySignIn", []),
        ("THEME_ACTIVITY", "UIThemeActivities", []),
        ("UB_WAR_GODDESS", "UIThatGallantHouse", [3]),
        ("UNION", "UIStrongestUnion", ["UnionTab"]),
        ("UNION_BATTLE", "UIUnionBattleMain", ["BattleInfo"]),
        ("VARIETY", "UIVarietyStore", []),
        ("VIP", "UIVIP", []),
        ("WEEK_CALL|WEEK_WABAO", "UIWeekBoxReward", [Itself]),
        ("WORLD_ENTRANCE", "UIEarthWorld", []),
        ("WORLD_MAP", "UIWorldMap", []),
        ("vipPass", "UIJingYingYueKa", []),
    ];

    /// <summary>Features that open different things at different times.</summary>
    static readonly Dictionary<string, Action<Action?>> s_special = new()
    {
        ["AVENGER"] = static _ => OpenOffer("revenge_pay"),
        ["RESTORE"] = static _ => OpenOffer("restore_pay"),
        ["FLASH_SALE"] = static _ => Doors.Open("UIFlashSale", "601", JsonTree.Create("last_time", Player.GetInt("panic_buying.last_time"))),
        ["BACK"] = static _ => WelcomeBack(),
        ["COMBINE_SERVER"] = static _ => GlobalManager.main_actor.Send("OpenView"),
        ["CROSS_EMPIRE"] = static _ => VisitEmpire(),
        ["MINE_CITY"] = static _ => UIMain.LeaveMines(static () =>
            UIMainCity.MoveToBuildIdu(City.GetBuildIduById(EnumBuildName.Castle), null)),
        ["MINE_FREE_MIGRATE"] = static _ =>
            UIMgr.instance.ShowMessage(UIMain.FreeMoveAt > TimeMgr.instance.GetTimeStamp() ? "wold_diggings_CD" : "wold_diggings_qc"),
        ["MINE_LOCK"] = static _ => { },
        ["MINE_PATROL_SEARCH"] = static _ => Doors.Open("UIWorldMap.SearchResAndMoveWorldMap", NewMonsters, "35", Random.Shared.Next(1, 3), false),
        ["PAYMENT FEEDBACK"] = static _ => ThankBuyer(),
        ["MAP"] = static _ => Doors.Open(GlobalManager.IS_NEW_MAP ? "MiniWorld" : "UIWorldMiniMap"),
        ["SEARCH"] = static cb => Doors.Open("UISearchResPanel", Monsters, 1, "", true, cb),
        ["VOTE_TIME"] = static _ => Doors.Open(
            GlobalManager.SELF_IN_ANCIENT && Player.GetSubJsonTree("wonderVote.vote_list") is { Count: > 0 } ? "UIWonderWarVoting" : "UIKingdomWarVoting"),
    };

    /// <summary>
    /// OwnText is passed to UIRule.Show where a text is handed over with the call. The other two
    /// are the kinds that the two searches above ask for.
    /// </summary>
    const int Monsters = 4, NewMonsters = 10, OwnText = -1;

    /// <summary>
    /// One entry for each id, with Itself replaced by that id: "GIFT|H3|H7" gives three entries,
    /// and the one for H3 has the arguments ["H3"]. Other arguments, null among them, are passed on
    /// as they are. Static fields are set in the order in which they are written, so this one has
    /// to stay below s_screens; above it, the table would still be null.
    /// </summary>
    static readonly Dictionary<string, (string Screen, object?[] Arguments)> s_byId = s_screens
        .SelectMany(static door => door.Ids.Split('|').Select(id => (id, door)))
        .ToDictionary(static pair => pair.id, static pair => (pair.door.Screen,
            pair.door.Arguments.Select(argument => argument is Itself ? pair.id : argument).ToArray()));

    /// <summary>Whether a feature leads somewhere by now.</summary>
    public static bool Leads(string id) => s_special.ContainsKey(id) || HasScreen(id);

    /// <summary>Whether the screen that a feature opens is there.</summary>
    public static bool HasScreen(string id) => s_byId.TryGetValue(id, out var door) && Doors.Exists(door.Screen, door.Arguments.Length);

    /// <summary>
    /// The callback goes to the special features alone, and of those just SEARCH hands it on; for a
    /// plain screen it is dropped, so a caller can't count on it being run. An unknown id does
    /// nothing.
    /// </summary>
    public static void Open(string id, Action? cb)
    {
        if (s_special.TryGetValue(id, out var open))
            open(cb);
        else if (s_byId.TryGetValue(id, out var door))
            Doors.Open(door.Screen, door.Arguments);
    }

    /// <summary>
    /// The offer is the name of a record of the player: "revenge_pay" opens the sale with
    /// "revenge_pay.pay_id" and gives it the whole record as well.
    /// </summary>
    static void OpenOffer(string offer) =>
        Doors.Open("UIFlashSale", Player.GetString(offer + ".pay_id"), Player.GetSubJsonTree(offer));

    /// <summary>Whoever hasn't bought enough for a present yet reads how it works.</summary>
    static void ThankBuyer()
    {
        // The range picks the row of the reward table and the money is held against that row's
        // first step.
        var (range, spent) = (Player.GetInt("getMonthAccumulatedView.range_id"), Player.GetInt64("getMonthAccumulatedView.avg_money"));
        // For range 2 the least sum is read from "2.1.n_min". Range 0 leads to the rules whatever
        // was spent. If the table has no such entry the least sum is 0, so a range from 1 on is
        // enough.
        if (range >= 1 && spent >= (ConfigManager.GetConfig("payment_feedback_reward")?.GetInt64($"{range}.1.n_min") ?? 0))
            Doors.Open("UIStoredValueFeedback");
        else
            UIRule.Show(OwnText, $"""
                {Localization.Get("wold_Wealth_value_jiesuo", $"[BB0303]{spent}[-]")}

                {Localization.Get("wold_Wealth_value_desc")}

                {Localization.Get("word_activityDe")}
                {Localization.Get("payEventRuleDesc")}
                """, "word_feedback");
    }

    static void WelcomeBack()
    {
        // Without the flag a tap does nothing, though Leads still says true for BACK. The screen
        // goes through the queue, so it takes its turn among others that wait there.
        if (Player.GetInt("back_payment_open") == 1)
            UIShowQueueMgr.instance!.ShowUI("NewServerTipsUI", Player.GetSubJsonTree("player_return_back"));
    }

    /// <summary>The red dot of the ruins stays away for the rest of the day.</summary>
    static void VisitEmpire()
    {
        // The player's own id is part of the key, so that two accounts on one device keep separate
        // times. The time is stored before the screen opens and doesn't depend on whether it does.
        PlayerPrefsManager.SetInt(Player.GetString("lord.uidk") + "_CROSS_EMPIRE", TimeMgr.instance.GetTimeStamp(), 0);
        Doors.Open("UIEmpireRuin");
    }
}
