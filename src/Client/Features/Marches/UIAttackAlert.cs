namespace Crownmere;

/// <summary>The edge of the screen pulses until a moment when something happens. What lies below can be used meanwhile.</summary>
public sealed class UIAttackAlert : XOverlayUI
{
    const float Pale = .5f;

    const int PulseSeconds = 1;

    /// <param name="data">"time" is that moment.</param>
    public static void Show(JsonTree data) => UIMgr.instance.ShowUI("AttackAlertUI", JsonTree.Create("data", data));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        var left = e.ps.GetSubJsonTree("data") is { } data ? data.GetInt("time") - Now : PulseSeconds;
        if (left <= 0)
        {
            CloseUI();
            return;
        }
        var edge = xSubObject("Alert");
        edge.GetComponent<Sprite>()!.Alpha = Pale;
        var pulse = TweenAlpha.Begin(edge, PulseSeconds, 1);
        (pulse.Style, pulse.Ease) = (TweenStyle.PingPong, Ease.EaseOut);
        TimerMgr.instance.SetDelayTimer(this, "end", left, CloseUI);
    }
}
