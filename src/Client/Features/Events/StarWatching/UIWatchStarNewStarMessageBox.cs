/*
 * Tells the player the lamp's level, the energy of the rub and the coins it gave. Show wraps the
 * server's answer under "data", and OnShow reads it from there, so the numbers are those of this
 * one rub.
 */
namespace Crownmere;

/// <summary>What rubbing the lamp has brought.</summary>
public sealed class UIWatchStarNewStarMessageBox : XUI
{
    public UIWatchStarNewStarMessageBox() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="data">The server's answer to the rub.</param>
    public static void Show(JsonTree data, UIEventCallback? cb) =>
        UIMgr.instance.ShowUI("WatchStarNewStarMessageBoxUI", JsonTree.Create("data", data, "cb", cb));

    public override void OnShow(XEvent e)
    {
        var (level, coins) = (e.ps.GetInt("data.lamp_lv"), e.ps.GetInt("data.add_star_money"));
        xLabel("Label1").SetText(Localization.Get("starGaLevel", level));
        xLabel("Label2").SetText(Localization.Get("starGaLevelUp", level, e.ps.GetInt("data.chafe_energy_num"), coins));
        xWidget<XZemViewBox>("vb").SetItem("STAR_C", coins);
    }
}
