/*
 * Shows the season's dates and countdown, the button for the way there or back, and the list of
 * activities. Refresh chooses ShowBan when no season is known or it is only announced, and
 * ShowSeason otherwise; both tell their time through Count, whose countdown calls Refresh at its
 * end. UpdateItem then fills the list from "ancient_activity", with ShowTime for the clocks and
 * ShowDots for the red dots. A click looks up in s_activities what to open.
 */
namespace Crownmere;

/// <summary>The front page of the ancient realm: when its season is, the way there and back, and all that lords do there.</summary>
public sealed class UIAncientExplain : XUI
{
    /// <summary>
    /// Rebuilding is the id of a row in "ancient_activity" as well as a key of s_activities, so
    /// both have to change together.
    /// </summary>
    const string Way = "TRANSFER_RANDOM", Rebuilding = "3";

    /// <summary>What each activity opens, whether only while the season goes on, and the red dot that it shows.</summary>
    static readonly Dictionary<string, (Action Open, bool InSeason, string Node)> s_activities = new()
    {
        ["1"] = (UIAncientBigEvent.ShowUI, false, GuideController.A_YuanGuDaShiJi),
        ["2"] = (UIAncientTask.Show, false, GuideController.A_RongYuZhiZhan),
        [Rebuilding] = (UIAncientKingdomRebuild.ShowUI, true, GuideController.A_ZhongZhiChengCheng),
        ["4"] = (static () => UIRankAncientHonor.Show(0), false, ""),
        ["5"] = (UIAncientStore.Show, true, ""),
        ["6"] = (UIAncientScoreStore.Show, true, ""),
        ["7"] = (static () => UIThatGallantHouse.Show(UIThatGallantHouse.ActivityType.type_ancient), false, ""),
        ["8"] = (static () => UIThatGallantHouse.Show(UIThatGallantHouse.ActivityType.type_ancient), false, ""),
    };

    public UIAncientExplain() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void ShowUI() => UIMgr.instance.ShowUI("AncientExplainUI");

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(0, Localization.Get("desc_ancient_battleground"), "word_ruleDescription"));
        xButton("btn_goto").SetListener(static _ =>
        {
            // This only opens the gate; the move itself is asked for by the button there.
            if (WorldMap.CheckCanMoveToAncient(true) == 0)
                UIAncientEnter.ShowUI();
        });
        xButton("btn_return").SetListener(static _ =>
        {
            // Two steps come before the move: the callback of CheckTip opens the genius screen,
            // and that one is handed the action that moves the city out.
            if (WorldMap.CanReturnOldKingdom(true) == 0)
                Buffs.StartRoutine(Buffs.CheckTip(static _ => UIResetLordGenius.Show(Way, Way, static () => WorldMap.MoveOutAncient(), 1)));
        });
        // Activities with an empty node have no dot to watch. A change of one node draws the dots
        // of the whole list again.
        foreach (var (_, _, node) in s_activities.Values)
            if (node != "")
                Guide.SetEventListener("RedPointOpenState." + GuideController.A_Ancient_Node + node, this, _ => ShowDots());
        // The city has moved, or a season has begun.
        RefreshOn("lord.k", "ancientView.start_time");
    }

    public override void OnShow(XEvent e)
    {
        Refresh();
    }

    protected override void Refresh()
    {
        var isNews = WorldMap.GetAncientStartTime() < 1 || WorldMap.IsAncientNoticeTime();
        // Hidden first because ShowSeason turns on one of them at most and ShowBan none; a button
        // from the Refresh before would stay otherwise.
        foreach (var button in (ReadOnlySpan<string>)["btn_goto", "btn_return"])
            xSubObject(button).SetActive(false);
        xSubObject("label_coming_soon").SetActive(isNews);
        xSubObject("ContainerActivitying").SetActive(!isNews);
        if (isNews)
            ShowBan();
        else
            ShowSeason();
        // Reads which button is active, so it has to follow ShowSeason.
        xSubObject("page").ShowFoot(xSubObject("btn_goto").ActiveSelf || xSubObject("btn_return").ActiveSelf);
        xSubObject("Ways").LayRow();
        UpdateItem();
    }

    /// <summary>Before a season nobody may move into a kingdom that takes part, so that none grows at the last moment.</summary>
    void ShowBan()
    {
        var notice = ServerListController.GetServerInfo(Lord.k)?.GetSubJsonTree("ancient_notice") ?? JsonTree.Empty;
        var (start, days) = (notice.GetInt("st"), notice.GetFloat("day"));
        // Outside the time from "st" to "et" nothing is told, and the box that Refresh has hidden
        // stays hidden.
        if (start <= 0 || days <= 0 || Now <= start || Now >= notice.GetInt("et"))
            return;
        xSubObject("ContainerActivitying").SetActive(true);
        // The text cuts off a fraction of a day that still counts for the border below: 2.5 reads
        // as 2, but the ban begins two and a half days after the start.
        xLabel("label_time_des").SetText(Localization.Get("desc_ban_immigrate", (int)days));
        // The server reckons the border in single precision too.
        var ban = (int)(start + days * Span.Day);
        // Once the ban has begun a fixed text stands in place of the time. In the very second of
        // the border the time left is 0 and Count hides the line.
        if (ban < Now)
            Count("countdown_immigrate", 0, $"{Tints.Worse}{Localization.Get("ban_immigrate")}[-]");
        else
            Count("countdown_immigrate", ban - Now);
    }

    void ShowSeason()
    {
        var (start, end) = (WorldMap.GetAncientStartTime(), WorldMap.GetAncientEndTime());
        xLabel("label_time_des").SetText(AncientTimes.Dates(start, end));
        // From the end of the season on the difference is 0 or less, and Count hides the line.
        Count(Now < start ? "word_StartSoon" : "holycity_42", (Now < start ? start : end) - Now);
        // The way back is for a lord who is in the realm, the way there for the others. Outside
        // the season neither shows.
        if (start <= Now && Now < end)
            xSubObject(WorldMap.GetCurAncientActivityState() == WorldController.CAAS.IN_ANCIENT ? "btn_return" : "btn_goto")
                .SetActive(true);
    }

    /// <param name="instead">Stands in place of the time.</param>
    void Count(string state, int left, string instead = "")
    {
        var clock = xWidget<XCountdown>("label_remain_time");
        // The clock and the text share the label "label_remain_time", so a clock still running
        // would write over the text.
        clock.StopCountDown();
        xLabel("label_time_state").SetTextKey(state);
        xSubObject("ContainerRemain").SetActive(left > 0 || instead != "");
        if (instead != "")
            xLabel("label_remain_time").SetText(instead);
        else if (left > 0)
            clock.StartCountdown(left, Refresh);
        xSubObject("ContainerRemain").LayRow();
    }

    void UpdateItem()
    {
        var rows = ConfigManager.GetTable("ancient_activity");
        // The list is filled anew each time, so the rebuilding drops out at the first Refresh
        // after it is finished.
        xWidget<XList>("list").Fill(rows.GetKeys().Where(static id => id != Rebuilding || !isFinishDonate()), (cell, id) =>
        {
            var row = rows.GetSubJsonTree(id)!;
            // ShowDots finds the activity of a cell by this name.
            cell.Name = id;
            cell.GetWidget<Sprite>("tex").SetSpriteName(row.GetString("bg"));
            cell.GetWidget<Label>("label_title").SetTextKey(row.GetString("title"));
            cell.GetWidget<Label>("label_des").SetTextKey(row.GetString("desc"));
            cell.SetListener(_ => ClickItem(id));
            ShowTime(cell, id);
        });
        ShowDots();
    }

    void ShowTime(GameObject cell, string id)
    {
        // Activities not listed here have no time of their own: their end of 0 hides the line
        // below.
        var (start, end) = id switch
        {
            "1" => (WorldMap.GetAncientTaskStartTime(), WorldMap.GetAncientBigEventEndTime()),
            "2" => (WorldMap.GetAncientTaskStartTime(), WorldMap.GetAncientTaskEndTime()),
            "4" => (WorldMap.GetAncientRankStartTime(), WorldMap.GetAncientRankEndTime()),
            _ => (0, 0),
        };
        var line = cell.GetElement("ContainerRemainTime");
        line.SetActive(end > 0 && WorldMap.IsOpenAncient());
        if (!line.ActiveSelf)
            return;
        AncientTimes.Tell(line, start, end, Refresh);
        line.LayRow(Pivot.Left);
    }

    void ShowDots()
    {
        // A name without an entry gives a default tuple whose Node is null. The pattern takes null
        // and "" alike as no dot.
        foreach (var cell in xWidget<XList>("list"))
            cell.gameObject.SetGuidePoint(s_activities.GetValueOrDefault(cell.gameObject.Name).Node is { Length: > 0 } node
                && Guide.GetAncientRedOpenState(node));
    }

    static void ClickItem(string id)
    {
        // A row that the table has but s_activities lacks is shown, and a click on it does
        // nothing.
        if (!s_activities.TryGetValue(id, out var activity))
            return;
        if (activity.InSeason && !WorldMap.IsOpenAncient())
            UIMgr.instance.ShowMessage("world_boss_1002");
        else
            activity.Open();
    }

    /// <summary>Whether the realm is rebuilt, or the time for that is over.</summary>
    static bool isFinishDonate()
    {
        // Without data on the gifts the rebuilding counts as unfinished, so its row stays in the
        // list.
        if (Player.GetSubJsonTree("ancientView.donateView") is not { Count: > 0 } gifts)
            return false;
        var last = WorldController.GetAncientRebuildMaxStage();
        // Being at the last stage isn't enough, as gifts can still be given until that stage is
        // finished too.
        return gifts.GetInt("state") >= last && WorldController.IsEndStateFinish(gifts, last);
    }
}

/// <summary>How the screens of the ancient realm tell its times.</summary>
static class AncientTimes
{
    public static string Dates(int start, int end) =>
        $"{TimeMgr.instance.GetServerDateString(start, "yyyy/MM/dd")} - {TimeMgr.instance.GetServerDateString(end, "yyyy/MM/dd")}";

    /// <summary>Tells in a line, the part "phase_line", how long a part of the season still lasts, or when it begins.</summary>
    public static void Tell(GameObject line, int start, int end, StdCallbackFunc then) => Phase.Tell(line,
        WorldMap.IsAncientNoticeTime() ? "ancient_announced" : "activity_alreadyEnd", then,
        new("word_StartSoon", start), new("personal_activity_3", end, IsEndPart: true));
}
