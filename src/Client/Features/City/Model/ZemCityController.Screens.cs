/*
 * Maps a building's "build_id" to its two screens through the table s_screens, and hands
 * CityLinks.CloseUp the height together with a callback that opens the screen. A finished build
 * arrives as EVENT_BUILD_COMPLETE, which OnStart binds to a handler that calls
 * ShowBuildCompleteMessage; for the castle this may also write an offer into the player's data.
 * The state of a running build's button is worked out afresh from the queue's "time" at each call.
 * Hiring the second queue changes the player's data only when the reply comes, and the queue
 * checks of this class read it from there.
 */
namespace Crownmere;

/// <remarks>Which screen a building opens, and what the player is told when a build is done.</remarks>
public sealed partial class ZemCityController
{
    /// <summary>
    /// Serves both as the key of the row in "payment_pc_h5" and as the "pay_id" written for the
    /// player, so the two always agree.
    /// </summary>
    const string CastleSale = "2701";

    /// <summary>The screens of a kind of building, and how much higher than usual it stands above them.</summary>
    static readonly Dictionary<string, (string Detail, int DetailHeight, string Upgrade, int UpgradeHeight)> s_screens = new()
    {
        ["B1"] = ("B1BuildingDetailUI", 60, "CastleBuildingInfoUI", 60),
        ["B2"] = ("B2BuildingDetailUI", 0, "CastleWallBuildingInfoUI", 110),
        ["B3"] = Field, ["B4"] = Field, ["B5"] = Field, ["B6"] = Field, ["B11"] = Field,
        ["B7"] = Barracks, ["B8"] = Barracks, ["B9"] = Barracks, ["B10"] = Barracks,
        ["B12"] = Plain, ["B14"] = Plain, ["B15"] = Plain, ["B21"] = Plain, ["B23"] = Plain, ["B26"] = Plain,
        ["B28"] = Plain, ["B29"] = Plain, ["B30"] = Plain, ["B31"] = Plain,
        ["B13"] = ("WatchTowerDetailUI", 150, "FunctionBuildingInfoUI", 150),
        ["B16"] = ("B16BuildingDetailUI", 55, "FunctionBuildingInfoUI", 55),
        ["B17"] = ("B17BuildingDetailUI", 0, "ResourcesBuildingInfoUI", 0),
        ["B18"] = ("B18BuildingDetailUI", 35, "FunctionBuildingInfoUI", 35),
        ["B19"] = ("B19BuildingDetailUI", 0, "FunctionBuildingInfoUI", 0),
        ["B20"] = ("B20BuildingDetailUI", 0, "FunctionBuildingInfoUI", 0),
        ["B22"] = ("B22BuildingDetailUI", 0, "FunctionBuildingInfoUI", 0),
        ["B24"] = ("B24BuildingDetailUI", 0, "ResourcesBuildingInfoUI", 0),
        ["B25"] = ("B25BuildingDetailUI", 0, "FunctionBuildingInfoUI", 0),
        ["B27"] = ("B27BuildingDetailUI", 35, "FunctionBuildingInfoUI", 35),
        ["B32"] = ("B32BuildingDetailUI", 60, "FunctionBuildingInfoUI", 60),
        ["B38"] = ("B38BuildingDetailUI", 0, "FunctionBuildingInfoUI", 0),
        ["B40"] = ("B40BuildingDetailUI", 60, "FunctionBuildingInfoUI", 0),
    };

    /// <summary>
    /// A property rather than a static field, as are the two below: s_screens reads them while it
    /// is being initialised, and static fields declared after it would still hold nulls then.
    /// ShowBuildUpgradePanel also compares Item3 with a kind's upgrade screen, so the guide's check
    /// covers B17 and B24 too, which share that screen.
    /// </summary>
    static (string, int, string, int) Field => ("ResourcesBuildingDetailUI", 0, "ResourcesBuildingInfoUI", 0);

    static (string, int, string, int) Barracks => ("BarracksBuildingDetailUI", 0, "BarracksBuildingInfoUI", 0);

    /// <summary>
    /// The empty name marks kinds without a table of levels: HasDetails gives false for them.
    /// </summary>
    static (string, int, string, int) Plain => ("", 0, "FunctionBuildingInfoUI", 0);

    /// <summary>What the button of a running build does.</summary>
    public enum BuildButton { None = -1, SpeedUp, FinishFree, AskForHelp, JoinAlliance }

    /// <summary>Whether a kind of building has a table of its levels.</summary>
    public static bool HasDetails(string id) => !string.IsNullOrEmpty(s_screens.GetValueOrDefault(id).Detail);

    /// <summary>Opens the table of a building's levels.</summary>
    public static void ShowBuildDetailUI(string id, int lv, string idu)
    {
        // An unknown kind yields a default tuple whose name is null, while Plain yields "", so the
        // test below must catch both.
        var (screen, height, _, _) = s_screens.GetValueOrDefault(id);
        if (string.IsNullOrEmpty(screen))
            GlobalManager.LogError("UI Building Detail Not Fount:" + id); // sic
        else
            CityLinks.CloseUp(idu, height, () =>
                UIMgr.instance.ShowUI(screen, JsonTree.Create("build_id", id, "build_lv", lv, "build_idu", idu)));
    }

    /// <summary>Opens the screen from which a building is upgraded; leads to one that is being built.</summary>
    public void ShowBuildUpgradePanel(string idu)
    {
        if (BuildingIsInQueue(idu))
        {
            CityLinks.MoveTo(idu, null);
            return;
        }
        // A building that isn't there gives "", which is no key of s_screens, so nothing opens.
        var kind = GetBuildByIdu(idu)?.GetString("build_id") ?? "";
        if (kind == EnumBuildName.Blacksmith && !Features.CheckFeatureIsUnlock(kind))
            Features.ShowUnlockTip(kind, false);
        else if (s_screens.TryGetValue(kind, out var screens) && !(screens.Upgrade == Field.Item3 && GuideManager.LeadsElsewhere(idu)))
            CityLinks.CloseUp(idu, screens.UpgradeHeight, () => UIMgr.instance.ShowUI(screens.Upgrade, JsonTree.Create("build_idu", idu)));
    }

    /// <summary>Tells the player that a build is done.</summary>
    public void ShowBuildCompleteMessage(string build_idu)
    {
        if (GetBuildByIdu(build_idu) is not { } building)
            return;
        // This is the level the player sees. While the tip of a new star waits, "build_lv" stays
        // one lower, so the star message below needs "tips" to be 0 or it would name the step
        // before.
        var (kind, level) = (building.GetString("build_id"), building.GetInt("build_lv"));
        var name = Localization.Get(BuildingIdFindBuildingName(kind));
        if (level == 1)
            UIMgr.instance.ShowMessage($"{name} {Localization.Get("Maincity_489")}");
        else if (level <= LevelRules.LastLevel)
            UIMgr.instance.ShowMessage(Localization.Get("build_complete", level, name));
        else if (building.GetInt("tips") == 0)
            UIMgr.instance.ShowMessage(Localization.Get("finishStarLevel", BuildingStars.Steps(level), name));
        if (kind != EnumBuildName.Castle)
            return;
        // Only the exact level counts: a castle that completes level 4 or more brings no offer
        // here.
        if (level == 3)
            OpenCastleSale();
        DesktopNotices.AskAtCastle(level);
    }

    /// <summary>
    /// The order of the cases decides. With 300 free seconds, 0 left gives None, 300 gives
    /// FinishFree, and 301 goes on to the alliance checks, with SpeedUp when neither applies.
    /// </summary>
    public BuildButton GetUpgradeBuildBtnState(string idu) =>
        TryGetBuildOnUpgradeQueenData(idu) is { } queue ? GetUpgradeBuildBtnState(idu, queue.GetInt("time") - Now) : BuildButton.None;

    /// <param name="sec">Seconds that the build still takes.</param>
    public BuildButton GetUpgradeBuildBtnState(string build_idu, int sec) =>
        sec < 1 ? BuildButton.None
        : sec <= Lord.vip_free_time ? BuildButton.FinishFree
        : Alliance.CanHelpBuilding(build_idu, BuildHelp) ? BuildButton.AskForHelp
        : Alliance.CanHelpJoinUnion(build_idu, BuildHelp) ? BuildButton.JoinAlliance
        : BuildButton.SpeedUp;

    /// <summary>Hires the second build queue with an item (type 1) or diamonds (type 2).</summary>
    public void BuySecondQueue(string item_id, int num, int type, UIEventCallback? cb) =>
        Ask("BuildingAction.buySecondQueue", JsonTree.Create("item_id", item_id, "num", num, "type", type), info =>
        {
            // Holds the moment the hire ends, which IsQueueActive compares with Now. It is written
            // before the callback, so whoever is called back already finds the queue hired.
            Set($"{Queues}.{MAX_BUILD_QUEUE}.queue_time", info.GetInt("end_time"));
            cb?.Invoke(info);
        });

    /// <summary>A growing castle brings an offer, once.</summary>
    void OpenCastleSale()
    {
        // A "last_time" above 0 means the offer was already made. The value written counts from
        // login: with a duration of 3600, login at 1000 and Now at 1600 it is 4200, which is 5200
        // on the clock, or 3600 from now. Without a row in the config nothing is written.
        if (Player.GetInt("kingdomSale.last_time") <= 0 && ConfigManager.GetConfig("payment_pc_h5", CastleSale) is { } sale)
            Player.UpdatePropertySet(new()
            {
                ["kingdomSale.pay_id"] = CastleSale,
                ["kingdomSale.last_time"] = sale.GetInt("duration_time") + Now - TimeMgr.instance.LoginTime,
            });
    }
}
