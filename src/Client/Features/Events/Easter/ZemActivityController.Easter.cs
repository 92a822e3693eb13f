namespace Crownmere;

/// <remarks>The eggs of the spring feast. Its screens keep what the server tells.</remarks>
public sealed partial class ZemActivityController
{
    public void GetEasterInfo(UIEventCallback? cb) => Ask("ActivityAction.getEasterInfo", null, cb);

    /// <param name="type">Lords by their alliance, their kingdom and all: 1 to 3; alliances by the last two: 4 and 5.</param>
    public void GetEasterRank(string type, UIEventCallback? cb) => Ask("RankingAction.getEasterRank", JsonTree.Create("type", type), cb);

    /// <summary>Hands eggs in.</summary>
    public void EasterDonate(int num, UIEventCallback? cb) => Gain("ActivityAction.easterDonate", JsonTree.Create("num", num), cb);

    /// <param name="free">"1" for what all members get, "2" with what the pass adds.</param>
    public void GetEasterStageReward(string index, string free, UIEventCallback? cb) =>
        Gain("ActivityAction.getEasterStageReward", JsonTree.Create("index", index, "free", free), cb);

    public void EasterCallBoss(UIEventCallback? cb) => Ask("ActivityAction.easterCallBoss", null, cb);

    /// <summary>The level on which an alliance works; the last one when it has reached them all.</summary>
    public static string GetEasterLevel(int group_score)
    {
        var levels = ConfigManager.GetTable("easter_reward");
        return levels.GetKeys().Find(level => levels.GetInt(level + ".need_score") > group_score)
            ?? levels.GetKeys().LastOrDefault() ?? "1";
    }
}
