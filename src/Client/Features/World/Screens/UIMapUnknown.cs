namespace Crownmere;

/// <summary>Something on the world map that this version of the game doesn't know: only its place can be told.</summary>
public sealed class UIMapUnknown : XUI
{
    public UIMapUnknown() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="data">The cell: "k", "x" and "y".</param>
    public static void Show(JsonTree data) =>
        UIMgr.instance.ShowUI("MapUnknownUI", JsonTree.Create("k", data.GetInt("k"), "x", data.GetInt("x"), "y", data.GetInt("y")));

    public override void OnShow(XEvent e) =>
        xLabel("pos").SetText(Localization.Get("Maincity_147", e.ps.GetInt("k"), e.ps.GetInt("x"), e.ps.GetInt("y")));

    public override void OnClickScreen() => CloseUI();
}
