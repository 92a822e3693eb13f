/*
 * Offers sample screens by name, each an action that sets up made-up data and then opens the
 * screen. Times are reckoned from Now, so an event stays running or upcoming whenever the sample
 * is opened. The expedition samples share ShowExpedition, and the night samples share AtNight.
 */
namespace Crownmere;

/// <summary>A lord who hunts at night, is on an expedition and spends diamonds.</summary>
sealed class JourneySamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["DiamondGiftUI"] = static () =>
        {
            // The window began a day ago and closes in two days, so Now lies inside it.
            var time = JsonTree.Create("startTime", Now - Span.Day, "endTime", Now + 2 * Span.Day, "status", 1);
            var gift = JsonTree.Create("key", "D_C", "open", 1, "activityTime", new List<JsonTree> { time });
            Player.UpdatePropertySet(new() { ["activityCalendar.data.D_C"] = gift });
            // A cost of 950 with tier 1 marked as taken shows a collected gift, while other tiers
            // count as reached up to a goal of 950.
            Samples.Show(ZemActivityController.DiamondGifts, "DiamondGiftUI",
                JsonTree.Create("cost", 950, "list", JsonTree.Create("1", 1)));
        },
        ["ExpeditionUI"] = static () => ShowExpedition(true),
        ["ExpeditionUI soon"] = static () => ShowExpedition(false),
        ["ExpeditionUI realm"] = static () =>
        {
            // He is in the realm for this screen alone, which hears that it shows only after this.
            UIMgr.instance.eventService.SetEventListener("ui_show.ExpeditionUI", UIMgr.instance,
                static _ => WorldMap.NextFrame(static _ => WorldMap.UpdateAncientState()), once: true);
            // Must be set before the screen opens, because UIExpedition.OnShow chooses the realm's
            // pictures, texts and tables by this flag.
            GlobalManager.SELF_IN_ANCIENT = true;
            ShowExpedition(true, 6200);
        },
        ["DarknessActivityUI"] = static () => AtNight(UIDarknessActivity.Show),
        ["DarknessActivityMergeUI"] = static () => AtNight(static () => UIDarknessActivityMerge.Show("LURE2")),
        ["HeroPalaceUI"] = static () =>
        {
            Player.UpdatePropertySet(new()
            {
                ["bagView.item_list.PALACE_COIN"] = 14,
                ["hero_palace"] = JsonTree.Create("st", Now - Span.Day, "et", Now + 3 * Span.Day, "shop_id", 1, "buy_coin", 0,
                    "pay", new JsonTree(), "buy_list1", JsonTree.Create("1", 2, "4", 10), "buy_list2", JsonTree.Create("2", 1)),
            });
            UIHeroPalace.Show();
        },
    };

    /// <summary>
    /// The first tree is what the screen reads from the event's view, the second what it reads from
    /// viewData. The start time, a day ahead, matters only when hasStarted is false.
    /// </summary>
    static void ShowExpedition(bool hasStarted, int score = 680) => Samples.Show(ActivityController.FarExpedition, "ExpeditionUI",
        JsonTree.Create("act_end_time", Now + 3 * Span.Day, "score", score, "cfg_key", "1"),
        JsonTree.Create("activity_start", hasStarted, "activity_start_time", Now + Span.Day));

    /// <summary>
    /// Fills the bag before it calls show, since the night screens count these items while they
    /// draw.
    /// </summary>
    static void AtNight(Action show)
    {
        Player.UpdatePropertySet(new()
        {
            ["bagView.item_list.HEART_M"] = 31, ["bagView.item_list.NIGHT_HERB"] = 7, ["bagView.item_list.LURE1"] = 2,
        });
        show();
    }
}
