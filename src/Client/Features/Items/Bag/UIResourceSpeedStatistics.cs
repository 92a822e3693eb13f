/*
 * Adds up what the items in the bag are worth and lists it on three kinds of page: goods, speed-up
 * time, and experience or dust. Both tab bars and changes in the player's data lead to Refresh,
 * which reads the current tabs itself and builds the list anew. Goods are taken from the bag and
 * the lord's store, while the other pages go through Sum and IdleSum, which multiply an item's
 * value by the number owned. The static tables set which rows appear and in what order.
 */
namespace Crownmere;

/// <summary>What the bag is worth: the goods, the time and the experience that all its items hold together.</summary>
public sealed class UIResourceSpeedStatistics : XUI
{
    /// <summary>
    /// These are names of tab objects, which Refresh compares with the current tab; a tab with
    /// another name shows s_others.
    /// </summary>
    const string Goods = "1", Glasses = "2";

    static readonly (enItemType Kind, string Name)[] s_speedUps =
    [
        (enItemType.ALL_SPEED_UP, "Lots_of_resources2"), (enItemType.BUILD_SPEED_UP, "bag_sums_building"),
        (enItemType.RESEARCHER_SPEED_UP, "bag_sums_research"), (enItemType.TRAIN_SPEED_UP, "bag_sums_training"),
        (enItemType.HOSPITAL_SPEED_UP, "bag_sums_healing"),
    ];

    /// <summary>
    /// Kinds of items, the value that they hold, and those that pay by time: their kind and the rate of the campaign's last level.
    /// </summary>
    static readonly (enItemType Kind, string Name, string Effect, enItemType Timed, string Rate)[] s_others =
    [
        (enItemType.HERO_EXP, "bag_sums_hero", "hero_exp", enItemType.HEP_GJ_TIME, "hero_exp"),
        (enItemType.H_D_GJ_TIME, "bag_sums_dust", "", enItemType.H_D_GJ_TIME, "hero_dust"),
        (enItemType.DragonExp, "resourceAssembly_dragonExp", "LS_EXP", enItemType.none, ""),
        (enItemType.DragonSkillExp, "resourceAssembly_dragonSkillExp", "LS_EXP", enItemType.none, ""),
        (enItemType.LORD_EXP, "bag_sums_lord", "Lord_exp", enItemType.none, ""),
    ];

    /// <summary>The tabs for days, hours and minutes.</summary>
    static readonly Dictionary<string, XCountdown.MODE> s_units = new()
    {
        ["tian"] = XCountdown.MODE.D_H_M, ["shi"] = XCountdown.MODE.H_M, ["fen"] = XCountdown.MODE.M,
    };

    public UIResourceSpeedStatistics() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("ResourceSpeedStatisticsUI");

    public override void OnStart()
    {
        xWidget<UIToggleEx>("tabs").SetListener(Refresh);
        xWidget<UIToggleEx>("units").SetListener(Refresh);
        RefreshOn("user_info.score", "bagView.item_list");
        xButton("detail").SetListener(static _ => UITip.ShowTextTip(Localization.Get("resourceAssembly_statistics1")));
    }

    public override void OnShow(XEvent e)
    {
        // The units get a tab although the first page hides them, because the page of speed-ups
        // relies on one being set.
        xWidget<UIToggleEx>("units").SetTab("tian", false);
        xWidget<UIToggleEx>("tabs").SetTab(Goods, true);
    }

    protected override void Refresh()
    {
        var page = xWidget<UIToggleEx>("tabs").currentTab!.gameObject.Name;
        xSubObject("heads").SetActive(page != Glasses);
        xSubObject("heads/held").SetActive(page == Goods);
        xSubObject("heads/own").SetActive(page == Goods);
        xSubObject("units").SetActive(page == Glasses);
        var list = xWidget<XList>("list");
        if (page == Goods)
            list.Fill(PurseRules.Goods, static (row, res) =>
            {
                var held = Bag.GetResAllPackNum(ZemItemController.ResName_Type(res));
                var own = Lord.GetRes(res);
                Fill(row, res, Localization.Get("item_name_" + res), Short(held), Short(own), Short(held + own));
            });
        else if (page == Glasses)
        {
            // The name of the unit's tab must be a key of s_units, or the lookup throws.
            var mode = s_units[xWidget<UIToggleEx>("units").currentTab!.gameObject.Name];
            list.Fill(s_speedUps, (row, kind) =>
            {
                // Sum gives a long. Without the limit, a total above int.MaxValue could turn
                // negative in the cast.
                var seconds = (int)Math.Min(int.MaxValue,
                    Sum(kind.Kind, static effect => effect.Contains("spd", StringComparison.Ordinal)));
                // Minutes are cut to whole ones: 3700 seconds are 61.67 minutes and give 61.
                Fill(row, IconOf(kind.Kind), Localization.Get(kind.Name), "", "", mode == XCountdown.MODE.M
                    ? XUtil.ToFormatString((long)TimeSpan.FromSeconds(seconds).TotalMinutes, 1)
                    : XCountdown.GetTimeString(mode, seconds));
            });
        }
        else
            list.Fill(s_others.Where(static kind => Bag.GetItemIDsByType(kind.Kind).Count > 0), static (row, kind) =>
            {
                // Adds fixed values to those paid by time. Items with 300 hero experience in all
                // and timed ones worth 120 show 420.
                var amount = Sum(kind.Kind, effect => effect == kind.Effect) + IdleSum(kind.Timed, kind.Rate);
                Fill(row, IconOf(kind.Kind), Localization.Get(kind.Name), "", "", Short(amount));
            });
    }

    static void Fill(GameObject row, string icon, string name, string held, string own, string all)
    {
        // Pages without the columns "held" and "own" pass empty texts, so those labels keep
        // nothing from an earlier filling.
        row.GetWidget<Sprite>("icon").SetSpriteName(icon);
        row.GetWidget<Label>("name").SetText(name);
        row.GetWidget<Label>("held").SetText(held);
        row.GetWidget<Label>("own").SetText(own);
        row.GetWidget<Label>("all").SetText(all);
    }

    /// <summary>All that the owned items of a kind hold by some of their effects.</summary>
    static long Sum(enItemType kind, Predicate<string> counts) => Bag.GetItemsByType(kind).Sum(item =>
    {
        var effects = item.GetTree("effect");
        // Four items with a matching effect of 300 give 1200. The number owned is looked up by id,
        // so the total is right as long as GetItemsByType lists an id once.
        return Bag.GetItemCount64(item.GetString("id")) * effects.GetKeys().FindAll(counts).Sum(key => effects.GetInt64(key));
    });

    /// <summary>What the heroes would earn on the last level that they passed, in the time of the owned items.</summary>
    static long IdleSum(enItemType kind, string rate)
    {
        var earned = ConfigManager.GetRow("barrier", Player.GetString("dungeonView.dungeon")).GetFloat(rate);
        // The cast cuts off the fraction for one item before the number owned is applied. At a
        // rate of 2.5 and an item_time of 90, one item gives 3.75, cut to 3, so four give 12 and
        // not 15.
        return Bag.GetItemsByType(kind).Sum(item =>
            Bag.GetItemCount64(item.GetString("id")) * (long)(earned * item.GetInt("item_time") / 60));
    }

    /// <summary>
    /// Speed-ups have a row even when the bag has no such item, so the list of ids can be empty and
    /// a common icon is needed. The page of s_others leaves such kinds out beforehand.
    /// </summary>
    static string IconOf(enItemType kind) => Bag.GetItemIDsByType(kind) is [var id, ..] ? ZemItemController.GetItemIcon(id) : "COMMONITEM";

    static string Short(long amount) => LocalizationMgr.FormatNumberByResource2(amount);
}
