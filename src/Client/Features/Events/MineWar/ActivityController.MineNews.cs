namespace Crownmere;

/// <remarks>Reminds the player of the round of the mine war for which he has signed up: shortly before it, and when it begins.</remarks>
public sealed partial class ActivityController
{
    const string JoinBox = "mineWarShowJoinBox", ReadyBox = "mineWarShowReadyPlayBox";

    const int ReadySeconds = 180;

    /// <summary>When the rounds begin for which the player has answered since he came.</summary>
    int m_joinAnswered, m_readyAnswered;

    static TickerController Ticker => GlobalManager.main_actor.GetTickerController();

    /// <summary>Tells the player that his round has begun, now or when it does.</summary>
    public void MineWarShowJoinWarBox()
    {
        if (MineWarData is null || HasJoinedMineWar)
            return;
        Ticker.RemoveItem(JoinBox);
        var round = RoundOf("sign_times_no") ?? JsonTree.Empty;
        var start = round.GetInt("times_start_time");
        if (start == m_joinAnswered)
            return;
        if (start >= Now)
            Ticker.AddItem(JoinBox, start, _ => UIMiningAreaMessageBox.Show(GoToMines), JsonTree.Empty);
        else if (Now <= round.GetInt("times_end_time"))
            UIMiningAreaMessageBox.ShowInQueue(GoToMines);

        void GoToMines()
        {
            m_joinAnswered = start;
            UIMiningArea.Show();
        }
    }

    /// <summary>Shows how long it is till his round, during its last minutes.</summary>
    public void MineWarShowMiningAreaReadyPlay()
    {
        if (MineWarData is null || HasJoinedMineWar || GlobalManager.is_mine_war_map)
            return;
        Ticker.RemoveItem(ReadyBox);
        var start = RoundOf("sign_times_no")?.GetInt("times_start_time") ?? 0;
        if (start == m_readyAnswered)
            return;
        if (start - ReadySeconds >= Now)
            Ticker.AddItem(ReadyBox, start - ReadySeconds, _ => UIMiningAreaReadyPlayMessageBox.ShowInQueue(Forget), JsonTree.Empty);
        else if (Now < start)
            UIMiningAreaReadyPlayMessageBox.ShowInQueue(Forget);

        void Forget() => m_readyAnswered = start;
    }

    void WatchMineWar()
    {
        Player.SetPropertyChangeEventListener(MineWar + ".sign_times_no", this, OnMineWarSigned);
        RemindOfMineWar();
    }

    void OnMineWarSigned(XEvent e) => RemindOfMineWar();

    void RemindOfMineWar()
    {
        MineWarShowJoinWarBox();
        MineWarShowMiningAreaReadyPlay();
    }
}
