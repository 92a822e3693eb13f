/*
 * Sends the requests about the war for the empire and passes each answer to an optional callback.
 * The views of the war and of the titles are first stored in the player's data, so a callback can
 * already read them there. Giving or cancelling a title changes that stored view and the list of
 * kingdoms without asking for the whole view again. Answers about points also set the marks on two
 * screens.
 */
namespace Crownmere;

/// <remarks>The war for the empire: its rankings, its stores, its emperors, and the titles that they give to kingdoms.</remarks>
public sealed partial class ZemActivityController
{
    /// <summary>
    /// UIEmpireTitle reads the player's data under this same name after a title was given or taken,
    /// so both must agree.
    /// </summary>
    const string TitleView = "serverTitleView";

    public static void EmpireInfoView(UIEventCallback? cb) => Ask("EmpireWarAction.infoView", then: info =>
    {
        // Stored before anything else, because WorldMap reads the war's times, place and id from
        // "empireView"; the tip and the callback would otherwise work with the old ones.
        Player.UpdatePropertySet(new() { ["empireView"] = info });
        WorldMap.CheckEmpireEndTip();
        cb?.Invoke(info);
    });

    public static void RevereView(string empire_id, UIEventCallback? cb) =>
        Ask("EmpireWarAction.revereView", JsonTree.Create("empire_id", empire_id), cb);

    /// <param name="fuidk">The emperor's key.</param>
    public void EmpireRevere(string fuidk, string empire_id, UIEventCallback? cb) =>
        Gain("EmpireWarAction.revere", JsonTree.Create("fuidk", fuidk, "empire_id", empire_id), cb);

    public static void MilitaryExploitStoreView(UIEventCallback? cb) => Ask("EmpireWarAction.storeView", then: cb);

    public static void MedalStoreView(UIEventCallback? cb) => Ask("EmpireWarAction.medalStoreView", then: cb);

    public void MilitaryExploitStoreBuy(string id, int num, UIEventCallback? cb) =>
        Gain("EmpireWarAction.storeBuy", JsonTree.Create("id", id, "num", num), cb);

    public void MedalStoreBuy(string id, int num, UIEventCallback? cb) =>
        Gain("EmpireWarAction.medalStoreBuy", JsonTree.Create("id", id, "num", num), cb);

    public static void EmperorHistoryLog(string empire_id, UIEventCallback? cb) =>
        Ask("EmpireWarAction.historyLog", JsonTree.Create("empire_id", empire_id), cb);

    /// <param name="id">A place of the empire; "" for all of them.</param>
    public static void EmpireHoldRank(string empire_id, string id, UIEventCallback? cb)
    {
        var request = JsonTree.Create("empire_id", empire_id);
        // For all places the key is left out of the request, not sent empty.
        if (id != "")
            request["id"] = id;
        Ask("EmpireWarAction.holdRank", request, cb);
    }

    public static void EmpireDieRank(string empire_id, UIEventCallback? cb) =>
        Ask("EmpireWarAction.dieRank", JsonTree.Create("empire_id", empire_id), cb);

    public static void EmpireTitleView(UIEventCallback? cb) => Ask("EmpireWarAction.serverTitleView", then: info =>
    {
        Player.UpdatePropertySet(new() { [TitleView] = info });
        cb?.Invoke(info);
    });

    /// <param name="id">The title.</param>
    /// <param name="kid">The kingdom that gets it.</param>
    public static void SetEmpireTitle(string id, string kid, UIEventCallback? cb) =>
        Ask("EmpireWarAction.setServerTitle", JsonTree.Create("id", id, "kid", kid), info =>
        {
            // Changes one title only: id "5" for kingdom "12" writes kid "12" and cd 0 at
            // "serverTitleView.titles.5". This must come before the callback, since UIEmpireTitle
            // redraws from the stored view there.
            Player.UpdatePropertySet(new() { [$"{TitleView}.titles.{id}"] = JsonTree.Create("kid", kid, "cd", 0) });
            // The list of kingdoms is searched by number, so kid must be a whole number in text;
            // UIEmpireTitle offers giving only when it has a kingdom.
            UpdateServerTitle(int.Parse(kid), id);
            cb?.Invoke(info);
        });

    /// <param name="id">The title.</param>
    /// <param name="kid">The kingdom that loses it.</param>
    public static void CancelEmpireTitle(string id, int kid, UIEventCallback? cb) =>
        Ask("EmpireWarAction.cancelServerTitle", JsonTree.Create("id", id), info =>
        {
            // An empty kid marks the title as free. The wait until it can be given again is known
            // only to the server, so cd is taken from the answer.
            Player.UpdatePropertySet(new() { [$"{TitleView}.titles.{id}"] = JsonTree.Create("kid", "", "cd", info.GetInt("cd")) });
            // The request names just the title; kid is needed here alone, to clear the title of
            // the kingdom that had it.
            UpdateServerTitle(kid, "");
            cb?.Invoke(info);
        });

    public static void EmpireStageRewardView(UIEventCallback? cb) => Ask("EmpireWarAction.stageRewardView", then: info =>
    {
        // Runs before the callback and without one too, so screens that want only the mark pass
        // null.
        RefreshScoreRedDot(info);
        cb?.Invoke(info);
    });

    /// <summary>Takes all rewards that wait.</summary>
    public void EmpireGetStageReward(UIEventCallback? cb) => Gain("EmpireWarAction.getStageReward", new(), info =>
    {
        RefreshScoreRedDot(info);
        cb?.Invoke(info);
    });

    /// <summary>Whether a reward for the player's points waits for him. During the war none can be taken.</summary>
    /// <param name="data">His points ("score") and the rewards that he has taken ("list").</param>
    public static bool CheckEmpireScoreRedDot(JsonTree? data)
    {
        var stages = ConfigManager.GetTable("empire_stage_reward");
        // A stage counts when it isn't marked 1 in "list" and its score is reached: with a stage
        // at 500, 499 points give no mark, 500 do.
        return data is not null && !WorldMap.IsOpenEmpire() && stages.GetKeys().Exists(id =>
            data.GetInt("list." + id) != 1 && data.GetInt64("score") >= stages.GetInt64(id + ".score"));
    }

    static void RefreshScoreRedDot(JsonTree data)
    {
        // The method is called by its name on both screens. nameof guards only the one in
        // UIEmpireWonderDetail; if the one in UIEmpireWar is renamed or gets other parameters, the
        // compiler won't tell.
        foreach (var screen in (ReadOnlySpan<string>)["EmpireWonderDetailUI", "EmpireWarUI"])
            UIMgr.instance.OnEvent(screen, nameof(UIEmpireWonderDetail.UpdateScorePoint), CheckEmpireScoreRedDot(data));
    }

    static void UpdateServerTitle(int kid, string titleId)
    {
        if (ServerListController.GetServerInfo(kid) is not { } kingdom)
            return;
        // Written before the map is told, because UpdateKingdomInfo gets only the kid and not the
        // new title. An empty titleId clears it.
        kingdom["serverTitle"] = titleId;
        if (UIMgr.instance.IsUIActive("EarthWorldUI"))
            UIMgr.instance.FindUI("EarthWorldUI")?.GetComponent<UIEarthWorld>()?.UpdateKingdomInfo(kid);
    }
}
