/*
 * Runs the wishing event from Data, out of which the Show, Init and Update methods draw. Wish
 * checks the splinters, asks the server and lets the ring turn to the prize in the reply. Replies
 * to a wish or a chest replace single parts of Data, while a payment merges a newly fetched view
 * into it. Data must be written before a redraw, because the drawing methods take no values of
 * their own.
 */
namespace Crownmere;

/// <summary>The wishing star: packs bring its splinters, these open chests with wishes, and a wish takes a prize off the board.</summary>
public sealed class UILuckyStar : XUI
{
    const int Second = 5, Third = 10;

    /// <summary>How many wishes the player can make at once.</summary>
    readonly List<int> m_numList = [1, Second, Third];

    int m_selectNum = 1;

    public UILuckyStar() => (m_modal, m_event) = (MODAL_TYPE.MODAL_WITH_DARK, new("STAR"));

    /// <summary>
    /// Without a view the readers below find an empty tree instead of null.
    /// </summary>
    JsonTree Data => viewData ?? JsonTree.Empty;

    LuckyTurnReward m_turnReward => xWidget<LuckyTurnReward>("ring");

    public static void Show() => Calendar.LuckStarView(static view => UIMgr.instance.ShowUI("LuckyStarUI", view));

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(-1, Localization.Get("wishStarDesc2"), "word_ruleDescription"));
        xButton("BuyBtn").SetListener(static _ => UIStoredValueNew.Show());
        xButton("WishBtn").SetListener(_ => Wish());
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Fire1116Notification, this, _ => OnPayment());
    }

    public override void OnShow(XEvent e)
    {
        // Wish switches this button off until the ring stands still. Opening switches it on again
        // in case a turn did not get that far.
        xButton("WishBtn").IsEnabled = true;
        xWidget<XDropList>("count").SetInfo(m_numList,
            static choice => (choice["cell"] as GameObject).GetWidget<Label>("name").SetText($"x{choice["data"]}"),
            choice => Choose(choice.GetInt("data")));
        m_turnReward.InitStep(0);
        ShowNumbers();
        Phase.Count(xWidget<XCountdown>("CountDown"), null, ("personal_activity_3", Data.GetInt("set.end_time")));
        InitBoxes();
        UpdateProgress();
        UpdateItems();
    }

    void Choose(int num)
    {
        m_selectNum = num;
        xLabel("count/value").SetText($"x{num}");
        ShowNumbers();
    }

    void ShowNumbers()
    {
        // The price grows with the chosen number: a rule of 3 and ten wishes need 30 splinters.
        // "flower" is what a wish costs, "star" is what the chests' bar measures.
        var (stars, price) = (Data.GetInt("flower"), ConfigManager.rules.GetInt("lucky_star") * m_selectNum);
        xLabel("flowerNum").SetInt(stars);
        xWidget<PriceTag>("WishBtn").Show("WISH_STAR", price, stars >= price);
        xLabel("starNum").SetInt(Data.GetInt("star"));
    }

    /// <summary>
    /// Builds the chests from lucky_star_change, passing over rows that are not trees. It comes
    /// before UpdateProgress, which only sets how far the bar has come and which chests are open.
    /// </summary>
    void InitBoxes()
    {
        var bar = xWidget<XBoxProgressBar>("boxes");
        bar.NeedInit = true;
        bar.InitBox([.. ConfigManager.GetTable("lucky_star_change").Where(static row => row.Value is JsonTree)
            .Select(static row => new BoxItem
            {
                id = row.Key, score = ((JsonTree)row.Value!).GetInt("score"),
                reward = ((JsonTree)row.Value).GetSubJsonTree("reward") ?? new(),
            })]);
    }

    /// <summary>
    /// Hands the bar its progress and what a click on a chest does. Once the chest is open the
    /// method calls itself, so that the bar shows the new "boxes".
    /// </summary>
    void UpdateProgress() => xWidget<XBoxProgressBar>("boxes").SetProgress(Data.GetInt("star"), Data.GetSubJsonTree("boxes"), id =>
    {
        UIMgr.instance.PlayClaim();
        Calendar.OpenLuckStarBox(id, WhileOpen(reply =>
        {
            // The prizes shown come from the chest's table row. The reply only supplies the new
            // state.
            UITaskReward.ShowGetRewardsFlowToTopLeft(ConfigManager.GetConfig("lucky_star_change", id)?.GetSubJsonTree("reward"));
            (Data["boxes"], Data["flower"]) = (reply["boxes"], reply["flower"]);
            UpdateProgress();
            ShowNumbers();
        }));
    });

    void UpdateItems()
    {
        for (var step = 0; step < LuckyTurnReward.Cells; step++)
        {
            // Rows are numbered from 1 and the ring's cells from 0, so step 0 reads row "1" and
            // "reward.1". A cell without a filled row is left as it is.
            if (ConfigManager.GetConfig("lucky_star", $"{step + 1}") is not { Count: > 0 } row)
                continue;
            var cell = m_turnReward.Cell(step);
            // The stock less what was taken: 5 with 2 taken leaves 3. Below 1 the item turns grey.
            var left = row.GetInt("num") - Data.GetInt($"reward.{step + 1}");
            cell.GetElement("leftPlate").SetActive(true);
            cell.GetWidget<Label>("left").SetInt(left);
            if (JsonTree.ToID_CountArray(row.GetTree("reward")) is [var (id, count), ..])
                cell.GetWidget<XZemViewBox>("vb").SetItem(id, count);
            cell.GetWidget<XZemViewBox>("vb").SetGray(left < 1);
        }
    }

    void Wish()
    {
        var held = Data.GetInt("flower");
        // The first test matters when the price comes out as 0, since the second would then let a
        // player without splinters through.
        if (held < 1 || held < ConfigManager.rules.GetInt("lucky_star") * m_selectNum)
        {
            UIMgr.instance.ShowMessage("noWishStar");
            return;
        }
        Calendar.LuckStarLottery(m_selectNum, WhileOpen(reply =>
        {
            // Off while the ring turns, so that no other wish starts a turn on top of this one.
            xButton("WishBtn").IsEnabled = false;
            (Data["flower"], Data["reward"]) = (reply["flower"], reply["reward"]);
            // The paid splinters show at once. The board waits for the end of the turn, as a
            // falling count would give the prize away.
            ShowNumbers();
            // The id begins at 1 and the ring at 0: id 7 stops at step 6.
            m_turnReward.Turn(reply.GetInt("id") - 1, () =>
            {
                xButton("WishBtn").IsEnabled = true;
                ZemItemController.FlowAddItem(reply.GetSubJsonTreeList("syncItem"));
                UpdateItems();
            });
        }));
    }

    /// <summary>What was bought has brought splinters.</summary>
    void OnPayment()
    {
        // The listener is set once in OnStart, so a payment can arrive while this screen is not
        // active. Then no view is fetched.
        if (IsActive())
            Calendar.LuckStarView(WhileOpen(view =>
            {
                Data.Merge(view);
                ShowNumbers();
                UpdateProgress();
            }));
    }
}
