namespace Crownmere;

/// <summary>A building of an alliance on its land, with nothing to do about it.</summary>
public sealed class UIUnionBuildingInfo : XUI
{
    public UIUnionBuildingInfo() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="type">What stands there, a <see cref="MAP_TP"/>.</param>
    /// <param name="data">The building: "k", "x", "y" and "buildId".</param>
    public static void Show(int type, JsonTree data) => UIMgr.instance.ShowUI("UnionBuildingInfoUI",
        JsonTree.Create("type", type, "data", data));

    public override void OnShow(XEvent e)
    {
        if (e.ps.GetSubJsonTree("data") is not { Count: > 0 } site)
        {
            CloseUI();
            return;
        }
        xLabel("title").SetText(ZemUnionController.GetUnionBuildingName(site.GetString("buildId")));
        xLabel("place").SetText($"{new MapPlace(site.GetInt("k"), site.GetInt("x"), site.GetInt("y"))}");
        xWidget<SiteStage>("stage").Show(site.GetInt("k"), site.GetInt("x"), site.GetInt("y"),
            site.GetString("buildId"), site.GetString("gImg"));
    }
}
