/*
 * Shows a street of several strips that move at different speeds, and runs the walks through it. A
 * button asks Lovers for one walk or for all; the outcome comes in through FindOne, which rides to
 * a house and then opens the plot screen, or through FindAll, which lists the visits and adds up
 * their rewards. Questions still waiting are kept in a queue that moves on whenever the plot
 * screen closes. The counts of walks and luck redraw themselves by timers, which are renewed at
 * each refresh and must not act once the screen is closed.
 */
using System.Collections;

namespace Crownmere;

/// <summary>The street where the lovers live. The player walks through it, meets somebody, and now and then wins a lover.</summary>
public sealed class UISearchLover : XUI
{
    /// <summary>
    /// The highest number of walk items that the buy button lets the item screen offer.
    /// </summary>
    const int MostBoots = 50;
    /// <summary>
    /// Faster is both the first share of the way covered in a frame and the growth of that share;
    /// Near is the distance at which the ride counts as over. The blinking takes 0.85 seconds in 5
    /// legs of 0.17.
    /// </summary>
    const float Faster = 0.14f, Near = 0.5f, BlinkSeconds = 0.85f, Blinks = 5;

    /// <summary>The strips of the picture. The player drags the first; the others follow.</summary>
    public List<GameObject> LayerList { get; set; } = [];

    /// <summary>How far each of them moves when the first moves by one.</summary>
    public List<float> MoveScale { get; set; } = [];

    /// <summary>From one end of the street to the other.</summary>
    public int LayerWidth { get; set; } = 2470;

    /// <summary>
    /// The X of each strip at the start, in the order of LayerList. Positions are worked out from
    /// these and not from the last position, so that no error adds up while dragging.
    /// </summary>
    List<float> m_rests = [];

    /// <summary>Who hasn't got an answer yet. They ask one after the other.</summary>
    List<JsonTree> m_waiting = [];

    /// <summary>
    /// Goes up with each UpdateFind and when the screen closes. A delayed call remembers the number
    /// it was made with and does nothing once that is out of date.
    /// </summary>
    int m_timer;

    ScrollView Street => LayerList[0].GetComponent<ScrollView>()!;

    float ViewWidth => Street.Panel.ViewSize.X;

    /// <summary>How far the street has moved to the left.</summary>
    float Moved => Math.Clamp(LayerList[0].LocalPosition.X - m_rests[0], ViewWidth - LayerWidth, 0);

    static bool IsTask => TaskManager.instance.waitTask?.type == TASK_SUB_TYPE.GIRL_FIND;

    static JsonTree Houses => ConfigManager.GetTable("street_building");

    public static void Show() => UIMgr.instance.ShowUI("SearchLoverUI");

    public override void OnStart()
    {
        // This comes before the callback is set, because MoveLayer looks up a rest for each strip.
        m_rests = LayerList.ConvertAll(static layer => layer.LocalPosition.X);
        Street.MoveCallBack = MoveLayer;
        // Each key of the table is also the name of an object on this screen, which must carry a
        // DragArea. A new house therefore needs both.
        foreach (var id in Houses.Keys)
        {
            xSubObject(id).SetListener(_ => UISearchLoverBuildPanel.Show(id));
            xSubObject(id).GetComponent<DragArea>()!.View = Street;
        }
        xButton("tipsBtn").SetListener(static _ => UIRule.Show(0, Localization.Get("visit_1"), "word_ruleDescription"));
        xButton("addBtn").SetListener(static _ => AddLuck());
        xButton("onceBtn").SetListener(static _ => Walk(Lovers.RequestFindOne));
        xButton("allBtn").SetListener(static _ => Walk(Lovers.RequestFindAll));
        xButton("buyBtn").SetListener(static _ => UIUseLoverItem.Show(LoverController.FIND_NUM_ITEM, MostBoots, null));
        RefreshOn("ladyInfo.LuckyNum", "ladyInfo.FindNum", "user_info.vip_lv");
        // Closing the plot screen is what keeps the queue going: one question is shown, its
        // closing brings the next, until none is left.
        UIMgr.instance.eventService.SetEventListener("ui_close.SearchLoverPlotUI", this, _ =>
        {
            AskAgain();
            if (IsTask)
                ArrowManager.ShowArrowAtObj(xSubObject("Close"));
        });
    }

    public override void OnShow(XEvent e)
    {
        // A ride broken off by closing never reaches its own unblocking, so the cover is taken
        // away at each opening.
        Block(false);
        Refresh();
        // Emptied before the request, so that questions from an earlier opening aren't asked while
        // the reply is on its way.
        m_waiting = [];
        Lovers.RequestCheckNewLady(WhileOpen(news =>
        {
            // The questions are kept even when a wedding is due. They then start when the plot
            // screen closes after it.
            m_waiting = news.GetSubJsonTreeList("questions");
            // A wedding comes first.
            if (news.GetStringList("newLady").Count == 0)
                AskAgain();
        }));
        GlobalManager.PlayBackGroundMusic("sound/bgm/XF1");
        if (IsTask)
            ArrowManager.ShowArrowAtObj(xSubObject("onceBtn"));
    }

    public override void CloseUI()
    {
        base.CloseUI();
        // Makes a pending call from UpdateFind out of date, so that it doesn't start the timers
        // again behind a closed screen.
        m_timer++;
        StopAllRoutines();
        xWidget<XCountdown>("lastTime").StopCountDown();
        UIMain.PlayMusic();
        if (!IsTask)
            return;
        PlayerEvents.FireEvent(CommonEventName.Show_MainUI_Queue_View, JsonTree.Create("isShow", true));
        // From here on IsTask is false, so the arrows don't come back at the next opening.
        TaskManager.instance.waitTask = null;
    }

    /// <summary>Who has set out arrives.</summary>
    public override void OnEscape()
    {
        // While the cover lies over the street a ride is under way, and closing would stop its
        // routine before the plot is shown.
        if (!xSubObject("noClick").ActiveSelf)
            base.OnEscape();
    }

    /// <summary>Leads to the house where somebody was met, and tells what happened there.</summary>
    public void FindOne(JsonTree jst) => StartRoutine(Visit(jst));

    /// <summary>Tells of all visits in a list. What they brought comes when it is closed.</summary>
    public void FindAll(List<JsonTree> list)
    {
        Block(false);
        // Equal items are added up over all visits: 3 roses from one and 5 from another are shown
        // as 8. Visits without a reward are left out.
        var gains = new JsonTree();
        foreach (var reward in list.Select(static visit => visit.GetSubJsonTree("Reward")).OfType<JsonTree>())
            foreach (var item in reward.Keys)
                gains.AddInt64(item, reward.GetInt64(item));
        UIRule.Show(0, string.Join('\n', list.SelectMany((visit, number) => LinesOf(visit, WillJoin(visit.GetString("Id"), number)))),
            "build_name_B35");
        UIMgr.instance.eventService.SetEventListener("ui_close.RuleUI", this, _ =>
        {
            // Whoever joins the lord brings something along.
            if (gains.Count > 0)
                UITaskReward.ShowGetRewardsFlowToTopLeft(gains, cb: Welcome);
        }, once: true);

        // Runs after the rewards have been shown, and only asks for new ladies if a visit in the
        // list won one.
        void Welcome()
        {
            if (list.Exists(static visit => visit.GetInt("Flag") == 1))
                Lovers.RequestCheckNewLady(null);
        }

        // Looks from the given visit onwards, that visit included. If she is met at 0, 2 and 3 and
        // joins at 2, the answer is true for 0 and 2 and false for 3, so only the last is told as
        // a visit to a wife.
        bool WillJoin(string id, int from) =>
            list.Skip(from).Any(visit => visit.GetInt("Flag") == 1 && visit.GetString("Id") == id);
    }

    protected override void Refresh()
    {
        UpdateFind();
        UpdateLuck();
    }

    /// <param name="isStranger">Whoever was met joined the lord only then, or on a later visit.</param>
    static IEnumerable<string> LinesOf(JsonTree visit, bool isStranger)
    {
        var (id, isNew) = (visit.GetString("Id"), visit.GetInt("Flag") == 1);
        var (row, name) = (LoverController.GetRow(id), Lovers.NameOf(id));
        // Anybody whose type isn't 1 gets a line for each item of the reward, and no line at all
        // without one.
        if (row.GetInt("type") != 1)
        {
            foreach (var item in visit.GetSubJsonTree("Reward")?.Keys ?? [])
            {
                var color = XColorTable.ItemQualityToBBCode(ZemItemController.GetItemCfg(item)?.GetInt("quality") ?? 1);
                var count = XUtil.ToFormatString(visit.GetInt64("Reward." + item), 1);
                yield return Localization.Get("quick_visit_npc", name, $"{color}{ZemItemController.GetItemName(item)}[-] x{count}");
            }
            yield break;
        }
        // By the time the list is shown she may already count as married, so isStranger is asked
        // first. Otherwise visits from before the wedding would speak of intimacy instead of
        // acquaintance.
        yield return !isStranger && Lovers.IsMarried(id) ? Localization.Get("quick_visit_lover2", name, row.GetInt("train_add_intimacy"))
            : Localization.Get("quick_visit_lover1", name, row.GetInt("train_add"));
        if (isNew)
            yield return Localization.Get("quick_visit_lover3", name);
    }

    void AskAgain()
    {
        // The plot screen can also close while the street isn't open; the queue then stays as it
        // is. The question is taken off before it is shown, so that the next closing can't ask it
        // again.
        if (!IsActive() || m_waiting is not [var question, .. var others])
            return;
        m_waiting = others;
        UISearchLoverPlot.Show(question);
    }

    /// <summary>One draught is taken at a time as long as all of it counts.</summary>
    static void AddLuck()
    {
        // Without a configured effect this is 0, which the test below turns away before it could
        // become a divisor. With a limit of 100 and 10 for each draught, a luck of 75 allows 2,
        // while 95 only brings the message.
        var each = ZemItemController.GetItemCfg(LoverController.LUCK_NUM_ITEM)?.GetInt("effect.luck") ?? 0;
        var luck = Lovers.GetCurLuck();
        if (each < 1 || luck + each > Lovers.MaxLuck)
            UIMgr.instance.ShowMessage("msg_max_LUCK");
        else
            UIUseLoverItem.Show(LoverController.LUCK_NUM_ITEM, (Lovers.MaxLuck - luck) / each, null);
    }

    /// <summary>Nothing can be tapped from the question to its answer.</summary>
    static void Walk(Action ask)
    {
        if (Lovers.GetCurFind() > 0)
            ask();
    }

    void Block(bool isBlocked) => xSubObject("noClick").SetActive(isBlocked);

    IEnumerator Visit(JsonTree jst)
    {
        Block(true);
        var id = LoverController.GetRow(jst.GetString("Id")).GetString("building");
        // The table counts strips from 1. With 0, no entry or a number beyond the list there is no
        // ride, and the story opens at once.
        if (Houses.GetInt(id + ".layer") is > 0 and var number && LayerList.ElementAtOrDefault(number - 1) is { } layer)
        {
            var house = xSubObject(id);
            // Half the width turns an X measured from the middle of the strip into one measured
            // from its left edge.
            var place = house.LocalPosition.X + layer.GetComponent<Widget>()!.Width / 2f;
            // How far the first strip must move to bring the house to the middle of the view. With
            // a view of 640, a place of 1000 and a scale of 0.5 that is (320 - 1000) / 0.5 =
            // -1360. A place of 100 would give 440, which is held at 0, the end of the street.
            var target = Math.Clamp((ViewWidth / 2 - place) / MoveScale[number - 1], ViewWidth - LayerWidth, 0);
            // Each frame covers a share of what is left, and the share grows by 0.14 for each
            // design frame. It is held at 1, so the street never shoots past; at the design rate
            // the eighth step would be 1.12 and lands on the target.
            for (var speed = Faster; MathF.Abs(target - Moved) > Near; speed += Faster * Time.Delta / Time.DesignFrame)
            {
                Street.MoveRelative(new((target - Moved) * Math.Min(1, speed), 0, 0));
                yield return null;
            }
            var picture = house.GetElement("picture");
            var blink = TweenColor.Begin(picture, BlinkSeconds / Blinks, Palette.Glow);
            blink.Style = TweenStyle.PingPong;
            yield return new WaitSeconds(BlinkSeconds);
            // The tween stops wherever it is in its swing, so the colour must be put back by hand.
            blink.Enabled = false;
            picture.GetComponent<Sprite>()!.Color = Color.White;
        }
        Block(false);
        UISearchLoverPlot.Show(jst);
    }

    void MoveLayer()
    {
        // Moved is held within the street, so the other strips stay put when the first is dragged
        // past an end. At -200, a strip with scale 0.5 stands 100 to the left of its rest. The
        // loop starts at 1 because the first strip is moved by the drag itself.
        var moved = Moved;
        for (var i = 1; i < LayerList.Count; i++)
            LayerList[i].LocalPosition = LayerList[i].LocalPosition with { X = m_rests[i] + moved * MoveScale[i] };
    }

    void UpdateFind()
    {
        var (walks, needed) = (Lovers.GetCurFind(), VIPController.GetVipLimitLv("search_a"));
        var (isRested, isVip) = (walks > 0, Player.GetInt("user_info.vip_lv") >= needed);
        var time = xWidget<XCountdown>("lastTime");
        // The countdown and the plain count share one label, so a running countdown must stop
        // before the count is written.
        time.StopCountDown();
        xSubObject("onceBtn").SetActive(isRested);
        xSubObject("allBtn").SetActive(isRested && isVip);
        xSubObject("unlockLabel").SetActive(isRested && !isVip);
        xLabel("unlockLabel").SetText(Localization.Get("street_all_vip", needed));
        xSubObject("buyBtn").SetActive(!isRested);
        xSubObject("walks").LayRow(gap: 14);
        // Taking a new number puts every earlier delayed call out of date, so several refreshes in
        // a row leave only one that counts.
        var (next, timer) = (Lovers.FindRecoverRemainning(), ++m_timer);
        // With no walks left the countdown itself calls this method at its end. Otherwise a
        // delayed call does so, unless the walks are already full.
        if (!isRested)
            time.StartCountdown(next, XCountdown.GetModeBySeconds(next), UpdateFind);
        else
        {
            xLabel("lastTime").SetText($"{walks}/{Lovers.MaxAutoFind}");
            if (walks < Lovers.MaxAutoFind)
                CallInTime(next, () =>
                {
                    if (timer == m_timer)
                        UpdateFind();
                });
        }
    }

    void UpdateLuck()
    {
        // The timer may fire after closing. The chain then ends here, and the refresh at the next
        // opening starts it again.
        if (!IsActive())
            return;
        var luck = Lovers.GetCurLuck();
        var color = luck < Lovers.MaxAutoLuck ? Tints.Plain : Tints.Better;
        xLabel("numLab").SetText($"{Localization.Get("visit_3")}: {color}{luck}[-]/{Lovers.MaxAutoLuck}");
        // At least one second passes between two calls, even if the time left comes out as 0, so
        // this can't run in a tight circle.
        if (luck < Lovers.MaxAutoLuck)
            TimerMgr.instance.SetDelayTimer(this, "more luck in the street", Math.Max(1, Lovers.SecondsToLuck()), UpdateLuck);
    }
}
