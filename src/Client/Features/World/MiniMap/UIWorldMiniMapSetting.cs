/*
 * Shows the view flag that Show passes in as a toggle; OK sends a changed value off, hands the
 * answer to the mini map and closes.
 */
namespace Crownmere;

/// <summary>Lets the leader choose whether only his officers see where the members are.</summary>
public sealed class UIWorldMiniMapSetting : XUI
{
    JsonTree m_data = new();

    public UIWorldMiniMapSetting() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static bool MayChange => Player.GetInt("group.status") == (int)UNION_MEMBER_POST.LEADER;

    Toggle Limit => xWidget<Toggle>("viewLimit");

    public static void Show(int view) => UIMgr.instance.ShowUI("WorldMiniMapSettingUI", JsonTree.Create("view", view));

    public override void OnStart() => xButton("OK").SetListener(_ => Save());

    public override void OnShow(XEvent e)
    {
        m_data = e.ps;
        Limit.Value = m_data.GetInt("view") == 1;
        Limit.Enabled = MayChange;
        // Members other than the leader find the toggle disabled, and a click there tells them
        // why.
        xSubObject("viewLimit").SetListener(MayChange ? null : static _ => UIMgr.instance.ShowMessage("minimap_leader"));
    }

    public override void OnClickScreen() => CloseUI();

    void Save()
    {
        var view = Limit.Value ? 1 : 0;
        // Opened with 1 and still on gives 1 == 1, so no request is made.
        if (view == m_data.GetInt("view"))
            CloseUI();
        else
            Ask("GroupAction.setMapViewFlag", JsonTree.Create("view", view), info =>
            {
                // The map takes the flag from the answer, not from the toggle, and the window
                // stays open until that answer comes.
                UIMgr.instance.OnEvent("WorldMiniMapUI", nameof(UIWorldMiniMap.UpdateInfo), JsonTree.Create("view", info.GetInt("view")));
                CloseUI();
            });
    }
}
