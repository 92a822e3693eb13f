/*
 * Opens the three screens of the boxes with made-up data, two of them through the event's view and
 * the third with an item id alone.
 */
namespace Crownmere;

/// <summary>The boxes of plenty on a good day.</summary>
sealed class BenefitsSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["BenefitsBoxUI"] = static () => ShowBoxes("BenefitsBoxUI"),
        ["BenefitsBoxTaskUI"] = static () => ShowBoxes("BenefitsBoxTaskUI"),
        ["BenefitsBoxMayGainUI"] = static () => UIBenefitsBoxMayGain.Show("WELFARE_FOX5"),
    };

    /// <summary>
    /// The times lie ahead of Now, so playing, tasks and tickets are all open; tasks 1, 3 and 5
    /// count as collected.
    /// </summary>
    static void ShowBoxes(string screen) => Samples.Show(ZemActivityController.BenefitsBoxes, screen,
        JsonTree.Create("box_lv", 3, "box_num", 7, "ticket_num", 4, "next_box_lv_num", "2", "end_time", Now + 2 * Span.Day,
            "show_time", Now + 3 * Span.Day,
            "reward_time", Now + 3 * Span.Day,
            "list", JsonTree.Create("1", 3, "2", 12, "3", 180000, "4", 10, "5", 820, "6", 1, "7", 0, "8", 0),
            "get_list", JsonTree.Create("1", 1, "3", 1, "5", 1)));
}
