/*
 * Turns texts, changed properties and rewards into blocks, each a tree with its rows under
 * "ItemList". The openers end in Queue, which adds the block to s_blocks and shows the dialog.
 * AddFlow later takes a block and builds its rows. Rewards pass through up to three overloads:
 * from a tree to ids and counts, then to notices, then to a block.
 */
namespace Crownmere;

/// <remarks>How features queue blocks. <c>time</c> decides how long a block takes; <c>cb</c> is told when all is over.</remarks>
public sealed partial class UIFlowList
{
    const string Gain = Tints.Better + "{0}[-]", Loss = Tints.Worse + "{0}[-]";

    /// <summary>
    /// For null or no tips nothing is queued, and cb isn't kept either.
    /// </summary>
    public static void FlowTipList(List<string>? tips, string template = "flow_tip", float time = 0, StdCallbackFunc? cb = null)
    {
        if (tips is { Count: > 0 })
            QueueTips(tips, template, time, cb);
    }

    /// <summary>Tells which properties became more and which less.</summary>
    public static void FlowNcpChangeList(JsonTree? ncp, string template = "flow_tip", float time = 0, StdCallbackFunc? cb = null)
    {
        if (ncp is null || ncp.IsEmpty())
            return;
        var tips = new List<string>();
        foreach (var key in ncp.GetKeysArray())
        {
            var value = ncp.GetFloat(key);
            // Formatted without its sign, since the sign is written in front together with the
            // colour: -3 gives " -" and the text for 3.
            var text = PropertyFormatMgr.FormatPropValue(key, Math.Abs(value));
            // What is less than the game writes is nothing to the player.
            if (text != PropertyFormatMgr.FormatPropValue(key, 0))
                tips.Add(string.Format(value > 0 ? Gain : Loss, Localization.Get(key) + (value > 0 ? " +" : " -") + text));
        }
        QueueTips(tips, template, time, cb);
    }

    /// <param name="rewards">"item_list" holds ids and counts in turn.</param>
    public static void FlowGetRewards(JsonTree rewards, string template = "flow_item", float time = 0, StdCallbackFunc? cb = null) =>
        FlowGetRewards(JsonTree.ToID_CountArray(rewards.GetStringList("item_list")), template, time, cb);

    /// <summary>
    /// A null list stays null here and is turned away by the next overload.
    /// </summary>
    public static void FlowGetRewards(List<ID_Count>? list, string template = "flow_item", float time = 0, StdCallbackFunc? cb = null) =>
        FlowGetRewards(list?.ConvertAll(one => GetItemByIDcount(template, one.id, one.count)), template, time, cb);

    /// <param name="list">Notices as <see cref="UIFlowTip"/> knows them.</param>
    public static void FlowGetRewards(List<JsonTree>? list, string template = "flow_item", float time = 0, StdCallbackFunc? cb = null)
    {
        if (list is not { Count: > 0 })
            return;
        foreach (var row in list)
        {
            // A row that names its own template keeps it. The others are filled in place, in the
            // caller's own trees.
            if (row.GetString("template") == "")
                row["template"] = template;
        }
        Queue(cb, JsonTree.Create("ItemList", list, "flow_time", time));
    }

    public static JsonTree GetItemByIDcount(string template, string item_id, int count)
    {
        var item = JsonTree.Create("id", item_id, "itemId", item_id, "count", count);
        item.prototype = ConfigManager.GetConfig("item", item_id);
        return JsonTree.Create("item", item, "template", template);
    }

    /// <summary>
    /// The rows start at -50 and are 40 apart, so three lie at -50, -10 and 30, and the block is
    /// put at -35. It rises by 60 in place of the usual 40.
    /// </summary>
    static void QueueTips(List<string> tips, string template, float time, StdCallbackFunc? cb) => Queue(cb, JsonTree.Create(
        "ItemList", tips.ConvertAll(tip => JsonTree.Create("tip", tip, "template", template, "needTipColor", true)),
        "flow_time", time, "flow_height", 60, "list_cfg", JsonTree.Create("pos_y", -50)));

    /// <summary>
    /// The block is added before the dialog is shown, so that it is there when the dialog looks for
    /// it. Just one callback is kept, that of the latest call.
    /// </summary>
    static void Queue(StdCallbackFunc? cb, JsonTree msg)
    {
        s_cb = cb;
        s_blocks.Add(msg);
        UIMgr.instance.ShowUI("FlowListUI");
    }
}
