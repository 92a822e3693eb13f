/*
 * Plays a game of exchanging pieces on the device itself: Begin shuffles the numbers, Exchange
 * swaps two by click or drag, and the picture is whole when each piece n lies on place n. A game
 * finishes through End when it is won, when time runs out or when the window closes before the
 * event is over. End reports the result and, after a win, raises the level in m_entry, from which
 * Level, Picture and the next cut follow. m_isPlaying decides what Refresh shows and holds off
 * late moves and a late countdown.
 */
namespace Crownmere;

/// <summary>The picture game: pieces lie where they don't belong, and must be exchanged until the picture is whole.</summary>
public sealed class UIPuzzle : XUI
{
    const int Size = 480, Pictures = 4;

    List<int> m_pieces = [];
    JsonTree m_entry = JsonTree.Empty;
    int m_chosen = -1;
    bool m_isPlaying;

    public UIPuzzle() => (m_modal, m_event) = (MODAL_TYPE.MODAL_WITH_DARK, new("PUZZLE"));

    /// <summary>The level that comes next, from 1.</summary>
    int Level => m_entry.GetInt("activity_data.level") + 1;

    /// <summary>
    /// Four pictures take turns: level 4 shows picture 4, and level 5 gives (5 - 1) % 4 + 1 = 1
    /// again.
    /// </summary>
    string Picture => $"{(Level - 1) % Pictures + 1}";

    /// <param name="jst">The event as the calendar has it.</param>
    public static void Show(JsonTree jst) => UIMgr.instance.ShowUI("PuzzleUI", jst);

    public override void OnStart()
    {
        xButton("start").SetListener(_ => Begin());
        PlayerEvents.SetEventListener(nameof(XDragItem.DragGroup.Puzzle), this, e =>
        {
            if (IsActive() && e.ps["srcObj"] is GameObject source && e.ps["tarObj"] is GameObject target)
                Exchange(IndexOf(source), IndexOf(target));
        });
    }

    public override void OnShow(XEvent e)
    {
        // Must be set before Refresh, since the level, the picture and the time limit are all read
        // from it.
        m_entry = e.ps;
        Phase.Tell(xSubObject("time"), "msg_event_end", null, new Stage("personal_activity_3", m_entry.GetInt("stamp")));
        Refresh();
    }

    /// <summary>Who leaves in the middle has lost. When the event is over, such a game counts no more.</summary>
    public override void OnClose(XEvent e)
    {
        if (m_isPlaying && Now < m_entry.GetInt("stamp"))
            End(false);
        m_isPlaying = false;
    }

    protected override void Refresh()
    {
        // A level with a time limit of 0 means that none is left to play, so the prize and the
        // start button are hidden.
        var isOver = ZemActivityController.GetLevelTime(Level) == 0;
        xLabel("level").SetText(isOver ? Localization.Get("puzzle_all") : Localization.Get("puzzle_level", Level));
        xSubObject("prize").SetActive(!isOver);
        xLabel("prize/value").SetInt(ZemActivityController.GetRewardNum(Level));
        xSubObject("start").SetActive(!m_isPlaying && !isOver);
        xSubObject("hint").SetActive(m_isPlaying);
        xSubObject("whole").SetActive(!m_isPlaying);
        xSubObject("board").SetActive(m_isPlaying);
        xWidget<Sprite>("whole").SetSpriteName("cut_picture" + Picture);
        // Stopped before the label is set, or a running countdown could write over the full time
        // shown for the next level.
        if (!m_isPlaying)
            xWidget<XCountdown>("clock").StopCountDown();
        xLabel("clock").SetText(XCountdown.GetTimeString(XCountdown.MODE.M_S, ZemActivityController.GetLevelTime(Level)));
        if (m_isPlaying)
            ShowBoard();
    }

    void Begin()
    {
        var (columns, rows) = ZemActivityController.GetPuzzleSize(Level);
        var pieces = Enumerable.Range(1, columns * rows).ToArray();
        // Shuffles again if the pieces happen to fall into the right order. This needs a level of
        // at least two pieces, for a single one is whole in any order and the loop would not end.
        do
            GlobalManager.random.Shuffle(pieces);
        while (IsWhole(pieces));
        (m_pieces, m_chosen, m_isPlaying) = ([.. pieces], -1, true);
        ZemActivityController.StatPuzzle(1, Level);
        Refresh();
        // Started after Refresh, which writes the full time to the same label.
        xWidget<XCountdown>("clock").StartCountdown(ZemActivityController.GetLevelTime(Level), XCountdown.MODE.M_S, () =>
        {
            if (!m_isPlaying)
                return;
            UIMgr.instance.ShowMessage("puzzle_lost");
            End(false);
            Refresh();
        });
    }

    /// <summary>
    /// Places count from 0 and pieces from 1, so 1, 2, 3 is whole and 2, 1, 3 is not.
    /// </summary>
    static bool IsWhole(IEnumerable<int> pieces) => pieces.Index().All(static piece => piece.Item == piece.Index + 1);

    void ShowBoard()
    {
        var (columns, rows) = ZemActivityController.GetPuzzleSize(Level);
        var list = xWidget<XList>("board");
        list.m_columns = columns;
        list.Fill(m_pieces.Index(), (cell, piece) =>
        {
            cell.GetWidget<Sprite>("piece").SetSpriteName($"cut{Picture}x{columns}x{rows}_{piece.Item}");
            cell.GetElement("chosen").SetActive(piece.Index == m_chosen);
            cell.SetListener(_ => Click(piece.Index));
        });
        foreach (var (i, cell) in list.Index())
        {
            (cell.Width, cell.Height) = (Size / columns, Size / rows);
            // Centres the board on its origin, with the first row on top. At 3 by 3 a cell
            // measures 160, so cell 0 lies at (-160, 160) and cell 4 at (0, 0). The division i /
            // columns must stay whole, as it gives the row.
            var (x, y) = (i % columns - (columns - 1) / 2f, (rows - 1) / 2f - i / columns);
            cell.gameObject.LocalPosition = new(x * cell.Width, y * cell.Height, 0);
        }
    }

    /// <summary>The first click takes a piece up, the second one exchanges it.</summary>
    void Click(int place)
    {
        if (m_chosen != -1)
        {
            // A second click on the same piece exchanges it with itself, which only drops the
            // choice.
            Exchange(m_chosen, place);
            return;
        }
        m_chosen = place;
        ShowBoard();
    }

    void Exchange(int one, int other)
    {
        // IndexOf gives -1 for an object that isn't on the board, and such a drag is ignored, as
        // is one after the game has ended.
        if (one < 0 || other < 0 || !m_isPlaying)
            return;
        (m_pieces[one], m_pieces[other], m_chosen) = (m_pieces[other], m_pieces[one], -1);
        ShowBoard();
        if (!IsWhole(m_pieces))
            return;
        UIMgr.instance.ShowMessage("puzzle_won");
        // Comes before Refresh, which then shows the next level with its start button.
        End(true);
        Refresh();
    }

    void End(bool isWon)
    {
        m_isPlaying = false;
        // The result is sent before the level is raised, because Level is counted from the stored
        // value. With 2 stored, level 3 is reported, 3 is stored, and Level then gives 4. After a
        // loss the same level comes again.
        ZemActivityController.GameWin(Level, isWon);
        if (isWon)
            m_entry.SetInt("activity_data.level", Level);
    }

    int IndexOf(GameObject cell) => xWidget<XList>("board").children.FindIndex(child => child.gameObject == cell);
}
