/*
 * Takes a number entered through UINumInput and passes it to the callback given to Show only if
 * the player's server list holds that kingdom; otherwise the hint appears and the screen stays
 * open.
 */
namespace Crownmere;

/// <summary>Finds a kingdom by its number.</summary>
public sealed class UIEarthSearch : XUI
{
    /// <summary>
    /// Starts as an empty action, so it needs no null check before OnShow sets it.
    /// </summary>
    Action<int> m_cb = static _ => { };

    public UIEarthSearch() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="cb">Gets the number of a kingdom that there is.</param>
    public static void Show(Action<int> cb) => UIMgr.instance.ShowUI("EarthSearchUI", JsonTree.Create("cb", cb));

    public override void OnStart()
    {
        xSubObject("NumBtn").SetListener(_ => UINumInput.Show(xSubObject("NumBtn"), info => xLabel("Num").SetText(info.GetString("num"))));
        xButton("SearchBtn").SetListener(_ => GotoOnClick());
    }

    public override void OnShow(XEvent e) => m_cb = (Action<int>)e.ps["cb"]!;

    public override void OnClickScreen() => CloseUI();

    public void GotoOnClick()
    {
        // Text that gives no number ends the search here and leaves the hint as it was.
        if (xLabel("Num").Text.ToInt() is not { } kid)
            return;
        var kingdoms = PreviewerEarthManager.GetServerList(Player.GetTree("serverInfo"));
        var isThere = kingdoms.Exists(server => server.GetInt("kid") == kid);
        xSubObject("Hint").SetActive(!isThere);
        if (!isThere)
            return;
        CloseUI();
        m_cb(kid);
    }
}
