namespace Crownmere;

/// <summary>The achievements of a lord who has begun some, finished one, and not yet thought of others.</summary>
sealed class AchievementSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["AchievementUI"] = static () => UIMgr.instance.ShowUI("AchievementUI", JsonTree.Create(
            "1", Reached(2, 47), "2", Reached(1, 9), "3", Reached(3, 61200), "4", Reached(2, 71), "5", Reached(0, 1),
            "6", Reached(2, 340000), "7", Reached(5, 24180), "8", Reached(1, 18), "9", Reached(0, 0), "10", Reached(1, 4))),
    };

    static JsonTree Reached(int level, int done) => JsonTree.Create("lv", level, "cur", done);
}
