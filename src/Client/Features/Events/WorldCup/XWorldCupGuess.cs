/*
 * Lays out the cup's matches as a two-sided bracket and shows the progress of the stake boxes.
 * UpdateUI requests both views, and each answer draws its own part from the player's data.
 * BuildLayout clears everything, indexes the matches by id and number, computes positions, then
 * builds lines, cells and the size of the root, in that order, because each step reads what the
 * earlier ones stored. Bets and claims change a single match through Change, while the Played
 * event rebuilds the bracket.
 */
namespace Crownmere;

/// <summary>The cup's matches, from both sides to the final in the middle, and the boxes for what the player has staked.</summary>
public sealed class XWorldCupGuess() : FestivalPanel("WorldCupGuess")
{
    /// <summary>
    /// Offsets are measured between cell centres, with Y growing upwards. The half sizes serve to
    /// end lines at a cell's edge and to leave room around the outermost cells.
    /// </summary>
    const float COL_STEP = 210, ROW_STEP = 160, SEMI_CENTER_X = 90, CENTER_OFFSET_1 = 230, CENTER_OFFSET_3 = 270, ITEM_HALF_W = 78,
        ITEM_HALF_H = 72, EDGE_PADDING = 30, LINE_THICKNESS = 4;

    /// <summary>Where lines end above and below the matches of the last but one stage, and where they meet those in the middle.</summary>
    const float SemiTop = 90, SemiBottom = 80, TurnTop = 120, TurnBottom = 110, FinalEnd = 158, ThirdEnd = 138;

    static readonly Color s_done = new(0.32f, 0.78f, 0.32f), s_open = new(0.6f, 0.6f, 0.6f);

    /// <summary>What cells and lines are made from.</summary>
    public Template match_item = null!, final_item = null!, third_item = null!, line = null!;

    /// <summary>
    /// These three maps are filled by BuildLayout and describe the bracket now drawn: record by id,
    /// centre by id, and id by match number.
    /// </summary>
    readonly Dictionary<string, JsonTree> m_matchMap = [];
    readonly Dictionary<string, Vector2> m_posMap = [];
    readonly Dictionary<int, string> m_numToId = [];

    bool initBox;

    GameObject Root => xSubObject("Items");

    ScrollView View => xWidget<ScrollView>("Bracket");

    public override void OnStart()
    {
        UIMgr.instance.eventService.SetEventListener(WorldCupActivityController.BetMade, this, OnWorldCupGuessBetSuccess);
        UIMgr.instance.eventService.SetEventListener(WorldCupActivityController.BetPaid, this, OnWorldCupGuessClaimSuccess);
        // A hidden panel can skip the rebuild, because UpdateUI draws the bracket again from a new
        // fetch.
        UIMgr.instance.eventService.SetEventListener(WorldCupActivityController.Played, this, _ =>
        {
            if (gameObject.Active)
                BuildLayout(Player.GetTree(WorldCupActivityController.Guesses));
        });
        Player.SetPropertyChangeEventListener("bagView.item_list." + ItemIds.CupFootball, this, _ => UpdateCurBallNum());
        xButton("BuyBallBtn").SetListener(static _ => UIMgr.instance.OnEvent(UIFestivalActivity.Screen,
            nameof(UIFestivalActivity.OnSwitchTab), "DailyTask"));
    }

    public override void UpdateUI(JsonTree data)
    {
        base.UpdateUI(data);
        UpdateCurBallNum();
        ShowStage();
        ReqUpdateRewardBoxProcess();
    }

    protected override void ShowStage() =>
        WorldCup.WorldCupGuessView(WhileShown(() => BuildLayout(Player.GetSubJsonTree(WorldCupActivityController.Guesses)!)));

    /// <summary>Shows what is known already.</summary>
    internal void Show()
    {
        // The guess view must already be in the player's data when this is called. The boxes may
        // still be missing, as UpdateRewardBoxProcess then returns without drawing.
        BuildLayout(Player.GetSubJsonTree(WorldCupActivityController.Guesses)!);
        UpdateRewardBoxProcess();
    }

    public void ReqUpdateRewardBoxProcess() => WorldCup.WorldCupGuessTargetView(WhileShown(UpdateRewardBoxProcess));

    /// <summary>Draws the whole bracket anew.</summary>
    public void BuildLayout(JsonTree data)
    {
        m_matchMap.Clear();
        m_posMap.Clear();
        m_numToId.Clear();
        // Walks a copy, since discarding a child can change the collection it is read from.
        foreach (var old in Root.Children.ToArray())
            old.Discard();
        // The id is the key of the maps and the name of the cell, so a record without one cannot
        // be placed or found again.
        var matches = data.GetSubJsonTreeList("matches").FindAll(static match => match.GetString("id") != "");
        xWidget<EmptyState>("nothing").Show(matches.Count == 0);
        if (matches.Count == 0)
            return;
        foreach (var match in matches)
            (m_matchMap[match.GetString("id")], m_numToId[match.GetInt("match_number")]) = (match, match.GetString("id"));
        // Gives every match in the list a position; the lines, the cells and ShowNext look
        // positions up without a check.
        CalcPositions(matches);
        // Lines lie behind the cells.
        foreach (var match in matches)
            DrawConnector(match);
        foreach (var match in matches)
        {
            var template = match.GetInt("match_number") switch
            {
                CupRules.Final => final_item,
                CupRules.Third => third_item,
                _ => match_item,
            };
            var cell = template.Build(Root);
            cell.SetActive(true);
            cell.LocalPosition = new(m_posMap[match.GetString("id")], 0);
            // SetData also names the cell after the match id, by which Change finds it later.
            cell.GetComponent<XWorldCupGuessMathItem>()!.SetData(match);
        }
        ResizeRootToContent();
        UpdateCurBallNum();
        // Once the view counts as browsed, a rebuild leaves it where it is instead of jumping to
        // the next match.
        if (!View.IsBrowsed)
            ShowNext(matches);
    }

    /// <summary>The first stage stands on both sides, and each further match between those that lead to it.</summary>
    void CalcPositions(List<JsonTree> matches)
    {
        foreach (var (leaves, side) in (ReadOnlySpan<(int[], int)>)[(CupRules.LeftLeaves, -1), (CupRules.RightLeaves, 1)])
        {
            // Numbers absent from the data are dropped before the spacing is worked out, so the
            // remaining cells close up without gaps.
            var ids = leaves.Where(m_numToId.ContainsKey).Select(number => m_numToId[number]).ToList();
            // Centres the column on height 0, first match on top. Four matches stand at 240, 80,
            // -80 and -240, at X -840 on the left or 840 on the right.
            foreach (var (i, id) in ids.Index())
                m_posMap[id] = new(side * 4 * COL_STEP, ((ids.Count - 1) / 2f - i) * ROW_STEP);
        }
        // Goes from the outside inwards, because a match takes its height from feeders that must
        // have been placed before it.
        for (var column = 3; column >= 1; column--)
            foreach (var match in matches.Where(match => ColumnOf(match.GetInt("match_number")) == column))
            {
                var number = match.GetInt("match_number");
                // Feeders at 240 and 80 put the match at 160; a single feeder gives its own
                // height.
                var feeders = matches.Where(one => CupRules.NextOf(one.GetInt("match_number")) == number
                    && m_posMap.ContainsKey(one.GetString("id")))
                    .Select(one => m_posMap[one.GetString("id")].Y).ToList();
                // Columns 3 and 2 stand at 630 and 420 from the middle. Column 1 is drawn in to
                // 90, since the final and the third-place match are stacked above and below it. A
                // match without placed feeders is left for the last loop.
                if (feeders.Count > 0)
                    m_posMap[match.GetString("id")] = new(column > 1 ? SideOf(number) * column * COL_STEP
                        : SideOf(number) < 0 ? -SEMI_CENTER_X : SEMI_CENTER_X, feeders.Average());
            }
        // The mean height of the two semi-finals, or of the one that is there, or 0 without both.
        // With a centre of 0 the final stands at 230 and the third-place match at -270.
        var center = ((int[])[101, 102]).Where(number => PlaceOf(number) is not null).Select(number => PlaceOf(number)!.Value.Y)
            .DefaultIfEmpty().Average();
        if (m_numToId.TryGetValue(CupRules.Final, out var final))
            m_posMap[final] = new(0, center + CENTER_OFFSET_1);
        if (m_numToId.TryGetValue(CupRules.Third, out var third))
            m_posMap[third] = new(0, center - CENTER_OFFSET_3);
        // TryAdd keeps the places found above and fills in the rest at height 0, in the column and
        // on the side that their number gives.
        foreach (var match in matches)
            m_posMap.TryAdd(match.GetString("id"),
                new(SideOf(match.GetInt("match_number")) * ColumnOf(match.GetInt("match_number")) * COL_STEP, 0));
    }

    static int ColumnOf(int number) => number switch
    {
        >= 73 and <= 88 => 4,
        >= 89 and <= 96 => 3,
        >= 97 and <= 100 => 2,
        101 or 102 => 1,
        _ => 0,
    };

    /// <summary>-1 on the left, 1 on the right, 0 for a match that leads to neither half.</summary>
    static int SideOf(int number)
    {
        // Follows the way onward until it reaches a semi-final or 0, so the loop relies on NextOf
        // ending in one of these for any number it gets.
        while (number is not (101 or 102 or 0))
            number = CupRules.NextOf(number);
        return number switch { 101 => -1, 102 => 1, _ => 0 };
    }

    Vector2? PlaceOf(int number) => m_numToId.TryGetValue(number, out var id) && m_posMap.TryGetValue(id, out var place) ? place : null;

    /// <summary>Draws the ways that lead on from a match.</summary>
    void DrawConnector(JsonTree match)
    {
        var number = match.GetInt("match_number");
        var from = m_posMap[match.GetString("id")];
        // Only the piece that leaves the match itself takes the colour for done; the pieces
        // further on stay in the open colour.
        var isDone = match.GetInt("status") == 1;
        // A semi-final leads to two places: its loser's line goes down to the third-place match,
        // its winner's line up to the final.
        if (number is 101 or 102)
        {
            if (PlaceOf(CupRules.Third) is { } third)
                DrawToMiddle(from, third, -SemiBottom, -TurnBottom, -ThirdEnd, isDone);
            if (PlaceOf(CupRules.Final) is { } final)
                DrawToMiddle(from, final, SemiTop, TurnTop, FinalEnd, isDone);
        }
        else if (PlaceOf(CupRules.NextOf(number)) is { } to)
        {
            // The sign of edge makes one formula serve both halves. From (-840, 240) to (-630,
            // 160) the bend is at X -735: the line leaves at -762, drops from 240 to 160 and
            // arrives at -708.
            var (edge, middle) = (to.X >= from.X ? ITEM_HALF_W : -ITEM_HALF_W, (from.X + to.X) / 2);
            CreateSegment(isDone, new(from.X + edge, from.Y), new(middle, from.Y));
            CreateSegment(false, new(middle, from.Y), new(middle, to.Y));
            CreateSegment(false, new(middle, to.Y), new(to.X - edge, to.Y));
        }
    }

    /// <summary>Both halves meet in one line, which the left one draws.</summary>
    void DrawToMiddle(Vector2 semi, Vector2 to, float start, float turn, float end, bool isDone)
    {
        // For a semi-final at (-90, 0) and the final at (0, 230), the line rises from 90 to 120,
        // runs across to X 0 and climbs to 158, which is the final's centre less half a cell, 230
        // - 72.
        CreateSegment(isDone, semi with { Y = semi.Y + start }, semi with { Y = semi.Y + turn });
        CreateSegment(false, semi with { Y = semi.Y + turn }, new(to.X, semi.Y + turn));
        if (semi.X < to.X)
            CreateSegment(false, new(to.X, semi.Y + turn), new(to.X, semi.Y + end));
    }

    void CreateSegment(bool isDone, Vector2 a, Vector2 b)
    {
        // Skips pieces without length, such as the upright one between a match and its single
        // feeder at the same height.
        var (across, up) = (Math.Abs(a.X - b.X), Math.Abs(a.Y - b.Y));
        if (across < 1 && up < 1)
            return;
        var segment = line.Build(Root);
        segment.SetActive(true);
        segment.LocalPosition = new((a + b) / 2, 0);
        // The sprite is always laid out flat, with the length as its width, and is turned
        // afterwards if it has to stand upright.
        var sprite = segment.GetComponent<Sprite>()!;
        (sprite.Width, sprite.Height) = ((int)MathF.Round(across > 0 ? across : up), (int)LINE_THICKNESS);
        sprite.Color = isDone ? s_done : s_open;
        // An upright piece gets the same X for both ends, so the difference is exactly 0 and needs
        // no tolerance.
        if (across == 0)
            segment.LocalAngles = new(0, 0, 90);
    }

    /// <summary>
    /// Needs at least one position, as Max and Min throw on an empty sequence; BuildLayout has
    /// returned before this if there are no matches. Centres from -840 to 840 give a width of 1680
    /// + 2 * (78 + 30) = 1896.
    /// </summary>
    void ResizeRootToContent()
    {
        var root = Root.GetComponent<Widget>()!;
        root.Width = Length(m_posMap.Values.Select(static at => at.X), ITEM_HALF_W);
        root.Height = Length(m_posMap.Values.Select(static at => at.Y), ITEM_HALF_H);

        static int Length(IEnumerable<float> places, float half) =>
            (int)MathF.Round(places.Max() - places.Min() + 2 * (half + EDGE_PADDING));
    }

    /// <summary>Begins with the first match that the player can do something about, or else with the next one to be played.</summary>
    void ShowNext(List<JsonTree> matches)
    {
        // The last match is taken when none waits and all are over; the list is not empty here, so
        // the index is valid.
        var next = matches.Find(WorldCupActivityController.IsWaiting) ?? matches.Find(static match => match.GetInt("status") != 1)
            ?? matches[^1];
        var (panel, at) = (View.Panel, m_posMap[next.GetString("id")]);
        var clip = panel.FinalClipRegion;
        // Brings the cell's place into the view's own space, where the clip centre is given, so
        // the difference is the way to move. The bounds then pull the view back if a cell near the
        // rim would leave empty space.
        var there = View.gameObject.ToLocal(Root.ToWorld(new(at, 0)));
        View.MoveRelative(new(clip.X - there.X, clip.Y - there.Y, 0));
        View.RestrictWithinBounds(true);
    }

    void UpdateCurBallNum() => xLabel("CurBallNum").SetText($"{Bag.GetItemCount(ItemIds.CupFootball)}");

    void UpdateRewardBoxProcess()
    {
        if (Player.GetSubJsonTree(WorldCupActivityController.Targets) is not { } data)
            return;
        var rules = Localization.Get("World_Cup_predictions_14", 1) + "\n"
            + Localization.Get("World_Cup_predictions_15", data.GetString("cost_num"));
        xButton("BoxDetailBtn").SetListener(_ => UIRule.Show(0, rules, "word_ruleDescription"));
        var bar = xWidget<XBoxProgressBarScroll>("XBoxProgressBarScroll");
        // The boxes come from the config table and are built once; later calls change just the
        // progress and the claimed marks.
        if (!initBox)
        {
            var boxes = ConfigManager.GetTable("world_cup_guess_target");
            bar.InitBox([.. boxes.GetKeys().Select(id => new BoxItem
                { id = id, score = boxes.GetInt(id + ".target"), reward = boxes.GetSubJsonTree(id + ".reward") ?? new() })]);
        }
        initBox = true;
        var taken = new JsonTree();
        foreach (var box in data.GetSubJsonTreeList("targets"))
            taken[box.GetString("id")] = box.GetInt("claimed");
        // After a claim the boxes are fetched again, which redraws this bar and also checks the
        // red dots.
        bar.SetProgress(data.GetInt("cost_num"), taken, id =>
        {
            UIMgr.instance.PlaySound("sound/click_finish");
            WorldCup.WorldCupGuessTargetReward(id, _ => ReqUpdateRewardBoxProcess());
        }, false);
    }

    void OnWorldCupGuessBetSuccess(XEvent e)
    {
        // Once can_bet is 0 and bet_team is filled, the match no longer waits for a bet. The bar
        // is redrawn because a stake moves it too.
        if (Change(e, "can_bet", 0, "bet_team", e.ps.GetString("bet_team")))
            UpdateRewardBoxProcess();
    }

    void OnWorldCupGuessClaimSuccess(XEvent e) => Change(e, "can_claim", 0);

    /// <summary>Notes what has happened in the record of a match, and shows it there and in the red dots.</summary>
    bool Change(XEvent e, params ReadOnlySpan<object?> changes)
    {
        // Before the first layout, or for a match that is not in the bracket, there is nothing to
        // change.
        if (!m_matchMap.TryGetValue(e.ps.GetString("match_id"), out var match))
            return false;
        // The merge must come first, since SetData draws the cell from this record.
        match.Merge(JsonTree.Create(changes));
        Root.Find(match.GetString("id"))?.GetComponent<XWorldCupGuessMathItem>()?.SetData(match);
        WorldCup.CheckWorldCupGuessRed();
        return true;
    }
}
