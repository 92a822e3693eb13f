/*
 * Asks for the vote with time 0, which casts none, and opens once the reply is stored in
 * "wonderVote", because OnShow reads the end time and the list from there.
 */
namespace Crownmere;

/// <summary>The lords of a kingdom vote on when they fight for its throne.</summary>
public sealed class UIKingdomWarVoting : WarVoting
{
    /// <summary>
    /// A lord who has voted may still choose another of the times.
    /// </summary>
    protected override bool IsFinal => false;

    public static void Show() => WorldMap.WonderVote(0, static _ => UIMgr.instance.ShowUI("KingdomWarVotingUI"));

    public override void OnShow(XEvent e)
    {
        if (IsOver)
        {
            CloseUI();
            UIMgr.instance.ShowMessage("voteOver");
            return;
        }
        UpdateTopInfo(GlobalManager.SELF_IN_ANCIENT
            ? ("holyBattleTime", "hbTimeVote", "hbTimeVoteDesc")
            : ("wangChengBattle", "voteNextTime", "voteDesc"));
        UpdateList();
    }

    protected override void Send(int time) => WorldMap.WonderVote(time, WhileOpen(_ =>
    {
        CloseUI();
        UIMgr.instance.ShowMessage("voteOK");
    }));
}
