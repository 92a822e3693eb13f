/*
 * Spends treats on a dragon and shows what the server answers. UpdateBtn works out the cost and
 * hands it to Feed, which sends the request; a log of exactly Meals entries goes to OneKeyGive,
 * which plays it meal by meal, any other to NormalGive. Three fields bar a new request: m_isAsking
 * while the answer is awaited, m_skip while a feast is played, m_box while a gift is unopened.
 * Redraw jumps to the stored state and closes these paths, while UpdateUI drops a feast that still
 * runs.
 */
using System.Collections;

namespace Crownmere;

/// <summary>
/// The dragon feast. Treats win a young dragon's friendship, meal by meal or many at once; a friend leaves a gift, and the next dragon
/// comes.
/// </summary>
public sealed class XFestivalCarnival() : FestivalPanel("FestivalCarnival")
{
    /// <summary>
    /// A treat flies longer than a meal lasts, so the next is thrown while the last is still in the
    /// air.
    /// </summary>
    const float MealSeconds = 0.2f, FlySeconds = 0.3f, PauseSeconds = 0.5f, Size = 0.8f;
    const int FlyHeight = 50, Models = 4;
    const string Thrown = "fly";

    readonly BasePool m_pool = new();

    bool m_isFeast, m_isAsking;

    /// <summary>What a friend has left, until the player opens it.</summary>
    JsonTree? m_box;

    Routine? m_running;

    /// <summary>Ends a feast that is shown.</summary>
    Action? m_skip;

    static JsonTree Rules => ConfigManager.rules;

    static JsonTree Feast => FestivalActivityController.Data("festival_orgy");

    /// <summary>
    /// Never below 1, as UpdateBtn divides by it.
    /// </summary>
    static int Price => Math.Max(1, Rules.GetInt("dragon_donate_min", 1));

    static int Treats => Bag.GetItemCount(FestivalActivityController.Treat);

    /// <summary>So many meals are one feast.</summary>
    static int Meals => Rules.GetInt("dragon_donate_one_click");

    public override void OnStart()
    {
        m_pool.Root = xSubObject("FlyRoot");
        xButton("BtnSwitch").SetListener(_ =>
        {
            m_isFeast = !m_isFeast;
            UpdateBtn();
        });
        xSubObject("BtnBox").SetListener(_ => FlyBoxReward());
        xButton("BtnJumpOver").SetListener(_ => m_skip?.Invoke());
        xButton("BtnReward").SetListener(static _ => UIFestivalCarnivalRewardDetail.Show());
        xButton("BtnRank").SetListener(static _ => UIRankWithReward.Show(RankType.FestivalCarnival, null));
        Guide.SetEventListener("festivalActivity.FestivalCarnival", this, _ => ShowDots());
    }

    public override void UpdateUI(JsonTree data)
    {
        base.UpdateUI(data);
        m_running?.Stop();
        (m_isFeast, m_isAsking, m_box, m_skip) = (false, false, null, null);
        // The routine is stopped before this, so it throws nothing more. The children are copied
        // for the loop, since recycling may take them from the root.
        foreach (var thrown in xSubObject("FlyRoot").Children.ToArray())
            m_pool.Recycle(thrown, Thrown);
        Redraw();
    }

    internal override void ShowGoods()
    {
        // A feast that is shown counts them itself, and a friend's box comes first.
        if (m_isAsking || m_skip is not null || m_box is not null)
            return;
        ShowTreats(Treats);
        UpdateBtn();
    }

    void Redraw()
    {
        ShowBox();
        xSubObject("BtnJumpOver").SetActive(false);
        ShowScore(Feast.GetInt64("gift_num"), Treats);
        ShowDragon(Feast.GetString("dragon.id"), Feast.GetInt("dragon.lk"));
        UpdateBtn();
        ShowDots();
    }

    void ShowDots()
    {
        xSubObject("BtnReward").SetGuidePoint(Guide.IsNeedHandle(FestivalActivityController.FriendNode));
        xSubObject("BtnAtk").SetGuidePoint(Guide.IsNeedHandle(FestivalActivityController.MealNode));
    }

    void ShowScore(long score, long treats)
    {
        xLabel("LblScore").SetText(Localization.Get("wold_Easter16", XUtil.ToFormatString(score, 1)));
        ShowTreats(treats);
    }

    void ShowDragon(string id, int friendship)
    {
        var row = ConfigManager.GetRow("festival_dragon", id);
        var full = row.GetInt("favorability_max");
        xLabel("LblName").SetText(FestivalActivityController.GetDragonQualityColor(row.GetInt("quality"))
            + Localization.Get(row.GetString("name_key")));
        // Max keeps a maximum of 0 from dividing by zero, and the cast keeps the fraction: 30 of
        // 120 gives 0.25.
        xWidget<Slider>("FavorabilityProgressBar").Value = friendship / (float)Math.Max(1, full);
        xLabel("LblFavorability").SetText(XUtil.OutOf(friendship, full));
        // Ids beyond the models share the nearest one: a dragon with id 6 shows baby_dragon4.
        xWidget<XModelPreviewer>("DragonRoot").PreviewModel($"baby_dragon{Math.Clamp(row.GetInt("id"), 1, Models)}", Size);
    }

    /// <summary>Offers as many meals as the dragon still needs, as far as the treats go, or a whole feast.</summary>
    void UpdateBtn()
    {
        var canFeast = Treats >= Price * Meals;
        // A feast that the treats no longer cover falls back to ordinary meals.
        m_isFeast &= canFeast;
        xSubObject("BtnSwitch").SetActive(canFeast);
        xButton("BtnSwitch").SetTextKey(m_isFeast ? "feast_less" : "feast_more");
        var friendship = Feast.GetInt("dragon.lk");
        var full = ConfigManager.GetRow("festival_dragon", Feast.GetString("dragon.id")).GetInt("favorability_max");
        var joy = Rules.GetInt("dragon_donate_once");
        // With 70 of 100 friendship, a joy of 10 and a price of 5, three meals are missing; 12
        // treats pay for two, so the cost is 10. The divisions round down. Max asks for one meal
        // at least, also without treats or joy, and Feed then turns down what can't be paid.
        var cost = Price * (m_isFeast ? Meals : Math.Max(1, Math.Min(joy == 0 ? 0 : (full - friendship) / joy, Treats / Price)));
        xLabel("LblAtkState").SetTextKey(m_isFeast ? "word_giftAtOnce" : "word_Give");
        xWidget<PriceTag>("BtnAtk").Show(FestivalActivityController.Treat, cost);
        xSubObject("BtnAtk").SetPossible(FestivalActivityController.IsPlayed);
        xButton("BtnAtk").IsEnabled = true;
        xButton("BtnAtk").SetListener(_ => Feed(cost));
    }

    void Feed(int cost)
    {
        if (!FestivalActivityController.IsPlayed)
            UIMgr.instance.ShowMessage("activity_alreadyEnd");
        else if (m_box is not null)
            UIMgr.instance.ShowMessage("feast_open_first");
        else if (Treats < cost)
            UIMgr.instance.ShowMessage("no_enough_item");
        else if (!m_isAsking && m_skip is null)
        {
            m_isAsking = true;
            Festival.FestivalCarnivalGift(cost, (data, error) =>
            {
                // Cleared before the checks, so that a failed request doesn't bar the next one. An
                // answer that comes when the panel is gone or hidden isn't shown.
                m_isAsking = false;
                if (error != HttpController.Ok || !this.IsAlive() || !gameObject.Active)
                    return;
                // The length of the log decides, not m_isFeast: ordinary meals that happen to
                // number Meals are played as a feast too.
                if (data.GetSubJsonTreeList("log").Count == Meals)
                    OneKeyGive(data);
                else
                    NormalGive(data);
            });
        }
    }

    /// <summary>Lets the gifts for the meals fly. What a friend has left waits in a box until then.</summary>
    void NormalGive(JsonTree data)
    {
        var (gifts, left) = (DragonGifts.ForMeals(data), DragonGifts.OfFriends(data));
        // With a friend's box the score, treats and dragon on screen stay as they were until
        // FlyBoxReward redraws them.
        m_box = left.IsEmpty() ? null : left;
        // The friend stays until his box is open, and wants no more.
        if (m_box is null)
            Redraw();
        else
            xSubObject("BtnAtk").SetPossible(false);
        if (gifts.IsEmpty())
            ShowBox();
        else
            UITaskReward.ShowGetRewardsFlowToTopLeft(gifts, cb: ShowBox);
    }

    void ShowBox() => xSubObject("BoxInfo").SetActive(m_box is not null);

    void FlyBoxReward()
    {
        UITaskReward.ShowGetRewardsFlowToTopLeft(m_box);
        m_box = null;
        Redraw();
    }

    /// <summary>Shows a feast meal by meal, unless the player skips it, and then what it has brought.</summary>
    void OneKeyGive(JsonTree data)
    {
        // The button and the end of the routine both come here, and clearing m_skip makes it run
        // once. Redraw hides the button again and enables BtnAtk.
        m_skip = () =>
        {
            m_running?.Stop();
            m_skip = null;
            Redraw();
            UIFestivalCarnivalReward.Show(data);
        };
        xSubObject("BtnJumpOver").SetActive(true);
        xButton("BtnAtk").IsEnabled = false;
        m_running = this.StartRoutine(IOneKeyGive(data));
    }

    IEnumerator IOneKeyGive(JsonTree data)
    {
        var log = data.GetSubJsonTreeList("log");
        var (joy, multiple) = (Rules.GetInt("dragon_donate_once"), Rules.GetInt("dragon_double_multiple", 1));
        // Counts back from the end, as the figures at hand already include the feast. With a total
        // of 130, a joy of 10 and three meals, one of them doubled by 2, it starts at 130 - 40 =
        // 90 and climbs back to 130; the treats start three prices higher and fall to what the bag
        // holds.
        var score = data.GetInt64("gift_num") - log.Sum(Joy);
        var treats = Treats + log.Count * Price;
        foreach (var meal in log)
        {
            if (m_pool.GetObject(Thrown, Layouts.Find("thrown_treat"), default, isLocal: true) is { } thrown)
            {
                thrown.GetWidget<Sprite>("flyVb").SetSpriteName(ZemItemController.GetItemIcon(FestivalActivityController.Treat));
                thrown.GetWidget<Label>("LblFlyNum").SetText($"-{Price}");
                TweenPosition.Begin(thrown, FlySeconds, new(0, FlyHeight, 0)).SetOnFinished(() => m_pool.Recycle(thrown, Thrown));
            }
            ShowScore(score += Joy(meal), treats -= Price);
            ShowDragon(meal.GetString(meal.GetInt("new_dragon_id") > 0 ? "new_dragon_id" : "dargon_id"), meal.GetInt("like"));
            yield return new WaitSeconds(MealSeconds);
        }
        yield return new WaitSeconds(PauseSeconds);
        m_skip?.Invoke();

        long Joy(JsonTree meal) => joy * (meal.GetInt("double") > 0 ? multiple : 1);
    }
}
