namespace Crownmere;

/// <remarks>Evenings with his lovers.</remarks>
public sealed partial class LoverController
{
    const int DefaultRoom = 10, OnePage = 60, Pages = 10;

    /// <summary>Calls one of them by lot.</summary>
    public void RequestCallRand() => AskMerged("LadyAction.CallRand", new(), info =>
    {
        CountCalls(1);
        UILoverCallRoom.Show(info.GetSubJsonTreeList("CallIds"), false, true, info.GetSubJsonTreeList("syncItem"));
    });

    /// <summary>Calls a certain one, for diamonds.</summary>
    public void RequestCallOne(string id, bool isSkip) => AskMerged("LadyAction.CallOne", JsonTree.Create("id", id), info =>
    {
        CountCalls(1);
        UILoverCallRoom.Show(info.GetSubJsonTreeList("CallIds"), true, isSkip, info.GetSubJsonTreeList("syncItem"));
        UIMgr.instance.CloseUI("LoverDetailsUI");
    });

    /// <summary>Spends all calls at once. When more come than the room holds, a list says what they felt.</summary>
    public void RequestCallAll() => AskMerged("LadyAction.CallAll", new(), info =>
    {
        var (calls, gifts) = (info.GetSubJsonTreeList("CallIds"), info.GetSubJsonTreeList("syncItem"));
        CountCalls(calls.Count);
        if (calls.Count <= ConfigManager.rules.GetInt("call_num", DefaultRoom))
        {
            UILoverCallRoom.Show(calls, false, false, gifts);
            return;
        }
        var shuffled = calls.ToArray();
        GlobalManager.random.Shuffle(shuffled);
        var lines = shuffled.Select(LineOf).ToList();
        if (lines.Count <= OnePage)
            UIRule.Show(0, string.Join('\n', lines), "lover_21");
        else
            UIRule.Show([.. lines.Chunk((lines.Count + Pages - 1) / Pages).Select(static page => string.Join('\n', page))], "lover_21");
        UITaskReward.ShowGetRewardsFlowToTopLeft(gifts);
    });

    /// <summary>The hearts that one call has brought.</summary>
    public int HeartsOf(JsonTree call) =>
        call.GetInt("Num") is not 0 and var calls ? (GetGirlInfo(call.GetString("Id"))?.GetInt("D4_offset") ?? 0) / calls : 0;

    /// <summary>What one call has brought: hearts, and maybe a child.</summary>
    string LineOf(JsonTree call)
    {
        var hearts = Localization.Get("love_point", NameOf(call.GetString("Id")), HeartsOf(call));
        return call.GetInt("Qual") is > 0 and var quality
            ? $"{hearts}. {Localization.Get("child_born")} {Localization.Get($"baby_{quality}")}" : hearts;
    }

    static void CountCalls(int calls) => Tasks.AddGrowTaskProcessValue(TASK_SUB_TYPE.GIRL_LOVE, "", calls);
}
