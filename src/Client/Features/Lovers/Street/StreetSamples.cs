/*
 * Gives a sample screen list one way to open each screen of the street, with made-up arguments or
 * player values where a screen needs them. Each entry first writes the state it depends on, if
 * there is any, and then calls the Show method of the screen. The names that repeat a screen with
 * a word after it open that screen in another state.
 */
namespace Crownmere;

/// <summary>A stroll through the street, and what is played at the lovers'.</summary>
sealed class StreetSamples : ISamples
{
    /// <summary>During a walk nothing can be tapped.</summary>
    public Dictionary<string, string[]> Meant => new() { ["SearchLoverUI"] = ["noClick lies over it"] };

    public string[] OnlyHere => ["LoverGuideUI"];

    public Dictionary<string, Action> Screens => new()
    {
        ["SearchLoverUI"] = UISearchLover.Show,
        ["SearchLoverUI tired"] = static () =>
        {
            // No walks are left and the recovery has a start time behind Now. Both are written
            // before Show, because the screen reads them while it draws.
            Player.SetInt("ladyInfo.FindNum", 0, false);
            Player.SetInt("ladyInfo.FindCDStartTime", Now - 300, false);
            UISearchLover.Show();
        },
        ["SearchLoverBuildPanelUI"] = static () =>
        {
            // Her entry is replaced first, so that an acquaintance of 7 is on record when the
            // panel opens.
            Forget("MM10");
            UISearchLoverBuildPanel.Show("forge");
        },
        ["SearchLoverPlotUI"] = static () =>
        {
            Forget("MM10");
            UISearchLoverPlot.Show(JsonTree.Create("Id", "MM10"));
        },
        ["SearchLoverPlotUI again"] = static () =>
            UISearchLoverPlot.Show(JsonTree.Create("Id", "MM4",
                "syncItem", new List<JsonTree> { JsonTree.Create("itemId", "ROSES", "diff", 1) })),
        ["SearchLoverPlotUI question"] = static () =>
            UISearchLoverPlot.Show(JsonTree.Create("Id", "TP8", "task_id", "street_carpet", "task_limit", 1)),
        ["SearchLoverPlotUI wedding"] = static () => UISearchLoverPlot.Show(JsonTree.Create("Id", "MM12", "Flag", 1)),
        ["LoverGameUI"] = static () => UILoverGame.Show("MM2"),
        ["LoverDanceUI"] = UILoverDance.Show,
        ["LoverGuideUI"] = UILoverGuide.Show,
    };

    /// <summary>Somebody whom the lord has only met a few times.</summary>
    static void Forget(string lover) =>
        Player.SetSubJsonTree("ladyInfo.PYList." + lover, JsonTree.Create("Love", 0, "D1", 7), false);
}
