namespace Crownmere;

/// <remarks>
/// What the screen shows is made of parts. News only marks the parts that it concerns; in the next frame each marked part is
/// shown once, however much one reply of the server has changed.
/// </remarks>
public sealed partial class UIMain
{
    [Flags]
    enum Shown
    {
        None = 0,
        Lord = 1 << 0, Task = 1 << 1, Chat = 1 << 2, Buttons = 1 << 3, Queue = 1 << 4, Tips = 1 << 5, Banners = 1 << 6, RedPoints = 1 << 7,
        Arrow = 1 << 8, Suggestion = 1 << 9, Top = 1 << 10, Everything = (1 << 11) - 1,
    }

    /// <summary>The parts in the order in which they are shown; some follow from what those before have done.</summary>
    static readonly (Shown Part, Action<UIMain> Show)[] s_steps =
    [
        (Shown.Lord, static ui => ui.UpdateLord()),
        (Shown.Top, static ui => ui.UpdateTopResUI()),
        (Shown.Task, static ui => ui.UpdateTask()),
        (Shown.Chat, static ui => ui.UpdateChat()),
        (Shown.Buttons, static ui => ui.PlaceButtons()),
        (Shown.Queue, static ui => ui.UpdateQueueList()),
        (Shown.Tips, static ui => ui.UpdateTipsBtns()),
        (Shown.Banners, static ui => ui.UpdateBanners()),
        (Shown.Buttons | Shown.Banners, static ui => ui.FitLeftColumn()),
        (Shown.Suggestion, static ui => ui.UpdateJoinUnion()),
        (Shown.Buttons | Shown.RedPoints, static ui => ui.UpdateRed()),
        (Shown.Task | Shown.Arrow, static ui => ui.CheckShowArrow(true)),
    ];

    Shown m_stale;

    /// <summary>How often something was shown anew since the game began.</summary>
    public static int refreshCount { get; private set; }

    public void UpdateUI() => Show(Shown.Everything);

    void MarkStale(Shown parts)
    {
        m_stale |= parts;
        NextFrameOnce(nameof(MarkStale), _ => Show(m_stale));
    }

    void Show(Shown parts)
    {
        m_stale = Shown.None;
        // Between two log-ins there is nobody whose things could be shown.
        if (parts == Shown.None || !GlobalManager.main_actor.IsAlive())
            return;
        refreshCount++;
        foreach (var (part, show) in s_steps)
        {
            if ((parts & part) != 0)
                GlobalManager.Guard(() => show(this));
        }
    }
}
