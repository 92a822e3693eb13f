namespace Crownmere;

/// <summary>Leads an officer to the ore that the first stronghold wants, or lets him build without when there is none.</summary>
public sealed class UIBuildingUnionResMessageBox : XUI
{
    public UIBuildingUnionResMessageBox() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    bool HasOre => viewData!.GetString("x") != "" && viewData.GetString("y") != "";

    /// <param name="cb">Gets "searchBtn" as "type" with the cell "x" and "y", or "okBtn".</param>
    /// <param name="x">The ore, or "" for none.</param>
    /// <param name="y">The ore.</param>
    public static void Show(UIEventCallback? cb, string x, string y) =>
        UIMgr.instance.ShowUI("BuildingUnionResMessageBox", JsonTree.Create("cb", cb, "x", x, "y", y));

    public override void OnStart()
    {
        xButton("searchBtn").SetListener(_ => Answer(JsonTree.Create("type", "searchBtn", "x", viewData!.GetInt("x"),
            "y", viewData.GetInt("y"))));
        xButton("okBtn").SetListener(_ => Answer(JsonTree.Create("type", "okBtn")));
        xButton("showMapBtn").SetListener(_ =>
        {
            CloseUI();
            MiniWorld.Show();
        });
    }

    public override void OnShow(XEvent e)
    {
        xSubObject("searchBtn").SetActive(HasOre);
        xSubObject("okBtn").SetActive(!HasOre);
        xSubObject("ways").LayRow(gap: 12);
    }

    void Answer(JsonTree answer)
    {
        CloseUI();
        (viewData!.GetObject("cb") as UIEventCallback)?.Invoke(answer);
    }
}
