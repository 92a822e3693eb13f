/*
 * Shows name, description and figure of the lover whose id is handed to Show, with a button that
 * runs the optional callback and closes the window.
 */
namespace Crownmere;

/// <summary>Shows a lover in her first dress to whoever thinks of winning her.</summary>
public sealed class UILoverPreview : XUI
{
    public static void Show(string id, UIEventCallback? cb) => UIMgr.instance.ShowUI("LoverPreviewUI", JsonTree.Create("id", id, "cb", cb));

    public override void OnStart()
    {
        // The callback runs before the window closes; UILoveBuy passes null, so from there the
        // button just closes it.
        xButton("btn_unlock").SetListener(_ =>
        {
            (viewData!["cb"] as UIEventCallback)?.Invoke(JsonTree.Empty);
            CloseUI();
        });
    }

    public override void OnShow(XEvent e)
    {
        var id = e.ps.GetString("id");
        xLabel("title").SetTextKey(LoverController.GetRow(id).GetString("name"));
        xLabel("desc").SetTextKey(LoverController.GetRow(id).GetString("desc_bg"));
        xWidget<LoverStage>("stage").Show("model_" + id);
    }
}
