namespace Crownmere;

/// <remarks>Finding, founding, joining and leaving alliances. Callbacks hear of success only, unless they take an error.</remarks>
public sealed partial class ZemUnionController
{
    const string Ok = "ok";

    /// <summary>Fetches the whole record of the player's alliance.</summary>
    public void GetMyUnionInfo(UIEventCallback? cb) => Ask("GroupAction.myGroup", new(), info =>
    {
        // The server says it once, and this may not be for the page that shows it.
        var isVoteNews = info.GetBool("impeach_tip") || Player.GetBool("group.impeach_tip");
        Player.SetSubJsonTree("group", info.GetSubJsonTree("group"), false);
        if (isJoinUnion)
        {
            Player.SetInt("group.first_move_city", info.GetInt("first_move_city"), false);
            Player.SetBool("group.impeach_tip", isVoteNews, false);
            Player.SetInt("group.join_time", info.GetInt("join_time"), false);
        }
        cb?.Invoke(info);
    });

    /// <summary>Fetches where on the map the alliance has its middle.</summary>
    public void GetUnionCenterPos(UIEventCallback? cb) => Ask("GroupAction.findGroupPOS", new(), info =>
    {
        Player.SetSubJsonTree("group.union_center_pos", info.GetSubJsonTree("pos"), false);
        cb?.Invoke(info);
    });

    /// <summary>The alliances that the server recommends, as "rank".</summary>
    public void GetJoinUnionListInfo(int page, UIEventCallback? cb) =>
        Ask("GroupAction.groupRanking", JsonTree.Create("page", page, "type", 2), cb);

    /// <summary>What everybody may know of an alliance, as "group".</summary>
    public void GetJoinUnionListSearchInfo(string gid, UIEventCallback? cb, Action? refused = null) =>
        Ask("GroupAction.viewInfo", JsonTree.Create("gid", gid), cb, refused);

    public void LanguageSearchUnion(string name, string language, int page, UIEventCallback? cb) =>
        Ask("GroupAction.searchGroup", JsonTree.Create("lang", language, "name", name, "page", page), cb);

    public void InviteJoinUnion(string fidk, UIEventCallback? cb) => Ask("GroupAction.inviteUid", JsonTree.Create("fidk", fidk), info =>
    {
        UIMgr.instance.ShowMessage("castle_invited");
        cb?.Invoke(info);
    });

    /// <summary>Joins an alliance, or applies where members are approved: then the reply's "pass" is 0.</summary>
    public void JoinUnion(string gid, UIEventCallback? cb, Action? refused = null) =>
        Ask("GroupAction.join", JsonTree.Create("gid", gid), info =>
        {
            // News of it may be faster than the answer, and tells him itself.
            var isTold = isJoinUnion;
            TakeJoin(info);
            cb?.Invoke(info);
            if (!isTold)
                UIMgr.instance.ShowMessage(info.GetInt("pass") == 1 ? "guild_tips19" : "union_applied");
        }, refused);

    /// <summary>Takes an application back. The callback hears of failures too.</summary>
    public void CancelJoinUnion(string gid, UIEventCallback? cb) =>
        Ask("GroupAction.cancelJoin", JsonTree.Create("gid", gid), (_, info) => cb?.Invoke(info));

    public void CreateUnion(string name, string shortName, string type, string lang, string img, UIEventCallback? cb) =>
        Ask("GroupAction.create",
        JsonTree.Create("name", name, "shortName", shortName, "type", type, "img", img, "lang", lang), info =>
        {
            AddGroupData(info);
            ImpeachActionView(null);
            UnionGrowthTaskView(null);
            cb?.Invoke(info);
        });

    /// <summary>Asks whether an alliance may have a name: "code" is 0 for yes, 1 for a bad one, 2 for one that is taken.</summary>
    public void CheckName(string name, UIEventCallback? cb) => CheckName(name, NameRules.FullName, cb);

    public void CheckShortName(string name, UIEventCallback? cb) => CheckName(name, NameRules.ShortName, cb);

    /// <param name="remain_position">1 keeps the post for the player's return.</param>
    /// <param name="shown">The alliance that he was asked about. By now it may have become one with another.</param>
    public void QuitUnion(UIEventCallback? cb, int remain_position, string shown = "") => Leave("GroupAction.doQuit",
        remain_position > 0 ? JsonTree.Create("remain_position", remain_position) : JsonTree.Create("shown", shown), cb);

    public void DissolveUnion(UIEventCallback? cb) => DissolveUnion(gid, cb);

    public void DissolveUnion(string shown, UIEventCallback? cb) => Leave("GroupAction.doDismiss", JsonTree.Create("shown", shown), cb);

    /// <summary>Who wants to join, as "group_user".</summary>
    public void JoinUnionRequest(UIEventCallback? cb, Action? refused = null) => Ask("GroupAction.viewJoinList", new(), cb, refused);

    /// <summary>Admits lords by their keys. The callback hears of failures too.</summary>
    public void AgreeJoinUnionRequest(List<string> uids, UIEventCallback? cb) =>
        Ask("GroupAction.agreeJoin", JsonTree.Create("fid_arr", string.Join(',', uids)), (_, info) =>
        {
            if (info.GetInt("waiting") > 0)
                UIMgr.instance.ShowMessage("alliance_is_full");
            else if (info.GetInt("gone") is > 0 and var gone)
                UIMgr.instance.ShowMessage(Localization.Get("alliance_applicants_gone", gone));
            cb?.Invoke(info);
        });

    public void RefuseJoinUnionRequest(List<string> uids, UIEventCallback? cb) =>
        Ask("GroupAction.refuseJoin", JsonTree.Create("fid_arr", string.Join(',', uids)), cb);

    /// <summary>Sets whether those who want to join wait for approval (1) or come in at once (0).</summary>
    public void JoinUnionRequestRatify(int wait, UIEventCallback? cb) => Ask("GroupAction.setWait", JsonTree.Create("wait", wait), info =>
    {
        Player.SetInt("group.wait", wait, false);
        cb?.Invoke(info);
    });

    public void GetJoinUnionRequestRatify(UIEventCallback? cb) => Ask("GroupAction.getWait", new(), cb);

    /// <summary>Sets the alliance's flag, or takes it off when there is no code.</summary>
    public void ReqSetCoountryCode(string code, string takeoff, UIEventCallback? cb) // sic
    {
        var request = new JsonTree();
        if (code != "")
            request["code"] = code;
        if (takeoff != "")
            request["takeoff"] = takeoff;
        Ask("GroupAction.setCountryCode", request, info =>
        {
            Player.SetString("group.country_code", info.GetString("code"), true);
            cb?.Invoke(info);
        });
    }

    /// <summary>Moves the alliance to the kingdom where the player is.</summary>
    public void ChangeUnionNation(Action? cb) => Ask("GroupAction.changeKid", new(), _ => cb?.Invoke());

    void TakeJoin(JsonTree info)
    {
        AddGroupData(info);
        if (info.GetInt("pass") == 1)
            UnionGrowthTaskView(null);
    }

    void Leave(string action, JsonTree request, UIEventCallback? cb) => Ask(action, request, info =>
    {
        RemoveGroupData();
        cb?.Invoke(info);
    });

    static void CheckName(string name, int type, UIEventCallback? cb) => ZemBridge.instance.Request(
        "GroupAction.checkName", JsonTree.Create("name", name, "type", type), (_, _, _, info) => cb?.Invoke(info), showLoading: false);
}
