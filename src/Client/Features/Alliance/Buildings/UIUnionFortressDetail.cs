/*
 * Shows the state of one alliance building and offers to mend, reinforce, demolish or fight for
 * it. OnShow hides the page and asks the server for the building. The answer comes through
 * WorldController, which calls UpdateView by name, and only then does ShowSite draw the page from
 * m_site. Later news of mending is merged into m_site by UpdateView1154. While the page is open,
 * Tell keeps CurHp up to date and passes it on to the mending window.
 */
namespace Crownmere;

/// <summary>How a stronghold or flag of the alliance fares. Officers mend it or pull it down; all fight for it while it
/// burns.</summary>
public sealed class UIUnionFortressDetail : XUI
{
    /// <summary>
    /// The name under which UIUnionResourceItem is opened; Tell sends its events there.
    /// </summary>
    const string Repairs = "UnionResourceItemUI";

    /// <summary>
    /// The last "flagInfo" from the server. Empty means that no answer has come yet.
    /// </summary>
    JsonTree m_site = JsonTree.Empty;

    public UIUnionFortressDetail() => (m_modal, m_audience) = (MODAL_TYPE.MODAL_WITH_DARK, AUDIENCE.MEMBERS);

    MAP_TP m_tp => viewData!.GetEnum<MAP_TP>("tp");

    (int K, int X, int Y) Place => (viewData!.GetInt("k"), viewData.GetInt("x"), viewData.GetInt("y"));

    /// <summary>
    /// The durability as last reckoned by the bar or countdown, which may be newer than the "hp" in
    /// m_site.
    /// </summary>
    int CurHp { get; set; }

    /// <param name="msg">"k", "x", "y", "tp", "buildId", and what is known of the building: "mapCellData" and
    /// "mapDetail".</param>
    public static void Show(JsonTree msg) => UIMgr.instance.ShowUI("UnionFortressDetailUI", msg);

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(_ => SiteView.Explain(m_tp));
        xButton("AddBtn").SetListener(_ =>
        {
            // The rank is checked at the click, so a player without it sees the button but gets
            // only a message.
            if (Alliance.IsR4R5)
                UIUnionResourceItem.Show((int)enItemType.UNION_BUILD_HP, CurHp, SiteView.MaxHp(m_site), Place.K, Place.X, Place.Y,
                    m_site.GetInt("fixEndTime"));
            else
                UIMgr.instance.ShowMessage("msg_leaderNofficer_only");
        });
        xButton("DestoryBtn").SetListener(_ => WorldMap.DestoryUnionBuilding(Place.K, Place.X, Place.Y));
        xButton("ReinforceBtn").SetListener(_ =>
        {
            // All three are read before CloseUI, while the window's viewData is sure to belong to
            // this building.
            var kind = (int)m_tp;
            var cell = viewData!.GetSubJsonTree("mapCellData")!;
            var detail = viewData.GetSubJsonTree("mapDetail")!;
            CloseUI();
            UIUnionBuildingBuild.Show(kind, cell, detail);
        });
        xButton("RallyAtkBtn").SetListener(_ => Attack(static (kind, place) => UIWorldRallySelectTime.Show(place, kind)));
        xButton("AtkBtn").SetListener(_ => Attack(static (kind, place) =>
            UISelectArmyToMarch.Show(MARCH_TP.MARCH_TP_ATK_PLAYER, place, kind)));
    }

    public override void OnShow(XEvent e)
    {
        // What an earlier opening left behind is dropped, so UpdateView1154 ignores news until the
        // full answer is in.
        m_site = JsonTree.Empty;
        var id = e.ps.GetString("buildId");
        xLabel("title").SetText(ZemUnionController.GetUnionBuildingName(id));
        xWidget<SiteStage>("stage").Show(Place.K, Place.X, Place.Y, id, e.ps.GetString("mapDetail.gImg"));
        xSubObject("page").SetActive(false);
        WorldMap.REQ_GROUP_BUILD_VIEW(Place.K, Place.X, Place.Y);
    }

    /// <summary>Whoever gets another post may do more or less here.</summary>
    protected override void Refresh() => ShowDestroyBtn();

    /// <summary>The server tells of a building and of all who are there.</summary>
    public void UpdateView(JsonTree info)
    {
        // Answers about other buildings arrive here as well. IsHere also refuses a missing
        // "flagInfo", which makes the use of it below sound.
        if (!IsHere(info.GetSubJsonTree("flagInfo")))
            return;
        m_site = info.GetSubJsonTree("flagInfo")!;
        // A building that is being pulled down can't be managed any more, so the window closes
        // instead of drawing it.
        if (SiteView.State(m_site) == FlagState.FLAG_STATE_REMOVE)
            CloseUI();
        else
            ShowSite();
    }

    /// <summary>Somebody has mended the building.</summary>
    public void UpdateView1154(JsonTree payload)
    {
        // A mending message is merged, not taken as a whole, so it needs a full record to go into.
        if (m_site.IsEmpty() || !IsHere(payload.GetSubJsonTree("flagInfo")))
            return;
        m_site.Merge(payload.GetSubJsonTree("flagInfo")!);
        ShowSite();
    }

    bool IsHere(JsonTree? site) => site is not null && (site.GetInt("k"), site.GetInt("x"), site.GetInt("y")) == Place;

    void ShowSite()
    {
        var state = SiteView.State(m_site);
        var maxHp = SiteView.MaxHp(m_site);
        var bar = xWidget<XBurnSliderBar>("bar");
        var (isBurning, isDamaged) = (state == FlagState.FLAG_STATE_FIRE, state == FlagState.FLAG_STATE_DAMAGE);
        xSubObject("page").SetActive(true);
        xWidget<SiteStage>("stage").ShowState(state);
        bar.SetProgress(m_site.GetInt("hp"), maxHp,
            isBurning ? "image_cao_hong" : isDamaged ? "image_cao_huang" : "image_cao_lv");
        xLabel("state").SetText(Localization.Get("ask_36", SiteView.Word(m_site)));
        xLabel("desc").SetTextKey(isBurning ? "site_burning_desc" : isDamaged ? "site_damaged_desc" : m_tp == MAP_TP.GUILD_FLAG
            ? "desc_flag_clan2" : "site_base_desc");
        var time = xWidget<XCountdown>("RepairCountdown");
        time.StopCountDown();
        if (isBurning)
        {
            // This must come before BurnsFor, which reads the CurHp that Tell sets.
            Tell(m_site.GetInt("hp"));
            bar.StartBurn(m_site.GetInt("burnSpeed"), m_site.GetInt("hp"), maxHp, Tell);
            // The time is reckoned from CurHp, and when it runs out the window closes.
            if (SiteView.BurnsFor(CurHp, m_site) is > 0 and var seconds)
                time.StartCountdown(seconds, CloseUI);
        }
        else
        {
            // Each step of the mending moves the bar and, through Tell, the mending window too.
            SiteView.Follow(time, m_site, hp =>
            {
                bar.SetProgress(hp, maxHp, "");
                Tell(hp);
            }, CloseUI);
        }
        // && binds first: damage is enough by itself, while a burning building must also have a
        // firstFinishTime.
        xSubObject("AddBtn").SetActive(isDamaged || isBurning && m_site.GetInt("firstFinishTime") != 0);
        xSubObject("RallyAtkBtn").SetActive(isBurning);
        xSubObject("AtkBtn").SetActive(isBurning);
        xSubObject("ReinforceBtn").SetActive(isDamaged);
        ShowDestroyBtn();
    }

    /// <summary>Officers may pull down what has stood for a while.</summary>
    void ShowDestroyBtn()
    {
        // The pattern takes in both states, so the rank is needed for either of them.
        var mayDo = Alliance.IsR4R5 && SiteView.State(m_site) is FlagState.FLAG_STATE_NORMAL or FlagState.FLAG_STATE_DAMAGE;
        // With a removeCoolTime of 1000 at 940, 60 is left and the countdown shows. From 0 down,
        // the button takes its place.
        var left = m_site.GetInt("removeCoolTime") - Now;
        xSubObject("DestoryBtn").SetActive(mayDo && left < 1);
        xSubObject("DestoryCountdown").SetActive(mayDo && left >= 1);
        if (mayDo && left >= 1)
        {
            xWidget<XCountdown>("DestoryCountdown").before_string = Localization.Get("wold_Cooling_down");
            // At the end it calls this method again, which swaps the countdown for the button.
            xWidget<XCountdown>("DestoryCountdown").StartCountdown(left, ShowDestroyBtn);
        }
        // Laid out last, because the buttons shown have changed by then.
        xSubObject("buttons").LayRow(gap: 12);
    }

    /// <summary>The building has so much left by now.</summary>
    void Tell(int hp)
    {
        CurHp = hp;
        UIMgr.instance.OnEvent(Repairs, nameof(UIUnionResourceItem.UpdateHp), hp);
    }

    void Attack(Action<MAP_TP, JsonTree> go) => UIWarFever.Check(Place.X, Place.Y, () =>
    {
        // Taken before the window closes, as Go may run only after the player has answered the
        // question about the shield.
        var (kind, place) = (m_tp, JsonTree.Create("k", Place.K, "x", Place.X, "y", Place.Y));
        if (Buffs.GetTimeBuffValue(BuffKeys.SHIELD) > 0)
            UIMgr.instance.ShowOKCancelMessageBox("Maincity_113", Go);
        else
            Go();

        void Go()
        {
            CloseUI();
            go(kind, place);
        }
    });
}
