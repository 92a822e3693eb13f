namespace Crownmere;

/// <summary>Who works at a building of an alliance or guards it, and what the player may do about that.</summary>
/// <param name="view">What the server told of the building.</param>
sealed class SiteArmies(JsonTree view)
{
    public const int RowHeight = 86;

    const string Hall = "rally_function_2", Elsewhere = "msg_map1_ac";

    readonly (int K, int X, int Y) m_place = (view.GetInt("k"), view.GetInt("x"), view.GetInt("y"));

    /// <summary>Whoever came first leads the others; null while nobody is there.</summary>
    public JsonTree? Leader => view.GetSubJsonTree("publisher");

    public List<JsonTree> All => Leader is null ? [] : [Leader, .. view.GetSubJsonTreeList("participant")];

    public bool IsLed => Leader?.GetString("uid") == Lord.uidk;

    /// <summary>The player has an army there or on its way.</summary>
    public bool IsJoined => All.Exists(IsOwn);

    /// <summary>An army of his has arrived, which he may strengthen.</summary>
    public bool HasArrived => All.Exists(static army => IsOwn(army) && !IsComing(army));

    public int Sum => All.Sum(static army => army.GetInt("sum"));

    public int Total => Math.Max(Sum, Leader?.GetInt("total") ?? 0);

    /// <summary>How many soldiers work there, of those who have come. Each lord's count only up to a limit.</summary>
    public int Builders => Math.Min(ConfigManager.rules.GetInt("union_build_all"), All.Where(static army => !IsComing(army))
        .Sum(static army => Math.Min(army.GetInt("sum"), ConfigManager.rules.GetInt("union_build_person"))));

    /// <summary>The armies at a building, as far as they are known.</summary>
    public static SiteArmies? At(int k, int x, int y) =>
        WorldMap.union_building_info.GetSubJsonTree(WorldController.GetUnionBuildingDataKey(k, x, y)) is { } view ? new(view)
            : null;

    /// <summary>Sends an army that leads the others, or joins them.</summary>
    /// <param name="sent">Called when it has left.</param>
    public void Send(Action sent)
    {
        var kind = Leader is null ? MARCH_TP.MARCH_TP_BUILD_PUBLISH : MARCH_TP.MARCH_TP_GUILD_BUILD;
        if (!IsOpen(kind))
            return;
        if (Leader is null && City.GetMassLimit() < 1)
            UIMgr.instance.ShowMessage(Hall);
        else
            UISelectArmyToMarch.ShowUnionBuild(kind, Leader is null ? City.GetMassLimit() : Total - Sum, Place, army =>
                Order(kind, army, sent));
    }

    /// <summary>Sends more soldiers to those whom the player has there, one army after the other.</summary>
    public void Supply(Action sent)
    {
        if (All.Exists(static army => IsOwn(army) && IsComing(army)))
            UIMgr.instance.ShowMessage("msg_addarmy_failed");
        else
            Send(sent);
    }

    /// <summary>Lets another army of the player's take the lead.</summary>
    public void ChangeTeam(Action sent)
    {
        if (IsOpen(MARCH_TP.MARCH_TP_DEF))
            UIMgr.instance.ShowOKCancelMessageBox("Maincity_148", () =>
                UISelectArmyToMarch.Show(MARCH_TP.MARCH_TP_DEF, Place, cb: army => Order(MARCH_TP.MARCH_TP_DEF, army, sent)));
    }

    /// <summary>Sends everybody home.</summary>
    public void Dismiss() => WorldMap.REQ_GROUP_BUILD_DISMISS(m_place.K, m_place.X, m_place.Y);

    /// <summary>Calls the player's own armies home.</summary>
    public void GoBack() => WorldMap.REQ_GROUP_BUILD_BACK(m_place.K, m_place.X, m_place.Y);

    /// <summary>Shows all armies, each with what it still has to go. Their rows are "site_army".</summary>
    /// <param name="list">The list.</param>
    /// <param name="over">Called when one of them arrives.</param>
    public void Show(XList list, Action over) => list.Fill(All, (row, army) =>
    {
        var (uid, left) = (army.GetString("uid"), army.GetInt("endTime") - Now);
        row.Name = uid;
        row.GetWidget<XLordHeadIcon>("head").SetHead2(army.GetString("head"), uid, army.GetInt("pHead"),
            army.GetString("headBox"), army.GetString("lordShow"));
        row.GetWidget<Label>("name").SetText(Markup.Escape(army.GetString("name")));
        row.GetWidget<Label>("RallyNum").SetText(Localization.Get("Watchtower_43", XUtil.ToFormatString(army.GetInt("sum"), 1)));
        row.GetElement("Tip").SetActive(left <= 0);
        row.GetElement("Process").SetActive(left > 0);
        row.GetWidget<XCountdown>("Process").StopCountDown();
        if (left > 0)
            row.GetWidget<XCountdown>("Process").StartCountdown(left, () => over());
        row.GetElement("SpeedUp").SetActive(left > 0 && IsOwn(army));
        row.GetElement("SpeedUp").SetListener(_ => UISpeedMarch.Show(army.GetString("marchId")));
        row.GetElement("Withdraw").SetActive(IsLed && !IsOwn(army));
        row.GetElement("Withdraw").SetListener(_ => WorldMap.REQ_GROUP_BUILD_REPATRIATE(m_place.K, m_place.X, m_place.Y, uid));
        row.SetTip(() => UITip.ShowTextTip(string.Join('\n', army.GetSubJsonTreeList("soldier").Select(static kind =>
            $"{Localization.Get("arms_name_" + kind.GetString("k"))} {XUtil.ToFormatString(kind.GetInt64("v"), 1)}"))));
    });

    JsonTree Place => JsonTree.Create("k", m_place.K, "x", m_place.X, "y", m_place.Y);

    bool IsOpen(MARCH_TP kind)
    {
        if (m_place.K != Lord.k)
            UIMgr.instance.ShowMessage(Elsewhere);
        return m_place.K == Lord.k && WorldMap.CheckCanMarchTemple(m_place.X, m_place.Y, kind);
    }

    void Order(MARCH_TP kind, JsonTree army, Action sent)
    {
        WorldMap.ReqMarchOut(new(m_place.K, m_place.X, m_place.Y, kind)
        {
            Formation = army,
            GroupBuildType = kind switch
            {
                MARCH_TP.MARCH_TP_BUILD_PUBLISH => MarchGroupBuildType.GROUP_BUILD_PUBLISH,
                MARCH_TP.MARCH_TP_GUILD_BUILD => MarchGroupBuildType.GROUP_BUILD_JOIN, _ => MarchGroupBuildType.GROUP_BUILD_NULL,
            },
        });
        sent();
    }

    static bool IsOwn(JsonTree army) => army.GetString("uid") == Lord.uidk;

    static bool IsComing(JsonTree army) => army.GetInt("endTime") > Now;
}
