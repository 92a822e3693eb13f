/*
 * Keeps the latest news of one building in m_buildInfo and draws armies, progress and deadline
 * from it, so Site and State change as soon as that field does. OnShow clears the field, hides
 * what depends on it and sends a request through Ask. RefershData takes news of the same cell and
 * either closes the window, when the work is over or the building burns, or redraws it. In
 * between, UpdateMarchInfo redraws the armies alone, or asks again when one has arrived.
 */
namespace Crownmere;

/// <summary>A building that members of the alliance raise or mend together: how far it is, and who works there.</summary>
public sealed class UIUnionBuildingBuild : XUI
{
    /// <summary>What the server told last, of this building.</summary>
    JsonTree? m_buildInfo;

    public UIUnionBuildingBuild() => (m_modal, m_audience) = (MODAL_TYPE.MODAL_WITH_DARK, AUDIENCE.MEMBERS);

    MAP_TP m_type => viewData!.GetEnum<MAP_TP>("type");

    string m_union_building_id => viewData!.GetString("union_building_id");

    (int K, int X, int Y) Place => (viewData!.GetInt("k"), viewData.GetInt("x"), viewData.GetInt("y"));

    /// <summary>
    /// The building's own part lies under a key that depends on its kind. Before the first answer
    /// this is the empty tree, so Site and State can be read without a null check.
    /// </summary>
    JsonTree Site => m_buildInfo?.GetSubJsonTree(m_type == MAP_TP.RES ? "groupResourceInfo" : "flagInfo") ?? JsonTree.Empty;

    FlagState State => SiteView.State(Site);

    /// <param name="type">What stands there, a <see cref="MAP_TP"/>.</param>
    /// <param name="data">Its cell.</param>
    /// <param name="mapDetail">What the server says of it.</param>
    public static void Show(int type, JsonTree data, JsonTree mapDetail) =>
        ShowKXY(type, mapDetail.GetString("buildId"), data.GetInt("k"), data.GetInt("x"), data.GetInt("y"));

    public static void ShowKXY(int type, string union_building_id, int k, int x, int y) =>
        UIMgr.instance.ShowUI("UnionBuildingBuildUI",
        JsonTree.Create("type", type, "union_building_id", union_building_id, "k", k, "x", x, "y", y));

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(_ => SiteView.Explain(m_type));
        xButton("btn_build").SetListener(_ => Lead());
        xButton("btn_publish_mass").SetListener(_ => Lead());
        xButton("btnDestory").SetListener(_ => WorldMap.DestoryUnionBuilding(Place.K, Place.X, Place.Y, Leave));
        xWidget<XPublisherParticipantInfo>("Publisher_Participant_Widget").Done = Leave;
    }

    public override void OnShow(XEvent e)
    {
        m_buildInfo = null;
        xLabel("title").SetText(ZemUnionController.GetUnionBuildingName(m_union_building_id));
        xWidget<SiteStage>("stage").Show(Place.K, Place.X, Place.Y, m_union_building_id, Alliance.gImg);
        // These parts need the server's answer; hidden until then, they can't show what was drawn
        // for a building opened earlier.
        foreach (var part in (string[])["nobodyWidget", "Publisher_Participant_Widget", "invalidBg", "btnDestory",
            "build_progress"])
            xSubObject(part).SetActive(false);
        Ask();
    }

    /// <summary>The server tells of a building.</summary>
    public void RefershData(JsonTree info) // sic
    {
        // An answer may come after the window has turned to another cell, so news that isn't of
        // Place is dropped.
        if ((info.GetInt("k"), info.GetInt("x"), info.GetInt("y")) != Place)
            return;
        // Must be read before m_buildInfo is replaced, because State is worked out from it. The
        // window leaves only on a change from raising or mending to done; a building that was
        // already whole stays open for those who guard it.
        var wasWorkedOn = State is FlagState.FLAG_STATE_BUILDING or FlagState.FLAG_STATE_DAMAGE;
        m_buildInfo = info;
        if (wasWorkedOn && State is FlagState.FLAG_STATE_NORMAL or FlagState.FLAG_STATE_CAN_COLLECT)
        {
            UIMgr.instance.ShowMessage(Localization.Get("union_site_done",
                ZemUnionController.GetUnionBuildingName(m_union_building_id)));
            Leave();
            return;
        }
        if (State == FlagState.FLAG_STATE_FIRE)
        {
            UIMgr.instance.ShowMessage("wonder_others");
            CloseUI();
            return;
        }
        ShowArmies();
        ShowProgress();
        ShowDeadline();
        Refresh();
    }

    /// <summary>His post says whether he may give the building up.</summary>
    protected override void Refresh() => xSubObject("btnDestory").SetActive(State == FlagState.FLAG_STATE_BUILDING
        && (m_type == MAP_TP.GUILD_FLAG && Alliance.IsR4R5 || m_type == MAP_TP.GUILD_BASE && Alliance.IsLeader));

    /// <summary>Armies move on the map: some come faster than they were.</summary>
    public void UpdateMarchInfo(List<JsonTree> marches)
    {
        // Without an answer yet, the default news has neither flag set and nothing happens. An
        // arrival needs a new answer from the server, while a mere change redraws only the armies
        // and leaves the running countdowns alone.
        var news = m_buildInfo is null ? default : new SiteArmies(m_buildInfo).Follow(marches);
        if (news.HasArrived)
            Ask();
        else if (news.HasChanged)
            ShowArmies();
    }

    void ShowArmies()
    {
        var armies = new SiteArmies(m_buildInfo!);
        const int Empty = 360, Frame = 168;
        var isEmpty = armies.Leader is null;
        var isRaised = State == FlagState.FLAG_STATE_BUILDING;
        xLabel("label_des").SetTextKey(isRaised ? "clanBuild_tips_12" : "clanBuild_tips_13");
        // The page keeps room for at least two rows: one army gives 168 + 2 * RowHeight, three
        // give 168 + 3 * RowHeight. With no leader the height is fixed, as no list is shown.
        topFrame!.FitTo(xWidget<Widget>("page"), isEmpty ? Empty : Frame + Math.Max(2, armies.All.Count) * SiteArmies.RowHeight);
        xSubObject("nobodyWidget").SetActive(isEmpty);
        xSubObject("Publisher_Participant_Widget").SetActive(!isEmpty);
        if (!isEmpty)
        {
            xWidget<XPublisherParticipantInfo>("Publisher_Participant_Widget").Show(armies, Site, Ask);
            return;
        }
        xLabel("nobodyDes").SetTextKey(isRaised ? "site_no_builders" : "site_no_guards");
        var builders = XUtil.OutOf(0, ConfigManager.rules.GetInt("union_build_all"));
        xLabel("builderNumLabel").SetText(isRaised || State == FlagState.FLAG_STATE_DAMAGE
            ? $"{Localization.Get(isRaised ? "word_builder_max" : "repair_team")}: {builders}" : "");
        xSubObject("btn_build").SetActive(isRaised);
        xSubObject("btn_publish_mass").SetActive(!isRaised);
        xSubObject("ways").LayRow();
        xButton("btn_publish_mass").SetTextKey(State == FlagState.FLAG_STATE_DAMAGE ? "march_mend" : "march_guard");
    }

    void ShowProgress()
    {
        var (isRaised, maxHp) = (State == FlagState.FLAG_STATE_BUILDING, SiteView.MaxHp(Site));
        xSubObject("build_progress").SetActive(true);
        xLabel("label_state").SetText(Localization.Get("ask_36",
            Localization.Get(isRaised ? "queue_type_3" : SiteView.Key(Site))));
        // Follow calls this at once and then each second with an estimate between the told
        // durability and the full one: 400 of 1000 with 600 seconds left reads 700 after 300
        // seconds. At the end Ask fetches the real state, which may close the window.
        SiteView.Follow(xWidget<XCountdown>("count_down"), Site, hp =>
        {
            // At least 1 as the divisor keeps an unknown full durability of 0 from dividing by
            // zero.
            xWidget<Slider>("bar").Value = hp / (float)Math.Max(1, maxHp);
            xLabel("label_progress").SetText(isRaised ? Localization.Get("word_ConstructionProgress") + SiteView.Share(hp, maxHp)
                : $"{Localization.Get("word_durability")}: {XUtil.OutOf(hp, maxHp)}");
        }, Ask);
    }

    /// <summary>What nobody finishes falls down in the end.</summary>
    void ShowDeadline()
    {
        var left = Site.GetInt("mapResDetail.clearTime") - Now;
        var isShown = State == FlagState.FLAG_STATE_BUILDING && left > 0;
        xSubObject("invalidBg").SetActive(isShown);
        var countdown = xSubObject("invalidBg").GetWidget<XCountdown>("label_time");
        // Stopped before the check, so that a countdown from earlier news can't close the window
        // once the deadline no longer applies.
        countdown.StopCountDown();
        if (!isShown)
            return;
        countdown.before_string = Localization.Get("word_invalidTime");
        countdown.StartCountdown(left, CloseUI);
    }

    void Lead()
    {
        // Sending needs the armies from the server's answer, so a click before it does nothing.
        if (m_buildInfo is not null)
            new SiteArmies(m_buildInfo).Send(Leave);
    }

    void Ask() => WorldMap.REQ_GROUP_BUILD_VIEW(Place.K, Place.X, Place.Y);

    /// <summary>
    /// Also closes the window of the building's operations, which CloseUI alone would leave open.
    /// </summary>
    void Leave()
    {
        CloseUI();
        UIMgr.instance.CloseUI("UnionBuildingOperationUI");
    }
}
