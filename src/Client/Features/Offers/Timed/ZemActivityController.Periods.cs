namespace Crownmere;

/// <remarks>Packs for each day, week and month, of which one is free.</remarks>
public sealed partial class ZemActivityController
{
    const string PeriodPacks = "dwmPackView";

    public void DwmPackView(UIEventCallback? cb) => ActivityController.AskFor(PeriodPacks, "FeedAction.dwmPackView", null, cb);

    /// <param name="type">1 for the day, 2 for the week, 3 for the month.</param>
    public void GetDwnGift(string type, UIEventCallback? cb) => Ask("FeedAction.getDwnGift", JsonTree.Create("type", type), cb); // sic

    sealed class PeriodDots : IEventDots
    {
        public IEnumerable<EventDot> Dots => [new("dwm_limit_gift", "DWM", PeriodPacks, static () =>
            Player.GetSubJsonTree(PeriodPacks) is { Count: > 0 } view
            && ((string[])["day_free", "week_free", "month_free"]).Any(gift => view.GetInt(gift) == 0))];
    }
}
