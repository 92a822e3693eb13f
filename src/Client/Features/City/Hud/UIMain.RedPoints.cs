/*
 * Decides which buttons carry a red dot and puts it on them. UpdateRed goes over the buttons of
 * all groups and asks IsShowRedPoint for each; it also sets the march numbers, the lord's head,
 * the task button, the bottom bar and the fold. A few ids have a rule of their own, such as
 * CROSS_EMPIRE, which lights from its start until just before its end if the saved time lies
 * before today. The rest need a node in s_news that wants handling and an unlocked feature; an
 * unknown id gives false.
 */
namespace Crownmere;

/// <remarks>The red dots: which of the player's news lights the button of which feature.</remarks>
public sealed partial class UIMain
{
    /// <summary>Features and their nodes in the tree of news.</summary>
    static readonly Dictionary<string, string[]> s_news = new()
    {
        // Nothing but the calendar leads to the stars.
        ["ACTIVITY"] = ["activityCalendar", "activityCalendar.hero_fighter", ZemActivityController.Stars],
        ["ANCIENT_BAKING"] = ["activityCalendar.ancient_alchemist"],
        ["ANCIENT_CARRY"] = ["activityCalendar.w_transport_cart"],
        ["ANCIENT_PIONEER"] = ["celebration.ancient_pioneer"],
        ["B15"] = ["publotter"],
        ["BAKING"] = ["activityCalendar.alchemist"],
        ["BATTLE_PASS"] = ["battleSeason"],
        ["CARRY"] = ["activityCalendar.transport_cart"],
        ["CROSS_ARENA"] = ["activity.arena"],
        ["DWM"] = ["dwm_limit_gift"],
        ["FES_DAILY"] = ["dailyFreeGiftPack"],
        ["FESTIVAL_ACTIVITY"] = ["festivalActivity"],
        ["FRIEND"] = ["MORE.friend"],
        ["GROWTH_FUND2"] = ["gather.growthPlan"],
        ["HERO_FIGHTER"] = ["activityCalendar.hero_fighter"],
        ["HERO_PASS"] = ["hero_pass"],
        ["JOINT_OPS1"] = ["jointOperationRed_1"],
        ["JOINT_OPS2"] = ["jointOperationRed_2"],
        ["MINE_WAR"] = ["mineWar"],
        ["NEW_HERO_PASS"] = ["new_hero_pass"],
        ["OPEN_DAY"] = ["kingdomActivity"],
        ["PAYMENT"] = ["Recharge"],
        ["PAYMENT_WELFARE"] = ["gather"],
        ["PIONEER1"] = ["celebration.empire_pioneer"],
        ["RENWU"] = ["TaskView", "task.grow"],
        ["RETURN"] = ["comeBackActivity"],
        ["SCORE_SHOP"] = ["celebration.integral_store"],
        ["SERVICE"] = ["MORE.problemFeedback"],
        ["SIGNIN_DAILY"] = ["dailySignIn"],
        ["STARGAZING"] = [ZemActivityController.Stars],
        ["THEME_ACTIVITY"] = ["themeActivities"],
        ["UNION_BATTLE"] = ["union_battle"],
        ["WEEK_CALL"] = ["week_activity.WEEK_CALL"],
        ["WEEK_WABAO"] = ["week_activity.WEEK_WABAO"],
        ["vipPass"] = ["gather.MonthCard.1009"],
    };

    /// <summary>
    /// The count comes from the same list that ShowMarchList turns into rows, and both march
    /// buttons show the same number. It can be called alone when only marches have changed.
    /// </summary>
    public void UpdateMarchRedNum()
    {
        var count = WorldMap.GetShowMarchQueueList().Count;
        foreach (var button in ButtonsShown.Where(static button => button.m_id is "MARCH" or "MINE_MARCH"))
            button.ShowRedNum(count);
    }

    /// <summary>
    /// Read from the lists anew each time it is gone through, so buttons added or removed since are
    /// taken into account. Each child must carry a UIFunctionButton, since the callers use it
    /// without a null check.
    /// </summary>
    IEnumerable<UIFunctionButton> ButtonsShown => s_groups.SelectMany(list => Part<XList>(list).children)
        .Select(static element => element.GetComponent<UIFunctionButton>()!);

    /// <summary>Whether something waits behind a feature's button.</summary>
    internal static bool IsShowRedPoint(string id) => id switch
    {
        "ACCOUNT_NUMBERS1" => !Account.CheckAccountState(),
        "ANCIENT2" => Guide.GetAncientRedOpenState(GuideController.A_AncientWar),
        "CELEBRATION" => UICelebration.HasNews,
        "CROSS_EMPIRE" => Player.GetInt("empireView.start_time") <= Now && Now < Player.GetInt("empireView.end_time")
            && TimeMgr.instance.IsBeforeToday(PlayerPrefsManager.GetInt(Lord.uidk + "_CROSS_EMPIRE", 0)),
        _ => s_news.TryGetValue(id, out var nodes) && nodes.Any(Guide.IsNeedHandle) && Features.CheckFeatureIsUnlock(id),
    };

    void UpdateRed()
    {
        // The march buttons get false here because their ids have no entry in s_news;
        // UpdateMarchRedNum then gives them their number.
        foreach (var button in ButtonsShown)
            button.ShowRedPoint(IsShowRedPoint(button.m_id));
        UpdateMarchRedNum();
        Part<XLordHead>("LordIcon").UpdateLordRedNum();
        // The task button has a fixed place of its own, so it is set by name with the rule for
        // RENWU.
        xSubObject("task/point").SetActive(IsShowRedPoint("RENWU"));
        xMainUIButtom.UpdateRedNum();
        // The fold's own dot stands for the buttons that it hides.
        xSubObject("RightBox/point").SetActive(!m_openFunList && !inWorld && m_btnOpenList.Exists(IsShowRedPoint));
        UpdateLeftArrow();
    }
}
