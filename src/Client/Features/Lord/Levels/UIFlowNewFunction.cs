/*
 * Shows the icons of newly opened features in a row, waits, moves each to its button in the main
 * view and closes. Show passes the ids on to OnShow, which keeps those marked as reminders that
 * have an icon to show; after the wait Fly looks up their targets.
 */
namespace Crownmere;

/// <summary>Shows for a moment what a new level has opened, and lets each fly to the button under which it will be found.</summary>
public sealed class UIFlowNewFunction : XOverlayUI
{
    const float STATE_WITE = 0.75f, STATE_FLOW = 0.75f; // sic

    public static void Show(List<string> feature_ids)
    {
        if (feature_ids.Count > 0)
            UIMgr.instance.ShowUI("FlowNewFunctionUI", JsonTree.Create("ids", feature_ids));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // The reminder test must come first: it drops ids without a configuration row, which
        // IconOf takes for granted.
        var features = (e.ps["ids"] as List<string> ?? []).Where(static id => Features.GetFeatureCfg(id)?.GetInt("reminder") == 1)
            .Select(static id => (Id: id, Icon: IconOf(id))).Where(static feature => feature.Icon != "").ToList();
        xWidget<XList>("FunctionList").Fill(features, (element, feature) =>
        {
            element.GetWidget<Sprite>("bg").SetSpriteName(feature.Icon);
            element.GetWidget<Label>("Label").SetTextKey(Features.GetFeatureCfg(feature.Id)!.GetString("name"));
        });
        DelayCall(STATE_WITE, _ => Fly(features.ConvertAll(static feature => feature.Id)));
    }

    /// <summary>Its own icon, or that of the way to it.</summary>
    static string IconOf(string id)
    {
        var own = Features.GetFeatureCfg(id)!.GetString("icon");
        return XStyleMgr.CheckSpriteName(own) ? own
            : Features.GetFatherEnterIcon(id) is { } way && XStyleMgr.CheckSpriteName(way) ? way : "";
    }

    /// <summary>
    /// Searches by the icon of the way to the feature, not by the feature's own icon.
    /// </summary>
    static GameObject? GetTarget(string id) =>
        Features.FindGameObjectBySpriteName(UIMgr.instance.GetUI("UIMainUI"), Features.GetFatherEnterIcon(id) ?? "");

    /// <summary>
    /// Pairs ids with list elements by position, so both must keep the order in which OnShow filled
    /// the list. A feature whose button is not found stays where it is until the view closes.
    /// </summary>
    void Fly(List<string> ids)
    {
        foreach (var (id, element) in ids.Zip(xWidget<XList>("FunctionList")))
            if (GetTarget(id) is { } target)
                TweenPosition.Begin(element.gameObject, STATE_FLOW, target.Position, true);
        DelayCall(STATE_FLOW, _ => CloseUI());
    }
}
