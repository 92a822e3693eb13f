namespace Crownmere;

/// <remarks>Reminds the player of the round of the mine war for which he has signed up: shortly before it, and when it begins.</remarks>
public sealed partial class ActivityController
{
    const string JoinBox = "mineWarShowJoinBox", ReadyBox = "mineWarShowReadyPlayBox";

    const int ReadySeconds = 180;

    /// <summary>What the player has answered since he came.</summary>
    bool m_isShowJoinWarBox, m_isShowMiningAreaReadyPlay;

    static TickerController Ticker => GlobalManager.main_actor.GetComponent<TickerController>()!;

    /// <summary>Tells the player that his round has begun, now or when it does.</summary>
    public void MineWarShowJoinWarBox()
    {
        if (MineWarData is not { } war || HasJoinedMineWar || m_isShowJoinWarBox)
            return;
        Ticker.RemoveItem(JoinBox);
        var round = RoundOf("sign_times_no") ?? JsonTree.Empty;
        if (round.GetInt("times_start_time") >= Now)
            Ticker.AddItem(JoinBox, round.GetInt("times_start_time"), _ => UIMiningAreaMessageBox.Show(GoToMines), JsonTree.Empty);
        else if (Now <= round.GetInt("times_end_time"))
            UIMiningAreaMessageBox.ShowInQueue(GoToMines);
    }

    /// <summary>Shows how long it is till his round, during its last minutes.</summary>
    public void MineWarShowMiningAreaReadyPlay()
    {
        if (MineWarData is not { } war || HasJoinedMineWar || m_isShowMiningAreaReadyPlay || GlobalManager.is_mine_war_map)
            return;
        Ticker.RemoveItem(ReadyBox);
        var start = RoundOf("sign_times_no")?.GetInt("times_start_time") ?? 0;
        if (start - ReadySeconds >= Now)
            Ticker.AddItem(ReadyBox, start - ReadySeconds, _ => UIMiningAreaReadyPlayMessageBox.ShowInQueue(Forget), JsonTree.Empty);
        else if (Now < start)
            UIMiningAreaReadyPlayMessageBox.ShowInQueue(Forget);

        void Forget() => m_isShowMiningAreaReadyPlay = true;
    }

    void GoToMines()
    {
        m_isShowJoinWarBox = true;
        UIWorldMap.Show();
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
