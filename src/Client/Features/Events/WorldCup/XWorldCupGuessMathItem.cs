/*
 * Draws one match from its record and names the cell after the match id, so the bracket can find
 * it again. SetData may run many times on the same cell, on building and after a bet or claim, and
 * redraws everything each time.
 */
namespace Crownmere;

/// <summary>A match of the cup in its bracket: both teams, when it is, who has won and whom the player trusts. A tap opens it.</summary>
public sealed class XWorldCupGuessMathItem : XUIBehaviour // sic
{
    const int MarkHeight = 8;

    string m_node = "";

    /// <param name="data">The record of the match.</param>
    public void SetData(JsonTree data)
    {
        gameObject.Name = data.GetString("id");
        // Until teams_ready is 1 both names count as empty, so the cell shows the pending tips and
        // a tap brings up just a message.
        var (a, b) = (Known("team_a"), Known("team_b"));
        SetTeam("a", a);
        SetTeam("b", b);
        gameObject.SetListener(_ =>
        {
            if (a != "" && b != "")
                UIWorldCupGuessBet.ShowWorldCupGuessBet(data.GetString("id"));
            else
                UIMgr.instance.ShowMessage("World_Cup_predictions_1");
        });
        xLabel("matchStartTime").SetText(UIWorldCupGuessBet.FormatTime(data.GetInt("start_time")));
        var isOver = data.GetInt("status") == 1;
        var winner = data.GetString("winner");
        var bet = data.GetString("bet_team");
        // The winner must be one of the two teams shown, because Mark puts anything that is not a
        // beside b.
        Mark("winFlag", isOver && winner != "" && (winner == a || winner == b), winner == a, MarkHeight);
        // Gives way once the match is over, when the winner's flag may take its place.
        Mark("hadBetMark", bet != "" && !isOver, bet == a, 0);
        xSubObject("redPoint").SetActive(WorldCupActivityController.IsWaiting(data));
        var node = $"{WorldCupActivityController.Guesses}.{data.GetString("id")}";
        // Registers the listener once per match id, not on each redraw; m_node starts empty, so
        // the first call registers.
        if (node != m_node)
            Guide.SetEventListener(m_node = node, this, _ =>
                xSubObject("redPoint").SetActive(WorldCupActivityController.CanBet(data) || data.GetInt("can_claim") == 1));

        string Known(string team) => data.GetInt("teams_ready") == 1 ? data.GetString(team) : "";
    }

    void SetTeam(string side, string team)
    {
        xSubObject(side + "CountryIcon").SetActive(team != "");
        xWidget<Sprite>(side + "CountryIcon").SetSpriteName(WorldCupActivityController.GetFlagSpriteName(team));
        xSubObject(side + "CountryPendingTip").SetActive(team == "");
        xLabel(side + "Name").SetText(WorldCupActivityController.GetCountryName(team));
    }

    /// <summary>Puts a mark beside one of the flags.</summary>
    void Mark(string name, bool isShown, bool isOnA, int above)
    {
        var mark = xSubObject(name);
        mark.SetActive(isShown);
        // Takes only the height from the flag, plus the given offset; the mark keeps its own X.
        mark.LocalPosition = mark.LocalPosition with { Y = xSubObject(isOnA ? "aCountryIcon" : "bCountryIcon").LocalPosition.Y + above };
    }
}
