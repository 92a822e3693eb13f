namespace Crownmere;

/// <summary>A label that shows how long the running battle may still last. It asks the battle, so it stands still with it.</summary>
public sealed class XBattleTimeCountDown : XUIBehaviour
{
    const int FlashFrom = 5;

    public Color m_color = Color.White;

    Label? m_label;
    XCountdown.MODE m_mode;

    /// <summary>Stands before the time.</summary>
    public string before_string { get; set; } = "";

    /// <summary>The label pulses red during the last seconds.</summary>
    public bool flash { get; set; }

    public void StartCountdown(XCountdown.MODE mode)
    {
        m_mode = mode;
        m_label = GetComponent<Label>();
        Show(GetRemainingSeconds());
        FlashLabel(false);
        if (m_label is not null)
            m_label.Color = m_color;
        StartSmartUpdate();
    }

    public override void SmartUpdate()
    {
        var seconds = GetRemainingSeconds();
        Show(seconds);
        if (flash && seconds == FlashFrom && GetComponent<TweenValue>() is not { IsPlaying: true })
            FlashLabel(true);
    }

    public int GetRemainingSeconds() => GlobalManager.currentBattleState?.remainingBattleTime ?? 0;

    public void FlashLabel(bool b) => XCountdown.Flash(m_label, b);

    void Show(int seconds) => m_label.SetText(XCountdown.GetTimeString(m_mode, seconds, before_string));
}
