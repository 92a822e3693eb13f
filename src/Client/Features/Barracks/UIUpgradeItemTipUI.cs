namespace Crownmere;

/// <summary>Asks before diamonds are spent on work that goes on meanwhile, so that the price falls while the player thinks.</summary>
public sealed class UIUpgradeItemTipUI : XUI
{
    public UIUpgradeItemTipUI() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string num, Action cb) => UIMgr.instance.ShowUI("UpgradeItemTipUI", JsonTree.Create("cb", cb, "num", num));

    public override void OnShow(XEvent e)
    {
        xButton("btn").SetListener(_ =>
        {
            (viewData!.GetObject("cb") as Action)?.Invoke();
            CloseUI();
        });
        GuideActionManager.ForceAddClickRect("btn_confirm", xSubObject("btn"));
        GuideManager.Tell("EnterView", "view_alertpanel");
        UpdateUI(e.ps.GetInt("num"));
    }

    /// <summary>Shows a new price. The screen of the work calls this by its name.</summary>
    public void UpdateUI(int num) => xWidget<PriceTag>("btn").Show("D", num);
}
