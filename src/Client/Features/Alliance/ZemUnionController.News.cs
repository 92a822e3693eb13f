/*
 * Keeps the player's alliance record and his last list of members in step with three kinds of
 * server events. News of a member enters at OnGROUP_MEMBER_SYNC and goes on to TakeNews, which
 * deals with the player's own case first, then updates the list and hands it to the member screen.
 * A kick only clears the alliance's data, and red tips update what is known of the vote on the
 * leader. GetUnionMemberPostInfo fetches the same stored list, and ChangeMemberByDoKick edits it
 * after the player's own requests.
 */
namespace Crownmere;

/// <remarks>What the server tells members about each other.</remarks>
public sealed partial class ZemUnionController
{
    const string Members = "group.memberListInfo";

    void OnGROUP_MEMBER_SYNC(XEvent e) => GlobalManager.Guard(() =>
    {
        var news = (MemberNews)e.ps.GetInt("type");
        if (e.ps.GetSubJsonTree("memberData") is { } member)
            TakeNews(news, member, e.ps);
        // The land on the map looks different now. When alliances join or end, there is news of many at once.
        if (news != MemberNews.Changed && UIMain.inWorld)
            NextFrameOnce(nameof(WorldMap), static _ => WorldMap.ReqLastMapGridData());
    });

    void TakeNews(MemberNews news, JsonTree member, JsonTree message)
    {
        if (news == MemberNews.Joined)
            NextFrameOnce(nameof(UnionGrowthTaskView), _ => ZemBridge.Quietly(() => UnionGrowthTaskView(null)));
        UIMgr.instance.OnEvent("StrongestUnionTechRankUI", "UpdateUnionMember", message);
        if (member.GetString("uid") == Player.GetString("uidk"))
            TakeOwnNews(news, member);

        var keepsPost = member.GetInt("remainPosition");
        // Read only after the player's own news, which may have removed the alliance's data.
        var list = Player.GetSubJsonTree(Members);
        // Only a change or a departure can be worked into a list fetched earlier. For other news,
        // or without a list, the screen gets an empty tree, which is not stored.
        if (news is MemberNews.Changed or MemberNews.Left && list?.ContainsKey("member") == true)
            ChangeMember(list, news, member, keepsPost);
        else
            list = new();
        UIMgr.instance.OnEvent("StrongestUnionMemberUI", "UpdateRequest", list);
    }

    void TakeOwnNews(MemberNews news, JsonTree member)
    {
        if (news is MemberNews.Left or MemberNews.Dissolved)
        {
            // Whoever has dissolved it himself may have none by now.
            var name = Player.GetString("group.g_name");
            RemoveGroupData();
            // The empty name is tested before "into", so a player whose record is already gone
            // gets the plain text even after a merger.
            UIMgr.instance.ShowMessage(news == MemberNews.Left ? "mail_function_19" : name == "" ? "guild_tips16"
                : member.GetString("into") is { Length: > 0 } other
                    ? Localization.Get("merger_yours", Markup.Escape(other))
                    : Localization.Get("alliance_ended", Markup.Escape(name)));
            return;
        }
        // Taken before gid and status are written. Those go in silently; listeners hear of them
        // once the whole record has arrived.
        var isNew = !isJoinUnion;
        Player.SetInt("group.gid", member.GetInt("gid"), false);
        Player.SetInt("group.status", member.GetInt("status"), false);
        // Whoever is admitted later knows nothing of his alliance yet.
        if (isNew)
            GetMyUnionInfo(_ =>
            {
                Player.FirePropertyChangeEvent("group");
                Player.FirePropertyChangeEvent("group.gid");
                RefreshHelpButtons();
                UIMgr.instance.OnMembership();
                UIMgr.instance.ShowMessage("guild_tips19");
            });
    }

    /// <summary>Brings the last list of members up to date.</summary>
    static void ChangeMember(JsonTree list, MemberNews news, JsonTree member, int keepsPost)
    {
        const int Deputy = (int)UNION_MEMBER_POST.DEPUTY_LEADER;
        var members = list.GetSubJsonTreeList("member");
        var known = members.FindLast(one => one.GetString("uid") == member.GetString("uid"));
        // One who just comes online was a deputy before.
        if (news == MemberNews.Changed && member.GetInt("status") == Deputy && known?.GetInt("status") != Deputy)
            GiveUpOldestPost(members);
        // A departed member whose post is kept stays in the list and is only marked; otherwise his
        // row goes.
        if (known is not null && news == MemberNews.Changed)
            known.Merge(member);
        else if (known is not null && keepsPost != 0)
            known.SetInt("remain_position", keepsPost);
        else if (known is not null)
            members.Remove(known);
        list.SetSubJsonTreeList("member", members);
    }

    /// <summary>A new deputy takes the post that was kept longest for somebody, when all are taken.</summary>
    static void GiveUpOldestPost(List<JsonTree> members)
    {
        var deputies = members.FindAll(static one => one.GetInt("status") == (int)UNION_MEMBER_POST.DEPUTY_LEADER);
        // Runs before the promotion is merged, so the new deputy isn't counted yet, but kept posts
        // are. With a limit of 3 and three deputies whose "remain_time" is 0, 500 and 900, the one
        // with 500 is removed. Without a configured limit, or if all are 0, nobody is.
        if (deputies.Count >= (ConfigManager.GetConfig("union")?.GetInt("member.8") ?? int.MaxValue)
            && deputies.Where(static one => one.GetInt("remain_time") != 0).MinBy(static one => one.GetInt("remain_time")) is { } gone)
            members.RemoveAll(one => one.GetString("uid") == gone.GetString("uid"));
    }

    void OnACK_GUILD_KICKED(XEvent e)
    {
        // Does nothing when the player no longer counts as a member, as after news of his leaving.
        if (e.ps.GetString("kick") == Lord.uidk && isJoinUnion)
            RemoveGroupData();
    }

    void OnRedView(XEvent e)
    {
        // An end time of 0 lies before any present time, so IsShowImpeachVoteRedPoint turns false.
        foreach (var tip in e.ps.GetSubJsonTreeList("redTip").Where(static tip => tip.GetInt("k") == (int)MAIL_RED_TYPE.IMPEACH))
            if (tip.GetInt("v") == 1)
                ImpeachActionView(null);
            else
                Player.SetInt("impeachView.voteEndTime", 0, true);
    }
}
