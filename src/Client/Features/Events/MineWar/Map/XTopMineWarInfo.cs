/*
 * Fills the bar on top of the main screen during the mine war. UpdateUI is the full redraw: it
 * picks the city's or the map's set of labels by sceneState, and has the coming events announced
 * in both cases. Between redraws the listeners from OnStart and InitListener refresh single parts
 * when the player's data changes or the map is moved. The war's numbers come from the
 * "MineWarAction" tree through mineData, with Joined as the round that the player is in.
 * Countdowns call their own update method again when they end, and so move on to the next time or
 * to a closing text.
 */
namespace Crownmere;

/// <summary>The mine war on top of the main screen: the lord's crystals, how long the round lasts, and what comes next.</summary>
public sealed class XTopMineWarInfo : XTopActivityBase
{
    const string MineWar = "MineWarAction", SmelteryNews = "mineWarSmelt";

    const int OverCity = 2;

    /// <summary>The map's size in cells.</summary>
    const float MapWidth = 268, MapHeight = 524;

    /// <summary>So long before they happen great things are announced.</summary>
    const int NewsBefore = 10;

    public GameObject curMapPos => xSubObject("curMapPos");

    public JsonTree mineData => Player.GetTree(MineWar);

    static TickerController Ticker => GlobalManager.main_actor.GetTickerController();

    JsonTree Joined => Round("join_times_no");

    public override TopActivityUIType ActivityUIType() => TopActivityUIType.MINE_WAR;

    public override void OnStart()
    {
        xButton("diamond_mine").SetListener(static _ => UIStoredValue.Show());
        xButton("BtnAddDiamond").SetListener(static _ => UIStoredValue.Show());
        PlayerEvents.SetEventListener(CommonEventName.WorldMapScrolleBig, this, OnMapMoved);
    }

    public override void InitListener()
    {
        xButton("KuangBtn").SetListener(_ => UIMiningAreaDetailRank.Show(MineRanking.Crystals, mineData.GetString("war_no")));
        xButton("mapInfo").SetListener(static _ => MiniWorld.Show());
        // Runs as a chain of callbacks: the war's info first, then the loading clouds, and the map
        // from theirs.
        xButton("JoinMineWar").SetListener(static _ =>
            Calendar.MineWarActionGetInfo(static _ => UICloudLoading.Show(true, static _ => UIWorldMap.Show())));
        Player.SetPropertyChangeEventListener("lord.sword", this, OnPower);
        // One move of the city can change up to three of these, so OnCityMoved goes through
        // NextFrameOnce under a single name instead of redrawing at once.
        foreach (var place in (ReadOnlySpan<string>)["k", "x", "y"])
            Player.SetPropertyChangeEventListener(place, this, OnCityMoved);
        Player.SetPropertyChangeEventListener("user_info.score", this, OnDiamonds);
        Player.SetPropertyChangeEventListener(MineWar, this, OnMineWar);
        Player.SetPropertyChangeEventListener("SceneUserNum", this, OnPeople);
    }

    public override void UpdateUI(GameObject parent, JsonTree data)
    {
        base.UpdateUI(parent, data);
        var isOverCity = data.GetInt("sceneState") == OverCity;
        xSubObject("uiNodeCity").SetActive(isOverCity);
        xSubObject("uiNode").SetActive(!isOverCity);
        if (isOverCity)
            UpdateCityCountdown();
        else
            UpdateOverMap();
        ShowHorseRaceLamp();
    }

    public void SetHead() => xWidget<XLordHead>("LordIcon_mine").UpdateLordIcon();

    public void UpdatePower() => xLabel("powerValue").SetText(XUtil.ToFormatString(Lord.sword, 1));

    public void UpdateDiamond() => xLabel("diamond_mine/value").SetText(Amount.InPurse(Lord.diamond));

    public void UpdateVip()
    {
        xLabel("vipLevel_mine/level").SetInt(Lord.vip_pointLevel);
        xSubObject("vipLevel_mine/RedPoint").SetActive(VIPController.CheckReceiveVipReward());
    }

    public void UpdateKuangNum() => xLabel("kuangValue").SetInt(ActivityController.CrystalsOf(mineData));

    public void UpdateCountdown() => CountToEnd("coundown");

    public void UpdateCityCountdown() => CountToEnd("coundownCity");

    /// <summary>
    /// The counts are kept by k: a player whose k is 7 reads "SceneUserNum.7".
    /// </summary>
    public void UpdatePeopleNum() => xLabel("renshuNum").SetInt(Player.GetInt($"SceneUserNum.{Player.GetInt("k")}"));

    /// <summary>The small map: the player's camp, and how many times minerals have burst out and will again.</summary>
    public void UpdateMapInfo()
    {
        Place(xSubObject("mapCastle"), Player.GetInt("x"), Player.GetInt("y"));
        // Before he has joined a round, the player sees the bursts of the one he has signed up
        // for.
        var bursts = Round(mineData.GetInt("join_times_no") > 0 ? "join_times_no" : "sign_times_no").GetIntList("burst_mineral_time");
        // Counts the leading times that are past, so the list must rise. With 1 of 4 past the
        // label says "1/4", and bursts[1] is the next to count to.
        var past = bursts.TakeWhile(static time => time <= Now).Count();
        xLabel("mapRefreshNum").SetText($"{past}/{bursts.Count}");
        // After the last burst the time is 0, which Count takes as past and so leaves the clock
        // empty. Otherwise the end of the countdown comes back here and moves on to the next
        // burst.
        Count("mapCountdown", past < bursts.Count ? bursts[past] : 0, "wold_diggings_SX", UpdateMapInfo);
    }

    /// <summary>At first all armies wait.</summary>
    public void UpdateInPrepare()
    {
        var rule = ConfigManager.GetConfig("mine_war_rule", mineData.GetString("join_times_no"));
        // Without a rule for this round the wait ends as the round starts.
        var ready = Joined.GetInt("times_start_time") + (rule?.GetInt("ready_time") ?? 0);
        xSubObject("InPrepare").SetActive(Now < ready);
        Count("coundownPre", ready, "wold_diggings_zb2", UpdateInPrepare);
    }

    public void UpdateMapCurPos(float posX, float posY) => Place(curMapPos, posX, posY);

    /// <summary>Has the bursts and the opening of the smeltery announced, each once.</summary>
    public void ShowHorseRaceLamp()
    {
        foreach (var (i, burst) in Joined.GetIntList("burst_mineral_time").Index())
        {
            var time = burst - NewsBefore;
            // Bursts whose time for news has gone by are skipped. One at 1000 is announced at 990,
            // under an id made from that time, so that each burst has an id of its own and gets
            // the same one at every redraw.
            if (time >= Now)
                Announce($"mineWarMine{time}", time, Localization.Get("wold_diggings_zhuyi1", NewsBefore, i + 1));
        }
        var delay = WorldController.GetWonderCfg(WonderRules.Smeltery)?.GetInt("first_time_open") ?? 0;
        var opening = Joined.GetInt("times_start_time") + delay - NewsBefore;
        // A round that starts at 1000 with a delay of 300 has its news at 1290. From then on the
        // item is taken out of the ticker. Its id is fixed, unlike those of the bursts, so it can
        // be removed without knowing the time.
        if (Now < opening)
            Announce(SmelteryNews, opening, Localization.Get("wold_diggings_zhuyi2", NewsBefore));
        else
            Ticker.RemoveItem(SmelteryNews);
    }

    static void Announce(string id, int time, string text) =>
        Ticker.AddItem(id, time, UIMgr.instance.ShowHorseRaceLamp, JsonTree.Create("tpId", -1, "content", text, "sort", 1));

    void UpdateOverMap()
    {
        SetHead();
        UpdatePower();
        UpdateDiamond();
        UpdateVip();
        UpdateKuangNum();
        UpdateCountdown();
        UpdatePeopleNum();
        UpdateMapInfo();
        UpdateInPrepare();
        UpdateMapCurPos(Player.GetInt("x"), Player.GetInt("y"));
        if (!UIMiningArea.ShowGuide)
            return;
        // Cleared before the delayed call, so that another redraw within that time does not open
        // the guide twice.
        UIMiningArea.ShowGuide = false;
        DelayCall(1, static _ => UIMiningAreaGuide.Show());
    }

    /// <summary>A round of the war, by the place in the player's data that has its number.</summary>
    JsonTree Round(string number) => mineData.GetTree("times_list." + mineData.GetString(number));

    void CountToEnd(string clock)
    {
        var (countdown, left) = (xWidget<XCountdown>(clock), Joined.GetInt("times_end_time") - Now);
        // At the end the method calls itself, finds nothing left and goes to the other branch.
        // There the countdown is stopped before the closing text is set, as both write to the same
        // object.
        if (left > 0)
            countdown.StartCountdown(left, () => CountToEnd(clock), false);
        else
        {
            countdown.StopCountDown();
            xLabel(clock).SetTextKey("war_tips12");
        }
    }

    /// <summary>Counts to a time in a sentence of its own; says nothing when that has passed.</summary>
    void Count(string clock, int time, string sentence, StdCallbackFunc then)
    {
        var countdown = xWidget<XCountdown>(clock);
        // Stops and empties the clock first, so that a time already past, or 0 for none, leaves no
        // old text or running countdown behind.
        countdown.StopCountDown();
        xLabel(clock).SetText("");
        if (time <= Now)
            return;
        countdown.stringFormatStr = Localization.Get(sentence);
        countdown.StartCountdown(time - Now, then, false);
    }

    /// <summary>Puts a mark where a cell lies on the small map.</summary>
    void Place(GameObject mark, float x, float y)
    {
        var map = xWidget<Widget>("mapBg");
        var corner = map.gameObject.LocalPosition;
        // Cell (134, 131) lies half the map's width to the right and a quarter of its height down,
        // as y grows downwards on the map but upwards here. This takes the position of mapBg for
        // its top left corner and needs the marks to have the same parent.
        mark.LocalPosition = new(corner.X + x / MapWidth * map.Width, corner.Y - y / MapHeight * map.Height, 0);
    }

    void OnMapMoved(XEvent e) => UpdateMapCurPos(e.ps.GetFloat("curPosX"), e.ps.GetFloat("curPosY"));

    void OnPower(XEvent e) => UpdatePower();

    void OnPeople(XEvent e) => UpdatePeopleNum();

    void OnCityMoved(XEvent e) => NextFrameOnce("UpdateMapInfo", _ => UpdateMapInfo());

    void OnDiamonds(XEvent e) => NextFrameOnce("UpdateTopRes2", _ => UpdateDiamond());

    void OnMineWar(XEvent e)
    {
        UpdateKuangNum();
        UpdateCountdown();
        UpdateMapInfo();
        UpdateCityCountdown();
    }
}
