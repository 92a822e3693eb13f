/*
 * Opens the jungle's screens on invented data, for which Open fills the bag and sets the event's
 * times before it shows the screen, since its OnShow asks for those times.
 */
namespace Crownmere;

/// <summary>The jungle, with a party in each state.</summary>
sealed class JungleSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["JungleAdventureUI"] = static () => Open(3 * Span.Day),
        ["JungleAdventureUI boxes"] = static () =>
        {
            Open(3 * Span.Day);
            Samples.Choose("JungleAdventureUI", "Toggle", "Box");
        },
        ["JungleAdventureUI late"] = static () => Open(-Span.Day),
        ["ProbabilityUI"] = UIProbability.Show,
    };

    /// <param name="left">How long parties still leave.</param>
    static void Open(int left)
    {
        Bag.AddItemData(JsonTree.Create("JUNGLE1", 7, "JUNGLE2", 3, "JUNGLE3", 1, "JUNGLE4", 2, ItemIds.GuidesHorn, 12), false);
        // With left at minus one day, endTime is a day past and showEndTime a day ahead: parties
        // can't leave, yet the event isn't over.
        Player.UpdatePropertySet(new()
        {
            ["activityCalendar.data." + UIJungleAdventure.Key] = JsonTree.Create("key", UIJungleAdventure.Key,
                "activityTime", new List<JsonTree>
                { JsonTree.Create("startTime", Now - 3 * Span.Day, "endTime", Now + left, "showEndTime", Now + left + 2 * Span.Day) }),
        });
        // Party 1 is away, party 2 is back with its reward untaken, and party 3, having no entry,
        // counts as None.
        UIMgr.instance.ShowUI("JungleAdventureUI", JsonTree.Create("jungle_info", JsonTree.Create(
            "1", JsonTree.Create("e_t", Now + 2 * Span.Hour + 754, "reward", 0),
            "2", JsonTree.Create("e_t", Now - Span.Hour, "reward", 0))));
    }
}
