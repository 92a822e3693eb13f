/*
 * Lists the members of an alliance by post, for nine purposes named by type. s_modes gives the
 * texts for each purpose, HasTitle says who is out of the question, and WayTo what the button
 * does. OnShow resets everything and calls UpdateRequest, which uses a list at hand or asks the
 * server; UpdateMemberInfo then sorts it and ShowGroups draws it. Giving a title runs through
 * Honour to Finish, which reports to cb.
 */
namespace Crownmere;

/// <summary>The members of an alliance by their posts. What the button beside each does depends on why the list was opened.</summary>
public class UIStrongestUnionMember : XUI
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
        ["manager"] = ("word_members", "clan_function_13"),
        ["transfer"] = ("word_transfer", "word_transfer"),
        ["send"] = ("word_members", "clan_function_18"),
        ["supportFriend"] = ("union_reinforce", "union_reinforce"),
        ["resourcesTrasnfer"] = ("union_send_goods", "transport_send"), // sic
        ["garrsionFriend"] = ("clan_function_69", "castle_garrison"), // sic
        ["kingdomTitle"] = ("clan_function_15", "union_give_title"),
        ["ancientTitle"] = ("clan_function_15", "union_give_title"),
        ["tarotKnights"] = ("clan_function_15", "union_give_title"),
    };

    /// <summary>
    /// Names of the unfolded groups. Set anew at each opening but kept when the data changes, so a
    /// redraw doesn't fold anything.
    /// </summary>
    readonly HashSet<string> m_open = [];
    List<JsonTree> _MemberData = [];
    string type = "", gid = "";

    /// <summary>The title that somebody shall have, and who wants to know when he has it.</summary>
    int index;
    UIEventCallback? cb;

    /// <summary>Who is a knight already.</summary>
    JsonTree? supplementData;

    public UIStrongestUnionMember() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>
    /// The first test matters for a player without an alliance: two empty ids would otherwise count
    /// as the same one.
    /// </summary>
    bool IsOwn => gid != "" && gid == Alliance.gid;

    /// <param name="type">What can be done with each member, see <see cref="s_modes"/>.</param>
    /// <param name="gid">The alliance.</param>
    /// <param name="index">The title that a member shall have.</param>
    /// <param name="cb">Hears that he has it.</param>
    /// <param name="supplementData">For knights: who holds which title.</param>
    public static void Show(string type, string gid, int index = -1, UIEventCallback? cb = null, JsonTree? supplementData = null) =>
        UIMgr.instance.ShowUI(Name, JsonTree.Create("type", type, "gid", gid, "index", index, "cb", cb, "supplementData", supplementData));

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(static _ => UICheckUnionTitles.Show());
        // The list is read on the click, so the other window gets the members as they are shown
        // now.
        xButton("AllEditBtn").SetListener(_ => UIStrongestUnionMemberFire.Show(_MemberData));
    }

    public override void OnShow(XEvent e)
    {
        (type, gid, index) = (e.ps.GetString("type"), e.ps.GetString("gid"), e.ps.GetInt("index"));
        (cb, supplementData) = (e.ps.GetUIEventCallback("cb"), e.ps.GetSubJsonTree("supplementData"));
        // Has to follow the assignment of gid, on which IsOwn depends.
        m_audience = IsOwn ? AUDIENCE.MEMBERS : AUDIENCE.EVERYBODY;
        // Throws for a type that isn't in s_modes, so a new purpose must be entered there first
        // and then in WayTo.
        xLabel("title").SetTextKey(s_modes[type].Title);
        // Only the titles of one's own alliance can be seen.
        xSubObject("DetailBtn").SetActive(IsOwn);
        m_open.Clear();
        // The leader and his deputies are unfolded at first, the three lower posts folded.
        m_open.UnionWith(s_groups.Take(2).Select(static group => group.Group));
        // Empties the old list before the new one comes. Sorting keeps members in the places they
        // had, and those of an earlier opening must not count.
        UpdateMemberInfo([]);
        UpdateRequest(e.ps.GetSubJsonTree("known"));
    }

    /// <summary>Shows the "member" list of a tree; without one the server is asked. Others call this by its name.</summary>
    public void UpdateRequest(JsonTree? member)
    {
        // Null and an empty tree both mean that nothing is known yet. Without an alliance there is
        // nobody to ask about, and the list stays as it is.
        if (member is { Count: > 0 })
            UpdateMemberInfo(member.GetSubJsonTreeList("member"));
        else if (gid != "")
            Alliance.GetUnionMemberPostInfo(gid, WhileOpen(reply => UpdateMemberInfo(reply.GetSubJsonTreeList("member"))));
    }

    /// <summary>Whoever comes while the list is open stands below the others of his post, so that nobody moves from under the finger.</summary>
    void UpdateMemberInfo(List<JsonTree> data)
    {
        // The first key is the member's place in the old list, which is replaced only after the
        // sorting. With A, B shown and B, C, A arriving, the keys are 1, 2, 0, and the result is
        // A, B, C. Newcomers share one key and are sorted among themselves: those present before
        // those who left for a time, then online, then the stronger. On first opening everybody is
        // a newcomer, so these rules order the whole list.
        _MemberData = [.. data.OrderBy(member => _MemberData.FindIndex(shown => shown.GetString("uid") == member.GetString("uid"))
                is >= 0 and var row ? row : _MemberData.Count)
            .ThenBy(static member => member.GetInt("remain_position"))
            .ThenByDescending(static member => member.GetInt("online"))
            .ThenByDescending(static member => member.GetInt64("sword"))];
        ShowGroups();
    }

    void ShowGroups()
    {
        // An index below 0, the default, means that no title is being given; only then do officers
        // get the button for editing all.
        xSubObject("bottom").SetActive(IsOwn && Alliance.IsR4R5 && index < 0);
        xSubObject("foot").LayRow(gap: 12);
        xWidget<XList>("content").Fill(s_groups, (at, group) =>
        {
            // Filtering keeps the order of _MemberData, so each group is sorted already.
            var members = _MemberData.FindAll(member => member.GetInt("status") == (int)group.Post);
            at.Name = group.Group;
            at.GetWidget<Sprite>("PostIcon").SetSpriteName(ZemUnionController.GetUnionDutyIcon((int)group.Post));
            at.GetWidget<Label>("PostName").SetText(ZemUnionController.GetUnionGradeTitleName((int)group.Post));
            // Counts the whole group, even if it is folded.
            at.GetWidget<Label>("Num").SetInt(members.Count);
            var isOpen = m_open.Contains(group.Group);
            // A folded group has its arrow turned by a quarter circle.
            at.GetElement("JumpIcon").LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, isOpen ? 0 : MathF.PI / 2);
            at.GetElement("Head").SetListener(_ => Flip(group.Group));
            // A folded group is filled with nothing, so its rows cost no work and take no height.
            at.GetWidget<XList>("List").Fill(isOpen ? members : [], ShowMember);
            // Fits the group to its rows first; the outer list is laid out after all groups, when
            // their heights are final.
            at.GetComponent<UIGridEx>()!.ResetPositionAndAdjustParentSize();
        });
        xWidget<XList>("content").Layout(false);
    }

    void Flip(string group)
    {
        // Remove returns false if the group wasn't open, and then it is opened.
        if (!m_open.Remove(group))
            m_open.Add(group);
        ShowGroups();
    }

    void ShowMember(GameObject row, JsonTree member)
    {
        var (uid, hasGone) = (member.GetString("uid"), member.GetInt("remain_position") == 1);
        row.Name = uid;
        var head = row.GetWidget<XLordHeadIcon>("LordHeadNew");
        head.SetHead2(member.GetString("head"), uid, member.GetInt("p_head"), member.GetString("headBox"), member.GetString("lordShow"));
        head.SetListener(_ =>
        {
            // The player's own portrait leads to his own page, others to the page for strangers.
            if (uid == Lord.uidk)
                UILordInfo.Show();
            else
                UIViewLordInfo.Show(uid);
        });
        head.icon?.SetGrey(hasGone);
        row.GetElement("icon_titlebg").SetActive(member.GetInt("group_title_id") > 0);
        // At least 1, so that the name is that of a title even for a member without one, whose
        // icon is hidden anyway.
        row.GetWidget<Sprite>("icon_title").SetSpriteName("union_title_" + Math.Max(member.GetInt("group_title_id"), 1));
        row.GetWidget<Label>("playerName").SetText(Markup.Escape(member.GetString("name")));
        row.GetWidget<Label>("playerNick").SetText(Markup.Escape(member.GetString("nickname")));
        row.GetWidget<Label>("powerNum").SetText(XUtil.ToFormatString(member.GetInt64("sword"), 1));
        row.GetWidget<Label>("killNum").SetText(XUtil.ToFormatString(member.GetInt64("kill_num"), 1));
        row.GetWidget<Label>("Status").SetText(StatusOf(member, hasGone));
        var knight = member.GetInt("tarotKnightsTitle");
        row.GetElement("tarotKnightsTitle").SetActive(knight > 0);
        // Without a knight's title there is neither a picture nor a text for the tip to look up.
        if (knight > 0)
        {
            row.GetWidget<Sprite>("tarotIcon").SetSpriteName($"tarot_knights_title_{knight}", 26, 26);
            row.GetElement("tarotKnightsTitle").SetTip(() =>
                UITip.ShowTextTip(WorldMap.GetTarotKnightsTitleBuffStr($"{knight}", "", "", true)));
        }
        var button = row.GetWidget<Button>("ManagerBtn");
        // Ordinary members only look at each other and write.
        button.SetTextKey(type == "manager" && !(IsOwn && Alliance.IsR4R5) ? "word_details" : s_modes[type].Button);
        // There is no way for the player himself, nor for somebody who already holds a title of
        // the court in question. Those who left for a time can only be managed: "manager" still
        // opens them, while "transfer" or "send" doesn't.
        button.gameObject.LeadTo(uid == Lord.uidk || hasGone && type != "manager" || HasTitle(member) ? null : WayTo(member));
    }

    /// <summary>How much a player may know of the others depends on his post.</summary>
    string StatusOf(JsonTree member, bool hasGone)
    {
        // The order of the tests matters: whoever left for a time is marked so for everyone.
        // Otherwise members of other alliances and players below manager see nothing. A manager
        // sees who is online, but only officers learn when the others were last there.
        var isOnline = member.GetInt("online") == 1;
        return hasGone ? $"{Localization.Get("quit_temporarily")}\n{Localization.Get("garde_post_02")}"
            : !IsOwn || !Alliance.IsManager || !isOnline && !Alliance.IsR4R5 ? ""
            : XUtil.GetOnlineDesc(isOnline, member.GetInt("last_login_time"), true);
    }

    /// <summary>Nobody has two titles of the same court.</summary>
    bool HasTitle(JsonTree member) => type switch
    {
        "kingdomTitle" => member.GetInt("titleId") != 0,
        "ancientTitle" => member.GetInt("ancientTitle") != 0,
        "tarotKnights" => (supplementData?.GetSubJsonTree("title_list") ?? JsonTree.Empty).Values.OfType<JsonTree>()
            .Any(title => title.GetString("uidk") == member.GetString("uid")),
        _ => false,
    };

    void Honour(JsonTree member)
    {
        var uid = member.GetString("uid");
        // WayTo leads here for three purposes only, so the last branch is the ancient title. For
        // knights the result for cb is put together here from uid and index; the other two pass on
        // the server's reply.
        if (type == "tarotKnights")
            Activities.SetTarotKnightsTitle(uid, $"{index}", WhileOpen(_ => Finish(
                Localization.Get("nominate_tips5", Markup.Escape(member.GetString("name")),
                    Localization.Get($"tarot_knights_title_{index}")),
                JsonTree.Create("uidk", uid, "titleIdx", index))));
        else if (type == "kingdomTitle")
            WorldController.GiveKingdomTitle(uid, index, WhileOpen(reply => Finish("clan_power30", reply)));
        else
            WorldController.SetAncientTitleId(index, uid, WhileOpen(reply => Finish("clan_power30", reply)));
    }

    void Finish(string message, JsonTree result)
    {
        UIMgr.instance.ShowMessage(message);
        // The window closes before cb is called, so whatever the caller then shows or redraws
        // comes after it.
        CloseUI();
        cb?.Invoke(result);
    }

    void Transfer(JsonTree member)
    {
        UIStrongestUnionDissolve.Show("transfer", member.GetString("uid"), null);
        CloseUI();
    }

    /// <summary>
    /// The three kinds of march differ only in this last argument; Members.Visit does the rest and
    /// gets this window along.
    /// </summary>
    void Visit(JsonTree member, MARCH_TP kind) => Members.Visit(this, member.GetString("uid"), member, kind);

    /// <summary>
    /// The last case is "send", which writes a letter. Other unknown types don't get this far,
    /// since OnShow looks the type up in s_modes.
    /// </summary>
    Action? WayTo(JsonTree member) => type switch
    {
        "kingdomTitle" or "ancientTitle" or "tarotKnights" => () => Honour(member),
        "manager" => () => UIStrongestUnionManager.Show(member),
        "transfer" => () => Transfer(member),
        "supportFriend" => () => Visit(member, MARCH_TP.MARCH_TP_HELP),
        "resourcesTrasnfer" => () => Visit(member, MARCH_TP.MARCH_TP_TRANSPORT),
        "garrsionFriend" => () => Visit(member, MARCH_TP.MARCH_TP_GARRISON),
        _ => () => UIStrongestUnionWriteEmail.Show("private", member.GetString("name"), member.GetString("uid"), ""),
    };
}
