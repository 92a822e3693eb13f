/*
 * Opens the war reserve's screens on made-up data. Each entry builds the reply with Reserve and
 * hands it to Samples.Show; only the main screen goes through Open, which first puts the event
 * into the player's calendar.
 */
namespace Crownmere;

/// <summary>The war reserve with some crates open.</summary>
sealed class WarReserveSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["WarReserveUI"] = static () => Open("""{ "1": 4, "2": 1, "5": 4, "6": 7, "8": 3 }"""),
        ["WarReserveUI full"] = static () => Open("""{ "1": 4, "2": 1, "3": 2, "4": 5, "5": 4, "6": 7, "7": 1, "8": 3, "9": 6 }"""),
        ["WarReserveGetUI"] = static () => Samples.Show(ActivityController.WarReserve, "WarReserveGetUI", Reserve("{}")),
        ["WarReserveAwardUI"] = UIWarReserveAward.Show,
    };

    /// <summary>
    /// The text maps places to what they hold; a place left out of it, such as "3" in the first
    /// sample, is absent from the parsed tree.
    /// </summary>
    static void Open(string opened)
    {
        Player.UpdatePropertySet(new()
        {
            ["activityCalendar.data.ARMS"] = JsonTree.Create("key", "ARMS", "activityTime", new List<JsonTree>
                { JsonTree.Create("startTime", Now - Span.Day, "endTime", Now + 3 * Span.Day, "showEndTime", Now + 3 * Span.Day) }),
        });
        Samples.Show(ActivityController.WarReserve, "WarReserveUI", Reserve(opened));
    }

    /// <summary>
    /// The three names get reward ids 2, 4 and 6, and the middle one an empty "g_s_n", so both
    /// kinds of row show.
    /// </summary>
    static JsonTree Reserve(string opened) => JsonTree.Create("arms", 14,
        "opened_data", JsonTree.Create("opened", JsonTree.Parse(opened), "df", 3),
        "d_set_times", 8, "d_buy_times", 27, "task", JsonTree.Create("1", 1, "2", 4, "3", 12500, "4", 0),
        "task_reward", JsonTree.Create("1", 1),
        "bingo_data", ((string[])["Isolde", "Wulfric", "Thyra"]).Select(static (name, i) =>
            JsonTree.Create("reward_id", i * 2 + 2, "g_s_n", i == 1 ? "" : "LIO", "name", name)).ToList());
}
