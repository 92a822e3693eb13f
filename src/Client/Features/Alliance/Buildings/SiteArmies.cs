namespace Crownmere;

/// <summary>Who works at a building of an alliance or guards it, and what the player may do about that. Wonders have their own.</summary>
/// <param name="view">What the server told of the building.</param>
class SiteArmies(JsonTree view)
{
    public const int RowHeight = 86;

    /// <summary>What the server told.</summary>
    protected JsonTree View => view;

    protected const string Hall = "rally_function_2";

    const string Elsewhere = "msg_map1_ac";

    protected readonly (int K, int X, int Y) m_place = (view.GetInt("k"), view.GetInt("x"), view.GetInt("y"));

    /// <summary>Whoever came first leads the others; null while nobody is there.</summary>
    public JsonTree? Leader => view.GetSubJsonTree("publisher");

    public List<JsonTree> All => Leader is null ? [] : [Leader, .. view.GetSubJsonTreeList("participant"), .. Supplies];

    public bool IsLed => Leader?.GetString("uid") == Lord.uidk;

    /// <summary>The player has an army there or on its way.</summary>
    public bool IsJoined => All.Exists(IsOwn);

    /// <summary>An army of his has arrived, and there is room for those who would strengthen it.</summary>
    public bool CanSupply => WorldController.CheckCanSupplayTroops(view).Count > 0 && (IsLed || Total > Sum);

    /// <summary>How many lords have sent somebody.</summary>
    public int Lords => All.DistinctBy(static army => army.GetString("uid")).Count();

    public int Sum => All.Sum(static army => army.GetInt("sum"));

    /// <summary>How many there is room for. Those who strengthen the leader come on top of that.</summary>
    public int Total => (Leader?.GetInt("total") ?? 0)
        + Supplies.Where(army => army.GetString("uid") == Leader!.GetString("uid")).Sum(static army => army.GetInt("sum"));

    /// <summary>How full it is. Whoever is too many doesn't count.</summary>
    public string Soldiers => Localization.Get("site_soldiers", XUtil.OutOf(Math.Min(Sum, Total), Total));

    /// <summary>How many soldiers work there or are on their way to do so.</summary>
    public int Builders => ArmyRules.Builders(Tables,
        All.GroupBy(static army => army.GetString("uid"), static army => army.GetInt64("sum")).Select(static lord => lord.Sum()));

    /// <summary>Takes over when the armies that join will arrive, as the map tells it.</summary>
    /// <returns>Whether something has changed, and whether an army is there now.</returns>
    public (bool HasChanged, bool HasArrived) Follow(List<JsonTree> marches)
    {
        var (joined, hasChanged) = (view.GetSubJsonTreeList("participant"), false);
        foreach (var march in marches.Where(march => (march.GetInt("endPosX"), march.GetInt("endPosY")) == (m_place.X, m_place.Y)))
        {
            if (joined.Find(army => army.GetString("marchId") == march.GetString("id")) is not { } army)
                continue;
            if (march.GetEnum<MarchTo>("to") == MarchTo.MARCH_TO_STAY)
                return (hasChanged, true);
            if (march.GetEnum<MarchTo>("to") != MarchTo.MARCH_TO_OUT
                || (army.GetInt("startTime"), army.GetInt("endTime")) == (march.GetInt("startTime"), march.GetInt("endTime")))
                continue;
            army["startTime"] = march.GetInt("startTime");
            army["endTime"] = march.GetInt("endTime");
            hasChanged = true;
        }
        view.SetSubJsonTreeList("participant", joined);
        return (hasChanged, false);
    }

    /// <summary>Sends an army that leads the others, or joins them.</summary>
    /// <param name="sent">Called when it has left.</param>
    public virtual void Send(Action sent)
    {
        var kind = Leader is null ? MARCH_TP.MARCH_TP_BUILD_PUBLISH : MARCH_TP.MARCH_TP_GUILD_BUILD;
        if (!IsOpen(kind))
            return;
        if (Leader is null && City.GetMassLimit() < 1)
            UIMgr.instance.ShowMessage(Hall);
        else
            UISelectArmyToMarch.ShowUnionBuild(kind, Leader is null ? City.GetMassLimit() : Total - Sum, Place, army =>
                Order(kind, army, sent), State);
    }

    /// <summary>Sends more soldiers to those whom the player has there, one army after the other.</summary>
    public virtual void Supply(Action sent)
    {
        var others = WorldMap.CanSupply(m_place.X, m_place.Y);
        if (others == 2)
            UIMgr.instance.ShowMessage("msg_addarmy_failed");
        else if (others == 1 && IsOpen(MARCH_TP.MARCH_TP_GUILD_BUILD))
            UISelectArmyToMarch.ShowUnionBuildSupplyTroops(Total - Sum, WorldController.GetSupplyTroopsFormation(view), Place, army =>
                Order(MARCH_TP.MARCH_TP_GUILD_BUILD, army, sent));
    }

    /// <summary>Lets another army of the player's take the lead.</summary>
    public virtual void ChangeTeam(Action sent)
    {
        if (IsOpen(MARCH_TP.MARCH_TP_DEF))
            UIMgr.instance.ShowOKCancelMessageBox("Maincity_148", () => Lead(sent));
    }

    /// <summary>Sends everybody home.</summary>
    public virtual void Dismiss() => WorldMap.REQ_GROUP_BUILD_DISMISS(m_place.K, m_place.X, m_place.Y);

    /// <summary>Calls the player's own armies home; one that is still on its way shows how it can turn back.</summary>
    public void GoBack()
    {
        var own = All.FindAll(IsOwn);
        if (own.Exists(static army => army.GetInt("endTime") <= Now))
            CallHome();
        else if (own is [var coming, ..])
            UIArmyMarchDetail.Show(coming.GetString("marchId"));
    }

    /// <summary>Lets the player choose an army that leads. Those who are there need room in his hall.</summary>
    protected void Lead(Action sent)
    {
        if (City.GetMassLimit() < 1)
            UIMgr.instance.ShowMessage(Hall);
        else if (Leader is null)
            UISelectArmyToMarch.Show(MARCH_TP.MARCH_TP_DEF, Place, cb: Go);
        else
            UISelectArmyToMarch.ShowUnionBuild(MARCH_TP.MARCH_TP_DEF, City.GetMassLimit() - Sum, Place, Go, FlagState.FLAG_STATE_NORMAL);

        void Go(JsonTree army) => Order(MARCH_TP.MARCH_TP_DEF, army, sent);
    }

    protected virtual void CallHome() => WorldMap.REQ_GROUP_BUILD_BACK(m_place.K, m_place.X, m_place.Y);

    /// <summary>Sends a lord's armies home.</summary>
    protected virtual void SendHome(string uid) => WorldMap.REQ_GROUP_BUILD_REPATRIATE(m_place.K, m_place.X, m_place.Y, uid);

    /// <summary>Shows all armies, each with what it still has to go. Their rows are "site_army".</summary>
    /// <param name="list">The list.</param>
    /// <param name="over">Called when one of them arrives, or will do so earlier.</param>
    public void Show(XList list, Action over) => list.Fill(All, (row, army) =>
    {
        var uid = army.GetString("uid");
        var left = army.GetInt("endTime") - Now;
        var count = army.GetInt("sum");
        var isSupply = army.GetInt("isFillSoldier") == 1;
        row.Name = uid;
        ShowHead(row, army);
        row.GetWidget<Label>("name").SetText(Markup.Escape(army.GetString("name")));
        row.GetWidget<Label>("RallyNum").SetText(Localization.Get(isSupply ? "site_supply" : "Watchtower_43",
            XUtil.ToFormatString(count, 1)));
        row.GetElement("builderNum").SetActive(!isSupply && State is (FlagState.FLAG_STATE_BUILDING or FlagState.FLAG_STATE_DAMAGE));
        row.GetWidget<Label>("builderNum_lab").SetText($"{ArmyRules.Builders(Tables, [count])}");
        ShowScore(row, left > 0 ? 0 : army.GetInt("MarchArriveTime"));
        row.GetElement("Tip").SetActive(left <= 0);
        row.GetElement("Process").SetActive(left > 0);
        row.GetWidget<XCountdown>("Process").StopCountDown();
        if (left > 0)
            row.GetWidget<XCountdown>("Process").StartCountdown(left, () => over());
        row.GetElement("SpeedUp").SetActive(left > 0 && !isSupply);
        row.GetElement("SpeedUp").SetListener(_ => UISpeedMarch.Show(army, over));
        row.GetElement("Withdraw").SetActive(IsLed && !IsOwn(army) && !isSupply);
        row.GetElement("Withdraw").SetListener(_ => SendHome(uid));
        row.GetElement("buttons").LayRow(Pivot.Right, gap: 6);
        row.SetTip(() => UITip.ShowTextTip(string.Join('\n', army.GetSubJsonTreeList("soldier").Select(static kind =>
            $"{Localization.Get("arms_name_" + kind.GetString("k"))} {XUtil.ToFormatString(kind.GetInt64("v"), 1)}"))));
    });

    /// <param name="plate">A "garrison_leader"; hidden while nobody is there.</param>
    public void ShowLeader(GameObject plate)
    {
        plate.SetActive(Leader is not null);
        if (Leader is null)
            return;
        ShowHead(plate, Leader);
        plate.GetWidget<Label>("name").SetText(XPlayerName.WithTag(Leader.GetString("gName"), Leader.GetString("name")));
    }

    static void ShowHead(GameObject row, JsonTree army) => row.GetWidget<XLordHeadIcon>("head").SetHead2(army.GetString("head"),
        army.GetString("uid"), army.GetInt("pHead"), army.GetString("headBox"), army.GetString("lordShow"));

    /// <summary>Whoever helps to raise the building earns something in every second.</summary>
    /// <param name="row">His row.</param>
    /// <param name="since">When he began; 0 for those who earn nothing.</param>
    void ShowScore(GameObject row, int since)
    {
        var perSecond = ZemUnionController.GetUnionBuildingCfgById(Site.GetString("buildId"))?.GetInt("add_POINT_P") ?? 0;
        var isPaid = State == FlagState.FLAG_STATE_BUILDING && since > 0 && perSecond > 0;
        var score = row.GetWidget<XNumIncrease>("label_person_score");
        var earned = perSecond * Math.Max(0, Now - since);
        row.GetElement("personScore").SetActive(isPaid);
        row.GetWidget<Label>("label_person_score").SetText($"{earned}");
        if (isPaid)
            score.StartIncrease(earned, perSecond, int.MaxValue, null, 1);
        else
            score.StopIncrease();
    }

    /// <summary>The building itself, which is a mine or something else.</summary>
    JsonTree Site => view.GetSubJsonTree("groupResourceInfo") ?? view.GetTree("flagInfo");

    FlagState State => SiteView.State(Site);

    List<JsonTree> Supplies => WorldMap.GetSupplyTroopList(m_place.K, m_place.X, m_place.Y);

    protected JsonTree Place => JsonTree.Create("k", m_place.K, "x", m_place.X, "y", m_place.Y);

    protected virtual bool IsOpen(MARCH_TP kind)
    {
        if (m_place.K != Lord.k)
            UIMgr.instance.ShowMessage(Elsewhere);
        return m_place.K == Lord.k && WorldMap.CheckCanMarchTemple(m_place.X, m_place.Y, kind);
    }

    protected void Order(MARCH_TP kind, JsonTree army, Action sent)
    {
        WorldMap.ReqMarchOut(new(m_place.K, m_place.X, m_place.Y, kind)
        {
            Formation = army,
            GroupBuildType = kind switch
            {
                MARCH_TP.MARCH_TP_BUILD_PUBLISH => MarchGroupBuildType.GROUP_BUILD_PUBLISH,
                MARCH_TP.MARCH_TP_GUILD_BUILD => MarchGroupBuildType.GROUP_BUILD_JOIN,
                _ => MarchGroupBuildType.GROUP_BUILD_NULL,
            },
        });
        sent();
    }

    protected static bool IsOwn(JsonTree army) => army.GetString("uid") == Lord.uidk;
}
