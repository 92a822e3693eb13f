/*
 * Maps the id of a feature to the action that opens its screen. UIFunctionButton.OpenWindow checks
 * first whether the feature is unlocked and then calls Open, which looks the id up and runs its
 * action with the caller's callback; the lock isn't checked again here. Leads answers from the
 * same table, so a new row makes a feature both known and openable. An id without a row makes
 * Leads false and Open do nothing. Choices that take more than a line stand in the private methods
 * below the table. Nothing is remembered between calls except the visit that VisitEmpire stores in
 * the preferences.
 */
namespace Crownmere;

/// <summary>Which screen each feature opens, a line for each. One without a screen shows no button.</summary>
public static class FeatureDoors
{
    /// <summary>
    /// Monsters is the kind that SEARCH hands to the search panel, NewMonsters the one that
    /// MINE_PATROL_SEARCH hands to the world map's search. OwnText goes to UIRule.Show together
    /// with a text that ThankBuyer puts together itself.
    /// </summary>
    const int Monsters = 4, NewMonsters = 10, OwnText = -1;

    /// <summary>
    /// Ids are compared exactly, with case and spaces, so "Easter", "vipPass" and "PAYMENT
    /// FEEDBACK" must be written in the table of features just as here. A second row with the same
    /// id would silently replace the first, since the indexer assigns and doesn't add. The lambdas
    /// capture nothing and read the player's data when a door opens, not when the table is built.
    /// Only SEARCH passes the callback on; the other rows drop it, so a caller must not wait for it
    /// there. MINE_LOCK has an empty action: Leads is true for it, yet opening it shows nothing.
    /// </summary>
    static readonly Dictionary<string, Action<Action?>> s_doors = new()
    {
        ["ACCOUNT_NUMBERS"] = static _ => UILink.ShowUI(),
        ["ACCOUNT_NUMBERS1"] = static _ => UILink.ShowUI(),
        ["ACTIVITY"] = static _ => UIActivityDate.Show(),
        ["ACTIVITY_CALENDAR"] = static _ => UIActivityDate.Show(),
        ["AGREEMENT"] = static _ => UIUserAgreementMessageBox.Show(),
        ["ANCIENT2"] = static _ => UIAncientExplain.ShowUI(),
        ["ANCIENT_BAKING"] = static _ => UIAncientAlchemist.Show(),
        ["ANCIENT_CARRY"] = static _ => UIAncientTransportCart.Show(),
        ["ANCIENT_NOTICE"] = static _ => UIAncientExplain.ShowUI(),
        ["ANCIENT_PIONEER"] = static _ => UIAncientEmpirePioneer.Show(),
        ["AUTUMN_TREASURE"] = static _ => UIAutumnTreasureHunt.Show(),
        ["AVENGER"] = static _ => OpenOffer("revenge_pay"),
        ["B15"] = static _ => UIPubLottery.Show(),
        ["B33"] = static _ => UILoverHome.Show(),
        ["BACK"] = static _ => WelcomeBack(),
        ["BAKING"] = static _ => UIAlchemist.Show(),
        ["BARRIERALL"] = static _ => UILevel.ShowLatest(),
        ["BATTLE_PASS"] = static _ => UIBattleSeason.Show("RewardBox"),
        ["BUILD_HIRE"] = static _ => UIBuildHireTip.Show(),
        ["CARRY"] = static _ => UITransportCart.Show(),
        ["CELEBRATION"] = static _ => UICelebration.Show("NoviceGift"),
        ["CHAT"] = static _ => UIChat.Show(""),
        ["COMBINE_SERVER"] = static _ => KingdomMerger.OpenView(),
        ["CONTACT"] = static _ => WebPages.Write(ResourceManager.serverConfig.GetString("support_mail")),
        ["CROSS_ARENA"] = static _ => UIArenaNew.Show(ArenaRules.Arena),
        ["CROSS_EMPIRE"] = static _ => VisitEmpire(),
        ["CROSS_TIME"] = static _ => UICrossWarInfo.Show(),
        ["DANCE"] = static _ => UILoverDance.Show(),
        ["DIAMOND"] = static _ => UIMysteryStoreShop.Show(UIMysteryStoreShop.ShopConst.MythShop),
        ["DWM"] = static _ => UILimitBuyGift.Show(),
        ["Easter"] = static _ => UIEasterCelebration.Show(),
        ["FES_DAILY"] = static _ => UIDailyFreeGiftPack.Show(),
        ["FESTIVAL_ACTIVITY"] = static _ => UIFestivalActivity.Show(),
        ["FLASH_SALE"] = static _ => UIFlashSale.Show("601", Player.GetSubJsonTree("panic_buying")),
        ["ACHIEVEMENT"] = static _ => UIAchievement.Show(),
        ["FRIEND"] = static _ => UIFriendList.Show(),
        ["GIFT"] = static _ => UIFirstStored.ShowInQueue("GIFT"),
        ["GIFT_CODE"] = static _ => UIGiftCode.Show(),
        ["GLAMOUR"] = static _ => UIKingOfCharm.Show(),
        ["GROWTH_FUND2"] = static _ => UIWelfareActivity.Show("GrowthPlanGift", force: true),
        ["H3"] = static _ => UIFirstStored.ShowInQueue("H3"),
        ["H7"] = static _ => UIFirstStored.ShowInQueue("H7"),
        ["HALLOWS"] = static _ => UIHallowRank.Show(),
        ["HERO"] = static _ => UIAllHeroList.Show("all"),
        ["HERO_FIGHTER"] = static _ => UIHeroFight.Show(),
        ["HERO_PASS"] = static _ => UIHeroPass.Show(1),
        ["IMGRANT_DISCOUNT"] = static _ => UIEmigrantDiscount.Show(),
        ["INCREASE"] = static _ => UICastleBuildingIncrease.Show(),
        ["JOINT_OPS1"] = static _ => UIJointOperation.Show("JOINT_OPS1"),
        ["JOINT_OPS2"] = static _ => UIJointOperation.Show("JOINT_OPS2"),
        ["KINGDOM_SALE"] = static _ => UIKingdomSale.Show(UIKingdomSale.EKingdomSaleType.KINGDOM_SALE),
        ["LORD"] = static _ => UILordInfo.Show(),
        ["MAIL"] = static _ => UIEmailMain.Show(),
        ["MAP"] = static _ =>
        {
            // The flag is read at each opening, so the same button follows it without a change to
            // the table.
            if (GlobalManager.IS_NEW_MAP)
                MiniWorld.Show();
            else
                UIWorldMiniMap.Show();
        },
        ["MARCH"] = static _ => UIMarchInfo.ShowUI(),
        ["MIGRATION"] = static _ => UIMigrationNotice.ShowUI(),
        ["MINE_ACTIVE_SKILL"] = static _ => UIMiningAreaSkillMessage.Show(),
        ["MINE_CITY"] = static _ => UIMain.LeaveMines(static () =>
            UIMainCity.MoveToBuildIdu(City.GetBuildIduById(EnumBuildName.Castle), null)),
        ["MINE_COMMON_SKILL"] = static _ => UIMiningAreaSkill.Show(""),
        ["MINE_FREE_MIGRATE"] = static _ =>
            UIMgr.instance.ShowMessage(ActivityController.GetMineWarFreeMigrateCD() > 0 ? "wold_diggings_CD" : "wold_diggings_qc"),
        ["MINE_GUIDE"] = static _ => UIMiningAreaGuide.Show(),
        ["MINE_HERO"] = static _ => UIAllHeroList.Show(""),
        ["MINE_HERO_RESURRECT"] = static _ => UIMiningAreaHeroList.Show(),
        ["MINE_LOCK"] = static _ => { },
        ["MINE_MAIL"] = static _ => UIEmailMain.Show(),
        ["MINE_MARCH"] = static _ => UIMarchInfo.ShowUI(),
        ["MINE_PACK"] = static _ => UIPacket.ShowUI(enPackType.Special),
        ["MINE_PATROL_SEARCH"] = static _ =>
            UIWorldMap.SearchResAndMoveWorldMap(NewMonsters, "35", GlobalManager.random.Next(1, 3), checkSearch: false),
        ["MINE_WAR"] = static _ => UIMiningArea.Show(),
        ["MORE"] = static _ => UIOther.Show(),
        ["MYSTERY_BIDDING"] = static _ => UIMysteryBidding.Show(),
        ["MYSTERY_SHOP"] = static _ => UIMysteryStoreShop.Show(UIMysteryStoreShop.ShopConst.MythShop),
        ["NEW_HERO_PASS"] = static _ => UIHeroPass.Show(2),
        ["OPEN_DAY"] = static _ => UIKingdomActivity.Show("1"),
        ["PACK"] = static _ => UIPacket.ShowUI(enPackType.Special),
        ["PAYMENT"] = static _ => UIStoredValueNew.Show(),
        ["PAYMENT FEEDBACK"] = static _ => ThankBuyer(),
        ["PAYMENT_WELFARE"] = static _ => UIWelfareActivity.Show("VipGift"),
        ["PIONEER1"] = static _ => UICelebration.Show("EmpirePioneer"),
        ["QUESTION"] = static _ => City.ShowSurvey(),
        ["RANKING"] = static _ => UIRankMain.Show("Local"),
        ["RENWU"] = static _ => UITask.Show(),
        ["RENWU2"] = static _ => UITask.Show(),
        ["RESTORE"] = static _ => OpenOffer("restore_pay"),
        ["RETURN"] = static _ => UIComeBackActivity.Show("Login"),
        ["ROYAL_PRIVILEGE"] = static _ => UIKingdomSale.Show(UIKingdomSale.EKingdomSaleType.ROYAL_PRIVILEGE),
        ["SCORE_SHOP"] = static _ => UICelebration.Show("IntegralStore"),
        ["SEARCH"] = static cb => UISearchResPanel.Show(Monsters, 1, "", true, cb),
        ["SERVICE"] = static _ => AIHelpMgr.ShowConversation(),
        ["SIGNIN_DAILY"] = static _ => UIDailySignIn.Show(),
        ["SVCH"] = static _ => UISelectServer.Show(""),
        ["TEST"] = static _ => UINetworkCheck.Show(),
        ["THEME_ACTIVITY"] = static _ => UIThemeActivities.Show(),
        ["UB_WAR_GODDESS"] = static _ => UIThatGallantHouse.Show(UIThatGallantHouse.ActivityType.type_union_battle),
        ["UNION"] = static _ => UIStrongestUnion.Show("UnionTab"),
        ["UNION_BATTLE"] = static _ => UIUnionBattleMain.Show("BattleInfo"),
        ["VARIETY"] = static _ => UIVarietyStore.Show(),
        ["VIP"] = static _ => UIVIP.Show(),
        ["vipPass"] = static _ => UIJingYingYueKa.Show(),
        ["VOTE_TIME"] = static _ => Vote(),
        ["WAR_HOSPITAL"] = static _ => UIFieldHospital.Show(UIFieldHospital.InAllianceBattle),
        ["WEEK_CALL"] = static _ => UIWeekBoxReward.Show(UIWeekBoxReward.WEEK_CALL),
        ["WEEK_WABAO"] = static _ => UIWeekBoxReward.Show(UIWeekBoxReward.WEEK_WABAO),
        ["WORLD_ENTRANCE"] = static _ => UIEarthWorld.Show(),
        ["WORLD_MAP"] = static _ => UIWorldMap.Show(),
    };

    /// <summary>Whether a feature leads somewhere by now.</summary>
    public static bool Leads(string id) => s_doors.GetValueOrDefault(id) is not null;

    /// <param name="cb">For the few that hand something back.</param>
    public static void Open(string id, Action? cb) => s_doors.GetValueOrDefault(id)?.Invoke(cb);

    /// <summary>
    /// The offer's name is also the path of its data in the player's tree: "revenge_pay" reads the
    /// id at "revenge_pay.pay_id" and hands over the whole "revenge_pay" subtree with it. A new
    /// offer of this kind needs just a row in the table, if its data has the same shape.
    /// </summary>
    static void OpenOffer(string offer) =>
        UIFlashSale.Show(Player.GetString(offer + ".pay_id"), Player.GetSubJsonTree(offer));

    /// <summary>Whoever hasn't bought enough for a present yet reads how it works.</summary>
    static void ThankBuyer()
    {
        // The range picks the row of the reward table, and its first step holds the least amount:
        // range 2 reads "2.1.n_min". Ranges count from 1; below that the condition stops before
        // the table is asked, and the player gets the rules.
        var range = Player.GetInt("getMonthAccumulatedView.range_id");
        // Read as 64 bits, like the threshold it is compared with. Reaching the threshold exactly
        // is enough: with an n_min of 500, spending 500 opens the feedback screen, while 499 opens
        // the rules, which show that 499 in the colour Tints.Worse.
        var spent = Player.GetInt64("getMonthAccumulatedView.avg_money");
        if (range >= 1 && spent >= ConfigManager.GetTable("payment_feedback_reward").GetInt64($"{range}.1.n_min"))
            UIStoredValueFeedback.Show();
        else
            UIRule.Show(OwnText, $"""
                {Localization.Get("wold_Wealth_value_jiesuo", $"{Tints.Worse}{spent}[-]")}

                {Localization.Get("wold_Wealth_value_desc")}

                {Localization.Get("word_activityDe")}
                {Localization.Get("payEventRuleDesc")}
                """, "word_feedback");
    }

    /// <summary>
    /// Does nothing unless the shop says that the gift for returning players is to be shown. The
    /// window goes through UIShowQueueMgr, whose IsIdle the main screen checks before it shows an
    /// alliance's invitation, so the two keep out of each other's way.
    /// </summary>
    static void WelcomeBack()
    {
        if (Shop.IsBackPaymentGiftShow())
            UIShowQueueMgr.instance!.ShowUI("NewServerTipsUI", Player.GetSubJsonTree("player_return_back"));
    }

    /// <summary>In the ancient realm lords vote for each holy site.</summary>
    static void Vote()
    {
        // The pattern fails for a missing list as well as for an empty one. In both cases, and
        // anywhere outside the ancient realm, the button leads to the vote of the kingdom war, so
        // it never opens a list of holy sites with nothing in it.
        if (GlobalManager.SELF_IN_ANCIENT && Player.GetSubJsonTree("wonderVote.vote_list") is { Count: > 0 })
            UIWonderWarVoting.Show();
        else
            UIKingdomWarVoting.Show();
    }

    /// <summary>The red dot of the ruins stays away for the rest of the day.</summary>
    static void VisitEmpire()
    {
        // The key begins with the lord's uidk, so that several lords on one device don't share the
        // mark: uidk "77" gives "77_CROSS_EMPIRE". The value is the time of this visit, and each
        // further visit overwrites it. Whoever reads the mark must build the same key.
        PlayerPrefsManager.SetInt(Player.GetString("lord.uidk") + "_CROSS_EMPIRE", Now, 0);
        UIEmpireRuin.Show();
    }
}
