namespace Crownmere;

/// <summary>The base of both votes on when lords fight for a place next: each time in the player's own clock and in the server's.</summary>
public abstract class WarVoting : XUI
{
    protected WarVoting() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    protected static JsonTree Vote => Player.GetTree("wonderVote");

    protected static bool IsOver => Now >= Vote.GetInt("end_time");

    /// <summary>Whether a vote can't be changed.</summary>
    protected abstract bool IsFinal { get; }

    public static string GetLocalTime(int timeStamp) => TimeMgr.instance.GetClientDateString(timeStamp, "MM/dd HH:mm");

    /// <param name="about">Text keys of the title, of what the times are for, and of the sentence with the next time.</param>
    /// <param name="place">What the texts call the place.</param>
    protected void UpdateTopInfo((string Title, string Times, string Next) about, params ReadOnlySpan<object> place)
    {
        xLabel("title").SetText(Localization.Get(about.Title, [.. place]));
        xLabel("TimeDes").SetText(Localization.Get(about.Times, [.. place]));
        var (clock, left) = (xWidget<XCountdown>("VotingCountDown"), Vote.GetInt("end_time") - Now);
        clock.StopCountDown();
        if (left > 0)
        {
            clock.before_string = Localization.Get("voteCountdown") + ": ";
            clock.StartCountdown(left, CloseAsOver, false);
        }
        else
            clock.Label?.SetText($"{Localization.Get("voteCountdown")}: {Tints.Worse}{Localization.Get("word_HasEnded")}[-]");
        var start = Vote.GetInt("start_time");
        xLabel("VotingDes")
            .SetText(Localization.Get(about.Next, [.. place, GetLocalTime(start)])
                + $" ({Localization.Get("server_time")}: {ServerTime(start)})");
    }

    protected void UpdateList()
    {
        var own = Vote.GetInt("user_vote");
        xWidget<XList>("list").Fill<int>(IsOver ? [] : Vote.GetIntList("list").Order(), (row, time) =>
        {
            row.GetWidget<Label>("LocalDes").SetText(Localization.Get("court_your_time") + ":");
            row.GetWidget<Label>("LocalTime").SetText(GetLocalTime(time));
            row.GetWidget<Label>("ServerDes").SetText(Localization.Get("server_time") + ":");
            row.GetWidget<Label>("ServerTime").SetText(ServerTime(time));
            var button = row.GetWidget<Button>("BtnVoting");
            button.SetTextKey(own == time ? "word_alreadyVoted" : "word_vote");
            button.gameObject.SetPossible(own == 0 || !IsFinal && own != time);
            button.SetListener(_ => Choose(time, own));
        });
    }

    protected abstract void Send(int time);

    /// <summary>Who is asked just then whether he wants to vote can't do so any more.</summary>
    protected override void CloseAsOver()
    {
        UIMgr.instance.ShowMessage("voteOver");
        CloseUI();
    }

    static string ServerTime(int time) => TimeMgr.instance.GetServerDateString(time, "MM/dd HH:mm");

    void Choose(int time, int own)
    {
        if (own == time || IsFinal && own > 0)
            UIMgr.instance.ShowMessage("word_alreadyVoted");
        else
            UIMgr.instance.ShowOKCancelCloseMessageBox(Localization.Get("voteTooltip_1", GetLocalTime(time), ServerTime(time)), () =>
                Send(time), tip: "voteTooltip");
    }
}
