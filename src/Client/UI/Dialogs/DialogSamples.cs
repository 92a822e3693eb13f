/*
 * Offers sample dialogs by name, each as an action that opens one with invented content. Screens
 * maps the names to the actions, and a word after a blank in a name tells variants of one dialog
 * apart. Nothing opens until an action is called. The actions capture nothing: they draw on the
 * constant text and the two reward trees here, on the item table and on Samples.Target as the
 * thing to point at. Tips about objects go through Tip, which builds the arguments that "TipUI" is
 * shown with.
 */
namespace Crownmere;

/// <summary>The dialogs with something to say.</summary>
sealed class DialogSamples : ISamples
{
    /// <summary>
    /// The long text of "MessageBox three", "NoticeUI" and "RuleUI", so a change here shows in all
    /// three. It is a constant, which works only while the tags from Tints are constants too. Each
    /// colour that is opened must be ended with [-]. The indentation of the closing quotes is cut
    /// from every line.
    /// </summary>
    const string Rules = $"""
        {Tints.Strong}How the harvest fair works[-]

        Every house in the realm sends its best to the fair. Bring wood, food and stone to the stalls, and earn points for each.

        {Tints.Strong}Points[-]
        1,000 wood bring {Tints.Better}10 points[-].
        1,000 food bring {Tints.Better}12 points[-].
        1,000 stone bring {Tints.Better}20 points[-].

        {Tints.Strong}Prizes[-]
        They are sent by mail when the fair closes. Goods that were brought can't be taken back, and a lord who
        {Tints.Worse}leaves his alliance[-] leaves his points behind.
        """;

    /// <summary>
    /// Ids and counts in turn: three of "SPDB2", one of "EXP2", two of "CHEST3". Several actions
    /// pass this same tree, so a dialog that wrote into it would change what the others show.
    /// </summary>
    static readonly JsonTree s_few = JsonTree.Create("SPDB2", 3, "EXP2", 1, "CHEST3", 2);

    /// <summary>
    /// Eleven kinds of item, against three in the short list, for the dialogs that have to lay out
    /// many.
    /// </summary>
    static readonly JsonTree s_many = JsonTree.Create("D", 250, "SPDA4", 5, "RW3", 12, "RR3", 12, "TRUCE_1", 1, "EN2", 4,
        "CHEST4", 1, "VIPS2", 3, "SPDT4", 8, "RG3", 6, "MARCH_SPEED2", 2);

    /// <summary>
    /// Asked for at each use and not kept in a field, so this class can be loaded before the
    /// manager exists.
    /// </summary>
    static UIMgr Manager => UIMgr.instance;

    /// <summary>
    /// These are plain keys of Screens, without a variant. Rename them in both places.
    /// </summary>
    public string[] OnlyHere => ["CommonRewardUI", "InvitationMessageBoxUI", "ShowRewardsUI"];

    /// <summary>
    /// Builds a new dictionary at each read, so a caller that changes its copy doesn't touch the
    /// next one. Entries are set by index: a second entry with the same name replaces the first
    /// without an error, so check that a new name is free. Where an opener has several overloads,
    /// the types of the arguments pick one. "RuleUI" passes a number and a text, "RuleUI list" an
    /// array of lines.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["MessageBox"] = static () => Manager.ShowOKCancelMessageBox(
            "You are about to open 3 royal chests. What they hold goes straight into your bag.", tip: "Open all?"),
        ["MessageBox ok"] = static () => Manager.ShowOKMessageBox("Your builders have finished the city wall."),
        ["MessageBox three"] = static () => Manager.ShowMessageBox(Rules, MessageBoxMode.OK_NO_CANCEL, tip: "A long story"),
        ["MessageBox3UI"] = static () => Manager.ShowOKCancelMessageBox3("Leave the alliance? Your donations stay with it.",
            null, null, "word_prompt", customTexts: ["Leave", "Stay"], check_box: true),
        ["AutoHiddenMessageUI"] = static () =>
        {
            // Two messages straight after each other, so this entry also shows how the second
            // treats the first.
            Manager.ShowMessage("s_error_no_enough_money");
            Manager.ShowMessage("Saved.", true);
        },
        ["CommonTipUI"] = static () => UICommonTip.ShowUI("word_FriendlyNotice", "The connection to your realm was lost.", null, "500"),
        ["CommonTipUI pause"] = static () => UICommonTip.ShowUI("", "", null,
            data: JsonTree.Create("maintenace_info", JsonTree.Create("t1", 3725, "key", "The masons are at work."))),

        ["NoticeUI"] = static () => UINotice.Show(JsonTree.Create("title", "The harvest fair", "content", Rules)),
        ["RegionSelectUI"] = static () => UIRegionSelect.Show(
            [JsonTree.Create("name", "Northern Marches", "ping_val", 48), JsonTree.Create("name", "Southern Isles", "ping_val", 3200)],
            static () => { }),
        ["ShowExceptionUI"] = static () =>
            UIShowException.Show($"{new InvalidOperationException("The gate is stuck.")}\n{Environment.StackTrace}"),

        ["RuleUI"] = static () => UIRule.Show(-1, Rules, "word_ruleDescription"),
        ["RuleUI list"] = static () => UIRule.Show(["First come, first served.", "Be kind."], "word_ruleDescription"),
        ["HoverTipUI"] = static () => UIHoverTip.Show(Vector2.Zero, "The gate opens at dawn"),
        ["TipsMessageBox"] = static () => UITipsMessageBox.Show(
            "The war is over. Your army returns to its own kingdom.", null, true, "word_return"),
        ["MessageNotice"] = static () => UIMessageNotice.Show("Dismiss a member?", "Lord Aldric leaves the alliance",
            "Also write him a letter that says why. He can't come back for a day.",
            true, true, true, false, ["word_cancel", "Dismiss"], [1], null),
        ["PromptComfirm"] = static () => UIPromptComfirm.Show(
            "Ask the Watchers of the Gate to join you? Both alliances become one.", "Tell all members", "A union", null),
        ["PromptCheckBox"] = static () => UIPromptCheckBox.Show(
            "Promote 40 swordsmen for 120 diamonds?", ZemShopController.EUseDiamondTipFlag.SOLDIER_UPGRADE, null),
        ["MessageBoxToggleUI"] = static () => UIMessageBoxToggle.Show(["34", "35"], static _ => { }),
        ["InvitationMessageBoxUI"] = static () => UIInvitationMessageBox.Show(
            JsonTree.Create("tip", "An invitation", "message", "Lady Sylwen invites you to the harvest fair at her castle.")),
        ["NumInputUI"] = static () => UINumInput.Show(Samples.Target, null),

        ["TaskRewardUI"] = static () => UITaskReward.Show(s_few, JsonTree.Create("W", 5000, "R", 5000, "D", 20)),
        ["TaskRewardUI corner"] = static () => UITaskReward.ShowGetRewardsFlowToTopLeft(s_few),
        ["SpecialRewardUI"] = static () => UISpecialReward.ShowUI(s_many, static _ => { }),
        ["SpecialRewardUI bonus"] = static () => UISpecialReward.ShowUI(
            JsonTree.ToID_CountArray(s_few), [new("D_R", 50), new("VIPS1", 1, " (VIP)")], null, 0.15f),
        ["SpecialRewardUI notice"] = static () => UISpecialReward.ShowUI(s_few, btnTips: "Win three battles to open this chest."),
        ["RewardBox"] = static () => UIRewardBox.Show(
            "Chest of the day", "Win three battles to open it.", s_few, [new("word_goTo", "button_teal", null)]),
        ["RewardPreviewUI"] = static () => UIRewardPreview.Show(JsonTree.Create("reward", s_few)),
        ["ShowRewardsUI"] = static () => UIShowRewards.Show(s_many, tips1: "The chest was full!"),
        ["CommonRewardUI"] = static () => UICommonReward.Show(
            [JsonTree.Create("itemId", "SPDB2", "diff", 3), JsonTree.Create("itemId", "D", "diff", 50)], null, "word_getProps"),
        ["ShowItemFrameUI"] = static () => UIShowItemFrame.ShowUI(s_few),
        ["ReceiveRewardsUI"] = static () => UIReceiveRewards.Show(
            s_few, "Thank you", "A gift for your first visit to the store.", "Take it"),

        ["FlowTipUI"] = static () =>
        {
            // Five notices are queued in one go, which shows how they follow each other.
            // Vector3.Zero is the middle of the screen.
            UIFlowTip.FlowTip(Vector3.Zero, "Your lord is stronger now");
            // The count must be at least 1, or FlowItem queues nothing.
            UIFlowTip.FlowItem(Vector3.Zero, JsonTree.Create("itemId", "CHEST4", "count", 2));
            UIFlowTip.FlowGetResourceTip("user_info.score.W", Vector3.Zero, 5000);
            // The whole number 3 picks the overload for a lucky gain, three times the usual.
            // Written as 3f it would be taken for a time.
            UIFlowTip.FlowGetResourceTip("user_info.score.G", Vector3.Zero, 800, 3);
            // The powers are passed as finished texts, so the separators are written here.
            UIFlowTip.FlowPowerTip(Vector3.Zero, "8,450", "10,900");
        },
        ["FlowListUI"] = static () => UIFlowList.FlowNcpChangeList(JsonTree.Create("atk_p", 12, "def_p", -3, "hp_max", 140), time: 4),
        ["FlyObjectUI"] = static () => UIFlyObject.FlyToClone([Samples.Target], Vector3.One / 2, 1, 0, 0.2f),

        ["TipUI stone"] = static () => Tip("zemStoneItem", "object", ConfigManager.GetConfig("item", "H1S")),
        ["TipUI item"] = static () => Tip("zemItem", "object", ConfigManager.GetConfig("item", "TRUCE_1")),
        ["TipUI gear"] = static () => Tip("zemItem", "object", Gear("GEAR12_4", 2400)),
        ["TipUI text"] = static () => Tip("lbl",
            "object", "Builders work on one house at a time.", "remain_time", 90, "remian_time_des", "Free in"),
        ["TipUI description"] = static () => Tip("simpleShowDesc",
            "name", "Lumber Mill", "desc", "Fells and saws the wood your builders ask for.", "iconName", "W"),
        ["TipUI effects"] = static () => Tip("effect", "object",
            JsonTree.Create("txt", "Worn by the royal guard.", "effect", JsonTree.Create("atk_p", 12, "hp_max", 140))),
        ["TipUI skill"] = static () => Tip("zemLordSkill", "object",
            JsonTree.Create("name", "War cry", "describe", "All soldiers in your marches hit harder for an hour.", "icon", "ATTACK_BOON")),
        ["TipUI suit"] = static () => Tip("zemSuitPart", "object", JsonTree.Create("name", "Left half of a seal",
            "describe", "Nine of these open the old hall.", "iconName", "CN2", "quality", 3, "needCount", 9, "ownCount", 4)),
    };

    /// <summary>A hero's piece that has learned.</summary>
    static JsonTree Gear(string id, int exp)
    {
        // The tree itself holds only what belongs to this one piece, its experience. What the
        // table says of the id is attached as the prototype, so the shared row isn't written to.
        var piece = JsonTree.Create("exp", exp);
        piece.prototype = ConfigManager.GetConfig("item", id);
        return piece;
    }

    /// <summary>
    /// Opens the tip of the given type at the sample target. The other arguments are names and
    /// values in turn, so their number must be even: Tip("lbl", "object", "Some text",
    /// "remain_time", 90) makes a tree with "object" and "remain_time", to which the type and the
    /// target are added.
    /// </summary>
    static void Tip(string type, params ReadOnlySpan<object?> more)
    {
        // The type and the target are set after the pairs, so they win over pairs of the same
        // names.
        var ps = JsonTree.Create(more);
        (ps["type"], ps["pos_object"]) = (type, Samples.Target);
        Manager.ShowUI("TipUI", ps);
    }
}
