/*
 * Opens the season's games with made-up progress, one action for each screen or state of a screen.
 * Games that live in the theme's hub go through InHub, which waits for the theme before it sets
 * the data and clicks the tab. The others get their data written to the player or handed to the
 * screen directly. Prepare sets the theme and the dice park that several of the actions build on.
 */
namespace Crownmere;

/// <summary>The season's theme and its games, in full swing.</summary>
sealed class GameSamples : ISamples
{
    /// <summary>
    /// Nothing is set or shown until an action runs. In the cards sample the opened places 1, 4, 6
    /// and 9 hold 4, 2, 4 and 6 in "show", so the two 4s are a pair while 2 and 6 are still single.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["ThemeActivitiesUI pairs"] = static () => InHub("29", static () => { }),
        ["ThemeActivitiesUI cards"] = static () => InHub("29", static () =>
            Player.SetSubJsonTree(ZemActivityController.Pairs, JsonTree.Parse("""
                { "status": 2, "target": "2", "left": 3, "show": [ 0, 4, 0, 0, 2, 0, 4, 0, 0, 6, 0, 0 ], 
                  "hasOpenIndex": [ 1, 4, 6, 9 ] }
                """), false)),
        ["InterestingPuzzleUI"] = static () => InHub("25", Prepare),
        ["InterestingPuzzleUI table"] = static () => InHub("25", static () =>
        {
            // The theme's data holds the puzzle's own "info", so it is set before a picture is
            // chosen and pieces are laid.
            Prepare();
            Activities.SetInterestingPuzzle("1");
            // Places count from 0 but pieces from 1, so "torn1_1" goes to place 0. 17 of the 35
            // pieces of a torn picture are laid, which leaves the table about half full.
            for (var piece = 1; piece <= 17; piece++)
                Activities.ChangePuzzleItem(piece - 1, $"torn1_{piece}");
        }),
        ["PuzzleRankingUI"] = static () => UIMgr.instance.ShowUI("PuzzleRankingUI", JsonTree.Create("my_rank", 4,
            "rank_list", ((string[])["Isolde", "Wulfric", "Rosamund", "Quenby", "Thyra", "Leofric", "Maelys", "Tancred", "Odila"])
                .Select(static (name, i) =>
                    JsonTree.Create("rank", i + 1, "name", name, "uid", "GU_2_" + (501 + i), "uidk", "GU_2_" + (501 + i),
                        "head", $"H{i + 2}", "score", 131 + i * 23)).ToList())),
        ["CelebrationParkUI"] = static () => InHub("27", static () =>
        {
            // The dice park is set here with 4 laps, field 13 and a last throw a day ago, so the
            // single throw is labelled as free.
            Prepare();
            // What is open already isn't asked for, so the game stays as far as it is here.
            UIMgr.instance.ShowUI("CelebrationParkUI", JsonTree.Create("title", "Feast of Lanterns"));
        }),
        ["FateDiceUI"] = static () => InHub("28", static () =>
        {
            Prepare();
            // The dice are stored before the screen opens, so it has a throw to show from the
            // start.
            Player.SetSubJsonTree(ZemActivityController.FateView,
                JsonTree.Create("last_time", Now, "dice", new List<int> { 4, 4, 1 }), true);
            UIMgr.instance.ShowUI("FateDiceUI");
        }),
        ["FantasticAdventuretUI"] = static () => Samples.Show(ZemActivityController.Journey, "FantasticAdventuretUI", Journey()),
        ["FantasticAdventuretTaskUI"] = static () => Samples.Show(ZemActivityController.Journey, "FantasticAdventuretTaskUI", Journey()),
        ["PuzzleUI"] = static () =>
            UIPuzzle.Show(JsonTree.Create("stamp", Now + 2 * Span.Day, "activity_data", JsonTree.Create("level", 3))),
    };

    /// <summary>Shows a game where players find it: below the tabs of the theme.</summary>
    /// <param name="prepare">What is done once the theme has come from the server.</param>
    static void InHub(string tab, Action prepare)
    {
        UIThemeActivities.Show();
        // The order matters: what prepare writes must come after the server's theme, which could
        // otherwise replace it, and before the click, so that the tab opens on the prepared data.
        ThemeSamples.Later(hub =>
        {
            prepare();
            hub.ToggleOnClick(tab);
        });
    }

    /// <summary>
    /// Both journey screens share this state. With "free" at 1 the single throw is labelled as
    /// free, and the end is counted from now, so the clock has three days to run whenever the
    /// sample is opened.
    /// </summary>
    static JsonTree Journey() => JsonTree.Create("end_time", Now + 3 * Span.Day, "pos", 9, "free", 1,
        "task", JsonTree.Create("1", 7, "2", 0, "3", 2, "4", 3), "reward", JsonTree.Create("1", 2, "2", 5));

    /// <summary>A theme with all games, of which some have begun.</summary>
    static void Prepare() => Player.UpdatePropertySet(new()
    {
        ["themeActivity"] = JsonTree.Create("theme_id", "LANTERNS", "start_time", Now - Span.Day, "end_time", Now + 5 * Span.Day,
            "reward_time", Now + 6 * Span.Day,
            "theme_data", JsonTree.Create("25", JsonTree.Create("type", "25",
                "task", ConfigManager.GetConfig("theme_puzzle"), "info", JsonTree.Parse("""
                { "n": 7, "g_r": { "1": { "l": 1, "c": 1, "s": 3 }, "2": { "l": 1, "c": 4, "s": 1 }, "3": { "l": 0 }, "4": { "l": 0 } } }
                """)))),
        [ZemActivityController.DicePark] = JsonTree.Create("last_time", Now - Span.Day, "c", 4, "pos", 13,
            "rewardFlag", JsonTree.Create("1", 1)),
    });
}
