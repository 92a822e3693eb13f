/*
 * Plays back the results of a sweep panel by panel while the totals grow. Show has the server
 * carry out the sweep and opens the window with its reply. OnShow builds every panel at once but
 * hidden, and queues a step in m_rest to reveal each, followed by a closing step. Timers take the
 * steps one at a time, and a tap runs all that remain, so both ways lead to the same totals.
 */
namespace Crownmere;

/// <summary>What several victories at once have brought, one after the other, with the sums of it all.</summary>
public sealed class UISweepsLevelReward : XUI
{
    const float speed = 0.7f, PanelSeconds = 0.6f, ItemSeconds = 0.1f, CountSeconds = 0.5f;

    /// <summary>What a panel needs besides its items, and for the words in their place.</summary>
    const int Frame = 56, Hint = 30;

    const string LordExperience = "lord_exp";

    /// <summary>
    /// Sums by item id over the panels revealed so far. Lord experience is left out, as curEXP
    /// holds it.
    /// </summary>
    readonly JsonTree rewards = [];

    /// <summary>What is still to show. It comes bit by bit, and all at once when the player taps.</summary>
    readonly Queue<Action> m_rest = [];

    int curEXP, curAddHeroExp;

    public UISweepsLevelReward() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string levelId, int times) => Campaign.RushDungeon(levelId, times, reply =>
        UIMgr.instance.ShowUI("SweepsLevelRewardUI",
            JsonTree.Create("item_list", reply.GetSubJsonTreeList("item_list"), "levelId", levelId, "times", times)));

    public override void OnShow(XEvent e)
    {
        var (level, times) = (e.ps.GetString("levelId"), e.ps.GetInt("times"));
        var heroExp = ConfigManager.GetRow("barrier_reward", level).GetInt("hero_exp");
        // Set at each showing, because level and times belong to this sweep. The static SweepAgain
        // is used since the window closes first.
        xButton("againBtn").SetListener(_ =>
        {
            CloseUI();
            UILevelInfo.SweepAgain(level, times);
        });
        // Offered only if the whole number fits again: after a sweep of 3 with 2 tries left it
        // stays hidden.
        xSubObject("againBtn").SetActive(UILevelInfo.RemainingOf(level) >= times);
        xSubObject("Close").SetActive(false);
        xSubObject("FinishTips").SetActive(false);
        rewards.Clear();
        m_rest.Clear();
        (curEXP, curAddHeroExp) = (0, 0);
        xWidget<XList>("TotalRewardList").Clear();

        var at = 0f;
        var panels = xWidget<XList>("RewardList");
        panels.Fill(e.ps.GetSubJsonTreeList("item_list").Index(), (panel, sweep) =>
        {
            // A copy, because the experience is removed from the item list but still read from the
            // sweep's own entry, here and in the later step.
            var items = sweep.Item.Clone();
            items.Remove(LordExperience);
            panel.GetWidget<Label>("Title").SetText(Localization.Get("copy_warDoor", sweep.Index + 1));
            panel.GetWidget<Label>("ActorExpAddValue").SetText($"+ {sweep.Item.GetInt(LordExperience):N0}");
            panel.GetWidget<Label>("HeroExpAddValue").SetText($"+ {heroExp}");
            panel.GetElement("Tips").SetActive(items.IsEmpty());
            // Empty, its frame would reach below the panel, and leave something to scroll to.
            panel.GetElement("ItemList").SetActive(!items.IsEmpty());
            var list = panel.GetWidget<XList>("ItemList");
            list.Fill(JsonTree.ToID_CountArray(items),
                static (cell, item) => cell.GetComponent<XZemViewBox>()!.SetItem(item.id, item.count));
            // Set from the filled list: one 80 high makes the panel 136, and one lower than the
            // hint makes it 86.
            panel.GetComponent<Widget>()!.Height = Frame + Math.Max(Hint, list.HeightOfLines());
            panel.SetActive(false);
            Later(at, () =>
            {
                panel.SetActive(true);
                xWidget<ScrollView>("Panel").SetGameObjectOnView(panel);
                AddTotals(sweep.Item.GetInt(LordExperience), heroExp, items);
            });
            // Panels with more items stay longer. Five items add 0.6 + 0.5 = 1.1, which Later
            // turns into 0.77 seconds.
            at += PanelSeconds + items.Count * ItemSeconds;
        });
        panels.Layout(false);
        topFrame!.FitTo(xWidget<ScrollView>("Panel"), panels.GetComponent<Widget>()!.Height);
        // Comes last in the queue, so the cross appears only when every panel has been shown, by
        // time or by tap.
        Later(at, () =>
        {
            xSubObject("FinishTips").SetActive(true);
            xSubObject("Close").SetActive(true);
        });
        Touches.Clicked += ShowRest;
    }

    /// <summary>
    /// Undoes the subscription made in OnShow; otherwise taps would still reach a closed window,
    /// and a second showing would subscribe twice.
    /// </summary>
    public override void OnClose(XEvent e) => Touches.Clicked -= ShowRest;

    /// <summary>
    /// The timer isn't tied to its own step but runs whichever is next, so calls must come with
    /// rising times to keep the order.
    /// </summary>
    void Later(float at, Action show)
    {
        m_rest.Enqueue(show);
        DelayCall(at * speed, _ => ShowNext());
    }

    void ShowNext()
    {
        // After a tap has emptied the queue, the timers still running find nothing and do nothing.
        if (m_rest.TryDequeue(out var show))
            show();
    }

    void ShowRest(GameObject tapped)
    {
        while (m_rest.Count > 0)
            ShowNext();
    }

    void AddTotals(int exp, int heroExp, JsonTree items)
    {
        // Arguments are evaluated from left to right: the first is the old sum, the second adds
        // and stores the new one. From 100 with 50 more, it counts from 100 to 150.
        xWidget<XCounter>("TotalEXP").StartCount(curEXP, curEXP += exp, CountSeconds);
        xWidget<XCounter>("TotalHeroEXP").StartCount(curAddHeroExp, curAddHeroExp += heroExp, CountSeconds);
        foreach (var id in items.GetKeys())
            rewards.AddInt(id, items.GetInt(id));
        xWidget<XList>("TotalRewardList").Fill(JsonTree.ToID_CountArray(rewards),
            static (cell, item) => cell.GetComponent<XZemViewBox>()!.SetItem(item.id, item.count));
        xWidget<ScrollView>("Totals").ResetPosition();
    }
}
