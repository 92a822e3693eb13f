/*
 * Runs a round of the cup game as a chain of steps. StartBtnOnClick checks and caps the stake, the
 * StartGame routine shows the rose, shuffles and then opens m_canPick, and Guess closes it and
 * sends the request. GameResult brings the answer and starts ShowEnd, which leads back to
 * WaitGame, the resting state. The shuffle is only for the eye: the cups return to their own
 * places afterwards, and the outcome arrives as an argument.
 */
using System.Collections;

namespace Crownmere;

/// <summary>The rose game: one of three cups hides a rose, and who finds it comes closer to the lover he plays with.</summary>
public sealed class UILoverGame : XUI
{
    /// <summary>
    /// Help needs more than two losses, so it begins with the third; the banner needs two wins or
    /// more.
    /// </summary>
    const int Shuffles = 7, LossesForHelp = 2, WinsForBanner = 2;
    const float MoveSeconds = 0.15f, LiftSeconds = 0.3f, RestSeconds = 0.5f, WobbleAfter = 3, WobbleSeconds = 0.6f, Lifted = 90;

    static readonly int[] numArr = [10, 50, 100, 500];

    /// <summary>
    /// The home place of each cup, under the same index as in cupList.
    /// </summary>
    Vector3[] posList = [];
    string LoverId = "";
    /// <summary>
    /// In order: the cup picked last, the stake of this round after capping, how many stake buttons
    /// are open, and the choice in the drop list.
    /// </summary>
    int selectCup, m_rose_num = 1, m_btnNum = 1, m_selectNum = numArr[0];
    /// <summary>
    /// True only from the end of the shuffle until a cup is picked or the round is reset.
    /// </summary>
    bool m_canPick;

    /// <summary>
    /// Must be filled before OnStart, which takes the home places and sets the listeners from it.
    /// StartGame uses index 1 as the middle cup.
    /// </summary>
    public List<GameObject> cupList { get; set; } = [];

    LoverStage Stage => xWidget<LoverStage>("stage");

    static long Roses => Bag.GetItemCount(LoverController.GAME_ITEM);

    public static void Show(string id) => UIMgr.instance.ShowUI("LoverGameUI", JsonTree.Create("id", id));

    public override void OnStart()
    {
        posList = [.. cupList.Select(static cup => cup.LocalPosition)];
        xButton("addBtn").SetListener(static _ => UIGetItem.Show("Item", LoverController.GAME_ITEM, null, 0));
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(0, Localization.Get("Rose_event_play1"), "word_ruleDescription"));
        xButton("startBtn").SetListener(_ => StartBtnOnClick(1));
        xButton("startBtn_5").SetListener(_ => StartBtnOnClick(5));
        // The field is read at the click, so the button stakes whatever is chosen by then, at
        // first 10.
        xButton("startBtn_10").SetListener(_ => StartBtnOnClick(m_selectNum));
        for (var i = 0; i < cupList.Count; i++)
        {
            // A copy for each pass. The listeners would otherwise share i, which is cupList.Count
            // once the loop is over.
            var number = i;
            cupList[i].SetListener(_ => Guess(number));
        }
        xWidget<XDropList>("SelectNumBtn").SetInfo(numArr, static choice =>
            ((GameObject)choice["cell"]!).GetWidget<Label>("name").SetText($"x{choice["data"]}"),
            choice =>
            {
                m_selectNum = choice.GetInt("data");
                xLabel("SelectNumBtn/value").SetText($"x{m_selectNum}");
                UpdateInfo();
            });
        RefreshOn("bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        LoverId = e.ps.GetString("id");
        Stage.Hush();
        Stage.Show(Lovers.FigureOf(LoverId));
        // Before WaitGame, whose ShowStakes relies on the m_btnNum set here.
        UpdateInfo();
        WaitGame();
    }

    public override void OnClose(XEvent e)
    {
        // The wobbling in StartGame has no end of its own.
        StopAllRoutines();
        if (!GlobalManager.m_isQuiting && IsLeft)
            UILoverDetails.Show(LoverId);
    }

    /// <summary>The server's word on the cup that was picked.</summary>
    public void GameResult(bool win)
    {
        UpdateInfo();
        // A message would cover her face.
        xLabel("prompt").SetText(Localization.Get(win ? "Rose_event_game6" : "Rose_event_game7")
            + $"\n{Localization.Get("lover_12")} +{Lovers.GetGirlInfo(LoverId)?.GetInt("D2_offset") ?? 0}");
        foreach (var part in (ReadOnlySpan<string>)["flower", "flowerLight"])
        {
            xSubObject(part).SetActive(win);
            // Only X changes: the rose moves under the picked cup and keeps its height. selectCup
            // still holds the value from Guess.
            xSubObject(part).LocalPosition = xSubObject(part).LocalPosition with { X = posList[selectCup].X };
        }
        Stage.Figure.PlayAnimation(win ? "Dance" : "Sad");
        if (win)
            UIMgr.instance.PlaySound("sound/sound_game_2", OtherManager.Voice_ZhuangYuan);
        StartRoutine(ShowEnd());
    }

    protected override void Refresh() => UpdateInfo();

    /// <summary>
    /// After Guess no cup can be picked and no routine runs, so a refused request needs this reset
    /// before the player can stake again.
    /// </summary>
    protected internal override void OnRefused() => WaitGame();

    /// <summary>The more roses the player has, the more he may stake at once.</summary>
    void UpdateInfo()
    {
        var (roses, most) = (Roses, ConfigManager.rules.GetInt("max_rose"));
        var color = roses < 1 ? Tints.Worse : Tints.Plain;
        xLabel("flowerNum").SetText($"{color}{XUtil.ToFormatString(roses, 1)}[-]/{XUtil.ToFormatString(most, 1)}");
        // The number of entries under "multiple" in the last row whose range holds the player's
        // roses, or 1 if no row fits.
        m_btnNum = ConfigManager.GetTable("love_game").Values.OfType<JsonTree>()
            .LastOrDefault(row => roses >= row.GetInt64("min") && roses <= row.GetInt64("max"))?.GetSubJsonTree("multiple")?.Count ?? 1;
        // Each button with its stake and the m_btnNum from which it shows: with 2, the first two
        // are open and the third is hidden.
        foreach (var (button, stake, from) in (ReadOnlySpan<(string, int, int)>)[("startBtn", 1, 1), ("startBtn_5", 5, 2),
            ("startBtn_10", m_selectNum, 3)])
        {
            xSubObject(button).SetActive(m_btnNum >= from);
            xWidget<PriceTag>(button).Show("ROSES", stake, roses >= stake);
        }
        xSubObject("BtnG").LayRow(gap: 12);
        // Keeps the stakes as they are, open or shut. This also runs during a round, when opening
        // them would let a second one start.
        ShowStakes(xSubObject("BtnG").ActiveSelf);
    }

    void WaitGame()
    {
        // Also ends ShowEnd, which calls this as its last step.
        StopAllRoutines();
        m_canPick = false;
        foreach (var part in (ReadOnlySpan<string>)["win", "flower", "flowerLight", "cupAni"])
            xSubObject(part).SetActive(false);
        cupList.ForEach(static cup => cup.SetActive(false));
        ShowStakes(true);
        Prompt("Rose_event_game4");
    }

    void ShowStakes(bool isOpen)
    {
        xSubObject("BtnG").SetActive(isOpen);
        // The same threshold as the third button, whose stake is chosen there.
        xSubObject("stakes").SetActive(isOpen && m_btnNum > 2);
    }

    void Prompt(string key) => xLabel("prompt").SetTextKey(key);

    void StartBtnOnClick(int rose_num)
    {
        if (Roses < rose_num)
        {
            UIMgr.instance.ShowMessage("Rose_event_game2");
            return;
        }
        // What is still missing to the limit. With a limit of 100 and a D2 of 97 the room is 3,
        // and a stake of 5 is cut to 3. A lover without info counts as 0.
        var room = LoverController.GetRow(LoverId).GetInt("intimacy_limit") - (Lovers.GetGirlInfo(LoverId)?.GetInt("D2") ?? 0);
        if (room < 1)
        {
            UIMgr.instance.ShowMessageBox(Localization.Get("rose_full"));
            return;
        }
        // More would bring nothing.
        m_rose_num = Math.Min(rose_num, room);
        StartRoutine(StartGame());
    }

    /// <summary>Shows the rose, covers it, and moves the cups about until nobody can follow.</summary>
    IEnumerator StartGame()
    {
        ShowStakes(false);
        Prompt("rose_watch");
        // Also makes the cups visible again, which WaitGame has hidden.
        PutBack();
        var (rose, middle) = (xSubObject("flower"), cupList[1]);
        rose.SetActive(true);
        rose.LocalPosition = rose.LocalPosition with { X = posList[1].X };
        TweenPosition.Begin(middle, LiftSeconds, posList[1] + new Vector3(0, Lifted, 0));
        yield return new WaitSeconds(LiftSeconds + RestSeconds);
        TweenPosition.Begin(middle, LiftSeconds, posList[1]);
        yield return new WaitSeconds(LiftSeconds);
        rose.SetActive(false);
        UIMgr.instance.PlaySound("sound/sound_game_1", OtherManager.Voice_ZhuangYuan);
        for (var i = 0; i < Shuffles; i++)
        {
            yield return new WaitSeconds(MoveSeconds);
            // A copy, because Shuffle reorders in place and posList must keep the home places.
            var places = posList.ToArray();
            GlobalManager.random.Shuffle(places);
            for (var cup = 0; cup < cupList.Count; cup++)
                TweenPosition.Begin(cupList[cup], MoveSeconds, places[cup]);
        }
        yield return new WaitSeconds(MoveSeconds);
        // Brings each cup back to the place of its own index, so that posList[selectCup] is where
        // the player tapped.
        PutBack();
        Prompt("Rose_event_game5");
        // Only after PutBack, which would show the removed cup again.
        if (Lovers.ladyInfo.GetInt("guessLoseCount") > LossesForHelp)
            TakeOneAway();
        m_canPick = true;
        yield return new WaitSeconds(WobbleAfter);
        // Wobbles one cup after the other, with a longer pause after the last, until
        // StopAllRoutines ends it.
        for (var i = 0; ; i = (i + 1) % cupList.Count)
        {
            // A quarter of the time for each swing: four swings of 0.15 s fill the 0.6 s and end
            // upright.
            var wobble = TweenRotation.Begin(cupList[i], WobbleSeconds / 4, new(0, 0, 9));
            wobble.Style = TweenStyle.PingPong;
            yield return new WaitSeconds(WobbleSeconds);
            Rest(cupList[i]);
            if (i == cupList.Count - 1)
                yield return new WaitSeconds(WobbleSeconds);
        }
    }

    void PutBack()
    {
        for (var i = 0; i < cupList.Count; i++)
        {
            Rest(cupList[i]);
            // The tween is stopped before the place is set, or it could move the cup away again.
            Halt<TweenPosition>(cupList[i]);
            cupList[i].LocalPosition = posList[i];
            cupList[i].SetActive(true);
        }
    }

    static void Rest(GameObject cup)
    {
        Halt<TweenRotation>(cup);
        cup.LocalAngles = Vector3.Zero;
    }

    /// <summary>
    /// Does nothing if the cup has no such tween yet.
    /// </summary>
    static void Halt<T>(GameObject cup) where T : Tween
    {
        if (cup.GetComponent<T>() is { } tween)
            tween.Enabled = false;
    }

    /// <summary>Who has lost again and again chooses between two cups only.</summary>
    void TakeOneAway()
    {
        // Any cup may go, and it stays away until the next PutBack.
        var number = GlobalManager.random.Next(cupList.Count);
        cupList[number].SetActive(false);
        xSubObject("cupAni").SetActive(true);
        xSubObject("cupAni").LocalPosition = xSubObject("cupAni").LocalPosition with { X = posList[number].X };
        CallLater(1, () => xSubObject("cupAni").SetActive(false));
    }

    void Guess(int index)
    {
        // Ignores taps while the cups move, and a second tap after the first.
        if (!m_canPick)
            return;
        m_canPick = false;
        StopAllRoutines();
        // The wobble may have been stopped halfway, with a cup still tilted.
        cupList.ForEach(Rest);
        selectCup = index;
        Lovers.RequestGuessRose(LoverId, m_rose_num);
    }

    /// <summary>Lifts the cup, and praises who finds one rose after the other.</summary>
    IEnumerator ShowEnd()
    {
        TweenPosition.Begin(cupList[selectCup], LiftSeconds, posList[selectCup] + new Vector3(0, Lifted, 0));
        yield return new WaitSeconds(LiftSeconds);
        var wins = Lovers.ladyInfo.GetInt("guessWinCount");
        xSubObject("win").SetActive(wins >= WinsForBanner);
        xLabel("comboNum").SetText($"x{wins}");
        // A second longer when the banner is up.
        yield return new WaitSeconds(wins >= WinsForBanner ? 2 : 1);
        WaitGame();
    }
}
