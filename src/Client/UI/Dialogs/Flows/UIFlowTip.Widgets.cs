/*
 * Turns a message into the piece that shows it. CreateWidget reads "template" from the message,
 * finds its row in s_templates, adds the styled piece under the parent and lets the row's Fill
 * write the message into it. StartFlow calls this, then places and moves the result; on null it
 * logs an error and shows nothing.
 */
namespace Crownmere;

/// <remarks>What a notice looks like, by its "template": a styled piece and what fills it.</remarks>
public partial class UIFlowTip
{
    /// <summary>
    /// Piece is the style name given to XStyleMgr.AddWidget and may differ from the table key:
    /// "flow_item_2" and "hero" both build "flow_item".
    /// </summary>
    sealed record Template(string Piece, Action<GameObject, JsonTree> Fill);

    static readonly Dictionary<string, Template> s_templates = new()
    {
        ["flow_tip"] = new("flow_tip", static (notice, msg) =>
        {
            FillTip(notice, msg);
            if (msg.GetBool("needTipColor"))
                notice.GetWidget<Label>("tip").Color = Color.White;
        }),
        ["dragon_gain"] = new("dragon_gain", FillTip),
        ["flow_combat_tip"] = new("flow_combat_tip", FillTip),
        ["flow_soldier_add"] = new("flow_soldier_add", FillTip),
        ["flow_resource_tip"] = new("flow_resource_tip", FillResource),
        ["flow_resource_tip_fast"] = new("flow_resource_tip_fast", FillResource),
        ["flow_resource_tip_critical"] = new("flow_resource_tip_critical", static (notice, msg) =>
        {
            FillResource(notice, msg);
            notice.GetWidget<Label>("multi").SetText("X " + msg.GetInt("multi"));
        }),
        ["flow_power_tip"] = new("flow_power_tip", static (notice, msg) =>
        {
            notice.GetWidget<Label>("oldLabel").SetText(msg.GetString("oldPower"));
            notice.GetWidget<Label>("newLabel").SetText(msg.GetString("newPower"));
        }),
        ["flow_item"] = new("flow_item", static (notice, msg) =>
        {
            // A message without an item gives an empty tree rather than null, so the lines below
            // can still read from it.
            var item = msg.GetSubJsonTree("item") ?? new();
            // Looked up only if the item brings no prototype, and before Name reads quality and
            // name from the same tree.
            item.prototype ??= ConfigManager.GetConfig("item", item.GetString("itemId"));
            Box(notice).SetItem(item.GetString("itemId"), item.GetInt("count"));
            Name(notice, item, "name", CountText(item));
        }),
        ["flow_item_2"] = new("flow_item", static (notice, msg) =>
        {
            var item = msg.GetTree("item");
            Box(notice).SetItem(item);
            Name(notice, item, "name", CountText(item));
        }),
        ["hero"] = new("flow_item", static (notice, msg) =>
        {
            var hero = msg.GetSubJsonTree("item") ?? new();
            Box(notice).SetHero(hero);
            Name(notice, hero, "name2", "");
        }),
    };

    /// <summary>Builds what shows a message; null for a template that doesn't exist.</summary>
    protected static GameObject? CreateWidget(GameObject parent, JsonTree msg)
    {
        var template = msg.GetString("template");
        // Here the message itself names the piece, so no table row is needed and nothing is filled
        // in.
        if (template == "flow_widget")
            return XStyleMgr.AddWidget(parent, msg.GetString("widget_res_path"));
        // The table is asked first, so an unknown template adds nothing to the parent.
        if (!s_templates.TryGetValue(template, out var made) || XStyleMgr.AddWidget(parent, made.Piece) is not { } notice)
            return null;
        made.Fill(notice, msg);
        return notice;
    }

    static void FillTip(GameObject notice, JsonTree msg) => notice.GetWidget<Label>("tip").SetText(msg.GetString("tip"));

    static void FillResource(GameObject notice, JsonTree msg)
    {
        notice.GetWidget<Label>("money_count/value").SetInt(msg.GetInt("count"));
        notice.GetWidget<Sprite>("money_count/icon").SetSpriteName(UIMgr.GetResourceIcon(msg.GetString("type")));
    }

    /// <summary>
    /// A piece whose Fill calls this must hold an XZemViewBox; without one, using the result fails.
    /// </summary>
    static XZemViewBox Box(GameObject notice) => notice.FindComponent<XZemViewBox>()!;

    /// <summary>
    /// A count of 5 gives " X 5"; an item that names no count gives " X 1".
    /// </summary>
    static string CountText(JsonTree item) => " X " + item.GetInt("count", 1);

    // A tag, not the label's own colour: tags are toned so that they can be read.
    static void Name(GameObject notice, JsonTree thing, string column, string ending) => notice.GetWidget<Label>("name")
        .SetText(XColorTable.ItemQualityToBBCode(thing.GetInt("quality")) + Localization.Get(thing.GetString(column)) + ending);
}
