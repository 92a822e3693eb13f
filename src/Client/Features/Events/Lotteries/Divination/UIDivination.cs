/*
 * Runs a screen with two faces, chosen in OnShow by the message's type: a wheel that is only
 * displayed, or nine cards to turn. OnStart collects the card items and wires the buttons, so it
 * has to run before cards can be shown. The state of a round lives in viewData: poker is the deck,
 * ids the cards turned so far, and price, hints and buttons all follow from them. StartRound lays
 * the cards face down, Draw turns one and stores the new ids, and End leads to Renew, which brings
 * a new deck and clears them.
 */
namespace Crownmere;

/// <summary>
/// The older divination, with a wheel of stars or with cards whose price doubles. The newer one has taken its place, so its wheel rests.
/// </summary>
public sealed class UIDivination : XUI
{
    internal const string Screen = "DivinationUI";

    const string AstrologyStone = "DIVINE1", DivinationStone = "DIVINE2";
    const int Astrology = 1, Count = 9;
    const float FlipTime = 0.15f, MoveTime = 0.3f;

    UITarotItem[] m_tarots = [];
    string m_stone = DivinationStone;

    public UIDivination() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static JsonTree Cards => ZemActivityController.GetDivineLotteryGameListCfg();

    /// <summary>
    /// Maps a card's place, counted from 0, to the id of the card found there; empty before the
    /// first draw.
    /// </summary>
    JsonTree Turned => ZemActivityController.GetDivineRecord(viewData) ?? JsonTree.Empty;

    /// <summary>The first card of a round is free.</summary>
    int Price => Turned.Count == 0 ? 0 : 1 << (Turned.Count - 1);

    /// <param name="msg">"type" 1 has a wheel ("turntable"), 2 has cards ("poker") and those that were turned ("ids").</param>
    public static void Show(JsonTree msg) => UIMgr.instance.ShowUI(Screen, msg);

    public override void OnStart()
    {
        var list = xWidget<XList>("Cards");
        list.Resize(Count);
        list.Layout(false);
        m_tarots = [.. list.Select(static cell => cell.gameObject.GetComponent<UITarotItem>()!)];
        foreach (var card in m_tarots)
            card.Init(FlipTime, MoveTime);
        xButton("RuleBtn").SetListener(static _ => UIRule.Show(-1, Localization.Get("Divine_play_event5"), "word_ruleDescription"));
        xButton("AddBtn").SetListener(_ => Buy(1));
        xButton("TurnBtn").SetListener(static _ => UIMgr.instance.ShowMessage("msg_event_end"));
        xButton("StartBtn").SetListener(_ => StartRound());
        xButton("EndBtn").SetListener(_ => End());
        xButton("RecordBtn").SetListener(_ =>
            UIDivinationRecord.Show(JsonTree.Create("poker", viewData!.GetStringList("poker"), "ids", Turned)));
    }

    public override void OnShow(XEvent e)
    {
        var isWheel = e.ps.GetInt("type") == Astrology;
        // Set before anything is shown, since the stone count and Buy both go by it.
        m_stone = isWheel ? AstrologyStone : DivinationStone;
        xSubObject("Astrology").SetActive(isWheel);
        xSubObject("Tarot").SetActive(!isWheel);
        xWidget<Sprite>("Stone").SetSpriteName(m_stone);
        if (isWheel)
            ShowWheel();
        else
            ShowCards();
        ShowStones();
    }

    public override void OnEscape()
    {
        base.OnEscape();
        UIMgr.instance.CloseUI("CelebrationUI");
    }

    void ShowStones()
    {
        xLabel("Stones").SetText(XUtil.ToFormatString(Bag.GetItemCount(m_stone), 1));
        foreach (var card in m_tarots)
            card.ChangeNum($"{Price}");
    }

    void ShowWheel()
    {
        // A free turn is due when d_f lies before today; otherwise the price is one stone.
        var isFree = TimeMgr.instance.IsBeforeToday(viewData!.GetInt("d_f"));
        xLabel("Hint").SetTextKey("Divine_play_event3");
        xWidget<PriceTag>("TurnBtn").Show("DIVINE1", isFree ? 0 : 1);
        xWidget<PrizeWheel>("Wheel").Show(viewData.GetStringList("turntable")
            .Select(static id => ConfigManager.GetConfig("lottery", id)?.GetSubJsonTree("reward")));
    }

    void ShowCards()
    {
        var (deck, turned) = (viewData!.GetStringList("poker"), Turned);
        // Three cases follow for each card: a turned one shows its face, an unturned one in a
        // round under way lies face down, and before a round the deck is laid open as a preview.
        // There the places 6 and 7, pools 7 and 8, show a question mark and open their list of
        // possible prizes when tapped.
        ShowState(isDealt: turned.Count > 0);
        for (var i = 0; i < m_tarots.Length; i++)
        {
            var (card, pool) = (m_tarots[i], i + 1);
            card.Reset();
            card.SetTap(null);
            if (turned.GetString($"{i}") is { Length: > 0 } found)
                ShowFace(card, found);
            else if (turned.Count > 0)
                LayDown(i);
            else if (pool is >= TarotFace.FirstMystery and <= TarotFace.LastMystery)
            {
                card.ShowForward("", 0, showQuestionMark: true);
                card.SetTap(() => TarotFace.ShowPool(pool));
            }
            else
                ShowFace(card, deck.ElementAtOrDefault(i) ?? "");
        }
    }

    void ShowState(bool isDealt)
    {
        xSubObject("StartBtn").SetActive(!isDealt);
        xSubObject("EndBtn").SetActive(isDealt);
        xSubObject("RecordBtn").SetActive(isDealt);
        // Laid out after the buttons are switched, as the row depends on which of them show.
        xSubObject("Buttons").LayRow();
        xLabel("Hint").SetText(!isDealt ? "" : Localization.Get(Turned.Count == Count ? "Divine_play_event9" : "Divine_play_event7"));
    }

    void StartRound()
    {
        // Nothing is sent here. Until a first card is drawn ids stays empty, so showing the cards
        // again brings back the preview.
        ShowState(isDealt: true);
        var middle = xSubObject("Cards").Position;
        foreach (var card in m_tarots)
        {
            card.SetTap(null);
            // Only the last card carries the callback, so that all nine are laid down once and not
            // nine times.
            card.ShuffleTween(middle, $"{Price}", card != m_tarots[^1] ? null : () =>
            {
                for (var place = 0; place < Count; place++)
                    LayDown(place);
            });
        }
    }

    void LayDown(int place)
    {
        m_tarots[place].ShowBack(false, $"{Price}");
        m_tarots[place].SetTap(() => Draw(place));
    }

    /// <summary>Asks for new cards; whoever leaves some unturned is asked whether he means it, and learns what that costs.</summary>
    void End()
    {
        // With every card turned nothing is lost, so no question is asked.
        if (Turned.Count == Count)
        {
            Renew();
            return;
        }
        var question = Localization.Get("Divine_play_event13");
        var cost = ZemActivityController.GetDivineRefreshCost();
        if (cost > 0)
            question += "\n" + Localization.Get("divine_new_cards_price",
                ZemItemController.GetItemName(ItemIds.StarStone), cost);
        UIMgr.instance.ShowMessageBox(question, MessageBoxMode.CUSTOM_CLOSE, ["word_ok"], _ => Renew(), tip: "word_prompt");
    }

    /// <summary>
    /// The prize id comes from the player's stored divination, not from this screen's message.
    /// Dropping ids makes the next card free again, so it must happen before the cards and prices
    /// are redrawn.
    /// </summary>
    void Renew() => Activities.TarotFinsh(Player.GetString(ZemActivityController.Divination + ".reward_id"), WhileOpen(reply =>
    {
        viewData!["poker"] = reply.GetStringList("divine_data.poker");
        viewData.Remove("ids");
        ShowCards();
        ShowStones();
    }));

    void Draw(int place)
    {
        // Cards cost 0, 1, 2, 4 and so on up to 128 for the ninth. At a price of 8 with 5 stones,
        // 3 are missing and the purchase is opened for 3; the draw itself has to be tapped again.
        if (Price - Bag.GetItemCount(DivinationStone) is > 0 and var missing)
        {
            UIMgr.instance.ShowMessage("no_enough_item");
            Buy((int)missing);
            return;
        }
        var card = m_tarots[place];
        Activities.TarotLottery(place, WhileOpen(reply =>
        {
            card.SetTap(null);
            // Stored first, because the hint and the price on the cards are both counted from it.
            // The face is set by the first callback of the flip, and the items are shown by the
            // second.
            viewData!["ids"] = reply["ids"];
            ShowState(isDealt: true);
            ShowStones();
            card.FlipItemTween(() => ShowFace(card, reply.GetString("id")),
                () => ZemItemController.FlowAddItem(reply.GetSubJsonTreeList("syncItem")), showFlipEffect: true);
        }));
    }

    /// <summary>This divination has no great prize to choose; the great card has its own.</summary>
    static void ShowFace(UITarotItem at, string id)
    {
        // TarotFace shows the chosen prize on a great card, so the card's own first reward is
        // passed as that prize.
        var card = Cards.GetTree(id);
        var own = JsonTree.ToID_CountArray(card.GetTree("reward")).FirstOrDefault();
        TarotFace.Show(at, card, JsonTree.Create("item", own.id, "num", own.count));
    }

    void Buy(int count)
    {
        // A stone without an entry in item_sell has no limit here; with a limit of 10, a wish for
        // 12 opens the purchase at 10.
        var most = ConfigManager.GetConfig("item_sell", m_stone)?.GetInt("D_num_limit") ?? count;
        UIBuyItems.ShowUI(m_stone, Math.Min(count, most), _ => ShowStones());
    }
}
