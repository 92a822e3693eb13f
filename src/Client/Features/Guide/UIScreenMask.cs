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
    const float OpeningTime = 1;

    /// <summary>Nobody waits longer for a guide that has forgotten him.</summary>
    const float LongestWait = 10;

    /// <summary>Room for the arrow above the hole.</summary>
    const float ArrowRoom = 120;

    /// <summary>Null while the whole screen is closed to taps.</summary>
    GuideObj? m_guide;

    /// <summary>What takes the player's taps there.</summary>
    GameObject? m_caught;

    float m_waited, m_shade;

    /// <summary>What the player shall tap; null while he can't.</summary>
    public GameObject? Target { get; private set; }

    public static void Show(GuideObj guide) => UIMgr.instance.ShowUI(Name, JsonTree.Create("guide", guide));

    /// <summary>Keeps all taps away until the mask is closed, or another step has something to tap.</summary>
    public static void ShowFull(bool isDark) => UIMgr.instance.ShowUI(Name, JsonTree.Create("is_dark", isDark));

    public override void OnStart() => m_shade = xWidget<Widget>("bg").Alpha;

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
        Target = m_guide is null ? null : GuideActionManager.GetClickRect(m_guide.Target);
        Catch(Target is null ? null : PointAt(Target, m_guide!));
        if (m_caught is null)
            Target = null;
        else
            m_waited = 0;
        // While an answer is awaited, a loading screen lies over everything.
        if (m_caught is null && UIMgr.instance.openingUILoadingCount == 0
            && (m_waited += Time.UnscaledDelta) > (m_guide is null ? LongestWait : OpeningTime))
            GiveWay();
    }

    public override void OnClose(XEvent e)
    {
        Catch(null);
        BatteryMgr.instance.OnShowGuideDialog(false);
    }

    /// <summary>Takes the taps on a thing and on the buttons that it holds in their place, and lets go of the one before.</summary>
    void Catch(GameObject? thing)
    {
        if (thing == m_caught)
            return;
        if (m_caught.Alive() is { } old)
        {
            Divert(old, null);
            ShowBubble(old, true);
        }
        m_caught = thing;
        if (thing is not null)
        {
            Divert(thing, OnTap);
            ShowBubble(thing, false);
        }

        static void Divert(GameObject thing, Action<GameObject>? where)
        {
            Listener.Get(thing).Mask = where;
            foreach (var part in thing.GetComponentsInChildren<Collider>())
                Listener.Get(part.gameObject).Mask = where;
        }
    }

    /// <summary>The arrow over a building would seem to point at its bubble, which takes no taps meanwhile.</summary>
    static void ShowBubble(GameObject thing, bool isShown)
    {
        if (thing.GetComponentInParent<SceneItem>()?.gameObject.Find("TipBg") is { } bubble && !thing.IsInside(bubble))
            bubble.GetComponent<Widget>()!.Alpha = isShown ? 1 : 0;
    }

    /// <summary>
    /// Puts the hole and the arrow where a thing is now. Gives what a finger reaches there: the thing, the ground below one that
    /// takes no taps itself, or who passes before it on a map; null when something else lies over it.
    /// </summary>
    GameObject? PointAt(GameObject target, GuideObj guide)
    {
        var collider = target.GetComponentInChildren<Collider>();
        if (AreaOf(target, collider) is not var (at, edge))
            return null;
        var (center, corner) = (gameObject.ToLocal(at), gameObject.ToLocal(edge));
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
        var reached = Touches.Under(Desktop.ToWindow(at));
        if (collider is null)
            return reached?.IsInside(gameObject) == false ? reached : null;
        return reached?.IsInside(collider.gameObject) == true ? collider.gameObject : IsPassing(reached, target) ? reached : null;
    }

    /// <summary>An army or somebody in the streets hides nothing for good.</summary>
    static bool IsPassing(GameObject? reached, GameObject target) =>
        reached?.GetComponentInParent<MapScroll>() is { } map && target.IsInside(map.gameObject);

    /// <summary>The middle and a corner of what a finger hits, or of the picture of a thing that takes no taps.</summary>
    static (Vector3 Middle, Vector3 Corner)? AreaOf(GameObject target, Collider? collider)
    {
        if (collider is null)
            return target.GetComponentInChildren<Widget>() is { } picture ? (picture.WorldCenter, picture.WorldCorners[2]) : null;
        return collider.Area is var (middle, half)
            ? (collider.gameObject.ToWorld(new(middle, 0)), collider.gameObject.ToWorld(new(middle + half, 0))) : null;
    }

    /// <summary>The step is done before the thing does what it always does, as that may begin the next one.</summary>
    void OnTap(GameObject tapped)
    {
        var (guide, step, building) = (GuideManager.instance, m_guide!, GuideManager.instance.m_jumpBuildId);
        // Who passes before it isn't meant.
        if (Target?.GetComponentInChildren<Collider>()?.gameObject is { } meant && !tapped.IsInside(meant))
            tapped = meant;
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
