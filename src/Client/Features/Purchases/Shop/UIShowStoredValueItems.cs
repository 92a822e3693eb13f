namespace Crownmere;

/// <summary>All that is in a pack, and the button that buys it.</summary>
public sealed class UIShowStoredValueItems : XUI
{
    public UIShowStoredValueItems() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="time">Seconds for which the pack is sold.</param>
    public static void Show(string activityId, JsonTree configValue, int time) =>
        UIMgr.instance.ShowUI("ShowStoredValueItemsUI",
            JsonTree.Create("activityId", activityId, "configValue", configValue, "time", time));

    public override void OnShow(XEvent e)
    {
        xLabel("TitleBG/title").SetTextKey(e.ps.GetString("configValue.name"));
        xSubObject("pack").GetComponent<PackOffer>()!.Show(e.ps.GetString("activityId"), CloseUI);
        topFrame!.FitTo(xWidget<ScrollView>("contents"), xWidget<XList>("contents").GetComponent<Widget>()!.Height);
    }
}
