/*
 * Tells when the great smeltery opens and what it yields, with the numbers taken from
 * UIMiningAreaSmeltery. Show opens the page only in the callback of MineWarActionGetInfo, and
 * Refresh runs again when its own countdown ends.
 */
namespace Crownmere;

/// <summary>What the great smeltery is good for.</summary>
public sealed class UIMiningAreaMineMessage : XUI
{
    /// <param name="data">The building's cell.</param>
    public static void Show(JsonTree data) =>
        Calendar.MineWarActionGetInfo(_ => UIMgr.instance.ShowUI("MiningAreaMineMessageUI", JsonTree.Create("data", data)));

    public override void OnStart() => xButton("viewAwardsBtn").SetListener(static _ => UIMiningAreaOccupyRewardSimple.Show());

    protected override void Refresh()
    {
        var (title, left) = (xLabel("opening/title"), UIMiningAreaSmeltery.Opening - Now);
        var clock = title.gameObject.GetOrAdd<XCountdown>();
        // A countdown left from an earlier Refresh could write over the plain title. That title
        // stays when left is not above 0, as without a joined round, where Opening is 0.
        clock.StopCountDown();
        title.SetTextKey("mine_smeltery_opens");
        if (left > 0)
        {
            clock.stringFormatStr = Localization.Get("mine_smeltery_opens_in");
            clock.StartCountdown(left, Refresh, false);
        }
        xLabel("opening/text").SetText(Localization.Get("mine_smeltery_opens_text", UIMiningAreaSmeltery.Delay / Span.Minute));
        xLabel("yield/text").SetText(Localization.Get("mine_smeltery_hold_text", UIMiningAreaSmeltery.Yield));
    }
}
