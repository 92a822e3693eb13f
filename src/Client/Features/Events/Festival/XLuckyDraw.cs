/*
 * Sells draws through levers and lets three reels show the best prize of the answer. OnClickDraw
 * sends the request, PlayAnimation picks the prize and its symbols, Spin turns the reels, and
 * SpinningComplete shows the gains; Skip takes the short way to that same end. First m_isAsking
 * and then m_shown bar a second draw and hold back ShowGoods. OnStart must come before UpdateUI,
 * because it gathers the items that the reels are filled with.
 */
using System.Collections;

namespace Crownmere;

/// <summary>
/// The slot machine. The server has drawn before the reels turn; they stop at what tells of the best prize: kings and queens for the great
/// ones.
/// </summary>
public sealed class XLuckyDraw() : FestivalPanel("LuckyDraw")
{
    internal const string King = "guo_wang", Queen = "wang_hou";

    const string Win = "sound/LuckyDraw/PopupReward", Turning = "sound/sound_slot_turn";
    const int Levers = 4, Reels = 3;
    const float DelayTime = 0.5f;

    /// <summary>
    /// The royals must stay the first two, because FillDiffIcon skips them by position; OnStart
    /// adds the reward items behind them.
    /// </summary>
    readonly List<string> m_itemIds = [King, Queen];

    bool m_isAsking, m_canSkip = true;

    /// <summary>The answer to the draw that the reels show, and where they stop.</summary>
    (JsonTree Data, List<string> Symbols)? m_shown;

    Routine? m_running;
    string m_told = "";

    static JsonTree Prizes => ConfigManager.GetTable("festival_draw");

    static JsonTree Machine => FestivalActivityController.Data("lucky_draw");

    static int Treats => Bag.GetItemCount(FestivalActivityController.Treat);

    List<XLuckyDrawItem> ReelList => [.. gameObject.GetComponentsInChildren<XLuckyDrawItem>()];

    public override void OnStart()
    {
        m_itemIds.AddRange(Prizes.Values.OfType<JsonTree>().SelectMany(static row => row.GetSubJsonTree("reward")?.GetKeys() ?? [])
            .Distinct());
        xButton("BtnJumpOver").SetListener(_ => Skip());
        xButton("RecordInfo").SetListener(_ => UILuckyDrawRecord.Show(UpdatePrizeRecord));
    }

    public override void UpdateUI(JsonTree data)
    {
        base.UpdateUI(data);
        m_running?.Stop();
        (m_isAsking, m_shown, m_told) = (false, null, "");
        // The levers come first, as Redraw enables and dims those that it finds in the list.
        InitPopupList();
        ReelList.ForEach(reel => reel.SetItem(m_itemIds, King));
        Redraw();
        UpdatePrizeRecord();
        // A bar that has just come into sight doesn't know its width yet.
        this.CallLater(0, UpdateBoxInfo);
    }

    void Redraw()
    {
        xSubObject("BtnJumpOver").SetActive(false);
        xLabel("LabDrawNum").SetText(Localization.Get("lotteryTime", Machine.GetInt("point")));
        EnableLevers(true);
        ShowGoods();
    }

    internal override void ShowGoods()
    {
        // What the machine has given shows when the reels stand.
        if (m_isAsking || m_shown is not null)
            return;
        ShowTreats(Treats);
        foreach (var lever in xWidget<XList>("PopupList"))
            lever.gameObject.SetPossible(FestivalActivityController.IsPlayed);
    }

    /// <summary>They rest while the reels turn.</summary>
    void EnableLevers(bool areFree)
    {
        foreach (var lever in xWidget<XList>("PopupList"))
            lever.GetComponent<Button>()!.IsEnabled = areFree;
    }

    void UpdateBoxInfo()
    {
        var bar = xWidget<XBoxProgressBarScroll>("XBoxProgressBarScroll");
        var steps = ConfigManager.GetTable("festival_target");
        bar.InitBox([.. steps.GetKeys().Select(id => new BoxItem
            { id = id, score = steps.GetInt(id + ".target"), reward = steps.GetSubJsonTree(id + ".reward") ?? new() })]);
        bar.SetProgress(Machine.GetInt("point"), Machine.GetSubJsonTree("get"),
            _ => FestivalActivityController.EasterLuckyDrawTarget(WhileShown(UpdateBoxInfo)), false);
    }

    static int CostOf(GameObject lever) => int.Parse(lever.Name);

    /// <summary>A lever for each number of draws that there is at once. It is named by its price.</summary>
    void InitPopupList()
    {
        var price = ConfigManager.rules.GetInt("festival_item3", 1);
        var draws = ConfigManager.rules.GetTree("festival_draw");
        xWidget<XList>("PopupList").Fill(draws.GetKeys().Take(Levers), (lever, id) =>
        {
            // The name stores the cost, and CostOf parses it for the tag and again at the click,
            // so it must be set first. With a price of 5, a lever for 10 draws is named 50.
            lever.Name = $"{price * draws.GetInt(id)}";
            lever.GetWidget<Label>("Label").SetText($"×{draws.GetInt(id)}");
            lever.GetComponent<PriceTag>()!.Show(FestivalActivityController.Treat, CostOf(lever));
            lever.GetComponent<Button>()!.SetListener(_ => OnClickDraw(CostOf(lever)));
        });
    }

    void OnClickDraw(int cost)
    {
        if (!FestivalActivityController.IsPlayed)
            UIMgr.instance.ShowMessage("activity_alreadyEnd");
        else if (Treats < cost)
            UIMgr.instance.ShowMessage("no_enough_item");
        else if (!m_isAsking && m_shown is null)
        {
            m_isAsking = true;
            Festival.EasterLuckyDraw(cost, (data, error) =>
            {
                // The flag falls first, so a failed request leaves the levers usable; after a good
                // one m_shown takes over the lock.
                m_isAsking = false;
                if (error == HttpController.Ok && this.IsAlive() && gameObject.Active)
                    PlayAnimation(data);
            });
        }
    }

    void PlayAnimation(JsonTree data)
    {
        var drawn = data.GetStringList("log").FindAll(id => Prizes.GetSubJsonTree(id) is { Count: > 0 });
        var hasGreatPrize = drawn.Exists(static id => Prizes.GetInt(id + ".first_prize") == FestivalPrize.Great);
        // Of equal prizes the last one.
        var best = drawn.AsEnumerable().Reverse().MinBy(static id => Prizes.GetInt(id + ".pool_type"));
        // The lowest pool_type is the best. Of drawn types 5, 2, 7 and 2 the last 2 wins and gives
        // three queens. Without a known prize there are no symbols, and SpinningComplete runs at
        // once without a turn.
        var symbols = best is null ? [] : GetSlotResult(Prizes.GetSubJsonTree(best)!);
        m_shown = (data, symbols);
        if (symbols.Count > 0)
        {
            m_canSkip = !hasGreatPrize;
            xSubObject("BtnJumpOver").SetActive(true);
            EnableLevers(false);
            m_running = this.StartRoutine(Spin(symbols));
        }
        else
            SpinningComplete();
        if (hasGreatPrize)
            UpdatePrizeRecord();
    }

    IEnumerator Spin(List<string> symbols)
    {
        UIMgr.instance.PlaySound(Turning);
        foreach (var (i, reel) in ReelList.Take(symbols.Count).Index())
            reel.StartScroll(symbols[i], DelayTime * i, null);
        // Reel i starts i half seconds late, so with a scrollTime of 3.5 the third stops after
        // about 4.5 seconds; the wait of 3.5 + 1.5 = 5 leaves half a second to look at it. The
        // reels get no callback, as this routine ends the draw.
        yield return new WaitSeconds(ReelList[0].scrollTime + DelayTime * Reels);
        SpinningComplete();
    }

    /// <summary>The best prize of a first rank is shown to the end.</summary>
    void Skip()
    {
        if (!m_canSkip || m_shown is null)
            return;
        // The routine must stop first, or it would call SpinningComplete a second time. Finish
        // then sets the reels on the symbols given to StartScroll, also one that still waits for
        // its start.
        m_running?.Stop();
        ReelList.ForEach(static reel => reel.Finish(false));
        SpinningComplete();
    }

    void SpinningComplete()
    {
        // The gains are taken out before m_shown is cleared, and it is cleared before Redraw,
        // whose ShowGoods returns early while it is set.
        var gains = m_shown?.Data.GetSubJsonTreeList("syncItem");
        m_shown = null;
        Redraw();
        UpdateBoxInfo();
        ZemItemController.FlowAddItem(gains);
        UIMgr.instance.PlaySound(Win);
    }

    /// <summary>What the reels show for a prize, in any order.</summary>
    List<string> GetSlotResult(JsonTree prize)
    {
        var item = prize.GetSubJsonTree("reward")?.GetKeys().FirstOrDefault() ?? "";
        // Type 3 is a king, a queen and one of either; type 5 a pair with a third alike or a
        // royal, at even odds; 6 a pair and another thing; 7 three different things. A type
        // outside 1 to 7 gives no symbols.
        var (coin, royal) = (GlobalManager.random.Next(2) == 0, GlobalManager.random.Next(2) == 0 ? King : Queen);
        List<string> symbols = prize.GetInt("pool_type") switch
        {
            1 => [King, King, King],
            2 => [Queen, Queen, Queen],
            3 => [King, Queen, royal],
            4 => [royal, royal, item],
            5 => [item, item, coin ? item : royal],
            6 => FillDiffIcon([item, item]),
            7 => FillDiffIcon([]),
            _ => [],
        };
        return [.. symbols.Shuffle()];
    }

    /// <summary>Adds other things until there are three; without enough of them none.</summary>
    List<string> FillDiffIcon(List<string> symbols)
    {
        // Drops the two royals and what is already there, so that a pair can't become three alike:
        // with things a, b and c and a pair of a, one of b and c joins.
        var others = m_itemIds.Skip(2).Except(symbols).ToList();
        return m_itemIds.Count - 2 < Reels - symbols.Count ? symbols : [.. symbols, .. others.Shuffle().Take(Reels - symbols.Count)];
    }

    /// <summary>Tells of the latest great prize. A line that runs already runs on.</summary>
    void UpdatePrizeRecord()
    {
        var latest = Player.GetSubJsonTreeList(FestivalActivityController.View + ".super_prize").MaxBy(static win => win.GetInt64("time"));
        var text = latest is null ? Localization.Get("wold_Lucky_Record") : FestivalActivityController.GetRecordText(latest) ?? "";
        // The line that runs is kept in m_told, so the same text doesn't start over; UpdateUI
        // empties it to have the line start anew.
        if (text != m_told)
            xWidget<ScrollingText>("ScrollText").StartScrolling(text);
        m_told = text;
    }
}
