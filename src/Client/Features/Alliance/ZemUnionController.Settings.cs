namespace Crownmere;

/// <remarks>What the alliance says of itself, and its dealings with others. Callbacks hear of success only.</remarks>
public sealed partial class ZemUnionController
{
    /// <summary>Sets the notice for the members ("inner") or the declaration that everybody reads ("outer").</summary>
    public void SetMessage(string msg, string type, UIEventCallback? cb) =>
        Ask("GroupAction.setMessage", JsonTree.Create("msg", Markup.Strip(msg), "type", type), cb);

    /// <param name="type">"2" for the name, "1" for the short one.</param>
    public void ChangeUnionName(string type, string name, UIEventCallback? cb) =>
        Ask("GroupAction.changeName", JsonTree.Create("type", type, "name", name), cb);

    public void SetGroupImg(string id, UIEventCallback? cb) => Ask("GroupAction.setGroupImg", JsonTree.Create("id", id), info =>
    {
        UIMgr.instance.OnEvent(UIStrongestUnion.Name, "UpdataMessageInfo", new JsonTree());
        cb?.Invoke(info);
    });

    public void ViewGroupImg(UIEventCallback? cb) => Ask("GroupAction.viewGroupImg", new(), cb);

    public void SetGroupLang(string lang, Action? cb) => Ask("GroupAction.setGroupLang", JsonTree.Create("lang", lang), _ =>
    {
        Player.SetString("group.lang", lang, true);
        cb?.Invoke();
    });

    /// <summary>What has happened in the alliance: the reply's members are the entries.</summary>
    public void UnionLog(UIEventCallback? cb) => Ask("GroupAction.groupActionLogView", new(), cb);

    /// <summary>The board on which alliances write to one with this id.</summary>
    public void ViewUnionMessage(string gid, UIEventCallback? cb) => Ask("GroupAction.viewGroupMessage", JsonTree.Create("gid", gid), cb);

    public void SendUnionMessage(string gid, string msg, UIEventCallback? cb) =>
        Ask("GroupAction.setGroupMessage", JsonTree.Create("gid", gid, "msg", msg), cb);

    /// <param name="fidk">Who wrote it.</param>
    public void DelGroupMessage(int time, string fidk, UIEventCallback? cb) =>
        Ask("GroupAction.delGroupMessage", JsonTree.Create("time", time, "fidk", fidk), cb);

    /// <summary>Takes the place of a leader who has been away for long, for the price that was agreed to.</summary>
    public void LeaderManager(Action<string, JsonTree> cb) =>
        Ask("GroupAction.leaderManager", new(), (error, info) =>
    {
        if (error == Ok)
            UIMgr.instance.ShowMessage("msg_fete_chef", true);
        cb(error, info);
    });

    /// <summary>Writes a letter to all members, or to one lord.</summary>
    /// <param name="tp">"2" for all, "1" for one, or a kind of letter to those who run the game.</param>
    /// <param name="fidk">The lord; "" for all.</param>
    /// <param name="mail_id">The letter that this one answers; "" for none.</param>
    public void SendMessageToAllUnionMember(string title, string content, string tp, string fidk, UIEventCallback? cb, string mail_id = "")
    {
        var letter = JsonTree.Create("title", title, "content", content, "tp", tp, "mail_id", mail_id);
        if (fidk != "")
            letter["fidk"] = fidk;
        Ask("MailAction.writeMail", letter, cb);
    }

    public void WriteEmailToOtherPlayer(string title, string content, string uid, UIEventCallback? cb) =>
        Ask("MailAction.writemMail", JsonTree.Create("title", title, "content", content, "fidk", uid, "tp", "1"), cb);

    public void ViewOtherPlayerInfo(string uid, UIEventCallback? cb) => Ask("UserAction.View", JsonTree.Create("fidk", uid), cb);

    /// <summary>Lets the whole world read that the alliance looks for members.</summary>
    public void SendUnionRecruit(UIEventCallback? cb) => Ask("GroupAction.sendRecruitTip", new(), info =>
    {
        UIMgr.instance.ShowMessage("msg_ad_published");
        cb?.Invoke(info);
    });

    /// <summary>Asks the members for a resource.</summary>
    public void AskResSupport(string resID, UIEventCallback? cb) => Ask("GroupAction.transportMe", JsonTree.Create("res_id", resID), cb);

    /// <summary>Sets whether other alliances may offer to become one with this.</summary>
    public void SetUnionMergeState(int open, UIEventCallback? cb) =>
        AskAndTell("setMerge", JsonTree.Create("open", open), "Maincity_1_33", info =>
        {
            Player.SetInt("group.merge_open", open, true);
            cb?.Invoke(info);
        });

    public void RequestMergeUnionViewInfo(string gid, UIEventCallback? cb) =>
        Ask("GroupAction.applyMergeView", JsonTree.Create("gid", gid), cb);

    /// <param name="leader_uidk">Who shall lead both.</param>
    /// <param name="new_gid">Whose name both shall have.</param>
    public void RequestMergeUnion(string gid, string leader_uidk, string new_gid, UIEventCallback? cb) =>
        AskAndTell("applyMerge", JsonTree.Create("gid", gid, "leader_uidk", leader_uidk, "new_gid", new_gid), "mail_function_248", cb);

    /// <param name="terms">What the player has read there, see <see cref="MergerRules.Terms"/>. So for the answers to an offer too.</param>
    public void CancleMergeUnion(string gid, string terms, UIEventCallback? cb) => // sic
        AskAndTell("cancelMerge", JsonTree.Create("gid", gid, "shown", terms), "msg_cancel_05", cb);

    public void RefuseMergeUnion(string gid, string terms, UIEventCallback? cb) =>
        AskAndTell("refuseMerge", JsonTree.Create("gid", gid, "shown", terms), "mail_title_combine_05", cb);

    public void AgreeMergeUnion(string gid, string terms, UIEventCallback? cb) =>
        AskAndTell("agreeMerger", JsonTree.Create("gid", gid, "shown", terms), "msg_combination_P", cb);

    /// <summary>Fetches the vote on the leader, if there is one.</summary>
    public void ImpeachActionView(UIEventCallback? cb) => Ask("ImpeachAction.view", new(), info =>
    {
        Player.SetSubJsonTree("impeachView", info, true);
        cb?.Invoke(info);
    });

    /// <param name="leader">Whom the player means.</param>
    public void ImpeachActionPublish(string leader, UIEventCallback? cb) =>
        Ask("ImpeachAction.publish", JsonTree.Create("shown", leader), cb);

    public void ImpeachActionVote(string leader, bool isAgree, UIEventCallback? cb) =>
        Ask("ImpeachAction.vote", JsonTree.Create("shown", leader, "type", isAgree ? 1 : 2), cb);

    /// <summary>The members vote on their leader.</summary>
    public bool IsShowImpeachVoteBtn() => Now < Player.GetInt("impeachView.voteEndTime");

    /// <summary>The members vote on their leader, and the player's voice is still missing.</summary>
    public bool IsShowImpeachVoteRedPoint() => IsShowImpeachVoteBtn() && Player.GetInt("impeachView.myVote") == 0;

    /// <summary>Whether the player may call for such a vote.</summary>
    public bool IsShowImpeachBtn() => GlobalManager.IS_NEW_MAP
        && status is (int)UNION_MEMBER_POST.MANAGER or (int)UNION_MEMBER_POST.DEPUTY_LEADER;

    static void AskAndTell(string action, JsonTree request, string message, UIEventCallback? cb) =>
        Ask("GroupAction." + action, request, info =>
    {
        UIMgr.instance.ShowMessage(message);
        cb?.Invoke(info);
    });
}
