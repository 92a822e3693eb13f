/*
 * Runs the torn pictures in two views of one page: a gallery where they are unlocked and begun,
 * and a table where pieces are moved by click or drag. The board lives in the player's data under
 * ZemActivityController.Board, and its end_time decides which view Refresh shows. Click and the
 * drag event both lead to Move, which changes the board through Activities, redraws it and calls
 * Verify once no place is empty. The page itself keeps just the choice made between two clicks.
 */
namespace Crownmere;

/// <summary>Torn pictures: scraps unlock them, and quick hands that put them together earn stars.</summary>
public sealed class UIInterestingPuzzle() : HubPage("ThemeActivitiesUI")
{
    const int Stars = 3;

    /// <summary>The piece that was clicked, by its place on the board or among the loose ones; -1 for none.</summary>
    int m_place = -1, m_loose = -1;

    static JsonTree Pictures => Player.GetTree(ZemActivityController.PuzzlePart + ".task");

    static JsonTree Board => Player.GetTree(ZemActivityController.Board);

    /// <summary>
    /// In the very second of end_time the game is already over.
    /// </summary>
    static bool IsPlaying => Now < Board.GetInt("end_time");

    public static void Show() => UIMgr.instance.ShowUI("InterestingPuzzleUI");

    public override void OnStart()
    {
        xButton("rule").SetListener(static _ => UIRule.Show(-1, Localization.Get("puzzle_rule"), "word_ruleDescription"));
        xButton("giveUp").SetListener(_ => UIMgr.instance.ShowOKCancelMessageBox("puzzle_give_up_ask", () =>
        {
            // PuzzleEnd also marks the kept table as left, which stops ResumePuzzle from laying
            // the same game again. Refresh must follow it, since the cleared board is what brings
            // the gallery back.
            Activities.PuzzleEnd();
            Refresh();
        }));
        xWidget<XItemValueAdd>("scraps").setItemId("PUZZLE");
        PlayerEvents.SetEventListener(nameof(XDragItem.DragGroup.Puzzle), this, e =>
        {
            // UIPuzzle listens for the same drag event, so a page that isn't active must ignore
            // it.
            if (IsActive() && e.ps["srcObj"] is GameObject source && e.ps["tarObj"] is GameObject target)
                Move(source, target);
        });
    }

    public override void OnShow(XEvent e)
    {
        // Comes before Refresh, because a resumed board decides whether the table or the gallery
        // is shown.
        Activities.ResumePuzzle();
        Refresh();
    }

    protected override void Refresh()
    {
        (m_place, m_loose) = (-1, -1);
        xSubObject("gallery").SetActive(!IsPlaying);
        xSubObject("table").SetActive(IsPlaying);
        if (IsPlaying)
            ShowTable();
        else
            xWidget<XList>("pictures").Fill(Pictures.GetKeys(), ShowPicture);
    }

    static JsonTree StateOf(string id) => Player.GetTree($"{ZemActivityController.PuzzlePart}.info.g_r.{id}");

    /// <summary>Whether the picture before is whole. Until then no scraps unlock this one, and nobody needs to buy any.</summary>
    static bool IsNext(string id) =>
        Pictures.GetKeys().TakeWhile(other => other != id).LastOrDefault() is not { } before || StateOf(before).GetInt("s") > 0;

    void ShowPicture(GameObject cell, string id)
    {
        var row = Pictures.GetSubJsonTree(id)!;
        var state = StateOf(id);
        var isOpen = state.GetInt("l") == 1;
        // With free at 2, a stored 0 or 1 lets the picture begin for nothing, and from 2 on the
        // price is asked.
        var isFree = state.GetInt("c") < row.GetInt("free");
        var stars = state.GetInt("s");
        cell.GetWidget<Sprite>("picture").SetSpriteName("torn_picture" + id);
        cell.GetElement("picture").SetPossible(isOpen);
        cell.GetWidget<Label>("name").SetTextKey("puzzle_name_" + id);
        for (var star = 1; star <= Stars; star++)
            cell.GetWidget<Sprite>($"star{star}").SetSpriteName(star <= stars ? "star_on" : "star_off");
        cell.GetElement("need").SetActive(!isOpen);
        cell.GetElement("price").SetActive(isOpen && !isFree);
        cell.GetWidget<Label>("need/value").SetInt(row.GetInt("need"));
        cell.GetWidget<Label>("price/value").SetInt(row.GetInt("price"));
        var button = cell.GetWidget<Button>("go");
        button.SetTextKey(isOpen ? "puzzle_begin" : "puzzle_locked");
        button.gameObject.SetPossible(ZemActivityController.IsThemePlayed);
        button.SetListener(_ =>
        {
            // An open picture is begun, for 0 diamonds while it is free. A locked one offers the
            // missing scraps only if its turn has come. Otherwise the request to unlock is sent,
            // even when the picture before isn't whole: PuzzleUnlock then shows the message if the
            // answer carries a key.
            if (isOpen)
                Shop.UseDiamond(isFree ? 0 : row.GetInt("price"), () => Activities.PuzzlePlay(id, WhileOpen(_ => Refresh())),
                    message: "puzzle_begin");
            else if (IsNext(id) && Bag.GetItemCount("PUZZLE") < row.GetInt("need"))
                UIBuyItems.ShowMissing("PUZZLE", row.GetInt("need"));
            else
                Activities.PuzzleUnlock(id, WhileOpen(_ => Refresh()));
        });
        cell.GetWidget<Button>("ranking").SetListener(_ => UIPuzzleRanking.Show(id));
    }

    void ShowTable()
    {
        var id = Board.GetString("id");
        var places = Board.GetStringList("puzzle");
        var loose = Board.GetIntList("fragment");
        xWidget<Sprite>("whole").SetSpriteName("torn_picture" + id);
        var clock = xWidget<XCountdown>("clock");
        // ShowTable runs again after each click and move, so the countdown is stopped and started
        // anew with the seconds that are left.
        clock.StopCountDown();
        clock.StartCountdown(Board.GetInt("end_time") - Now, XCountdown.MODE.M_S, () =>
        {
            UIMgr.instance.ShowMessage("puzzle_late");
            Activities.PuzzleEnd();
            Refresh();
        });
        xWidget<XList>("board").Fill(places.Index(), (cell, place) => ShowPiece(cell, place.Item, place.Index == m_place));
        // Loose pieces are bare numbers, so piece 7 of picture 3 becomes "torn3_7". The places on
        // the board already hold such names, or an empty string.
        xWidget<XList>("loose").Fill(loose.Index(), (cell, piece) => ShowPiece(cell, $"torn{id}_{piece.Item}", piece.Index == m_loose));
        foreach (var list in (ReadOnlySpan<string>)["board", "loose"])
            foreach (var cell in xWidget<XList>(list))
                cell.gameObject.SetListener(Click);
    }

    static void ShowPiece(GameObject cell, string piece, bool isChosen)
    {
        cell.GetElement("piece").SetActive(piece != "");
        if (piece != "")
            cell.GetWidget<Sprite>("piece").SetSpriteName(piece);
        cell.GetElement("chosen").SetActive(isChosen);
    }

    /// <summary>The first click takes a piece up, the second one lays it down.</summary>
    void Click(GameObject cell)
    {
        // A cell lies in one of the two lists, so the other index is -1. That is how a choice
        // tells board from loose.
        var (place, loose) = (IndexIn("board", cell), IndexIn("loose", cell));
        if (m_place == -1 && m_loose == -1)
        {
            // An empty place can't be taken up, though it may be the target of the second click.
            if (place != -1 && Board.GetStringList("puzzle")[place] == "")
                return;
            (m_place, m_loose) = (place, loose);
            ShowTable();
        }
        else
            Move(m_place != -1 ? xWidget<XList>("board")[m_place].gameObject : xWidget<XList>("loose")[m_loose].gameObject, cell);
    }

    /// <summary>
    /// Handles loose to place, place to place and place to loose. From loose to loose nothing
    /// moves, and the choice is merely dropped. A loose piece laid on an occupied place sends the
    /// old one back among the loose ones, which ChangePuzzleItem sees to.
    /// </summary>
    void Move(GameObject source, GameObject target)
    {
        var (from, loose) = (IndexIn("board", source), IndexIn("loose", source));
        var (to, position) = (IndexIn("board", target), IndexIn("loose", target));
        var places = Board.GetStringList("puzzle");
        if (loose != -1 && to != -1)
            Activities.ChangePuzzleItem(to, $"torn{Board.GetString("id")}_{Board.GetIntList("fragment")[loose]}");
        else if (from != -1 && to != -1)
            Activities.ReplacePuzzleItem(from, to);
        else if (from != -1 && position != -1 && places[from] != "")
            Activities.RemovePuzzleItem(from, position, places[from]);
        (m_place, m_loose) = (-1, -1);
        ShowTable();
        // A full board is sent for checking whether or not it is right, so after a refusal each
        // further exchange asks again.
        if (!Board.GetStringList("puzzle").Contains(""))
            Verify();
    }

    void Verify()
    {
        // Places holding "torn3_2" and "torn3_1" give "2,1,": the numbers in the order of the
        // places, with a comma after the last one too.
        var answer = string.Concat(Board.GetStringList("puzzle").Select(static piece => $"{ZemActivityController.GetFragValue(piece)},"));
        Activities.PuzzleVerify(Board.GetString("id"), answer, (reply, error) =>
        {
            // After a refusal the board stays as it lies and play goes on. On success PuzzleVerify
            // has already stored the new state and cleared the board, so the Refresh below shows
            // the gallery with its stars.
            if (error != HttpController.Ok || !IsActive())
                return;
            Refresh();
            UIMgr.instance.ShowMessage(Localization.Get("puzzle_whole", reply.GetInt("stars")), false);
            UITaskReward.ShowGetRewardsFlowToTopLeft(reply.GetSubJsonTreeList("syncItem"));
        });
    }

    /// <summary>
    /// Gives -1 for a cell that isn't in the list, which Click and Move rely on to tell the lists
    /// apart.
    /// </summary>
    int IndexIn(string list, GameObject cell) => xWidget<XList>(list).children.FindIndex(child => child.gameObject == cell);
}
