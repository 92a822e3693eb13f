namespace Crownmere;

/// <summary>
/// A screen about one place of the city. The city shows that place above it, until the last such screen is closed: one may lie
/// over another.
/// </summary>
public abstract class BuildingScreen : XUI
{
    static readonly List<BuildingScreen> s_open = [];

    /// <summary>The place, a number written as text.</summary>
    protected string m_build_idu = "";

    public override void OnShow(XEvent e)
    {
        m_build_idu = e.ps.GetString("build_idu");
        if (!s_open.Contains(this))
            s_open.Add(this);
    }

    public override void OnClose(XEvent e)
    {
        s_open.RemoveAll(screen => screen == this || !screen.IsAlive());
        if (s_open.Count == 0)
            ScreenshotsManager.OnNeedScreenUIClose(m_build_idu);
    }
}
