using System.Collections;
using System.Globalization;

namespace Crownmere;

/// <summary>Clouds that close over the view while the game changes what lies behind them, and part again.</summary>
public sealed class UICloudLoading : XUI
{
    public enum STATE
    {
        Idle,
        Closing,
        Close,
        Opening,
        Open,
    }

    const string Name = "CloudLoadingUI";
    const float ClosingTime = 0.5f;
    const float OpeningTime = 0.8f;

    /// <summary>So long they wait at most until what lies behind them is painted, and so many frames until that is known.</summary>
    const float Patience = 6;
    const int Frames = 3;

    STATE m_state;
    Widget m_leftCloud = null!;
    Widget m_rightCloud = null!;
    bool m_finishLoading;
    double m_met;
    int m_metFrame;
    UIEventCallback? onCloudClose;

    /// <summary>Nobody shall see a land without its ground.</summary>
    bool IsPainted => Time.Frame >= m_metFrame + Frames
        && (Bakery.Current is not { HasHoles: true } || Time.RealNow >= m_met + Patience);

    public UICloudLoading() => m_uiType = UI_TYPE.LoadingUI;

    /// <param name="autoClose">The clouds part at once when they have met.</param>
    /// <param name="onCloudClose">Told when nothing of the view can be seen.</param>
    public static void Show(bool autoClose, UIEventCallback? onCloudClose) =>
        UIMgr.instance.ShowUI(Name, JsonTree.Create("auto_close", autoClose, "on_cloud_close", onCloudClose));

    /// <summary>Steps that end when the clouds cover the view. They part after <see cref="NoticeProcessFinish"/>.</summary>
    public static IEnumerator ShowUIAsync(bool autoClose)
    {
        var clouds = UIMgr.instance.ShowUI(Name, new())?.GetComponent<UICloudLoading>();
        while (clouds is { Destroyed: false } && clouds.gameObject.ActiveSelf && !clouds.IsClose())
            yield return new WaitSeconds(0.1f);
    }

    /// <summary>Nothing of the view can be seen.</summary>
    public static bool IsViewCovered => UIMgr.instance.Alive()?.GetUI(Name)?.GetComponent<UICloudLoading>() is { m_state: STATE.Close };

    public static void NoticeProcessFinish() => UIMgr.instance.OnEvent(Name, nameof(OnFinishLoading));

    public override void OnStart()
    {
        m_leftCloud = xWidget<Widget>("leftCloud");
        m_rightCloud = xWidget<Widget>("rightCloud");
    }

    public override void OnShow(XEvent e)
    {
        m_finishLoading = e.ps.GetBool("auto_close");
        onCloudClose = e.ps["on_cloud_close"] as UIEventCallback;
        xSubObject("progress").SetActive(!m_finishLoading);
        CloudClose();
    }

    public override void OnRenderFrameUpdate()
    {
        if (m_state is STATE.Closing or STATE.Close)
            xLabel("processPrecent").SetText(LoadingMgr.instance.GetLoadProgress().ToString("P0", CultureInfo.CurrentCulture));
        if (m_finishLoading && m_state == STATE.Close && IsPainted)
            CloudUnfold();
        else if (m_finishLoading && m_state == STATE.Open)
            CloseUI();
    }

    public override void OnClose(XEvent e) => m_state = STATE.Idle;

    // There is nothing to go back to.
    public override void OnEscape() { }

    public void OnFinishLoading() => m_finishLoading = true;

    public bool IsClose() => m_state == STATE.Close;

    void CloudClose()
    {
        m_state = STATE.Closing;
        TweenCloud(m_leftCloud, -m_leftCloud.Width, 0, ClosingTime);
        TweenCloud(m_rightCloud, m_rightCloud.Width, 0, ClosingTime);
    }

    void CloudUnfold()
    {
        m_state = STATE.Opening;
        xSubObject("progress").SetActive(false);
        TweenCloud(m_leftCloud, 0, -m_leftCloud.Width, OpeningTime);
        TweenCloud(m_rightCloud, 0, m_rightCloud.Width, OpeningTime);
    }

    void TweenCloud(Widget cloud, float from, float to, float keepTime)
    {
        cloud.gameObject.LocalPosition = new(from, 0, 0);
        TweenPosition.Begin(cloud.gameObject, keepTime, new(to, 0, 0)).SetOnFinished(OnAnimationFinish);
    }

    /// <summary>Both clouds arrive at the same time; the first one settles it.</summary>
    void OnAnimationFinish()
    {
        if (m_state == STATE.Opening)
            m_state = STATE.Open;
        else if (m_state == STATE.Closing)
        {
            (m_state, m_met, m_metFrame) = (STATE.Close, Time.RealNow, Time.Frame);
            onCloudClose?.Invoke(new());
        }
    }
}
