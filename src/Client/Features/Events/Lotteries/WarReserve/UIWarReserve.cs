/*
 * Drives a board of crates from the view that ActivityController.WarReserve holds. Opening and
 * resetting go to the server, Learn copies the named parts of the reply into that view, and only
 * then do the drawing methods run, as they read from it. ShowEffect comes after the crates are
 * drawn, because ShowCrate hides the winning mark. A routine in m_roll pages through the last
 * winners until it is stopped. The static members also serve the windows for prizes and tickets.
 */
using System.Collections;

namespace Crownmere;

/// <summary>The war reserve: nine crates, each of which hides a symbol, and prizes for some symbols together.</summary>
public sealed class UIWarReserve : XUI
{
    const string Screen = "WarReserveUI", Red = Tints.Worse, Plain = Tints.Plain;
    const int BestTier = 0, LastTier = 3;
    const float RollTime = 4;

    static readonly string[] s_tiers = ["veryBigBonus", "item_name_BG1", "item_name_BG2", "item_name_BG3"];

    Routine? m_roll;

    public UIWarReserve() => (m_modal, m_event) = (MODAL_TYPE.MODAL_WITH_DARK, ActivityController.WarReserve);

    static JsonTree m_data => ActivityController.WarReserve.View;

    static JsonTree Opened => m_data.GetTree("opened_data.opened");

    /// <summary>
    /// Counts the entries of Opened, so with nine crates and four entries five are still closed. It
    /// also sets the price in tickets for opening all.
    /// </summary>
    static int Closed => EventSizes.WarCrates - Opened.Count;

    static JsonTree Prizes => ConfigManager.GetTable("lottery_arms_reward");

    public static void Show() => ActivityController.WarReserveView(static _ => UIMgr.instance.ShowUI(Screen));

    public static void Close() => UIMgr.instance.CloseUI(Screen);

    /// <summary>The player has got tickets. An open screen shows them.</summary>
    internal static void ShowTickets() => UIMgr.instance.GetUI(Screen)?.GetComponent<UIWarReserve>()?.UpdateBottom();

    /// <summary>The name of a prize's tier, the best one being 0.</summary>
    internal static string TierOf(int rank) => Localization.Get(s_tiers[Math.Clamp(rank, BestTier, LastTier)]);

    /// <summary>Shows a prize: its symbols, and what it brings.</summary>
    internal static void ShowPrize(GameObject cell, JsonTree prize)
    {
        var symbols = ConfigManager.GetTable("lottery_arms");
        var condition = prize.GetTree("condition");
        // The values of the condition name the rows of lottery_arms, not its keys: a value of 3
        // reads "3.icon".
        cell.GetWidget<XList>("Symbols").Fill(condition.GetKeys(), (symbol, key) =>
            symbol.GetComponent<Sprite>()!.SetSpriteName(symbols.GetString(condition.GetString(key) + ".icon")));
        XListEx.UpdateReward(cell.GetWidget<XList>("Reward"), prize.GetSubJsonTree("reward"));
    }

    public override void OnStart()
    {
        xWidget<UICenterXListOnScrollView>("Winners").springStrength = 8;
        xButton("RuleBtn").SetListener(static _ =>
            UIRule.Show(0, Localization.Get("QuarRuleDesc", ConfigManager.rules.GetInt("arms_reset")), "word_ruleDescription"));
        xButton("PrizeBtn").SetListener(static _ => UIWarReserveAward.Show());
        xButton("TicketBtn").SetListener(static _ => UIWarReserveGet.Show());
        xButton("AllBtn").SetListener(_ => OpenAll());
        xButton("ResetBtn").SetListener(_ => Reset());
    }

    public override void OnShow(XEvent e)
    {
        Phase.Count(xWidget<XCountdown>("EndTime"), null, ("personal_activity_3", ActivityController.WarReserve.End));
        UpdateUI();
    }

    /// <summary>
    /// The roll of the winners has no end of its own and must be stopped here.
    /// </summary>
    public override void OnClose(XEvent e) => m_roll?.Stop();

    public void UpdateUI()
    {
        UpdatePreview();
        UpdateMiddle();
        UpdateBottom();
    }

    /// <summary>
    /// Draws only the tickets and the button for all crates. ShowTickets can thus call it after a
    /// purchase without restarting the roll or clearing the winning marks, as UpdateUI would.
    /// </summary>
    public void UpdateBottom()
    {
        var tickets = m_data.GetInt("arms");
        xLabel("TicketNum").SetText($"{(tickets == 0 ? Red : Plain)}{tickets}");
        xSubObject("TicketBtn").SetGuidePoint(ActivityController.WarReserveTaskRedPoint(m_data));
        xLabel("AllNum").SetInt(Closed);
        xSubObject("AllBtn").SetPossible(Closed > 0);
    }

    protected override void Refresh() => UpdateUI();

    void UpdateMiddle()
    {
        ShowReset();
        xWidget<XList>("Crates").Fill(Enumerable.Range(1, EventSizes.WarCrates), ShowCrate);
    }

    /// <summary>
    /// Draws a crate closed or with its symbol. Crates count from 1 and match the keys in Opened,
    /// while cells of the list count from 0, so crate 4 is cell 3.
    /// </summary>
    void ShowCrate(GameObject cell, int crate)
    {
        var symbol = Opened.GetString($"{crate}");
        cell.GetElement("Back").SetActive(symbol == "");
        cell.GetElement("Face").SetActive(symbol != "");
        if (symbol != "")
            cell.GetWidget<Sprite>("Symbol").SetSpriteName(ConfigManager.GetRow("lottery_arms", symbol).GetString("icon"));
        // Clears the mark of an earlier win. ShowEffect has to run afterwards to set new ones.
        cell.GetElement("Win").SetActive(false);
        cell.SetListener(_ => OpenOne(crate));
    }

    void ShowReset()
    {
        xLabel("ResetNum").SetText(Localization.Get("resetDiamontMal", m_data.GetInt("d_set_times")));
        // A reset costs diamonds only while crates are still closed. Once all are open it is free,
        // and Reset follows the same rule.
        xWidget<PriceTag>("ResetBtn").Show("D", Closed > 0 ? ConfigManager.rules.GetInt("arms_reset_cost") : 0);
        xSubObject("ResetBtn").SetPossible(Opened.Count > 0);
    }

    void OpenOne(int crate)
    {
        // A click on an open crate does nothing. After the reply just this crate is redrawn, so
        // that the winning marks of the others stay.
        if (!Opened.ContainsKey($"{crate}"))
            Open($"{crate}", 1, reply =>
            {
                ShowCrate(xWidget<XList>("Crates")[crate - 1].gameObject, crate);
                UpdateBottom();
                UpdatePreview();
                ShowEffect(reply);
                ShowReset();
            });
    }

    void OpenAll()
    {
        // One ticket for each closed crate: with five closed the player needs five.
        if (Closed > 0)
            Open("all", Closed, reply =>
            {
                UpdateUI();
                ShowEffect(reply);
            });
    }

    /// <summary>
    /// The common way for one crate and for all. Too few tickets lead to the ticket window and
    /// nothing is asked of the server. Otherwise the reply goes into the view first, and then show
    /// draws from it.
    /// </summary>
    void Open(string site, int tickets, Action<JsonTree> show)
    {
        if (m_data.GetInt("arms") < tickets)
            UIMgr.instance.ShowOKMessageBox("buyOrfakoff", UIWarReserveGet.Show);
        else
            ActivityController.WarReserveOpenBoxes(WhileOpen(reply =>
            {
                Learn(reply, "arms", "opened_data", "bingo_data");
                show(reply);
            }), site, m_data.GetInt("opened_data.df"));
    }

    /// <summary>Lights up the crates that have won something.</summary>
    void ShowEffect(JsonTree reply)
    {
        // One reply can carry several prizes. Their rewards are added up and fly once.
        var gains = new JsonTree();
        foreach (var won in reply.GetSubJsonTreeList("prize_data"))
        {
            gains.AddNumberic(Prizes.GetTree(won.GetString("prize_id") + ".reward"));
            // Sites count from 1. One that lies beyond the list is passed over.
            foreach (var site in won.GetStringList("sites"))
                xWidget<XList>("Crates").ElementAtOrDefault(int.Parse(site) - 1)?
                    .gameObject.GetElement("Win").SetActive(true);
        }
        // Of two flights at once only the last one would be seen.
        if (gains.Count > 0)
            UITaskReward.ShowGetRewardsFlowToTopLeft(gains);
    }

    void Reset()
    {
        // A second click on free crates would pay for others that are just the same.
        if (Opened.Count == 0)
            UIMgr.instance.ShowMessage("arms_still_closed");
        else
            Shop.UseDiamond(Closed == 0 ? 0 : ConfigManager.rules.GetInt("arms_reset_cost"), () =>
                ActivityController.WarReserveResetStart(WhileOpen(reply =>
                {
                    // The tickets are not part of this, since a reset is paid in diamonds.
                    Learn(reply, "d_set_times", "opened_data");
                    UpdateUI();
                })), ZemShopController.EUseDiamondTipFlag.WAR_RESERVE_RESET_BUTTON, "arms_reset_ask");
    }

    /// <summary>
    /// Replaces whole parts of the shared view and leaves the others alone. A name belongs in parts
    /// only if the reply carries it, because the value is taken over unchecked.
    /// </summary>
    static void Learn(JsonTree reply, params ReadOnlySpan<string> parts)
    {
        foreach (var part in parts)
            m_data[part] = reply[part];
    }

    /// <summary>The last winners, one after the other.</summary>
    void UpdatePreview()
    {
        // The old roll must not page through the list while it is filled anew.
        m_roll?.Stop();
        var winners = m_data.GetSubJsonTreeList("bingo_data").ToList();
        // The first one stands at the end once more, so that the roll can begin anew unseen.
        if (winners.Count > 1)
            winners.Add(winners[0]);
        xWidget<XList>("Winners").Fill(winners, static (cell, winner) =>
        {
            var prize = Prizes.GetTree(winner.GetString("reward_id"));
            var name = XPlayerName.WithTag(winner.GetString("g_s_n"), winner.GetString("name"));
            cell.GetWidget<Label>("Name").SetText($"{name}  {Tints.Strong}{TierOf(prize.GetInt("rank"))}[-]");
            ShowPrize(cell, prize);
        });
        // A single winner needs no roll.
        if (winners.Count > 1)
            NextFrameOnce("RollPreviewReward", _ => m_roll = StartRoutine(RollPreviewReward()));
    }

    IEnumerator RollPreviewReward()
    {
        var pages = xWidget<UICenterXListOnScrollView>("Winners");
        pages.CenterPageIndex(0, true);
        while (true)
        {
            yield return new WaitSeconds(RollTime);
            // With three winners there are pages 0 to 3, and page 3 repeats page 0. From there the
            // view jumps to 0 and moves on to 1, which looks like one endless row.
            if (pages.pageIndex == pages.pageCount - 1)
                pages.CenterPageIndex(0, true);
            pages.CenterNext();
        }
    }
}
