/*
 * Shows one wedding to a guest or to the parents and keeps the guest list fresh while the wedding
 * lasts. OnShow stores the server's data in weddingInfo, with its OffspringInfo in childInfo, and
 * UpdateInfo draws from both. WatchGuests then chains delayed looks at the server, whose answers
 * replace weddingInfo and redraw the guests. Blessing and UpdateView take in the results of the
 * player's own actions and redraw just the part they change.
 */
namespace Crownmere;

/// <summary>A wedding and its guests. Others give their blessing; the parents take what the guests have brought.</summary>
public sealed class UIChildWeddingBlessing : XUI
{
    const int Boxes = 3;
    /// <summary>
    /// Three thirds add up to 0.999, so a sum from 0.99 up counts as a full bar.
    /// </summary>
    const float Third = 0.333f, Full = 0.99f, BetweenLooks = 60;

    string childId = "";
    JsonTree weddingInfo = JsonTree.Empty, childInfo = JsonTree.Empty;
    /// <summary>
    /// Number of the latest look; a delayed call or an answer holding an older number does nothing,
    /// so reopening the page leaves no second chain running.
    /// </summary>
    int m_looks;

    int BlessingVal => weddingInfo.GetInt("blessingVal");

    int TimeLeft => weddingInfo.GetInt("OffspringInfo.CoupleInfo.w_e_t") - Now;

    /// <param name="jst">The wedding as the server tells it.</param>
    public static void Show(JsonTree jst) => UIMgr.instance.ShowUI("ChildWeddingBlessingUI", jst);

    public override void OnStart()
    {
        xButton("BlessingBtn").SetListener(_ => LoverController.RequestBlessing(childId));
        xButton("tipsBtn").SetListener(static _ => UITip.ShowTextTip(Localization.Get("word_blessing_tips")));
        for (var box = 1; box <= Boxes; box++)
        {
            // The handler needs its own copy, since the loop variable is shared and would be 4 by
            // the time of a click.
            var number = box;
            xButton($"reward{box}").SetListener(_ => ClickReward(number));
        }
    }

    public override void OnShow(XEvent e)
    {
        weddingInfo = e.ps;
        childInfo = weddingInfo.GetTree("OffspringInfo");
        childId = childInfo.GetString("OffspringId");
        UpdateInfo();
        WatchGuests();
    }

    public override void OnClose(XEvent e)
    {
        if (!GlobalManager.m_isQuiting)
            UIMgr.instance.OnEvent("LoverChildMarriageUI", "UpdateSelected");
    }

    /// <summary>The player has given his blessing.</summary>
    public void Blessing(JsonTree data)
    {
        weddingInfo["blessingStatus"] = data.GetInt("blessingStatus");
        UpdateButton();
        UpdateBlessingInfo(data.GetSubJsonTreeList("blessingList"));
    }

    /// <summary>He has taken a share of the gifts.</summary>
    public void UpdateView(JsonTree data)
    {
        childInfo = data.GetSubJsonTree("OffspringInfo") ?? childInfo;
        UpdateRewardBox();
    }

    void UpdateInfo()
    {
        UpdateTopTime();
        // The wedding is the player's own if either of the couple is his child; the partner's id
        // sits in CoupleInfo.
        var isOwn = Lovers.GetChildInfo(childId) is not null
            || Lovers.GetChildInfo(childInfo.GetString("CoupleInfo.OffspringId")) is not null;
        xSubObject("BlessingBtn").SetActive(!isOwn);
        xSubObject("selfInfo").SetActive(isOwn);
        WeddingCouple.Show(this, childInfo, childInfo.GetString("parentName"));
        // Stands until UpdateBlessingInfo finds a guest with a gift, so it must be set before
        // UpdateGuests.
        xLabel("BlessingLab").SetTextKey("marriage_no_guests");
        UpdateGuests();
    }

    void UpdateGuests()
    {
        UpdateBlessingInfo(weddingInfo.GetSubJsonTreeList("blessingList"));
        xWidget<Slider>("probar").Value = Progress();
        UpdateRewardBox();
    }

    /// <summary>Guests come while the page is open, too.</summary>
    void WatchGuests()
    {
        var look = ++m_looks;
        if (TimeLeft > 0)
            CallLater(BetweenLooks, () =>
            {
                if (look == m_looks && IsActive())
                    LoverController.LookAtWedding(childId, WhileOpen(Welcome));
            });

        void Welcome(JsonTree wedding)
        {
            if (look != m_looks)
                return;
            weddingInfo = wedding;
            UpdateGuests();
            WatchGuests();
        }
    }

    /// <summary>Each goal is a third of the bar.</summary>
    float Progress()
    {
        var sum = 0f;
        foreach (var score in LoverController.blessingList().Select(static row => row.GetInt("score")))
        {
            // With goals of 100, 200 and 300 and a value of 150, the first adds 0.333, the second
            // 150 / 200 * 0.333 = 0.25, and the loop ends at 0.583. The goals must come in rising
            // order.
            if (score >= BlessingVal)
            {
                sum += BlessingVal / (float)score * Third;
                break;
            }
            sum += Third;
        }
        return sum >= Full ? 1 : sum;
    }

    void UpdateTopTime()
    {
        xLabel("weddingLab").SetTextKey(TimeLeft > 0 ? "Marriage_inProgress" : "Marriage_isOver");
        xSubObject("lastTime").SetActive(TimeLeft > 0);
        // UpdateTopTime hands itself to the countdown, so that the labels and the button are set
        // again when the time is up.
        if (TimeLeft > 0)
            xWidget<XCountdown>("lastTime").StartCountdown(TimeLeft, XCountdown.MODE.H_M_S, UpdateTopTime, false);
        UpdateButton();
    }

    void UpdateButton()
    {
        var hasBlessed = weddingInfo.GetInt("blessingStatus") != 0;
        xLabel("BlessingBtn/Label").SetTextKey(hasBlessed ? "word_blessed" : "word_blessing");
        xButton("BlessingBtn").IsEnabled = TimeLeft > 0 && !hasBlessed;
    }

    /// <summary>The latest guest and what he found at his place.</summary>
    void UpdateBlessingInfo(List<JsonTree> guests)
    {
        // An empty guest list or a latest guest without a reward leaves the label as it is; of
        // several rewards the first key is named.
        if (guests.MaxBy(static guest => guest.GetInt64("time")) is not { } latest
            || latest.GetSubJsonTree("reward")?.GetKeys() is not [var item, ..])
            return;
        xLabel("BlessingLab").SetText(Localization.Get("Marriage_blessing_gift", Markup.Escape(latest.GetString("userName")),
            $"{ZemItemController.GetItemName(item)} x{latest.GetInt("reward." + item)}"));
    }

    void UpdateRewardBox()
    {
        for (var box = 1; box <= Boxes; box++)
        {
            xButton($"reward{box}").IsEnabled = !IsTaken(box);
            xLabel($"reward{box}/Label").SetInt(Score(box));
        }
    }

    void ClickReward(int box)
    {
        if (BlessingVal >= Score(box) && !IsTaken(box))
            Lovers.RequestGetBlessingReward(childId, box);
        else
            UISpecialReward.ShowUI(LoverController.GetBlessReward(box - 1));
    }

    bool IsTaken(int box) => childInfo.GetInt($"w_g_t.{box}") == 1;

    /// <summary>
    /// Boxes count from 1 and rows from 0; a missing row gives a goal of 0.
    /// </summary>
    static int Score(int box) => LoverController.blessingList().ElementAtOrDefault(box - 1)?.GetInt("score") ?? 0;
}
