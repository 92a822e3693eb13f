namespace Crownmere;

/// <remarks>
/// The wonders' garrisons and the kingdom's rule: titles, gifts, the king's word, boons, pardon, who may move in, and the vote for the
/// king. Each request gives its reply to the screen that asks.
/// </remarks>
public sealed partial class WorldController
{
    /// <summary>Asks for the troops that hold a wonder; the reply goes to the screen of its garrison.</summary>
    public void ReqWonderView(int k, int wonderId) => SendToWonder(ZemMsgNo.REQ_WONDER_VIEW, k, wonderId);

    /// <summary>Sends an ally's troops home.</summary>
    public void ReqWonderRepatriate(int k, int wonderId, string uid) => SendToWonder(ZemMsgNo.REQ_WONDER_REPATRIATE, k, wonderId, uid);

    /// <summary>Sends all troops home.</summary>
    public void ReqWonderDismiss(int k, int wonderId) => SendToWonder(ZemMsgNo.REQ_WONDER_DISMISS, k, wonderId);

    /// <summary>Calls the player's own troops back.</summary>
    public void ReqWonderBack(int k, int wonderId, string uid) => SendToWonder(ZemMsgNo.REQ_WONDER_BACK, k, wonderId, uid);

    public static void GetWonderView(int k, int wonderId, UIEventCallback? cb) =>
        Ask("WorldwarAction.wonderView", JsonTree.Create("k", k, "wonderId", wonderId), cb);

    /// <summary>Asks who has ruled the kingdom.</summary>
    public static void GetWonderKingsView(int k, UIEventCallback? cb) => Ask("WorldwarAction.getHistoryKing", JsonTree.Create("k", k), cb);

    public static void GetKingdomTitleView(int k, UIEventCallback? cb) =>
        Ask("WorldwarAction.kingdomTitleView", JsonTree.Create("k", k), cb);

    public static void GiveKingdomTitle(string uid, int titleIdx, UIEventCallback? cb) =>
        Ask("WorldwarAction.kingdomTitle", JsonTree.Create("uid", uid, "id", titleIdx), cb);

    public static void CancelKingdomTitle(int id, UIEventCallback? cb) =>
        Ask("WorldwarAction.kingdomTitleCancel", JsonTree.Create("id", id), cb);

    public static void GetKingdomRewardView(int k, UIEventCallback? cb) =>
        Ask("WorldwarAction.kingdomRewardView", JsonTree.Create("k", k), cb);

    public static void GiveKingdomReward(string uid, int rewardIdx, UIEventCallback? cb) =>
        Ask("WorldwarAction.kingdomReward", JsonTree.Create("uid", uid, "id", rewardIdx), cb);

    public static void GetKingdomMessageView(string k, UIEventCallback? cb) =>
        Ask("WorldwarAction.KingdomMessageView", JsonTree.Create("k", k), cb);

    public static void SetKingdomMessage(string str, UIEventCallback? cb)
    {
        if (!ChatController.SaysNothing(str))
            Ask("WorldwarAction.kingdomMessage", JsonTree.Create("msg", Markup.Escape(str)), cb);
    }

    public static void GetKingdomEnhanceView(string k, UIEventCallback? cb) =>
        Ask("WorldwarAction.KingdomEnhanceView", JsonTree.Create("k", k), cb);

    public static void KingdomEnhance(string k, string id, UIEventCallback? cb) =>
        Ask("WorldwarAction.kingdomEnhance", JsonTree.Create("k", k, "id", id), cb);

    public static void KingdomPardon(int k, UIEventCallback? cb) => Ask("WorldwarAction.kingdomPardon", JsonTree.Create("k", k), cb);

    public static void GetKingdomMigrateManageView(int p_k, UIEventCallback? cb) =>
        Ask("WorldwarAction.kingdomMigrateManageView", JsonTree.Create("p_k", p_k), cb);

    public static void SetKingdomMigrateManage(int t, UIEventCallback? cb) =>
        Ask("WorldwarAction.setkingdomMigrateManage", JsonTree.Create("type", t), cb);

    /// <summary>Votes, or only reads how the vote stands.</summary>
    /// <param name="vote">The votes that the player gives; 0 for none.</param>
    /// <param name="cb">Gets the reply.</param>
    /// <param name="wonder_id">The wonder whose holder they are for, where there are several.</param>
    public void WonderVote(int vote, UIEventCallback? cb, string? wonder_id = null)
    {
        var request = new JsonTree();
        if (vote > 0)
            request["vote"] = vote;
        if (wonder_id is not null)
            request["wonder_id"] = wonder_id;
        Ask("WorldwarAction.wonderVote", request, reply =>
        {
            reply["inAncient"] = GlobalManager.SELF_IN_ANCIENT;
            if (wonder_id is not null)
            {
                var votes = Player.GetSubJsonTree("wonderVote.vote_list") ?? new();
                if (reply.GetInt("end_time") > Now)
                    votes[wonder_id] = reply.GetInt("user_vote");
                else
                    votes.Remove(wonder_id);
                reply["vote_list"] = votes;
            }
            Player.UpdatePropertySet(new() { ["wonderVote"] = reply });
            cb?.Invoke(reply);
        });
    }

    static void OnWonderView(XEvent e) => UIMgr.instance.OnEvent("WonderGarrisonUI", nameof(UIWonderGarrison.UpdateUI), e.ps);

    void SendToWonder(short number, int k, int wonderId, string? uid = null)
    {
        var message = JsonTree.Create("k", k, "wonderId", wonderId);
        if (uid is not null)
            message["uid"] = uid;
        Socket?.SendMsg(number, message);
    }
}
