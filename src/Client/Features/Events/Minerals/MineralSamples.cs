/*
 * Provides samples for three screens of the mineral tycoon, by screen name. The mine and the
 * mining screen share ShowMine, which supplies an event still running and three places with carts;
 * the reward screen needs nothing but its limits.
 */
namespace Crownmere;

/// <summary>The mineral tycoon with a cart of each kind.</summary>
sealed class MineralSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["MineralTycoonUI"] = static () =>
        {
            ShowMine("MineralTycoonUI");
            // The finds come in a step of their own, because OnShow empties that list and would
            // drop earlier ones.
            Samples.Then("MineralTycoonUI", static screen =>
            {
                foreach (var (find, count) in (ReadOnlySpan<(string, int)>)[("RS2", 4), ("SPDA3", 1), ("MAT_ORE1", 6), ("D_RED", 2)])
                    screen.GetComponent<UIMineralTycoon>()!.AddFind(find, count);
            });
        },
        ["MineralTycoonMiningUI"] = static () => ShowMine("MineralTycoonMiningUI"),
        ["MineralTycoonRewardUI"] = static () => UIMineralTycoonReward.Show(JsonTree.Create("1", 2, "3", 1)),
    };

    /// <summary>
    /// The times are reckoned from Now, so the samples don't grow old: mining ends in 40 hours and
    /// the prizes 48 hours later.
    /// </summary>
    static void ShowMine(string screen) => Samples.Show(ZemActivityController.Tycoon, screen, JsonTree.Create(
        "end_time", Now + 40 * Span.Hour, "prize_time", Now + 88 * Span.Hour, "dig_time", 4, "list", Carts(),
        "get_limit", JsonTree.Create("1", 1, "2", 1)), JsonTree.Create("id", "2"));

    /// <summary>
    /// The outer key is the place, the inner one the kind of cart: the second place holds a cart of
    /// kind "3". The first is the one with an hour left.
    /// </summary>
    static JsonTree Carts() => JsonTree.Create(
        "1", JsonTree.Create("1", JsonTree.Create("status", 2, "end_time", Now + Span.Hour)),
        "2", JsonTree.Create("3", JsonTree.Create("status", 1, "end_time", 0)),
        "3", JsonTree.Create("2", JsonTree.Create("status", 1, "end_time", 0)));
}
