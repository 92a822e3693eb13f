namespace Crownmere;

/// <summary>Covers the whole view while a scene loads, with its progress and a tip.</summary>
public sealed class UISceneLoading : XUI
{
    const int Tips = 15;

    Slider m_slider = null!;
    double m_lastRefreshTiptime;

    public UISceneLoading() => (m_uiType, m_modal) = (UI_TYPE.FULL_SCREEN, MODAL_TYPE.MODAL);

    public static void Show() => UIMgr.instance.ShowUI("SceneLoadingUI", new());

    public override void OnStart() => m_slider = xWidget<Slider>("loading_bar");

    public override void OnShow(XEvent e)
    {
        m_slider.Value = 0;
        UpdateTip();
    }

    public override void OnRenderFrameUpdate()
    {
        // The bar glides, since a load comes on in leaps.
        m_slider.Value = Maths.Lerp(m_slider.Value, LoadingMgr.instance.GetLoadProgress(), Math.Min(1, Time.UnscaledDelta * 8));
        if (Time.Now - m_lastRefreshTiptime > ConfigManager.misc.GetInt("tip_refresh_interval", 5))
            UpdateTip();
    }

    // There is nothing to go back to.
    public override void OnEscape() { }

    void UpdateTip()
    {
        m_lastRefreshTiptime = Time.Now;
        xLabel("LoadingTip").SetTextKey($"loding_tips{GlobalManager.random.Next(1, Tips + 1)}");
    }
}
