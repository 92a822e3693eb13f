/*
 * Turns the key of an event into its icon, its state text and the screen behind its button. Daily
 * activities are told by the number at the end of their key and have their own icons and screen;
 * the other events are looked up in s_keys. UIActivityDate.Activity takes its icon from IconOf,
 * and on a click tests locks and start times with the help of TellsOfLock and OpensEarly before it
 * calls Open. Open itself tests again only for daily activities, EXPEDITION and REBEL, so a new
 * caller has to do the other checks first.
 */
namespace Crownmere;

/// <summary>
/// The events that the calendar knows: the icon of each, and the screen that its row opens. An event without a line shows the icon of
/// its row in the table of features, and leads nowhere.
/// </summary>
public static class EventKeys
{
    /// <summary>
    /// The limit is inclusive: a start exactly two days away still counts as near.
    /// </summary>
    const int InTwoDays = 2 * Span.Day;

    /// <summary>
    /// The order matters, as daily activity N takes the icon at N - 1: "daily_activity_3" shows
    /// "btn_qianjunwanma". IconOf lets only 1 to 10 through to this array, so its upper bound must
    /// change together with the number of icons.
    /// </summary>
    static readonly string[] s_dailyIcons =
    [
        "btn_zhanlizhishang", "btn_ziyuanbaozhang", "btn_qianjunwanma", "btn_jiangyuliangcai", "btn_chumoweidao",
        "btn_chuyouxunfang", "btn_langmanmeigui", "btn_aiqingzhiyue", "btn_zhengfenduomiao", "btn_xingyundazhuanpan",
    ];

    /// <summary>
    /// An empty icon is allowed and makes IconOf take the one from the table "f_funtion_unlock_h5".
    /// The action gets the event's entry, which most screens do not need. Keys are matched by exact
    /// case, and a key written twice raises no error: the later line replaces the earlier.
    /// </summary>
    static readonly Dictionary<string, (string Icon, Action<JsonTree> Open)> s_keys = new()
    {
        ["ANCIENT"] = ("", static _ => UIAncientExplain.ShowUI()),
        ["ANCIENT_ARENA"] = ("", static _ => UIArenaNew.Show(ArenaRules.Ancient)),
        ["ANCIENT_BAKING"] = ("btn_lianjindashi", static _ => UIAncientAlchemist.Show()),
        ["ANCIENT_CARRY"] = ("btn_junxuyunshudui", static _ => UIAncientTransportCart.Show()),
        ["ANCIENT_NOTICE"] = ("", static _ => UIAncientExplain.ShowUI()),
        ["ANCIENT_PIONEER"] = ("btn_diguoxianfeng", static _ => UIAncientEmpirePioneer.Show()),
        ["ARMS"] = ("btn_junxuchubei", static _ => UIWarReserve.Show()),
        ["ARMS_RACE"] = ("btn_junbeijingsai", static _ => UIArmsRace.Show()),
        ["AUTUMN_TREASURE"] = ("btn_AUTUMN_TREASURE", static _ => UIAutumnTreasureHunt.Show()),
        ["BAKING"] = ("btn_lianjindashi", static _ => UIAlchemist.Show()),
        ["BIG_LOTTO"] = ("btn_xianshidachoujiang", static _ => UITimeLottery.Show()),
        ["BITEFIGHT"] = ("btn_heiyejianglin", static _ => UIDarknessActivity.Show()),
        ["CARRY"] = ("btn_junxuyunshudui", static _ => UITransportCart.Show()),
        ["CROSS_ARENA"] = ("btn_jingjichang", static _ => UIArenaNew.Show(ArenaRules.Arena)),
        ["CROSS_EMPIRE"] = ("btn_diwangyiji", static _ => UIEmpireRuin.Show()),
        ["CROSS_PERSONAL"] = ("", static _ => UICrossWarRewardInfo.Show("personal")),
        ["CROSS_UNION"] = ("", static _ => UICrossWarRewardInfo.Show("union")),
        ["CROSS_WAR"] = ("", static _ => UICrossWarInfo.Show()),
        ["D_C"] = ("btn_zuanshihaoli", static _ => UIDiamondGift.Show()),
        ["EXPEDITION"] = ("btn_diguoyuanzheng", OpenExpedition),
        ["EXPLORE"] = ("btn_qimiaotanxian", static _ => UIFantasticAdventuret.Show()),
        ["FESTIVAL_ACTIVITY"] = ("btn_jierizhuti", static _ => UIFestivalActivity.Show()),
        ["GLAMOUR"] = ("btn_GLAMOUR", static _ => UIKingOfCharm.Show()),
        ["H_CROSS_ARENA"] = ("", static _ => UIAdvancedArena.ShowUI()),
        ["HERO_EVENT"] = ("btn_yingxiongyuanzheng", static _ => UIHeroExpedition.Show()),
        ["HERO_FIGHTER"] = ("btn_yingxiongdazuozhan", static _ => UIHeroFight.Show()),
        ["HERO_PALACE"] = ("btn_yingxiongdiantang", static _ => UIHeroPalace.Show()),
        ["INDIAN_ARROWHEADS"] = ("btn_wabao", static _ => UIDigTreasure.Show("1")),
        ["JOINT_OPS1"] = ("", static _ => UIJointOperation.Show("JOINT_OPS1")),
        ["JOINT_OPS2"] = ("", static _ => UIJointOperation.Show("JOINT_OPS2")),
        ["JUNGLE_EXPLORE"] = ("btn_JUNGLE_EXPLORE", static _ => UIJungleAdventure.Show()),
        ["LEAGUE"] = ("btn_lianmenghuodong", static _ => UIAllianceActivityMain.ShowUI()),
        ["LIANLIANKAN"] = ("btn_xingyunlianliankan", static _ => UILuckyLink.Show()),
        ["LUCK_DRAW"] = ("btn_LUCK_DRAW", static _ => UIDivinationNew.Show()),
        ["LUCKY"] = ("btn_jingbaotunhuojie", static _ => UIBlastSale.Show()),
        ["LUCKY_GIFT"] = ("btn_xingyunhaoli", static _ => UILuckyGift.Show()),
        ["MINE_WAR"] = ("", static _ => UIMiningArea.Show()),
        ["MINERAL_TYCOON"] = ("btn_kuangchandaheng", static _ => UIMineralTycoon.Show()),
        ["MYTHIC_CALL"] = ("btn_shenhuazhaomu", static _ => UIPubLottery.Show(UIPubLottery.LOTTERYTYPE.MYTHIC)),
        ["PERSONAL_ACTIVITY"] = ("btn_gerenhuodong", static _ => UIPersonalActivity.Show()),
        ["PUZZLE"] = ("btn_pintuxiaoyouxi", UIPuzzle.Show),
        ["REBEL"] = ("btn_panjunlaixi", OpenRebels),
        ["SCORE_SHOP"] = ("btn_jifenshangcheng1", static _ => UICelebration.Show("IntegralStore")),
        ["STAR"] = ("btn_xingyunxuyuanxing", static _ => UILuckyStar.Show()),
        ["STARGAZING"] = ("btn_guanxingjie", static _ => UIWatchStar.Show("WatchStarFestival")),
        ["THEME_ACTIVITY"] = ("btn_THEME_ACTIVITY", static _ => UIThemeActivities.Show()),
        ["UNION_BATTLE"] = ("btn_lianmengduijue", static _ => UIUnionBattleMain.Show("BattleInfo")),
        ["WEEK_CALL"] = ("btn_jiuguankuanghuan", static _ => UIWeekBoxReward.Show(UIWeekBoxReward.WEEK_CALL)),
        ["WEEK_WABAO"] = ("btn_fengkuangkuanggong", static _ => UIWeekBoxReward.Show(UIWeekBoxReward.WEEK_WABAO)),
        ["WELFARE_BOX"] = ("btn_fulilihe", static _ => UIBenefitsBox.Show()),
        ["WORLD_BOSS"] = ("btn_baojunlaixi", static _ => UIMonsterInvade.Show()),
    };

    /// <summary>Their screens tell of what is to come, and open before it begins.</summary>
    static readonly HashSet<string> s_early =
        ["WORLD_BOSS", "REBEL", "BITEFIGHT", "CROSS_EMPIRE", "EXPEDITION", "ANCIENT", "ANCIENT_NOTICE", "CROSS_WAR"];

    /// <summary>
    /// Daily activities are not among these, since they have no line in s_keys. A dictionary
    /// promises no order, so callers should not rely on one.
    /// </summary>
    public static IEnumerable<string> All => s_keys.Keys;

    /// <summary>
    /// Tries the daily icons, then s_keys, then the table. "daily_activity_11" is beyond the array
    /// and has no line in s_keys, so it ends at the table, as does "ANCIENT" with its empty icon.
    /// </summary>
    public static string IconOf(string key) => DayOf(key) is >= 1 and <= 10 and var day ? s_dailyIcons[day - 1]
        : s_keys.GetValueOrDefault(key).Icon is { Length: > 0 } icon ? icon
        : ConfigManager.GetRow("f_funtion_unlock_h5", key).GetString("icon");

    /// <summary>What some events say in place of how far they are.</summary>
    public static string? StateOf(string key) => key switch
    {
        "ARMS_RACE" => "",
        "INDIAN_ARROWHEADS" => Localization.Get("ALCHEMY_lott_event"),
        _ => null,
    };

    /// <summary>
    /// Asked by UIActivityDate.Activity when an event's first round has status 0; without a yes the
    /// player only reads that it has not started. The action of a key in s_early must therefore
    /// cope with an event that is still to come.
    /// </summary>
    public static bool OpensEarly(string key) => s_early.Contains(key);

    /// <summary>Whether a box tells whoever has just moved how long he has to wait for an event.</summary>
    public static bool TellsOfLock(string key) => key == "EXPEDITION" || ActivityController.IsDaily(key);

    /// <summary>
    /// A daily number above 10 still opens the daily screen, though it has no icon in s_dailyIcons.
    /// For an unknown key the lookup gives a null action, and nothing happens.
    /// </summary>
    public static void Open(string key, JsonTree entry)
    {
        if (DayOf(key) is > 0 and var day)
            UnlessLocked(entry, () => UIDailyActivity.Show(day));
        else
            s_keys.GetValueOrDefault(key).Open?.Invoke(entry);
    }

    /// <summary>An expedition shows how long it is till its start, when that is near.</summary>
    static void OpenExpedition(JsonTree entry) => UnlessLocked(entry, () =>
    {
        var start = ActivityController.FirstTime(entry).GetInt("startTime");
        // Five hours before the start this is true, and the screen gets false and the start time.
        // Three days before, or once the start has passed, it is false, and the screen gets true
        // and 0, just as from the card in ActivityCards.
        var isNear = start > Now && start - Now <= InTwoDays;
        UIExpedition.Show(!isNear, isNear ? start : 0);
    });

    /// <summary>
    /// Needs an alliance, not a time, so the entry is not read. An empty gid means that the player
    /// has none, and the message takes the place of the screen.
    /// </summary>
    static void OpenRebels(JsonTree entry)
    {
        if (Player.GetString("group.gid") != "")
            UIRebellionAttack.Show();
        else
            UIMgr.instance.ShowMessage("Maincity_202");
    }

    /// <summary>
    /// UIActivityDate.Activity lets a click on EXPEDITION or a daily activity through while the
    /// player is locked out for a time. This is where such a click ends, in a box that names the
    /// time instead of in the screen.
    /// </summary>
    static void UnlessLocked(JsonTree entry, Action open)
    {
        // The comparison is strict, so the event opens in the very second in which the lock runs
        // out.
        if (Now < ActivityController.LockedUntil(entry))
            UIMgr.instance.ShowCrossKLockedMessageBox("notice_immigrate_attend", ActivityController.LockedUntil(entry));
        else
            open();
    }

    /// <summary>The number of a daily activity; 0 for any other event.</summary>
    static int DayOf(string key) =>
        key.StartsWith("daily_activity_", StringComparison.Ordinal) && int.TryParse(key.AsSpan(15), out var day) ? day : 0;
}
