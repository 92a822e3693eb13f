/*
 * Lets the player type X and Y and sends them to the world map. Show puts the starting cell into
 * the static m_curPos, each number typed replaces one coordinate of it, and ShowPlace writes both
 * back to the labels. The goTo button closes the screen and passes the cell on as an OnScrollTo
 * event.
 */
using System.Globalization;

namespace Crownmere;

/// <summary>Leads to a cell that the player names by its numbers.</summary>
public sealed class UIWorldMapGoTo : XUI
{
    const string Map = "WorldMapUI";

    static Vector2 m_curPos;

    public UIWorldMapGoTo() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static int m_maxX => ConfigManager.misc.GetInt("worldmap_max_x", 2 * MapMgr.instance.mapW);

    static int m_maxY => ConfigManager.misc.GetInt("worldmap_max_Y", MapMgr.instance.mapH);

    /// <param name="pos">The cell that is shown at first.</param>
    public static void Show(Vector2 pos)
    {
        // Nothing opens, and m_curPos stays as it was, while a place is being chosen on the map.
        if (UIWorldMap.IsChoosingPlace)
            return;
        m_curPos = pos;
        UIMgr.instance.ShowUI("WorldMapGoToUI");
    }

    public override void OnStart()
    {
        // A number above the maximum becomes the maximum: with a limit of 1000, 1200 gives 1000.
        // ShowPlace then shows the capped number.
        xButton("X/name").SetListener(field => Type(field, static number => m_curPos.X = Math.Min(number, m_maxX)));
        xButton("Y/name").SetListener(field => Type(field, static number => m_curPos.Y = Math.Min(number, m_maxY)));
        xButton("goTo").SetListener(_ =>
        {
            CloseUI();
            UIMgr.instance.OnEvent(Map, nameof(UIWorldMap.OnScrollTo), JsonTree.Create("x", (int)m_curPos.X, "y", (int)m_curPos.Y));
        });
    }

    public override void OnShow(XEvent e) => ShowPlace();

    public override void OnClickScreen() => CloseUI();

    void Type(GameObject field, Action<int> take) => UINumInput.Show(field, reply =>
    {
        take(reply.GetInt("num"));
        ShowPlace();
    });

    void ShowPlace()
    {
        xLabel("X/name/input").SetText(m_curPos.X.ToString(CultureInfo.InvariantCulture));
        xLabel("Y/name/input").SetText(m_curPos.Y.ToString(CultureInfo.InvariantCulture));
    }
}
