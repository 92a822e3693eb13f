namespace Crownmere;

/// <summary>
/// A screen that a hub lays over its content, below its tabs. It leaves the tabs free, and the back key closes it together with the hub.
/// Its layout begins with the part "hub_area".
/// </summary>
/// <param name="hubs">The screens to which it may belong.</param>
public abstract class HubPage(params string[] hubs) : XUI
{
    public override void OnEscape()
    {
        base.OnEscape();
        foreach (var hub in hubs)
            UIMgr.instance.CloseUI(hub);
    }
}
