namespace Crownmere;

/// <summary>
/// A screen that a hub lays over its content, below its tabs. It leaves the tabs free, and the back key closes it together with the hub.
/// Its layout begins with the part "hub_area".
/// </summary>
/// <param name="hubs">The screens to which it may belong.</param>
public abstract class HubPage(params string[] hubs) : XUI
{
    /// <summary>Closes what lies over a hub, but for one screen.</summary>
    public static void CloseOver(string hub, string but = "")
    {
        foreach (var screen in GlobalManager.uiRoot.Children.ToArray())
            if (screen.GetComponent<HubPage>() is { } page && page.Belongs(hub) && page.uiName != but && page.IsActive())
                page.CloseUI();
    }

    public override void OnEscape()
    {
        base.OnEscape();
        foreach (var hub in hubs)
            UIMgr.instance.CloseUI(hub);
    }

    /// <summary>With the hub, which would stay behind empty.</summary>
    protected override void CloseAsOver()
    {
        base.CloseAsOver();
        OnEscape();
    }

    bool Belongs(string hub) => hubs.Contains(hub);
}
