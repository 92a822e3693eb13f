/*
 * Describes notices as trees and queues them for the dialog that lets them rise. The simple
 * openers make one tree each, with the template that draws it and the values that it needs. The
 * others, for properties and rewards, go through their data and call the simple ones for each
 * entry. In the end Queue adds the tree to s_msgList and shows "FlowTipUI". Gains of 0 and items
 * below a count of 1 are dropped on the way, so callers needn't check for them.
 */
namespace Crownmere;

/// <remarks>How features queue notices. <c>pos</c> is told from the middle of the screen; <c>sound</c> is played at the start.</remarks>
public partial class UIFlowTip
{
    /// <summary>
    /// Sets no "flow_time", unlike the overload with times.
    /// </summary>
    public static void FlowTip(Vector3 pos, string tip, string template = "flow_tip", string sound = "") =>
        Queue(JsonTree.Create("tip", tip, "pos", pos, "template", template, "sound", sound));

    public static void FlowTip(Vector3 pos, string tip, float times, string template = "flow_tip", string sound = "") =>
        Queue(JsonTree.Create("tip", tip, "pos", pos, "flow_time", times, "template", template, "sound", sound));

    /// <param name="needTipColor">The text brings its own colours.</param>
    public static void FlowTip(Vector3 pos, string tip, float times, bool needTipColor, string template = "flow_tip", string sound = "") =>
        FlowTip(pos, tip, 0, times, needTipColor, template, sound);

    /// <summary>
    /// The fullest form, which can also hold a notice back by flow_delay. The shorter one with
    /// needTipColor comes here with a delay of 0.
    /// </summary>
    public static void FlowTip(Vector3 pos, string tip, float flow_delay, float times, bool needTipColor, string template = "flow_tip",
        string sound = "") => Queue(JsonTree.Create("tip", tip, "pos", pos, "flow_delay", flow_delay, "flow_time", times,
            "needTipColor", needTipColor, "template", template, "sound", sound));

    /// <param name="item">"itemId" and "count".</param>
    public static void FlowItem(Vector3 pos, JsonTree item, string template = "flow_item", string sound = "")
    {
        if (item.GetInt("count") >= 1)
            Queue(JsonTree.Create("item", item, "pos", pos, "template", template, "sound", sound));
    }

    /// <summary>
    /// Passing the template along is what leads to the overload with a time. With four arguments,
    /// the whole number 0 would be taken for multi.
    /// </summary>
    public static void FlowGetResourceTip(string type, Vector3 pos, int count, string template = "flow_resource_tip") =>
        FlowGetResourceTip(type, pos, count, 0, template);

    public static void FlowGetResourceTip(string type, Vector3 pos, int count, float times, string template = "flow_resource_tip")
    {
        // Only 0 is dropped. A negative count is a loss and gets its notice.
        if (count != 0)
            Queue(JsonTree.Create("count", count, "type", type, "pos", pos, "flow_time", times, "template", template));
    }

    /// <summary>A lucky gain, so many times the usual.</summary>
    public static void FlowGetResourceTip(string type, Vector3 pos, int count, int multi) =>
        Queue(JsonTree.Create("count", count, "type", type, "pos", pos, "multi", multi, "template", "flow_resource_tip_critical"));

    public static void FlowPowerTip(Vector3 pos, string oldPower, string newPower, string template = "flow_power_tip", string sound = "") =>
        Queue(JsonTree.Create("oldPower", oldPower, "newPower", newPower, "pos", pos, "template", template, "sound", sound));

    /// <summary>Lets any styled piece rise.</summary>
    public static void FlowWidget(Vector3 pos, string widgetResPath, string sound = "") =>
        Queue(JsonTree.Create("pos", pos, "template", "flow_widget", "widget_res_path", widgetResPath, "sound", sound));

    /// <summary>Names what an item adds, under "n_cp", as the item does.</summary>
    public static void FlowAddProp(Vector3 tipShowPos, JsonTree item, string template = "flow_tip", string sound = "")
    {
        // The keys come from the tree "n_cp", and each value is read from the item by its path,
        // such as "n_cp.atk_p". The plus is fixed, so this is for gains; FlowPropChange handles
        // both directions.
        foreach (var (key, _) in item.GetTree("n_cp"))
            FlowTip(tipShowPos, $"{key} +{PropertyFormatMgr.FormatPropValue(key, item.GetFloat($"n_cp.{key}"))}", template, sound);
    }

    /// <summary>Tells what became more and what less.</summary>
    public static void FlowPropChange(Vector3 tipShowPos, JsonTree item, float flow_delay = 0, float time = 0,
        string template = "flow_tip", string sound = "")
    {
        foreach (var (key, _) in item.GetTree("n_cp"))
        {
            // A plus is put before gains only. A negative value is formatted with its sign, so
            // nothing is put before it.
            var value = item.GetFloat($"n_cp.{key}");
            if (value != 0)
                FlowTip(tipShowPos, $"{Localization.Get(key)} {(value > 0 ? "+" : "")}{PropertyFormatMgr.FormatPropValue(key, value)}",
                    flow_delay, time, false, template, sound);
        }
    }

    /// <summary>A notice for each resource and each item of a reward.</summary>
    /// <param name="cb">Told when all have passed.</param>
    public static void FlowGetRewards(Vector3 pos, JsonTree? rewards, string template = "flow_item", StdCallbackFunc? cb = null)
    {
        s_cb = cb;
        if (rewards is null)
            return;
        foreach (var (key, value) in rewards)
        {
            // Resources lie directly in the reward, as a name and an amount. Having an icon is
            // what marks a key as a resource, so other plain values are passed over. Trees such as
            // "items" are left for the steps below.
            if (key != "item_list" && value is not JsonTree && UIMgr.GetResourceIcon(key) != "")
                FlowGetResourceTip(key, pos, rewards.GetInt(key));
        }
        // A list of ids and counts in turn comes beside "items", a tree in place of them.
        var named = rewards.GetSubJsonTree("item_list");
        // With the list "SPDB2", "3" and "items" holding one "EXP2", both get a notice, the list
        // first. If "item_list" is itself a tree, this loop has nothing to do.
        foreach (var (id, count) in named is null ? JsonTree.ToID_CountArray(rewards.GetStringList("item_list")) : [])
            Flow(id, count);
        // Takes the tree under "item_list" if there is one, and only otherwise "items", so the two
        // trees are never both shown.
        foreach (var (id, count) in JsonTree.ToID_CountArray(named ?? rewards.GetTree("items")))
            Flow(id, count);

        // Attaches the item's row from the table, so that the notice can draw on it, and leaves it
        // to FlowItem to drop counts below 1.
        void Flow(string id, int count)
        {
            var item = JsonTree.Create("itemId", id, "count", count);
            item.prototype = ConfigManager.GetConfig("item", id);
            FlowItem(pos, item, template);
        }
    }

    public static void FlowGetRewards(Vector3 pos, List<ID_Count> itemIDCounts, string template = "flow_item", StdCallbackFunc? cb = null)
    {
        // Flattens the pairs into the form that the other overload reads: three "SPDB2" and one
        // "EXP2" become "SPDB2", "3", "EXP2", "1". The list must not be null, or SelectMany
        // throws.
        var list = itemIDCounts.SelectMany(static one => new[] { one.id, $"{one.count}" }).ToList();
        FlowGetRewards(pos, JsonTree.Create("item_list", list), template, cb);
    }

    /// <summary>
    /// Adds first and shows afterwards, so that the dialog finds the notice waiting. Blocks of
    /// UIFlowList wait in a list of their own.
    /// </summary>
    static void Queue(JsonTree msg)
    {
        s_msgList.Add(msg);
        UIMgr.instance.ShowUI("FlowTipUI");
    }
}
