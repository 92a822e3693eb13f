/*
 * Show opens the dialog and passes the kind and the id of one building along as event parameters.
 * OnShow stores both with the city controller; the sure button hands them to RemoveBuilding, whose
 * callback reports the removal and closes the dialog.
 */
namespace Crownmere;

/// <summary>Asks whether a building is to be torn down, and does it.</summary>
public sealed class UIRemoveBuilding : XUI
{
    ZemCityController m_zemCityCtrl = null!;
    string build_id = "", build_idu = "";

    public UIRemoveBuilding() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string build_id, string build_idu) =>
        UIMgr.instance.ShowUI("RemoveBuildingUI", JsonTree.Create("build_id", build_id, "build_idu", build_idu));

    public override void OnStart()
    {
        xLabel("Desc").SetTextKey("build_prompt_M5");
        xButton("CancelBtn").SetListener(_ => CloseUI());
        // The listener reads the fields when it is pressed, so it uses what the latest OnShow
        // stored.
        xButton("SureBtn").SetListener(_ => m_zemCityCtrl.RemoveBuilding(build_id, build_idu, _ =>
        {
            UIMgr.instance.ShowMessage("guild_removeFinish");
            CloseUI();
        }));
    }

    public override void OnShow(XEvent e)
    {
        m_zemCityCtrl = City;
        (build_id, build_idu) = (e.ps.GetString("build_id"), e.ps.GetString("build_idu"));
        xWidget<Sprite>("view").SetSpriteName(CityBuildings.ViewOf(build_id, City.GetBuildLvByIdu(build_idu)));
    }
}
