namespace Crownmere;

/// <remarks>Becoming a member, and having a say in who leads.</remarks>
public sealed partial class ZemUnionController
{
    public string gid => Player.GetString("group.gid");

    public void JoinUnion(string id, UIEventCallback? cb) =>
        ZemBridge.instance.Request("GroupAction.join", JsonTree.Create("gid", id), (_, _, _, info) => cb?.Invoke(info));

    /// <summary>The members vote on their leader, and the player's voice is still missing.</summary>
    public bool IsShowImpeachVoteRedPoint() => TimeMgr.instance.GetTimeStamp() < Player.GetInt("impeachView.voteEndTime")
        && Player.GetInt("impeachView.myVote") == 0;
}
