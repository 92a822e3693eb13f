/*
 * Shows two tabs: the festival's dragons with the odds of their gifts, and the steps of friendship
 * with their rewards. OnToggle draws a tab when it is chosen, through UpdateDragonView or
 * UpdateTaskView, and m_tab keeps it from drawing the same one twice. Each dragon's row opens and
 * closes by running UpdateCell on itself again with the opposite state.
 */
namespace Crownmere;

/// <summary>The young dragons with all that they may give, and the rewards for the friendship with them.</summary>
public sealed class UIFestivalCarnivalRewardDetail : XUI
{
    /// <summary>
    /// The name of the first tab's object. OnToggle treats any other name as the tab of the steps.
    /// </summary>
    const string Detail = "detail";

    string m_tab = "";

    public UIFestivalCarnivalRewardDetail() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    UIToggleEx Tabs => xWidget<UIToggleEx>("Toggle");

    public static void Show() => UIMgr.instance.ShowUI("FestivalCarnivalRewardDetailUI");

    public override void OnStart()
    {
        Tabs.SetListener(OnToggle);
        Guide.SetEventListener(FestivalActivityController.FriendNode, this, _ => UpdateToggleRedPoint());
    }

    public override void OnShow(XEvent e)
    {
        // Forgets the tab of the last visit; if "detail" were still kept here, OnToggle would
        // return without drawing.
        m_tab = "";
        Tabs.SetTab(Detail, true);
        UpdateToggleRedPoint();
    }

    void UpdateToggleRedPoint() => xSubObject("Toggle/task").SetGuidePoint(Guide.IsNeedHandle(FestivalActivityController.FriendNode));

    void OnToggle()
    {
        if (Tabs.currentTab?.gameObject.Name is not { } name || name == m_tab)
            return;
        m_tab = name;
        xSubObject("DragonView").SetActive(name == Detail);
        xSubObject("TaskView").SetActive(name != Detail);
        if (name == Detail)
            UpdateDragonView();
        else
            UpdateTaskView();
    }

    void UpdateDragonView()
    {
        var dragons = ConfigManager.GetTable("festival_dragon");
        // All rows start closed. Their heights are set in UpdateCell, so Layout has to come after
        // Fill.
        xWidget<XList>("DragonList").Fill(dragons.GetKeys(), (cell, id) => UpdateCell(cell, id, dragons.GetSubJsonTree(id)!, false));
        xWidget<XList>("DragonList").Layout(false);
    }

    /// <summary>A dragon's row, which a click opens and closes.</summary>
    void UpdateCell(GameObject cell, string id, JsonTree row, bool expand)
    {
        var (quality, info) = (row.GetInt("quality"), cell.GetElement("DragonInfo"));
        var color = FestivalActivityController.GetDragonQualityColor(quality);
        cell.GetWidget<Sprite>("HeadIcon").SetSpriteName("icon_brisel" + id);
        cell.GetWidget<Label>("LblTitle").SetText(color + Localization.Get(row.GetString("name_key")));
        cell.GetWidget<Label>("LblQuality").SetText($"{Localization.Get("wold_Baby_Dragon_quality")}{quality}");
        cell.GetWidget<Label>("LblRate").SetText(Localization.Get("wold_Baby_Dragon4", Percent(row)));
        cell.GetElement("ExpandBtn").LocalAngles = new(0, 0, expand ? -90 : 0);
        info.SetActive(expand);
        var frame = cell.GetComponent<Widget>()!;
        // The list places its rows by this height: the head alone when closed, the head and the
        // gifts when open.
        frame.Height = (int)cell.GetWidget<Widget>("Head").Height + (expand ? info.GetComponent<Widget>()!.Height : 0);
        if (expand)
        {
            UpdateDragonReward(info.GetElement("Reward1"), quality, false);
            UpdateDragonReward(info.GetElement("Reward2"), quality, true);
        }
        // The state lives only in this closure. A click on a closed row calls UpdateCell with
        // true, which sets a listener that will pass false. The list is laid out before it
        // scrolls, because the rows below have moved by then.
        cell.GetElement("Head").SetListener(_ =>
        {
            UpdateCell(cell, id, row, !expand);
            xWidget<XList>("DragonList").Layout(false);
            xWidget<ScrollView>("DragonList").ResetPosition();
            xWidget<ScrollView>("DragonList").SetGameObjectOnView(cell, instant: true);
        });
    }

    static void UpdateDragonReward(GameObject cell, int quality, bool isFriend)
    {
        cell.GetWidget<Label>("LblReward").SetTextKey(isFriend ? "wold_Baby_Dragon6" : "wold_Baby_Dragon5");
        // A quality without gifts gives an empty list. A row's odds go to each of its items, so a
        // row with odds of .25 and two items becomes two entries of 25% each.
        var gifts = (DragonGifts.Of($"{quality}", isFriend) ?? JsonTree.Empty).Values.OfType<JsonTree>()
            .SelectMany(static row => JsonTree.ToID_CountArray(row.GetTree("reward"))
                .Select(item => (Item: item, Rate: Percent(row))));
        cell.GetWidget<XList>("RewardList").Fill(gifts, static (element, gift) =>
        {
            element.GetWidget<XZemViewBox>("Vb").SetItem(gift.Item.id, gift.Item.count);
            element.GetWidget<Label>("LblRateVal").SetText(gift.Rate);
        });
        cell.GetWidget<ScrollView>("RewardScrollView").ResetPosition();
    }

    /// <summary>
    /// Round takes a half to the even neighbour, so .125 gives 12%, and odds below half a percent
    /// show as 0%.
    /// </summary>
    static string Percent(JsonTree row) => $"{MathF.Round(row.GetFloat("odds") * 100)}%";

    void UpdateTaskView()
    {
        var steps = ConfigManager.GetTable("festival_dragon_target");
        var feast = FestivalActivityController.Data("festival_orgy");
        var (total, list) = (feast.GetInt64("gift_num"), xWidget<XList>("TaskList"));
        list.Fill(steps.GetKeys(), (cell, id) =>
        {
            var row = cell.GetComponent<EventTask>()!;
            var goal = steps.GetInt64(id + ".favorability");
            row.Show(Localization.Get("wold_Baby_Dragon12", XUtil.ToFormatString(goal, 1)), EventTask.Progress(total, goal),
                steps.GetSubJsonTree(id + ".reward"));
            // The order matters, as a collected step has reached its goal too. With a total of
            // 1240, a goal of 1000 is closed as done if collected, or else offered. A goal of 2000
            // has a button without an action while the festival is played, and is closed as missed
            // afterwards. Collecting draws the list again, if the screen is still open.
            if (feast.GetInt("dragon_reward." + id) > 0)
                row.Close(true);
            else if (total >= goal)
                row.Offer("word_receive", () => FestivalActivityController.DragonGiftTargetReward(WhileOpen(_ => UpdateTaskView())));
            else if (FestivalActivityController.IsPlayed)
                row.Offer("word_receive", null);
            else
                row.Close(false);
        });
        list.Layout(false);
    }
}
