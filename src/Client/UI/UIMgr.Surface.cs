namespace Crownmere;

/// <remarks>The size of the surface, the player's input, and messages to open screens.</remarks>
public sealed partial class UIMgr
{
    int m_cornerClicks;
    double m_lastCornerClick;

    /// <summary>The surface as it is now: 640 units wide, and higher in a taller window.</summary>
    public static Vector2 desktopFullSize => CalcRealScreenSize();

    /// <summary>The part that no notch covers.</summary>
    public static Vector2 desktopFullSafeSize => CalcSafeScreenSize();

    /// <summary>The surface in world space: left, bottom, right and top.</summary>
    public static Vector4 screenRect
    {
        get
        {
            var corners = uiRoot.GetComponent<Panel>()!.WorldCorners;
            return new(corners[0].X, corners[0].Y, corners[2].X, corners[2].Y);
        }
    }

    public bool isInputEnabled => Touches.Enabled;

    public static Vector2 CalcRealScreenSize() => Size(uiRoot.GetComponent<Panel>()!.LocalCorners);

    public static Vector2 CalcSafeScreenSize() => Size(uiRoot.GetComponent<Panel>()!.SafeCorners);

    /// <summary>
    /// Turns the surface, and the window with it. The upright design belongs to "landscape"; the other one lies on its side.
    /// </summary>
    public void SetScreenOrientation(bool isLandscape)
    {
        IsLandscape = isLandscape;
        var (width, height) = ((int)desktopSize.X, (int)desktopSize.Y);
        (Desktop.ManualWidth, Desktop.ManualHeight) = isLandscape ? (width, height) : (height, width);
        Desktop.Resize(Desktop.Pixels.X, Desktop.Pixels.Y);
    }

    public void ScreenSizeChanged()
    {
        m_resized = false;
        foreach (var ui in m_uiMap.Values.ToArray())
        {
            if (ui is { Destroyed: false, ActiveSelf: true } && ui.GetComponent<XUI>() is { } xui && xui.IsInitOver())
                xui.ScreenSizeChanged();
        }
    }

    /// <summary>Touches do nothing until <see cref="EnableInput"/>. Calls are not counted: the last one holds.</summary>
    public void DisableInput() => Touches.Enabled = false;

    public void EnableInput() => Touches.Enabled = true;

    public void OnClickUI(GameObject go)
    {
        // What was typed so far has been used, or given up, also where the page stays open.
        m_typedInto = null;
        ClickCorner(ScreenPosToDesktopPos(Touches.Current.Position));
        lastClickTime = Time.Now;
    }

    /// <summary>Ten quick clicks into the top left corner show the log.</summary>
    /// <param name="clickPos">On the surface, from its middle.</param>
    public void ClickCorner(Vector3 clickPos)
    {
        const int Clicks = 10;
        const float Corner = 100, LongestPause = 1;

        var size = desktopFullSize;
        if (clickPos.X > Corner - size.X / 2 || clickPos.Y < size.Y / 2 - Corner)
            return;
        m_cornerClicks = Time.RealNow - m_lastCornerClick > LongestPause ? 1 : m_cornerClicks + 1;
        m_lastCornerClick = Time.RealNow;
        if (m_cornerClicks < Clicks)
            return;
        m_cornerClicks = 0;
        UILogViewer.Show();
    }

    /// <summary>The back key closes what lies over the foremost screen, or else leaves it, and the game when none is open.</summary>
    public void OnEscape()
    {
        // Taps wait for the server's answer too: a screen that has closed would miss it.
        if (GuideManager.IsGuiding || UINetworkLoading.IsVisible())
            return;
        if ((GetFrontUI() ?? GetCurrentFullScreenUI()) is not { } screen)
            StartRoutine(UserPlatformMgr.instance.StartExitGame());
        else if (screen.gameObject.GetComponentsInChildren<IPassing>() is [.., var part])
            part.Leave();
        else
            screen.OnEscape();
    }

    /// <summary>Calls a method of an open screen by name: "UpdateUI", "RefreshView". A screen without it ignores the call.</summary>
    public void OnEvent(string uiname, string eventName, object? userdata = null)
    {
        if (FindUI(uiname) is { Active: true } ui && ui.GetComponent<XUI>()?.IsInitOver() == true)
            ui.Send(eventName, userdata);
    }

    static Vector2 Size(Vector3[] corners) => new(corners[2].X - corners[0].X, corners[2].Y - corners[0].Y);
}
