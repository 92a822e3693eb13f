namespace Crownmere;

/// <remarks>The members, their posts and titles. Callbacks hear of success only.</remarks>
public sealed partial class ZemUnionController
{
    /// <summary>Fetches the members of the player's alliance or another one, as "member".</summary>
    public void GetUnionMemberPostInfo(string gid, UIEventCallback? cb)
    {
        var request = this.gid == "" || this.gid != gid ? JsonTree.Create("gid", gid) : new();
        ZemBridge.instance.Request("GroupAction.member", request, (_, _, _, info) =>
        {
            // Somebody may have come or gone meanwhile, and the news of him was here first.
            if (Player.isLate)
            {
                GetUnionMemberPostInfo(gid, cb);
                return;
            }
            Player.SetSubJsonTree(Members, info, false);
            // Another alliance may keep a post for the player.
            if (info.GetSubJsonTreeList("member").Find(member => member.GetString("uid") == Player.GetString("uidk")
                && member.GetInt("remain_position") == 0) is { } self)
                Player.SetInt("group.status", self.GetInt("status"), false);
            cb?.Invoke(info);
        }, showLoading: false);
    }

    public void ReqGroupTitleView(UIEventCallback? cb) =>
        ZemBridge.instance.Request("GroupAction.groupTitleView", new(), (_, _, _, info) => cb?.Invoke(info), showLoading: false);

    public void ReqSetGroupTitle(string fuidk, string title_id, UIEventCallback? cb) =>
        Ask("GroupAction.setGroupTitle", JsonTree.Create("fuidk", fuidk, "title_id", title_id), info =>
        {
            cb?.Invoke(info);
            UpdateUnionTitle(fuidk, int.Parse(title_id));
        });

    public void ReqRemoveGroupTitle(string fuidk, string title_id, UIEventCallback? cb) =>
        Ask("GroupAction.cleanGroupTitle", JsonTree.Create("fuidk", fuidk, "title_id", title_id), info =>
        {
            cb?.Invoke(info);
            UpdateUnionTitle(fuidk, 0);
        });

    public void GetUnionMemberRank(string gid, UIEventCallback? cb) => Ask("GroupAction.memberRank", JsonTree.Create("gid", gid), cb);

    /// <summary>Hands the leadership over.</summary>
    /// <param name="type">"yes".</param>
    public void DoTransfer(string type, string fid, UIEventCallback? cb) =>
        Ask("GroupAction.doTransfer", JsonTree.Create("type", type, "fid", fid), cb);

    public void SetGrade(string grade, string fid, UIEventCallback? cb) =>
        Ask("GroupAction.setGrade", JsonTree.Create("grade", grade, "fid", fid), info =>
    {
        UIMgr.instance.ShowMessage("guild_tips15", true);
        cb?.Invoke(info);
    });

    /// <summary>Dismisses members at once.</summary>
    /// <param name="fid">Their keys, with commas between them.</param>
    /// <param name="cb">Gets the list of members as it is then.</param>
    /// <param name="remain_position">1 keeps a deputy's post for him.</param>
    public void DoKick(string fid, UIEventCallback? cb, int remain_position) =>
        Ask("GroupAction.doKick", JsonTree.Create("fid", fid, "remain_position", remain_position), info =>
        {
            Player.SetInt64("group.g_sword", info.GetInt64("g_sword"), true);
            var list = ChangeMemberByDoKick(fid, remain_position);
            cb?.Invoke(list);
        });

    /// <summary>Dismisses a member, or gives up a post that is kept for one who has gone, if the player may and confirms it.</summary>
    public void DoKick(string uidk, int memberStatus, int remain_position, int group_title_id, Action? cb)
    {
        if (!IsR4R5 || status <= memberStatus)
        {
            UIMgr.instance.ShowMessage("msg_code_208");
            return;
        }
        var isDeputy = memberStatus == (int)UNION_MEMBER_POST.DEPUTY_LEADER;
        if (group_title_id > 0 && isDeputy && remain_position == 0)
            UIMessageNotice.Show("word_prompt", "guild_tips17", "garde_post_01", true, false, false, false, UIMgr.S_BtnKeys_OK_CANCLE,
                [], answer =>
            {
                if (answer.GetInt("btnIndex") == 0)
                    DoKick(uidk, _ => cb?.Invoke(), answer.GetBool("msgSelected") ? 1 : 0);
            });
        else
            UIMgr.instance.ShowOKCancelMessageBox("guild_tips17", () =>
            {
                if (isDeputy && remain_position == 1)
                    DelRemainPosition(uidk, _ => cb?.Invoke());
                else
                    DoKick(uidk, _ => cb?.Invoke(), 0);
            });
    }

    /// <summary>Gives up a post that is kept for somebody.</summary>
    public void DelRemainPosition(string fid, UIEventCallback? cb) => Ask("GroupAction.delRemainPosition", JsonTree.Create("fid", fid), _ =>
    {
        var list = ChangeMemberByDoKick(fid, 0);
        cb?.Invoke(list);
    });

    /// <summary>Takes dismissed members off the last list, or marks their posts as kept.</summary>
    public JsonTree ChangeMemberByDoKick(string fid, int remain_position)
    {
        var list = Player.GetSubJsonTree(Members);
        if (list?.ContainsKey("member") != true)
            list = new();
        else
        {
            var (members, keys) = (list.GetSubJsonTreeList("member"), fid.Split(','));
            if (remain_position != 0)
                foreach (var member in members.Where(member => keys.Contains(member.GetString("uid"))))
                    member.SetInt("remain_position", remain_position);
            else
                members.RemoveAll(member => keys.Contains(member.GetString("uid")));
            list.SetSubJsonTreeList("member", members);
        }
        UIMgr.instance.OnEvent("StrongestUnionMemberUI", "UpdateRequest", list);
        return list;
    }

    /// <summary>Tells the ranking of donors about a member's new title.</summary>
    public void UpdateUnionTitle(string uid, int group_title_id)
    {
        if (uid != "")
            UIMgr.instance.OnEvent("StrongestUnionTechRankUI", "UpdateUnionTitle",
                JsonTree.Create("uid", uid, "group_title_id", group_title_id));
    }

    /// <summary>What a title of the alliance brings, a text for each bonus.</summary>
    public List<string> GetUnionTitleBuff(string union_title_id) =>
    [
        .. from entry in ConfigManager.GetRow("union_title", union_title_id).Values.OfType<JsonTree>()
           let effects = entry.GetTree("effect_show")
           from effect in effects.GetKeys()
           let name = Localization.Get($"buff_name_{entry.GetString("target_f")}_{effect}")
           select $"{name} +{XUtil.ToPercent(effects.GetFloat(effect))}",
    ];

    public string GetUnionTitleNameAndBuffDes(string union_title_id) =>
        string.Join('\n', GetUnionTitleBuff(union_title_id).Prepend(Localization.Get("union_title_" + union_title_id)));

    public string GetUnionTitleName(string union_title_id) =>
        Localization.Get(ConfigManager.GetTable("union_title").GetString(union_title_id + ".1.key"));
}
