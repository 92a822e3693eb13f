/*
 * A progress window over the bundle sizes that AssetBundleManager reports. Opening it resets the
 * widgets, and the frame callback then polls the sizes and closes the window once loaded reaches
 * total. Leaving by a button also clears the waiting bundles, which the automatic close does not
 * do.
 */
namespace Crownmere;

/// <summary>Shows how much of the new content has arrived, and closes when all of it is there.</summary>
public sealed class UIUpdateRes : XUI
{
    /// <summary>Frames between two looks.</summary>
    const int Interval = 10;

    Slider m_slider = null!;
    int m_ticks;

    public UIUpdateRes() => (m_modal, m_uiType) = (MODAL_TYPE.MODAL, UI_TYPE.TOP);

    /// <summary>Opens the screen, except while the game starts, which has a bar of its own.</summary>
    public static void Show()
    {
        // With no current state the comparison still holds, so the screen opens.
        if (GlobalManager.currentState?.name != GlobalManager.SN_UPDATE)
            UIMgr.instance.ShowUI("UpdateResource");
    }

    public override void OnStart()
    {
        m_slider = xWidget<Slider>("progress");
        xLabel("desc").SetTextKey("s_update_res_desc");
        xButton("ok").SetListener(_ => Redraw());
        xButton("back").SetListener(_ => Leave(GlobalManager.currentState?.name != GlobalManager.SN_CITY));
        xButton("close").SetListener(_ => Leave(false));
    }

    public override void OnShow(XEvent e)
    {
        Redraw();
        AssetBundleManager.instance.PrintBundleInfo();
    }

    public override void OnRenderFrameUpdate()
    {
        // Nine frames pass without work; the tenth resets the counter and reads the sizes.
        if (++m_ticks < Interval)
            return;
        m_ticks = 0;
        var total = AssetBundleManager.instance.GetAllBundleSize();
        var done = AssetBundleManager.instance.GetLoadedBundleSize();
        xLabel("num").SetText($"{XUtil.FormatBytes(done)}/{XUtil.FormatBytes(total)}");
        // A total of 0 closes the window here, so the division below never meets it. The cast
        // keeps the fraction: 3 of 12 gives 0.25.
        if (done >= total)
            CloseUI();
        else
            m_slider.Value = (float)done / total;
    }

    void Redraw()
    {
        m_slider.Value = 0;
        xSubObject("ok").SetActive(false);
        xSubObject("back").SetActive(false);
        xSubObject("close").SetActive(true);
    }

    void Leave(bool toCity)
    {
        if (toCity)
            CityMgr.instance.EnterCity();
        else
            CloseUI();
        AssetBundleManager.instance.ClearWaitBundles();
    }
}
