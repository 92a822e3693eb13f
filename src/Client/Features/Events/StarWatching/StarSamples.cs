/*
 * Opens the windows of star watching on one invented state of the event. Show parses that state,
 * sets its end, lets a variant change it and hands it over with the name of the tab. The smaller
 * boxes don't go through Show and get their values, if they need some, as arguments.
 */
namespace Crownmere;

/// <summary>Star watching in the middle of the event: something waits in each tab.</summary>
sealed class StarSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["WatchStarUI"] = static () => Show("WatchStarFestival"),
        ["WatchStarUI rest"] = static () => Show("WatchStarFestival", view => view.SetInt("star_gazing_data.lamp_time", Now - 1000)),
        ["WatchStarUI trial"] = static () => Show("NewStarTrial"),
        ["WatchStarUI blessing"] = static () => Show("FixedStarBless"),
        ["WatchStarUI doubled"] = static () => Show("FixedStarBless", static view =>
        {
            // Tasks and blessings each keep a status of their own, so the doubled sample sets
            // both.
            view.SetInt("star_task_data.double_status", 2);
            view.SetInt("star_bless_data.double_status", 2);
        }),
        ["WatchStarUI hoard"] = static () => Show("StarHoard"),
        ["WatchStarUI store"] = static () => Show("StarStore"),
        ["WatchStarBuyGiftMessageBoxUI"] = static () => UIWatchStarBuyGiftMessageBox.Show("7600", true, 3, null),
        ["WatchStarNewStarMessageBoxUI"] = static () =>
            UIWatchStarNewStarMessageBox.Show(JsonTree.Create("lamp_lv", 3, "chafe_energy_num", 30, "add_star_money", 33), null),
        ["WatchStarHoardMayGainUI"] = UIWatchStarHoardMayGain.Show,
    };

    static void Show(string tab, Action<JsonTree>? change = null)
    {
        // Parsed anew at each call, so a variant's change doesn't reach the next sample. In
        // "get_star_bless" a 1 means that only the free reward of a step is taken, which leaves
        // the second half to be shown as waiting.
        var view = JsonTree.Parse("""
            {
              "star_gazing_data": {
                "star_money": 164, "lamp_lv": 3, "lamp_time": 0, "today_energy_num": 60, "lamp_energy_num": 40, "energy_num": 310,
                "star_box": { "1": 1, "2": 1 }, "store_sun": { "2": 4, "8": 3 }
              },
              "star_task_data": {
                "double_status": 1, "star_task": { "1": 4, "2": 24, "3": 1, "4": 31, "5": 3120, "6": 180000 },
                "get_star_task": { "1": 1, "4": 1 }
              },
              "star_bless_data": { "double_status": 1, "asterisk_num": 345, "get_star_bless": { "1": 1, "2": 1 } },
              "star_secret_data": {
                "secret_num": 230, "sun_num": 86, "open_box_num": 14, "free_reset_num": 2, "get_secret_box": { "2": 1, "6": 1, "7": 1 },
                "box_quality": { "1": 1, "2": 2, "3": 1, "4": 3, "5": 1, "6": 1, "7": 2, "8": 2, "9": 1 },
                "get_store_secret": { "1": 1 }, "get_store_sky": { "3": 12, "6": 10 }
              }
            }
            """)!;
        // Counted from Now and so kept out of the fixed text. It is set before the change, which
        // may therefore replace it.
        view["end_time"] = Now + 3 * Span.Day;
        change?.Invoke(view);
        Samples.Show(ZemActivityController.StarGazing, "WatchStarUI", view, JsonTree.Create("tabName", tab));
    }
}
