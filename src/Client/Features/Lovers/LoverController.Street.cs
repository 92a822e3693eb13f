namespace Crownmere;

/// <remarks>Walks through the streets, where new lovers and old ones are met, and a game with them.</remarks>
public sealed partial class LoverController
{
    /// <summary>Visits one house. The open street shows the whole reply.</summary>
    public void RequestFindOne() => AskMerged("LadyAction.FindOne", new(), static info =>
    {
        CountVisits(1);
        UIMgr.instance.OnEvent("SearchLoverUI", "FindOne", info);
    });

    /// <summary>Visits as many as the player has energy for.</summary>
    public void RequestFindAll() => AskMerged("LadyAction.FindAll", new(), static info =>
    {
        var met = info.GetSubJsonTreeList("Rewards");
        CountVisits(met.Count);
        CountDecisions(met.Count(static visit => GetRow(visit.GetString("Id")).GetInt("type") != 1));
        UIMgr.instance.OnEvent("SearchLoverUI", "FindAll", met);
    });

    /// <summary>Answers somebody who asks the lord for a decision.</summary>
    public static void RequestEventTaskReward(string eventId, string choiceId) =>
        Ask("TaskAction.getEventReward", JsonTree.Create("event_id", eventId, "choice_id", choiceId), static info =>
        {
            UIMgr.instance.PlayClaim();
            var (items, goods) = SplitGains(info);
            if (info.GetInt("EXP_L") is > 0 and var experience)
                items["EXP_L"] = experience;
            if (items.Count + goods.Count > 0)
                UITaskReward.ShowGetRewardsFlowToTopLeft(items, goods);
            CountDecisions(1);
        });

    static void CountVisits(int visits)
    {
        Tasks.AddGrowTaskProcessValue(TASK_SUB_TYPE.GIRL_FIND, "", visits);
        Tasks.Count(Deed.StreetVisitOfDay, visits);
    }

    static void CountDecisions(int decisions) => Tasks.AddGrowTaskProcessValue(TASK_SUB_TYPE.LORD_EVENT, "", decisions);

    /// <summary>What a reply has brought: items, and goods of the city, which fly elsewhere.</summary>
    internal static (JsonTree Items, JsonTree Goods) SplitGains(JsonTree reply)
    {
        var (items, goods) = (new JsonTree(), new JsonTree());
        foreach (var (id, count) in ZemItemController.GainsOf(reply.GetSubJsonTreeList("syncItem")))
            (PurseRules.Holds(id) ? goods : items)[id] = count;
        return (items, goods);
    }

    /// <summary>Stakes roses on the cup that hides hers.</summary>
    public void RequestGuessRose(string loverId, int num) =>
        AskMerged("LadyAction.guessRose", JsonTree.Create("girlId", loverId, "num", num), info =>
        {
            UIMgr.instance.OnEvent("LoverGameUI", "GameResult", info.GetBool("guessResult"));
            Tasks.Count(Deed.RoseGame, num);
        });
}
