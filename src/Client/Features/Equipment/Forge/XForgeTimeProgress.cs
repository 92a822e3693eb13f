namespace Crownmere;

/// <summary>How far the smith is, with a way to make him faster. Hides itself while he rests.</summary>
public sealed class XForgeTimeProgress : XUIBehaviour
{
    /// <returns>Whether the smith is at work.</returns>
    public bool UpdateTimeProgress(Action? complete_cb = null, UIEventCallback? use_speed_cb = null)
    {
        var isBusy = Gear.GetBuildForgingData(out var piece, out var left, out _, out var total);
        xSubObject("TimeProgress").SetActive(isBusy);
        if (!isBusy)
            return false;
        xWidget<XZemViewBox>("vb").SetItem(piece.Id, 0);
        xWidget<XProgressSlideBar>("ProgressBar").StartProgress(left, total, false);
        xWidget<XCountdown>("Time").StartCountdown(left, () => complete_cb?.Invoke());
        xButton("UseItemBtn").SetListener(_ => Gear.SpeedBtnOnClick(use_speed_cb, true));
        return true;
    }
}
