/*
 * Shows one match and lets the player bet on it, raise his bet or claim what it won. OnShow keeps
 * the id and asks for the match; OnDetail stores the reply and repaints the window through the
 * Refresh methods, which read it by way of Match and Bet. After a bet or a claim, and when betting
 * or the match ends, RequestDetail asks again, so the window doesn't reckon the new state itself.
 * The chosen side is kept in m_selectedSide, while the amount lives only in the text of its label.
 */
using System.Globalization;

namespace Crownmere;

/// <summary>A match of the cup: what all have staked on both teams, the player's own bet, and what it has brought.</summary>
public sealed class UIWorldCupGuessBet : XUI
{
    const string CONFIRM_NOT_TIP_FLAG = "world_cup_guess_bet_confirm_not_tip", Closed = "World_Cup_predictions_26";

    static readonly Color s_lost = new(0.9f, 0.27f, 0.27f);

    static readonly Dictionary<int, string> s_stages = new()
    {
        [32] = "World_Cup_predictions_lc1", [16] = "World_Cup_predictions_lc2", [8] = "World_Cup_predictions_lc3",
        [4] = "World_Cup_predictions_lc4", [3] = "World_Cup_predictions_lc5", [1] = "World_Cup_predictions_lc6",
    };

    /// <summary>
    /// The side is "a", "b", or empty while none is chosen.
    /// </summary>
    string m_matchId = "", m_selectedSide = "";
    /// <summary>
    /// Null from OnShow until the first reply, and for that time OnClickDoBet does nothing.
    /// </summary>
    JsonTree? m_match;

    public UIWorldCupGuessBet() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    Label Amount => xLabel("BetNum/input");

    /// <summary>
    /// The empty tree lets the properties below be read before a reply has come.
    /// </summary>
    JsonTree Match => m_match ?? JsonTree.Empty;

    JsonTree Bet => Match.GetTree("my_bet");

    /// <summary>
    /// The side tells whether there is a bet, not the amount.
    /// </summary>
    bool HasBet => Bet.GetString("side") != "";

    int Staked => HasBet ? Bet.GetInt("amount") : 0;

    bool IsOver => Match.GetInt("status") == 1;

    /// <summary>
    /// At bet_stop_time itself a bet is still in time. That is why the timer in OnDetail waits
    /// until one past it: asked earlier, the match would not be late yet.
    /// </summary>
    bool IsLate => Now > Match.GetInt("bet_stop_time");

    /// <summary>
    /// Without odds in the reply a stake counts once.
    /// </summary>
    float Odds => Match.GetFloat("score_rs", 1);

    /// <summary>The most that a lord may stake on a match of this stage; less than 1 for as much as he likes.</summary>
    int Limit => ConfigManager.GetConfig("world_cup_guess")?.Values.OfType<JsonTree>()
        .FirstOrDefault(stage => stage.GetString("type") == Match.GetString("round"))?.GetInt("bet_uplimit") ?? 0;

    /// <summary>
    /// With a limit of 100 and 40 staked he can raise, with 100 staked he can't; a limit below 1
    /// doesn't bind.
    /// </summary>
    bool CanRaise => Limit < 1 || Staked < Limit;

    public static void ShowWorldCupGuessBet(string matchId) =>
        UIMgr.instance.ShowUI("WorldCupGuessBetUI", JsonTree.Create("matchId", matchId));

    /// <summary>A time as the player's own clock has it.</summary>
    internal static string FormatTime(int time) => time < 1 ? ""
        : TimeMgr.instance.GetClientDateString(time, "MM/dd/yyyy HH:mm");

    /// <summary>
    /// At most two decimals and no trailing zeros: 1.5 stays "1.5" and 2 becomes "2", with the
    /// decimal sign of the player's culture.
    /// </summary>
    internal static string FormatOdds(float odds) => odds.ToString("0.##", CultureInfo.CurrentCulture);

    /// <summary>
    /// Shares outside 0 to 1 are cut to that range, so 1.2 gives "100%".
    /// </summary>
    internal static string FormatPercent(float share) => $"{(int)MathF.Round(Math.Clamp(share, 0, 1) * 100)}%";

    public override void OnStart()
    {
        foreach (var (button, side, text) in (ReadOnlySpan<(string, string, string)>)
            [("BetA", "a", "World_Cup_predictions_3"), ("BetB", "b", "World_Cup_predictions_4")])
        {
            xButton(button).SetListener(_ => OnSelectSide(side));
            xLabel(button + "/Label").SetTextKey(text);
        }
        xButton("DoBet").SetListener(_ => OnClickDoBet());
        xButton("BetNum").SetListener(_ => TypeAmount());
    }

    /// <summary>
    /// Drops what an earlier match has left behind, and hides the body until OnDetail has something
    /// to show in it.
    /// </summary>
    public override void OnShow(XEvent e)
    {
        (m_matchId, m_selectedSide, m_match) = (e.ps.GetString("matchId"), "", null);
        Amount.SetText("");
        xSubObject("body").SetActive(false);
        RequestDetail();
    }

    void RequestDetail()
    {
        if (m_matchId != "")
            WorldCup.WorldCupGuessBetView(m_matchId, WhileOpen(OnDetail));
    }

    /// <summary>
    /// Takes a reply that holds the match under "match" as well as the bare match, which is what
    /// CupSamples passes. The match must be stored first, since all the Refresh methods read it.
    /// </summary>
    internal void OnDetail(JsonTree data)
    {
        m_match = data.GetSubJsonTree("match") ?? data;
        xSubObject("body").SetActive(true);
        RefreshHead();
        RefreshTeams();
        RefreshTotals();
        RefreshBetState();
        // Then it is too late for a bet, or the match is over.
        if (Match.GetInt(IsLate ? "end_time" : "bet_stop_time") is var next && next >= Now)
            TimerMgr.instance.SetEndTimeTimer(this, "a match of the cup goes on", next + 1, () =>
            {
                // The window may have been closed while the timer ran.
                if (IsActive())
                    RequestDetail();
            });
    }

    void RefreshHead()
    {
        // A round that isn't in the table leaves the title as it is.
        if (s_stages.TryGetValue(Match.GetInt("round"), out var stage))
            xLabel("title").SetTextKey(stage);
        // The tint is put round the text before the time is filled in, so the time can bring a
        // tint of its own.
        xLabel("matchEndTime").SetText(string.Format(CultureInfo.InvariantCulture,
            $"{Tints.Quiet}{Localization.Get("World_Cup_predictions_2")}[-]",
            $"{Tints.Strong}{FormatTime(Match.GetInt("bet_stop_time"))}[-]"));
        xLabel("matchStartTime").SetText(FormatTime(Match.GetInt("start_time")));
        xLabel("odds").SetText(Localization.Get("World_Cup_predictions_12", FormatOdds(Odds)));
        xSubObject("BetLimitTip").SetActive(Limit > 0);
        xLabel("BetLimitTip").SetText(Localization.Get("World_Cup_predictions_28", Bet.GetInt("amount"), Limit));
        xLabel("CurBallNum").SetText(Localization.Get("World_Cup_predictions_25", Bag.GetItemCount(ItemIds.CupFootball)));
    }

    /// <summary>Names and flags; that of the loser is grey.</summary>
    void RefreshTeams()
    {
        // Empty until the match is over, and then neither side is marked as winner or loser.
        var winner = !IsOver ? "" : Match.GetString("winner");
        foreach (var (side, team, other) in (ReadOnlySpan<(string, string, string)>)[("A", "team_a", "team_b"), ("B", "team_b", "team_a")])
        {
            var (name, flag) = (Match.GetString(team), xWidget<Sprite>(side + "Icon"));
            xLabel(side + "NationName").SetText(WorldCupActivityController.GetCountryName(name));
            // A team that isn't known yet has an empty name and shows no flag.
            flag.gameObject.SetActive(name != "");
            if (WorldCupActivityController.GetFlagSpriteName(name) is { Length: > 0 } sprite)
                flag.SetSpriteName(sprite);
            // Grey only if the other team has won, so a winner that is neither of the two greys
            // nobody.
            flag.SetGrey(winner != "" && winner == Match.GetString(other));
            xSubObject(side + "Win").SetActive(winner != "" && winner == name);
        }
    }

    /// <summary>
    /// The shares come from the server and aren't worked out from the counts; if they are missing,
    /// both sides get one half.
    /// </summary>
    void RefreshTotals()
    {
        var totals = Match.GetTree("totals");
        foreach (var (side, key) in (ReadOnlySpan<(string, string)>)[("A", "a"), ("B", "b")])
        {
            xLabel(side + "BetCountTitle").SetTextKey("World_Cup_predictions_16");
            xLabel(side + "BetCount").SetText(LocalizationMgr.FormatNumberByResource2(totals.GetInt64(key)));
            xLabel(side + "BetProcessLabel").SetText(FormatPercent(totals.GetFloat("ratio_" + key, 0.5f)));
        }
        xWidget<Slider>("BetProcessBar").Value = totals.GetFloat("ratio_a", 0.5f);
    }

    /// <summary>
    /// Settles what the lower part offers: the marked side, the amount, the result and the button.
    /// The amount is emptied at each refresh, so a number that was typed but not sent is lost.
    /// </summary>
    void RefreshBetState()
    {
        // A bet that was made fixes the side. Without one the player's choice stays, so that a
        // refresh by the timer doesn't undo it.
        if (HasBet)
            m_selectedSide = Bet.GetString("side");
        ShowSide();
        xButton("BetNum").IsEnabled = !IsOver && !IsLate;
        Amount.SetText("");
        var isDecided = IsOver || WorldCupActivityController.IsClosed;
        // Also true when both names are empty, so it counts only together with IsOver and HasBet,
        // as in the uses below.
        var hasWon = Bet.GetString("team") == Match.GetString("winner");
        xSubObject("BetResult").SetActive(IsOver && HasBet);
        xLabel("BetResult").SetTextKey(hasWon ? "World_Cup_predictions_9" : "World_Cup_predictions_8");
        xLabel("BetResult").Color = hasWon ? Color.White : s_lost;
        // With a bet on a match that is over, the button claims if can_claim is 1 and otherwise
        // only says how it ended. Before that, a bet can be raised until it is late or the limit
        // is reached. Without a bet the button stays open even when it is late, and OnClickDoBet
        // answers the press with a message.
        var (text, isOpen) = (isDecided, HasBet) switch
        {
            (true, false) => (WorldCupActivityController.IsClosed ? Closed : "word_HasEnded", false),
            (true, true) => Match.GetInt("can_claim") == 1 ? ("word_receive", true)
                : (IsOver && hasWon ? "word_aReceive" : "word_HasEnded", false),
            (false, false) => ("word_ok", true),
            _ => IsLate ? ("World_Cup_predictions_7", false) : ("word_increase", CanRaise),
        };
        xButton("DoBet").IsEnabled = isOpen;
        xLabel("DoBet/Label").SetTextKey(text);
    }

    /// <summary>
    /// Sets both borders each time, so the old mark goes when the new one comes.
    /// </summary>
    void ShowSide()
    {
        xSubObject("BetA/CurrentSelectBorder").SetActive(m_selectedSide == "a");
        xSubObject("BetB/CurrentSelectBorder").SetActive(m_selectedSide == "b");
    }

    void TypeAmount()
    {
        if (WorldCupActivityController.IsClosed || IsLate)
            UIMgr.instance.ShowMessage(Closed);
        else if (IsOver)
            UIMgr.instance.ShowMessage("allianzeBattleGameOver");
        else if (!CanRaise)
            UIMgr.instance.ShowMessage("World_Cup_predictions_29");
        else
            UINumInput.Show(xSubObject("BetNum"), typed =>
            {
                if (typed.GetInt("num") is < 1 and var nothing)
                    UIMgr.instance.ShowMessage("World_Cup_predictions_13");
                else
                    Amount.SetText($"{Math.Min(typed.GetInt("num"), Math.Min(Bag.GetItemCount(ItemIds.CupFootball), Left))}");
            });
    }

    /// <summary>So many balls may still be staked on this match.</summary>
    int Left => Limit < 1 ? int.MaxValue : Math.Max(0, Limit - Staked);

    /// <summary>
    /// Once there is a bet the side can't be changed, so a raise goes to the same team.
    /// </summary>
    void OnSelectSide(string side)
    {
        if (IsLate || WorldCupActivityController.IsClosed)
            UIMgr.instance.ShowMessage(Closed);
        else if (!IsOver && !HasBet)
        {
            m_selectedSide = side;
            ShowSide();
        }
    }

    void OnClickDoBet()
    {
        // An empty or unreadable text counts as 0, which is refused further down.
        var amount = int.TryParse(Amount.Text, out var typed) ? typed : 0;
        if (m_match is null)
            return;
        // This must come before the check for lateness: a match that is over is normally late too,
        // and the claim would never be reached.
        if (HasBet && IsOver)
            WorldCup.WorldCupGuessClaim(m_matchId, _ => RequestDetail());
        else if (WorldCupActivityController.IsClosed || IsLate)
            UIMgr.instance.ShowMessage(Closed);
        else if (m_selectedSide == "")
            UIMgr.instance.ShowMessage("World_Cup_predictions_5");
        else if (amount < 1)
            UIMgr.instance.ShowMessage("World_Cup_predictions_13");
        else if (Left < 1)
            UIMgr.instance.ShowMessage("World_Cup_predictions_29");
        else
            ShowBetConfirm(Math.Min(amount, Left));
    }

    /// <summary>
    /// The second number is what the bet would bring, for the player to read only: 30 balls at odds
    /// of 1.5 give 45. A half goes to the even number, so 3 balls give 4. The request sends the
    /// stake alone.
    /// </summary>
    void ShowBetConfirm(int amount) => UIMgr.instance.AskDaily(CONFIRM_NOT_TIP_FLAG,
        Localization.Get("World_Cup_predictions_6", amount, (int)MathF.Round(amount * Odds)), () => DoBetRequest(amount));

    void DoBetRequest(int amount)
    {
        // Kept aside because the window may show another match when the reply comes; the event
        // must name the one that was bet on.
        var match = m_matchId;
        WorldCup.WorldCupGuessBet(match, m_selectedSide, amount, reply =>
        {
            RequestDetail();
            // The amount is that of this bet alone, not the sum with earlier ones.
            UIMgr.instance.eventService.FireEvent(WorldCupActivityController.BetMade,
                JsonTree.Create("match_id", match, "bet_team", reply.GetString("bet.team"), "amount", amount));
        });
    }
}
