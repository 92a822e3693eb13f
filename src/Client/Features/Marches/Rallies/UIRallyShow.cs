/*
 * Keeps only the rally's id and looks the rally up in WorldMap.massDic at each use, so a redraw
 * shows the newest state. OnShow asks the server for the rallies and draws what is known;
 * "update_rally_num" draws again a frame later. IsOurs decides which side's members, limit and
 * texts are used, and ShowButton derives from it and the player's part what he may do. Joining and
 * reinforcing both pass through the choice of an army, limited by Room.
 */
namespace Crownmere;

/// <summary>
/// A rally: who attacks whom, when it leaves and who has joined. Allies join it, or stand by its victim when that is one of their own.
/// </summary>
public sealed class UIRallyShow : XUI
{
    public UIRallyShow() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string massId => viewData!.GetString("massId");

    /// <summary>
    /// A rally that is no longer known gives an empty tree, never null; Refresh takes that as the
    /// sign to close.
    /// </summary>
    JsonTree data => WorldMap.massDic.GetValueOrDefault(massId) ?? JsonTree.Empty;

    /// <summary>It is a rally of the player's alliance, or his own, whatever has become of his alliance; not one against them.</summary>
    bool IsOurs => isPublisher || Alliance.isJoinUnion && data.GetString("publisher.gId") == Alliance.gid;

    bool isPublisher => data.GetString("publisher.uid") == Lord.uidk;

    bool isGo => data.GetInt("publisher.isGo") == 1;

    /// <summary>Those whose soldiers count: the leader too, if he is an ally.</summary>
    List<JsonTree> Members =>
        IsOurs ? [data.GetSubJsonTree("publisher")!, .. data.GetSubJsonTreeList("participant")] : data.GetSubJsonTreeList("participant");

    /// <summary>
    /// The leader is not among the participants looked at here. In a rally against allies, it means
    /// that the player stands by the victim.
    /// </summary>
    bool isJoinRally => data.GetSubJsonTreeList("participant").Exists(static member => member.GetString("uid") == Lord.uidk);

    /// <summary>
    /// With a total of 100000, a leader with 40000 and one participant with 25000, there is room
    /// for 35000. It falls below zero when the members exceed the total.
    /// </summary>
    int Room => data.GetInt(IsOurs ? "publisher.total" : "beAttack.total") - Members.Sum(static member => member.GetInt("sum"));

    public static void Show(string massId) => UIMgr.instance.ShowUI("RallyShowUI", JsonTree.Create("massId", massId));

    public override void OnStart()
    {
        xSubObject("recoSoldierInfo").SetTip(static () => UITip.ShowTextTip(Localization.Get("rally_wanted")));
        PlayerEvents.SetEventListener("update_rally_num", this, OnRallies);
    }

    public override void OnShow(XEvent e)
    {
        WorldMap.SendMsgMassGroupReq();
        Refresh();
    }

    protected override void Refresh()
    {
        // Must come first: the methods below take both sides of the rally as present.
        if (data.IsEmpty())
        {
            CloseUI();
            return;
        }
        xLabel("title").SetTextKey(IsOurs ? "march_state_8_1" : "rally_enemy");
        ShowSide("publisher");
        ShowSide("beAttack");
        // Members are counted only for the alliance's own rally against a lair; otherwise the
        // label is emptied.
        xLabel("rallyNumLbl").SetText(IsOurs && data.GetString("beAttack.bossId") != ""
            ? $"{Localization.Get("activity_clan_num")}: {Members.Count}"
            : "");
        xLabel("OnTimeState").SetTextKey(data.GetInt("publisher.onTime") == 1 ? "rally_function_33" : "rally_function_34");
        // When the time is over only the button has to change, because joining ends at that
        // moment.
        RallyView.ShowTime(gameObject, data, ShowButton);
        ShowWanted();
        ShowMembers();
        ShowButton();
    }

    void OnRallies(XEvent e) => NextFrame(_ =>
    {
        // A frame has passed since the event, and the page may have been closed in between.
        if (IsActive())
            Refresh();
    });

    void ShowSide(string side)
    {
        // The listeners below keep this lord, so they still know where to go after the page has
        // closed.
        var (lord, part) = (data.GetSubJsonTree(side)!, xSubObject(side));
        RallyView.ShowSide(part, lord);
        part.GetWidget<Label>("place").SetText($"X:{lord.GetInt("x")} Y:{lord.GetInt("y")}");
        part.GetWidget<XLordHeadIcon>("head").SetListener(_ =>
        {
            CloseUI();
            RankEntry.Visit(lord);
        });
        part.SetListener(_ =>
        {
            CloseUI();
            UIMgr.instance.CloseUI("StrongestUnionWarInfoUI");
            UIMgr.instance.CloseUI("StrongestUnionUI");
            UIWorldMap.ShowAndMove(lord.GetInt("x"), lord.GetInt("y"), k: Lord.k);
        });
    }

    /// <summary>The kinds of soldiers that the leader asks for.</summary>
    void ShowWanted()
    {
        // Holds kinds with true or false: {"1":true,"2":false} leaves only "1", whose picture is
        // asked for as "S1". If it can't be parsed to a tree, nothing is wanted and the whole row
        // is hidden.
        var kinds = JsonTree.Parse(data.GetString("publisher.recoSoldier")) ?? JsonTree.Empty;
        var wanted = kinds.GetKeys().FindAll(kind => kinds.GetBool(kind));
        xSubObject("recoSoldierInfo").SetActive(wanted.Count > 0);
        xWidget<XList>("recoList").Fill(wanted, static (icon, kind) =>
            icon.GetComponent<Sprite>().SetSpriteName(ZemCityController.GetSoldierTypeSpriteName("S" + kind)));
    }

    void ShowMembers()
    {
        var most = data.GetInt(IsOurs ? "publisher.total" : "beAttack.total");
        // Taking Room from the total gives back the sum of the members' soldiers. The smaller
        // value is shown, so 120 soldiers with a total of 100 appear as 100.
        xLabel("rallyIcon").SetText(Localization.Get(IsOurs ? "rally_function_20" : "rally_function_43",
            XUtil.OutOf(Math.Min(most, most - Room), most)));
        xWidget<XList>("list").Fill(Members, (row, member) =>
        {
            // Each member has an end time of his own, apart from that of the rally.
            var (uid, left) = (member.GetString("uid"), member.GetInt("endTime") - Now);
            var isLeader = uid == data.GetString("publisher.uid");
            // Those who stand by its victim come until it is there.
            var isComing = !isLeader && !(IsOurs && isGo) && left > 0;
            row.Name = uid;
            row.GetWidget<XLordHeadIcon>("head").SetHead2(member.GetString("head"), uid, member.GetInt("pHead"),
                member.GetString("headBox"), member.GetString("lordShow"));
            row.GetWidget<Label>("name").SetText(Markup.Escape(member.GetString("name")));
            row.GetWidget<Label>("RallyNum").SetText(Localization.Get("Watchtower_43", XUtil.ToFormatString(member.GetInt("sum"), 1)));
            row.GetElement("Tip").SetActive(!isComing);
            row.GetElement("Process").SetActive(isComing);
            // The end of one member's way redraws the whole page, which turns his countdown into
            // the tip.
            if (isComing)
                row.GetWidget<XCountdown>("Process").StartCountdown(left, Refresh);
            row.GetElement("SpeedUp").SetActive(isComing);
            // Passes on the request for the rallies as a callback, along with the rally's id.
            row.GetElement("SpeedUp").SetListener(_ => UISpeedMarch.Show(member, WorldMap.SendMsgMassGroupReq, massId));
            // Only the leader may send others back, and only until the rally leaves. A member who
            // wants to go himself uses the main button, which sends the same request with his own
            // uid.
            row.GetElement("Withdraw").SetActive(isPublisher && !isLeader && !isGo);
            row.GetElement("Withdraw").SetListener(_ => WorldMap.ReqMassRepatriate(massId, uid));
            row.GetElement("buttons").LayRow(Pivot.Right, gap: 6);
            row.SetTip(() => UITip.ShowTextTip(string.Join('\n', member.GetSubJsonTreeList("soldier").Select(static kind =>
                $"{Localization.Get("arms_name_" + kind.GetString("k"))} {XUtil.ToFormatString(kind.GetInt64("v"), 1)}"))));
        });
    }

    void ShowButton()
    {
        // Both are needed: the time may have run out before the server says that the rally has
        // left.
        var isGathering = !isGo && data.GetInt("publisher.endTime") > Now;
        // The first match wins, and the order counts, as the leader and those who joined would
        // also match IsOurs. Members of an own rally can leave only while it gathers, those who
        // help the victim at any time. An action of null hides the button, as for the victim
        // himself, who can't reinforce his own place.
        var (text, look, act) = this switch
        {
            { isPublisher: true } => ("rally_end", "crimson", isGo ? null : Dissolve),
            { isJoinRally: true } =>
                ("rally_leave", "crimson", isGathering || !IsOurs ? () => WorldMap.ReqMassRepatriate(massId, Lord.uidk) : null),
            { IsOurs: true } => ("march_state_9_1", "teal", isGathering ? Join : null),
            _ => ("march_state_3_1", "teal", data.GetString("beAttack.uid") == Lord.uidk ? null : (Action)Reinforce),
        };
        var button = xButton("btn");
        button.gameObject.SetActive(act is not null);
        button.SetTextKey(text);
        button.gameObject.GetComponent<Sprite>().SetSpriteName("button_" + look);
        button.SetListener(_ => act?.Invoke());
        // Room matters only to those who would still come; ending or leaving must work in a full
        // rally too.
        xSubObject("btn").SetPossible(isPublisher || isJoinRally || Room > 0);
    }

    void Dissolve()
    {
        WorldMap.DissolveMass(massId);
        CloseUI();
    }

    void Join()
    {
        // Taken now, because the player may choose his army for a while and the rally may change
        // or vanish meanwhile. The march goes to the leader's place, not to the target.
        var (leader, rally) = (data.GetSubJsonTree("publisher")!, massId);
        var (k, x, y) = (leader.GetInt("k"), leader.GetInt("x"), leader.GetInt("y"));
        if (!WorldMap.CheckCanMarchTemple(x, y, MARCH_TP.MARCH_TP_MASS_JOIN))
            return;
        // Lairs don't count here: the warning comes only when the target has no "bossId" and the
        // player is in the peace state.
        var breaksPeace = data.GetString("beAttack.bossId") == "" && Buffs.IsPeaceState();
        UISelectArmyToMarch.ShowGoRally(JsonTree.Create("k", k, "x", x, "y", y), Room, army =>
        {
            if (breaksPeace)
                UIMgr.instance.ShowOKCancelMessageBox("notice_paix_limite_02", Send);
            else
                Send();

            void Send()
            {
                // Room is worked out anew here, as the value given to the army page may be out of
                // date.
                Fit(army, Room);
                WorldMap.ReqMarchOut(new(k, x, y, MARCH_TP.MARCH_TP_MASS_JOIN) { MassId = rally, Formation = army });
            }
        });
    }

    /// <summary>While the player chose, others may have joined. As many of his soldiers go as there is still room for.</summary>
    static void Fit(JsonTree army, int room)
    {
        // Below one the army stays as it was chosen; otherwise a negative room would be written as
        // a number of soldiers.
        if (room < 1)
            return;
        foreach (var kind in army.GetSubJsonTreeList("soldier"))
        {
            // Fills up in the order of the list: with room for 500, kinds of 300 and 400 become
            // 300 and 200, and later kinds get 0.
            kind["v"] = Math.Min(room, kind.GetInt("v"));
            room -= kind.GetInt("v");
        }
    }

    void Reinforce()
    {
        // Reached only in a rally against others than the player, so Room is measured by the
        // victim's limit. The march goes to the victim's place.
        var (x, y) = (data.GetInt("beAttack.x"), data.GetInt("beAttack.y"));
        if (Room < 1)
            UIMgr.instance.ShowMessage("rally_function_48");
        else if (WorldMap.CheckCanMarchTemple(x, y, MARCH_TP.MARCH_TP_HELP))
            UISelectArmyToMarch.ShowSupport(JsonTree.Create("k", data.GetInt("beAttack.k"), "x", x, "y", y,
                "mapCityDetail", data.GetSubJsonTree("beAttack")), Room);
    }
}
