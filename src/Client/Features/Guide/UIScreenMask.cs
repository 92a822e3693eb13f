namespace Crownmere;

/// <summary>
/// Darkens the screen but for one thing, points at it and waits until the player taps it. When he can't, since it is gone or covered,
/// the mask gives way.
/// </summary>
public sealed class UIScreenMask : XOverlayUI
{
    public const string Name = "ScreenMaskUI";

    const int Front = 10000;
    const string Round = "2";

    /// <summary>Screens need a moment to open.</summary>
    const float Patience = 1;

    /// <summary>Nobody waits longer for a guide that has forgotten him.</summary>
    const float FullPatience = 10;

    /// <summary>Room for the arrow above the hole.</summary>
    const float ArrowRoom = 120;

    /// <summary>Null while the whole screen is closed to taps.</summary>
    GuideObj? m_guide;

    Collider? m_target;
    float m_waited, m_shade;

    /// <summary>What the player shall tap; null while it isn't there.</summary>
    public GameObject? Target => m_target.Alive()?.gameObject;

    public static void Show(GuideObj guide) => UIMgr.instance.ShowUI(Name, JsonTree.Create("guide", guide));

    /// <summary>Keeps all taps away until the mask is closed, or another step has something to tap.</summary>
    public static void ShowFull(bool isDark) => UIMgr.instance.ShowUI(Name, JsonTree.Create("is_dark", isDark));

    public override void OnStart()
    {
        base.OnStart();
        m_shade = xWidget<Widget>("bg").Alpha;
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UIMgr.SetDepth(gameObject, Front);
        BatteryMgr.instance.OnShowGuideDialog(true);
        (m_guide, m_waited) = (e.ps["guide"] as GuideObj, 0);
        xWidget<Widget>("bg").Alpha = e.ps.GetBool("is_dark", true) ? m_shade : 0;
        xSubObject("arrowPre").SetActive(false);
        xWidget<XTextureWithScreenMask>("bg").SetMaskCenter(default, 0, 0);
    }

    public override void OnRenderFrameUpdate()
    {
        var target = m_guide is null ? null : GuideActionManager.GetClickRect(m_guide.Target)?.GetComponentInChildren<Collider>();
        Catch(target);
        if (target is not null && PointAt(target, m_guide!))
            m_waited = 0;
        else if ((m_waited += Time.UnscaledDelta) > (m_guide is null ? FullPatience : Patience))
            GiveWay();
    }

    public override void OnClose(XEvent e)
    {
        Catch(null);
        BatteryMgr.instance.OnShowGuideDialog(false);
        base.OnClose(e);
    }

    /// <summary>Takes the taps on a thing in its place, and lets go of the one before.</summary>
    void Catch(Collider? target)
    {
        if (target == m_target)
            return;
        if (m_target.Alive() is { } old)
            Listener.Get(old.gameObject).Mask = null;
        m_target = target;
        if (target is not null)
            Listener.Get(target.gameObject).Mask = OnTap;
    }

    /// <summary>Puts the hole and the arrow where a thing is now. False when a finger wouldn't reach it there.</summary>
    bool PointAt(Collider target, GuideObj guide)
    {
        if (target.Area is not var (middle, half))
            return false;
        var (at, corner) = (target.gameObject.ToWorld(new(middle, 0)), gameObject.ToLocal(target.gameObject.ToWorld(new(middle + half, 0))));
        var center = gameObject.ToLocal(at);
        var size = guide.Param(1) == Round ? new(guide.Number(2)) : new Vector2(corner.X - center.X, corner.Y - center.Y);
        var sheet = xWidget<XTextureWithScreenMask>("bg");
        if (guide.Param(1) == Round)
            sheet.SetMaskCenter(new(at.X, at.Y), size.X, size.X / 4);
        else
            sheet.SetRectCenter(new(at.X, at.Y), size.X / UIMgr.desktopFullSize.X, size.Y / UIMgr.desktopFullSize.Y);

        var arrow = xSubObject("arrowPre");
        arrow.SetActive(true);
        var isBelow = center.Y + size.Y + ArrowRoom > UIMgr.desktopFullSize.Y / 2;
        arrow.LocalPosition = center + new Vector3(0, isBelow ? -size.Y : size.Y, 0);
        arrow.LocalAngles = new(0, 0, isBelow ? 180 : 0);
        return Touches.Under(Desktop.ToWindow(at))?.IsInside(target.gameObject) == true;
    }

    /// <summary>The step is done before the thing does what it always does, as that may begin the next one.</summary>
    void OnTap(GameObject tapped)
    {
        var (guide, step, building) = (GuideManager.instance, m_guide!, GuideManager.instance.m_jumpBuildId);
        CloseUI();
        guide.m_jumpBuildId = "";
        guide.CompleteGuideStep(step, true);
        if (building == "")
            Listener.Get(tapped).Click?.Invoke(tapped);
        else
            UIBuildBuildingInfo.GuideShow(building, step.Target);
    }

    void GiveWay()
    {
        GlobalManager.Log($"The guide can't point at {m_guide?.Target} in {m_guide?.id}");
        CloseUI();
        GuideManager.Battle?.Resume();
    }
}
