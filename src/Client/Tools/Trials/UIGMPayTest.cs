/*
 * Puts two static flags of StoreAdapter under switches: OnStart has each switch write its flag,
 * OnShow reads both back, so the screen keeps no state of its own.
 */
namespace Crownmere;

/// <summary>Switches what the stores write into the log, for whoever tests payments.</summary>
public sealed class UIGMPayTest : XUI
{
    public UIGMPayTest() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("GMPayTestUI");

    public override void OnStart()
    {
        xWidget<Switch>("btn_OPEN_LOG").SetListener(static on => StoreAdapter.OPEN_LOG = on);
        xWidget<Switch>("btn_OPEN_1166").SetListener(static on => StoreAdapter.TEST_OPEN_1166 = on);
        xButton("shop").SetListener(_ =>
        {
            CloseUI();
            UIStoredValueNew.Show();
        });
    }

    public override void OnShow(XEvent e)
    {
        // The flags outlive the screen, so a switch must take its position from them whenever the
        // screen is shown.
        xWidget<Switch>("btn_OPEN_LOG").IsOn = StoreAdapter.OPEN_LOG;
        xWidget<Switch>("btn_OPEN_1166").IsOn = StoreAdapter.TEST_OPEN_1166;
        xLabel("platform").SetText(ResourceManager.serverConfig.GetString("pay_platform"));
    }
}
