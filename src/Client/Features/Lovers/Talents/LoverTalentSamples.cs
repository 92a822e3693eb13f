/*
 * Maps screen names to actions that open the talent windows with made-up lovers and numbers. The
 * decision entry and Placed write their data into a lover's record before the window is shown,
 * because the windows read it from there and not from their arguments.
 */
namespace Crownmere;

/// <summary>Lovers who study.</summary>
sealed class LoverTalentSamples : ISamples
{
    static readonly List<float> s_gains = [0.0016f, 0.0021f, 0.0009f, 0.0013f, 0.0024f, 0.0011f, 0.0018f, 0.002f, 0.0008f, 0.0015f];

    public string[] OnlyHere => ["LoverTalentUI"];

    public Dictionary<string, Action> Screens => new()
    {
        ["LoverTalentNewUI"] = static () => UILoverTalentNew.Show("MM1"),
        ["LoverTalentNewUI decision"] = static () =>
        {
            var change = new JsonTree();
            // The index counts from zero, so the first three talents get new_num 0.004, 0.0019 and
            // -0.0002 with power 80, 38 and -4. With three or more talents the window thus shows
            // gains beside losses.
            foreach (var (talent, number) in LoverTalentController.TalentsOf("MM4").Select(static (talent, number) => (talent.Id, number)))
                change[talent] = JsonTree.Create("new_num", 0.004f - number * 0.0021f, "power", 80 - number * 42);
            LoverTalentController.SetHeroTalentAddData("MM4", change);
            UILoverTalentNew.Show("MM4");
        },
        ["LoverTalentUI"] = static () => UILoverTalent.Show(Placed()),
        ["LoverTalentComprehendUI"] = static () => UILoverTalentComprehend.Show(Placed(), "1", s_gains),
        ["LoverTalentAttrUI"] = static () => UILoverTalentAttr.Show(Placed(), "1", s_gains),
        ["LoverTalentRefreshUI"] = static () => UILoverTalentRefresh.Show(Placed(), "1", "WARMTH", "WIT", 0.034f, 0.034f),
        ["LoverTalentSelectUI"] = static () => UILoverTalentSelect.Show(Placed(), "1"),
    };

    /// <summary>A lover whose talents lie in places.</summary>
    static string Placed()
    {
        LoverTalents.SetHeroTalentData("MM3", JsonTree.Create(
            "1", JsonTree.Create("id", "WARMTH", "values", 0.034f, "times", 21),
                "2", JsonTree.Create("id", "RHYTHM", "values", 0.012f, "times", 6)));
        return "MM3";
    }
}
