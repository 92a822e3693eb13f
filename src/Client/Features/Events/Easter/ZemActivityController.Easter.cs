namespace Crownmere;

/// <remarks>The eggs of the spring feast.</remarks>
public sealed partial class ZemActivityController
{
    internal static EventView Easter { get; } = new("THEME_ACTIVITY", "easterInfo", "ActivityAction.getEasterInfo");

    public void GetEasterInfo(UIEventCallback? cb) => Easter.Fetch(cb);

    /// <param name="type">Lords by their alliance, their kingdom and all: 1 to 3; alliances by the last two: 4 and 5.</param>
    public void GetEasterRank(string type, UIEventCallback? cb) => Ask("RankingAction.getEasterRank", JsonTree.Create("type", type), cb);

    /// <summary>Hands eggs in.</summary>
    public void EasterDonate(int num, UIEventCallback? cb) =>
        Gain("ActivityAction.easterDonate", JsonTree.Create("num", num), info =>
        {
            Player.UpdatePropertySet(new() { [Easter.Place] = info["view"] });
            cb?.Invoke(info);
        });

    /// <param name="free">"1" for what all members get, "2" with what the pass adds.</param>
    public void GetEasterStageReward(string index, string free, UIEventCallback? cb) =>
        ActivityController.AskIn(Easter.Place, "ActivityAction.getEasterStageReward", JsonTree.Create("index", index, "free", free),
            ZemItemController.FlowThen(cb), "stage");

    public void EasterCallBoss(UIEventCallback? cb) =>
        ActivityController.AskIn(Easter.Place, "ActivityAction.easterCallBoss", null, cb, "boss_pos", "map_data");

    /// <summary>The level on which an alliance works; the last one when it has reached them all.</summary>
    public static string GetEasterLevel(int group_score)
    {
        var levels = ConfigManager.GetTable("easter_reward");
        return levels.GetKeys().Find(level => levels.GetInt(level + ".need_score") > group_score)
            ?? levels.GetKeys().LastOrDefault() ?? "1";
    }
}
