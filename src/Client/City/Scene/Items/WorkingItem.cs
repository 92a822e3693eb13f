namespace Crownmere;

/// <summary>A building in which work goes on that takes time. Its bar shows how much of it is left.</summary>
public abstract class WorkingItem : SceneItem
{
    /// <summary>When the work ends, how long it takes in all, its icon, and what follows it.</summary>
    protected sealed record Work(int End, int Total, string Icon, StdCallbackFunc? Then = null);

    protected virtual Work? OwnWork => null;

    /// <summary>The work that the bar tells of.</summary>
    protected virtual Work? ShownWork => OwnWork;

    protected override void Refresh()
    {
        ShowProgress();
        base.Refresh();
    }

    void ShowProgress()
    {
        var work = ShownWork;
        var seconds = (work?.End ?? 0) - Now;
        var progress = xSubObject("Progress");
        progress.SetActive(seconds > 0);
        if (work is null || seconds <= 0)
            return;
        progress.GetWidget<Sprite>("icon").SpriteName = work.Icon;
        progress.GetWidget<XCountdown>("xcountDown").StartCountdown(seconds, work.Then);
        progress.GetWidget<XProgressSlideBar>("timeProgress").StartProgress(seconds, Math.Max(work.Total, seconds), false);
    }
}
