namespace Crownmere;

/// <summary>The members of an alliance by their posts. What the button beside each does depends on why the list was opened.</summary>
public sealed class UIStrongestUnionMember : XUI
{
    const string Name = "StrongestUnionMemberUI";

    /// <summary>The posts from the highest, by the names of their groups.</summary>
    static readonly (UNION_MEMBER_POST Post, string Group)[] s_groups =
    [
        (UNION_MEMBER_POST.LEADER, "UnionLeader"), (UNION_MEMBER_POST.DEPUTY_LEADER, "DeputyUnionLeader"),
        (UNION_MEMBER_POST.MANAGER, "ManageMember"),
        (UNION_MEMBER_POST.ELITE, "EliteMember"), (UNION_MEMBER_POST.MEMBER, "Member"),
    ];

    /// <summary>Why the list may be opened: the text keys of its title and of the button beside each member.</summary>
    static readonly Dictionary<string, (string Title, string Button)> s_modes = new()
    {
        ["manager"] = ("word_members", "clan_function_13"), ["transfer"] = ("word_transfer", "word_transfer"),
            ["send"] = ("word_members", "clan_function_18"),
        ["supportFriend"] = ("union_reinforce", "union_reinforce"),
            ["resourcesTrasnfer"] = ("union_send_goods", "union_send_goods"), // sic
        ["garrsionFriend"] = ("clan_function_69", "castle_garrison"), // sic
    };

    readonly HashSet<string> m_open = [];
    List<JsonTree> _MemberData = [];
    string type = "", gid = "";

    public UIStrongestUnionMember() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    bool IsOwn => gid == Alliance.gid;

    /// <param name="type">What can be done with each member, see <see cref="s_modes"/>.</param>
    /// <param name="gid">The alliance.</param>
    public static void Show(string type, string gid) => UIMgr.instance.ShowUI(Name, JsonTree.Create("type", type, "gid", gid));

    public override void OnStart()
    {
        base.OnStart();
        xButton("DetailBtn").SetListener(static _ => UICheckUnionTitles.Show());
        xButton("AllEditBtn").SetListener(_ => UIStrongestUnionMemberFire.Show(_MemberData));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        (type, gid) = (e.ps.GetString("type"), e.ps.GetString("gid"));
        xLabel("title").SetTextKey(s_modes[type].Title);
        xSubObject("bottom").SetActive(IsOwn && Alliance.IsR4R5);
        m_open.Clear();
        m_open.UnionWith(s_groups.Take(2).Select(static group => group.Group));
        UpdateMemberInfo([]);
        UpdateRequest(e.ps.GetSubJsonTree("known"));
        xWidget<ScrollView>("Panel").ResetPosition();
    }

    /// <summary>Shows the "member" list of a tree; without one the server is asked. Others call this by its name.</summary>
    public void UpdateRequest(JsonTree? member)
    {
        if (member is { Count: > 0 })
            UpdateMemberInfo(member.GetSubJsonTreeList("member"));
        else
            Alliance.GetUnionMemberPostInfo(gid, WhileOpen(reply => UpdateMemberInfo(reply.GetSubJsonTreeList("member"))));
    }

    void UpdateMemberInfo(List<JsonTree> data)
    {
        _MemberData = [.. data.OrderBy(static member => member.GetInt("remain_position"))
            .ThenByDescending(static member => member.GetInt("online"))
            .ThenByDescending(static member => member.GetInt64("sword"))];
        ShowGroups();
    }

    void ShowGroups()
    {
        xWidget<XList>("content").Fill(s_groups, (at, group) =>
        {
            var members = _MemberData.FindAll(member => member.GetInt("status") == (int)group.Post);
            at.Name = group.Group;
            at.GetWidget<Sprite>("PostIcon").SetSpriteName(ZemUnionController.GetUnionDutyIcon((int)group.Post));
            at.GetWidget<Label>("PostName").SetText(ZemUnionController.GetUnionGradeTitleName((int)group.Post));
            at.GetWidget<Label>("Num").SetInt(members.Count);
            var isOpen = m_open.Contains(group.Group);
            at.GetElement("JumpIcon").LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, isOpen ? 0 : MathF.PI / 2);
            at.GetElement("Head").SetListener(_ => Flip(group.Group));
            at.GetWidget<XList>("List").Fill(isOpen ? members : [], ShowMember);
            at.GetComponent<UIGridEx>()!.ResetPositionAndAdjustParentSize();
        });
        xWidget<XList>("content").Layout(false);
    }

    void Flip(string group)
    {
        if (!m_open.Remove(group))
            m_open.Add(group);
        ShowGroups();
    }

    void ShowMember(GameObject row, JsonTree member)
    {
        var (uid, hasGone) = (member.GetString("uid"), member.GetInt("remain_position") == 1);
        row.Name = uid;
        var head = row.GetWidget<XLordHeadIcon>("LordHeadNew");
        head.SetHead2(member.GetString("head"), uid, member.GetInt("p_head"), member.GetString("headBox"),
            member.GetString("lordShow"));
        head.SetListener(_ => UIViewLordInfo.Show(uid));
        head.icon?.SetGrey(hasGone);
        row.GetElement("icon_titlebg").SetActive(member.GetInt("group_title_id") > 0);
        row.GetWidget<Sprite>("icon_title").SetSpriteName("union_title_" + Math.Max(member.GetInt("group_title_id"), 1));
        row.GetWidget<Label>("playerName").SetText(Markup.Escape(member.GetString("name")));
        row.GetWidget<Label>("playerNick").SetText(Markup.Escape(member.GetString("nickname")));
        row.GetWidget<Label>("powerNum").SetText(XUtil.ToFormatString(member.GetInt64("sword"), 1));
        row.GetWidget<Label>("killNum").SetText(member.GetString("kill_num"));
        row.GetWidget<Label>("Status").SetText(StatusOf(member, hasGone));
        var button = row.GetWidget<Button>("ManagerBtn");
        button.SetTextKey(s_modes[type].Button);
        button.gameObject.LeadTo(uid == Lord.uidk || hasGone && type != "manager" ? null : WayTo(member));
    }

    /// <summary>How much a player may know of the others depends on his post.</summary>
    string StatusOf(JsonTree member, bool hasGone)
    {
        var isOnline = member.GetInt("online") == 1;
        return hasGone ? $"{Localization.Get("quit_temporarily")}\n{Localization.Get("garde_post_02")}"
            : !IsOwn || !Alliance.IsManager || !isOnline && !Alliance.IsR4R5 ? ""
            : XUtil.GetOnlineDesc(isOnline, member.GetInt("last_login_time"), true);
    }

    Action? WayTo(JsonTree member) => type switch
    {
        "manager" => () => UIStrongestUnionManager.Show(member),
        "transfer" => () =>
        {
            UIStrongestUnionDissolve.Show("transfer", member.GetString("uid"), null);
            CloseUI();
        },
        "supportFriend" => () => Members.Visit(this, member, MARCH_TP.MARCH_TP_HELP),
        "resourcesTrasnfer" => () => Members.Visit(this, member, MARCH_TP.MARCH_TP_TRANSPORT),
        "garrsionFriend" => () => Members.Visit(this, member, MARCH_TP.MARCH_TP_GARRISON),
        _ => () => UIStrongestUnionWriteEmail.Show("private", member.GetString("name"), member.GetString("uid"), ""),
    };
}
