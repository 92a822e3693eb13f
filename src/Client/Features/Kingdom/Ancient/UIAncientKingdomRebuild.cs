/*
 * Lets the player give goods towards the current stage of the rebuilding and shows how far it has
 * come. ShowUI fetches the gifts data before it opens the screen, and Refresh draws the stage, its
 * progress, the goods accepted and the one chosen. A click on "btn_build" runs Donate, which
 * checks the limits and goes on to Fetch if goods are lacking or else to Choose, and Choose ends
 * in Send. The reply to the gift draws everything again.
 */
namespace Crownmere;

/// <summary>The lords of a kingdom rebuild the ancient realm together, stage by stage, by many gifts.</summary>
public sealed class UIAncientKingdomRebuild : XUI
{
    /// <summary>The pictures of the stages.</summary>
    static readonly string[] s_scenes =
        ["image_chongjian", "image_chumo", "image_huihuang", "event_rebuild_4", "event_rebuild_5", "event_rebuild_6"];

    /// <summary>What the player gives, and to which stage: the one that he sees.</summary>
    string m_selected_id = "";

    /// <summary>
    /// Set only by Refresh, which compares it with Stage to notice that a new stage has begun and
    /// the choice must be made anew.
    /// </summary>
    int m_stage;

    public UIAncientKingdomRebuild() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static JsonTree View => Player.GetTree(WorldController.Gifts);

    /// <summary>
    /// Without data it is 1, so the texts and rows of the first stage are shown.
    /// </summary>
    static int Stage => View.GetInt("state", 1);

    int Target => StageRow(Stage)?.GetInt("target_num") ?? 0;

    /// <summary>What the stage accepts, and how much of it for one gift.</summary>
    JsonTree Costs => ConfigManager.rules.GetTree(WorldController.GetDonateCfgKey(Stage));

    static long Owned(string item) => Bag.GetAllKindsItemCount(item);

    public static void ShowUI() => WorldMap.RequestAncientDonateViewData(static _ =>
        UIMgr.instance.ShowUI("AncientKingdomRebuild"));

    public override void OnStart()
    {
        xButton("btn_build").SetListener(_ => Donate());
        xButton("DetailBtn").SetListener(static _ => UIAncientActivityRule.Show());
        // Stages 1 to 3 share one text, and all later ones another.
        xButton("btn_info").SetListener(_ => UIRule.Show(0, Localization.Get($"p_desc{(Stage <= 3 ? 1 : 2)}"), "word_ruleDescription"));
        xButton("icon_rebuildiing").SetListener(static _ => UIMgr.instance.ShowMessage("donate_get_point")); // sic
        xButton("btn_rank").SetListener(static _ => UIRankAncientHonor.Show(UIRankAncientHonor.Gifts));
        RefreshOn(WorldController.Gifts, "user_info.score");
        // The player may give again then.
        RenewOn(Reload, NewDay);
    }

    /// <summary>
    /// The next Refresh then chooses again by what the player owns at that time.
    /// </summary>
    public override void OnClose(XEvent e) => m_selected_id = "";

    protected override void Refresh()
    {
        // A stage past the last picture keeps the last, and one below 1 gets the first.
        xSubObject("Texture").GetComponent<Sprite>()?.SetSpriteName(s_scenes[Math.Clamp(Stage, 1, s_scenes.Length) - 1]);
        xLabel("label_stage").SetTextKey($"p{Stage}_name");
        ShowProgress();
        // Cloned because the hammers are added to it, which would otherwise change the rules
        // themselves.
        var gift = ConfigManager.rules.GetSubJsonTree("ancient_donate_reward")?.Clone() ?? new();
        gift[ItemIds.Hammer] = ConfigManager.rules.GetInt("ancient_donate_hammer");
        XListEx.UpdateReward(xWidget<XList>("ContainerDonate"), gift);
        // What counts is the number of whole gifts, not the amount: 900 owned at 100 each makes 9
        // and beats 4000 at 1000 each, which makes 4. The choice is kept until the stage changes
        // or no longer accepts it, and is "" if nothing is accepted.
        var costs = Costs;
        // All gifts count alike, so he gives what he has most of.
        if (Stage != m_stage || !costs.ContainsKey(m_selected_id))
            m_selected_id = costs.GetKeys().MaxBy(item => Owned(item) / costs.GetInt64(item)) ?? "";
        // Must come after the comparison above, or a new stage would go unnoticed.
        m_stage = Stage;
        xWidget<XList>("ContainerList").Fill(costs.GetKeys(), (cell, item) =>
        {
            cell.Name = item;
            var box = cell.GetWidget<XZemViewBox>("vb");
            box.showCount = false;
            box.SetItem(item, 0);
            cell.GetWidget<Label>("label_num_bottom").SetText(XUtil.ToFormatString(costs.GetInt64(item), 1));
            cell.GetElement("light").SetActive(item == m_selected_id);
            cell.SetListener(_ => Select(item));
        });
        ShowSelected();
    }

    /// <summary>
    /// Only the part "1" of a stage is read. Null if the table lacks it, which Target and
    /// StageGain.Of both accept.
    /// </summary>
    static JsonTree? StageRow(int stage) => ConfigManager.GetConfig("ancient_unity", $"{stage}")?.GetSubJsonTree("1");

    void Reload()
    {
        // Dropped before the request, so Donate does nothing until a Refresh has chosen again.
        m_selected_id = "";
        WorldMap.RequestAncientDonateViewData(WhileOpen(_ => Refresh()));
    }

    void ShowProgress()
    {
        var value = View.GetInt("value");
        var clock = xWidget<XCountdown>("label_stage_remain_time");
        var left = View.GetInt("stateEndTime") - Now;
        xLabel("label_stage_des").SetTextKey($"p{Stage}_rest_time");
        clock.StopCountDown();
        xSubObject("ContainerRemain").SetActive(left > 0);
        // When the time of the stage runs out, Reload fetches the new state instead of reckoning
        // it here.
        if (left > 0)
            clock.StartCountdown(left, () => CallLater(1, Reload));
        // Max keeps a missing target from dividing by zero, and Min holds the bar at full when
        // more was given than asked.
        var share = Math.Min(1, value / (float)Math.Max(1, Target));
        xWidget<Slider>("Progress").Value = share;
        xLabel("Progress/Label").SetText(XUtil.OutOf(value, Target));

        var last = Math.Max(1, WorldController.GetAncientRebuildMaxStage());
        // Each stage takes an equal part of the bar: half of stage 2 out of 4 gives (0.5 + 2 - 1)
        // / 4 = 0.375.
        xWidget<Slider>("StageProgress").Value = (share + Stage - 1) / last;
        xWidget<XList>("StageCheck").Fill(Enumerable.Range(1, last), (mark, stage) =>
        {
            // The first gain lends the mark its picture. That is a bonus if the stage has an
            // effect, since goods are then left out.
            var gain = StageGain.Of(StageRow(stage)).FirstOrDefault();
            mark.GetElement("StageLight").SetActive(stage == Stage);
            mark.GetWidget<Sprite>("ring").SetSpriteName(stage == Stage ? "image_80_zi" : "image_80_hui");
            mark.GetWidget<Sprite>("Icon").SetSpriteName(gain.Icon);
            mark.GetElement("Check").SetActive(stage < Stage || stage == Stage && share >= 1);
            mark.SetTip(() => UITip.ShowTextTip($"{Localization.Get($"p{stage}_name")}\n{Gains(stage)}"));
        });
        xLabel("StageBuff").SetText($"{Localization.Get("getBuff")} {Tints.Better}{Gains(Stage)}[-]");
    }

    /// <summary>
    /// A value that ends in "%" follows the name as it is, while a plain 20 becomes "x20".
    /// </summary>
    static string Gains(int stage) => string.Join(", ", StageGain.Of(StageRow(stage)).Select(static gain =>
        gain.Value.EndsWith('%') ? $"{gain.Text} {gain.Value}" : $"{gain.Text} x{gain.Value}"));

    void Select(string item)
    {
        m_selected_id = item;
        // Switches only the lights, finding the cells by the names that Refresh gave them.
        foreach (var cell in xWidget<XList>("ContainerList"))
            cell.gameObject.GetElement("light").SetActive(cell.gameObject.Name == item);
        ShowSelected();
        UITip.ShowZemItemTip(item);
    }

    void ShowSelected()
    {
        if (m_selected_id != "")
            xWidget<Sprite>("btn_build/icon").SetSpriteName(ZemItemController.GetItemIcon(m_selected_id));
        xLabel("btn_build/owned").SetText(m_selected_id == "" ? "" : Amount.Text(Owned(m_selected_id)));
        var most = ConfigManager.rules.GetInt("ancient_donate_limit");
        // "donateNum" is what is left, not what was given: Donate refuses below 1 and Choose takes
        // it as a limit.
        xLabel("chances").SetText($"{Localization.Get("chance_donation")} {View.GetInt("donateNum")}/{most}");
    }

    void Donate()
    {
        var (item, cost) = (m_selected_id, Costs.GetInt64(m_selected_id));
        // Choose divides by the cost, so a cost below 1 must not get through.
        if (item == "" || cost < 1)
            return;
        // The order decides what the player is told: first that the last stage is finished, then
        // that no gifts are left, and only then that goods are lacking.
        if (Stage >= WorldController.GetAncientRebuildMaxStage() && WorldController.IsEndStateFinish(View, Stage))
            UIMgr.instance.ShowMessage("p3_finished_tips2");
        else if (View.GetInt("donateNum") < 1)
            UIMgr.instance.ShowMessage("p_limit");
        else if (Owned(item) < cost)
            Fetch(item, cost);
        else
            Choose(item, cost);
    }

    /// <summary>Leads to where there is more of what the player lacks.</summary>
    void Fetch(string item, long cost)
    {
        // Diamonds go through the shop's own check. What isn't among the player's scores gets only
        // a message, and the rest can be filled up from items, after which GoOn takes over.
        if (item == "D")
        {
            Shop.CheckDiamondEnough(cost, true);
        }
        else if (Player.GetSubJsonTree("user_info.score")?.ContainsKey(item) != true)
        {
            UIMgr.instance.ShowMessage("no_enough_item");
        }
        else
        {
            var name = Localization.Get("word_" + item);
            UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("mail_function_364", name, name),
                () => UIUseResourceItems.ShowUI(item, cost, GoOn));
        }

        void GoOn()
        {
            ShowSelected();
            // Goes on with the item and cost of the click, and only if the screen is still open
            // and there is now enough for one gift.
            if (IsActive() && Owned(item) >= cost)
                Choose(item, cost);
        }
    }

    /// <summary>
    /// With 950 owned at 100 each there is enough for 9 gifts, but with 4 left the most is 4. The
    /// cast can't overflow, as the lesser number is never above an int. The stage is taken now, so
    /// a Refresh while he chooses doesn't change where the gift goes.
    /// </summary>
    void Choose(string item, long cost)
    {
        // It may be over before he has chosen how many.
        var (stage, most) = (m_stage, (int)Math.Min(Owned(item) / cost, View.GetInt("donateNum")));
        if (most == 1)
            Send(stage, item, 1);
        else
            UIUseItems.ShowUI(item, most, most, false, chosen => Send(stage, item, chosen.GetInt("useNum", 1)), "spendeSource",
                "word_frequency", each: cost);
    }

    void Send(int stage, string item, int count) => WorldMap.AncientDonate(stage, item, reply =>
    {
        // The request isn't undone by closing the screen; only the display of its outcome is left
        // out.
        if (!IsActive())
            return;
        Refresh();
        // Without a reply the screen is still drawn again, but no reward flies.
        if (reply is null)
            return;
        ZemItemController.FlowAddItemToPosition(reply.GetSubJsonTreeList("syncItem"), xSubObject("Close").Position);
        // The hammers are reckoned here and not read from the reply: 3 gifts at 10 hammers each
        // show 30.
        UITaskReward.ShowGetRewardsFlowToPosition(
            JsonTree.Create(ItemIds.Hammer, count * ConfigManager.rules.GetInt("ancient_donate_hammer")),
            xSubObject("icon_rebuildiing").Position, cb: static () =>
                UIMgr.instance.PlaySound("sound/harvest_B11", OtherManager.Voice_Building_Task));
    }, count);
}
