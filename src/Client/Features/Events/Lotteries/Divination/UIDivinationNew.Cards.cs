/*
 * Lays out nine cards and takes the player through a round. ShowCards draws the table from the
 * player's data: face up before a round, face down or turned during it. StartRound shuffles on the
 * client alone and sets m_isShuffled; Draw then asks the server for one card, whose answer is
 * already in the player's data when the callback redraws prices and chests. InitCards must run
 * first, since the other methods work on m_tarots.
 */
namespace Crownmere;

/// <remarks>The cards on the table.</remarks>
public sealed partial class UIDivinationNew
{
    UITarotItem[] m_tarots = [];

    /// <summary>The cards lie face down, though the server doesn't know it yet.</summary>
    bool m_isShuffled;

    /// <summary>How long half a turn of a card takes, and one of its moves, in seconds.</summary>
    public float flipTime { get; set; } = 0.15f;

    public float moveTime { get; set; } = 0.3f;

    static JsonTree Cards => ZemActivityController.GetDivineLotteryGameListCfg();

    static bool HasPrize => View.GetInt("set_first") == 1;

    /// <summary>The cards that were turned in this round, by their positions.</summary>
    static JsonTree Turned => ZemActivityController.GetDivineRecord(View.GetSubJsonTree("divine_data")) ?? JsonTree.Empty;

    /// <summary>What the next card costs.</summary>
    static int Cost => ConfigManager.rules.GetInt($"poker_cost.{Turned.Count + 1}");

    /// <summary>
    /// The keys of "ids" stand in the order of turning, which the record window counts to number
    /// the cards.
    /// </summary>
    static JsonTree Record => JsonTree.Create("poker", View.GetStringList("divine_data.poker"), "ids", Turned,
        "reward_id", View.GetInt("reward_id"));

    void InitCards()
    {
        const int Count = 9;
        var list = xWidget<XList>("Cards");
        list.Resize(Count);
        list.Layout(false);
        m_tarots = [.. list.Select(static cell => cell.gameObject.GetComponent<UITarotItem>()!)];
        foreach (var card in m_tarots)
            card.Init(flipTime, moveTime);
    }

    void ShowCards()
    {
        var deck = View.GetStringList("divine_data.poker");
        if (deck.Count == 0)
            return;
        var (turned, prize) = (Turned, ZemActivityController.GetDivineSelectBigPrize());
        // Before the first card is turned only m_isShuffled tells of the round; after the window
        // is shown anew, only the turned cards do.
        var isDealt = m_isShuffled || turned.Count > 0;
        ShowButtons(isDealt);
        xSubObject("Prize").SetActive(prize is not null);
        if (prize is not null)
            xWidget<XZemViewBox>("Prize/vb").SetItem(prize.GetString("item"), prize.GetInt("num"));
        for (var i = 0; i < m_tarots.Length; i++)
        {
            var (card, place) = (m_tarots[i], i);
            // Reset also stops a shuffle that is under way, so its last callback doesn't come;
            // LayDown below does that work instead.
            card.Reset();
            card.SetTap(null);
            if (turned.GetString($"{i}") is { Length: > 0 } found)
                TarotFace.Show(card, CardOf(found), prize);
            else if (isDealt)
                LayDown(place);
            else if (i + 1 is >= TarotFace.FirstMystery and <= TarotFace.LastMystery)
            {
                // Positions count from 1 in this range and from 0 in the loop, so a click hands
                // over place + 1.
                card.ShowForward("", 0, showQuestionMark: true);
                card.SetTap(() => TarotFace.ShowPool(place + 1));
            }
            else
                TarotFace.Show(card, CardOf(deck.ElementAtOrDefault(i) ?? ""), prize);
        }
    }

    /// <summary>A round has begun when its cards lie face down, even if none was turned yet.</summary>
    void ShowButtons(bool isDealt)
    {
        // Without a prize only FinishBtn shows, where the prize is chosen; with one, StartBtn
        // stands alone until the round begins, then RecordBtn and FinishBtn take its place.
        xSubObject("StartBtn").SetActive(HasPrize && !isDealt);
        xSubObject("RecordBtn").SetActive(HasPrize && isDealt);
        xSubObject("FinishBtn").SetActive(!HasPrize || isDealt);
        xSubObject("Buttons").LayRow(gap: 12);
        xSubObject("Hints").SetActive(HasPrize);
        xSubObject("StartHint").SetActive(!isDealt);
        xSubObject("Costs").SetActive(isDealt);
        ShowCosts();
        if (!HasPrize)
            ArrowManager.ShowArrowAtObj(xSubObject("FinishBtn"), ArrowDirection.BUTTOM);
    }

    void ShowCosts()
    {
        var renewal = ZemActivityController.GetDivineRefreshCost();
        xLabel("NextCost").SetInt(Cost);
        xLabel("Factor").SetText($"×{View.GetInt("multiple", 1)}");
        xLabel("FinishBtn/Label").SetTextKey(HasPrize ? "divine_new_cards" : "divine_choose");
        xWidget<PriceTag>("FinishBtn").Show("DIVINE3", renewal);
    }

    /// <summary>Shuffles the cards. The server hears of it only when the first one is turned.</summary>
    void StartRound()
    {
        // Runs while m_isShuffled is still false, so that the cards are drawn face up for the
        // shuffle to turn.
        ShowTip(false);
        m_isShuffled = true;
        ShowButtons(isDealt: true);
        var middle = xSubObject("Cards").Position;
        foreach (var card in m_tarots)
        {
            card.SetTap(null);
            // Only the last card carries the callback, which makes all cards clickable. They start
            // together and take equally long: two half turns of 0.15 and two moves of 0.3 make 0.9
            // seconds.
            card.ShuffleTween(middle, $"{Cost}", card != m_tarots[^1] ? null : () =>
            {
                for (var place = 0; place < m_tarots.Length; place++)
                    LayDown(place);
            });
        }
    }

    void LayDown(int place)
    {
        m_tarots[place].ShowBack(false, $"{Cost}");
        m_tarots[place].SetTap(() => Draw(place));
    }

    void Draw(int place)
    {
        // Cost is looked up by the number of the next card: with three turned, it is
        // "poker_cost.4".
        if (Bag.GetItemCount(ItemIds.StarStone) < Cost)
        {
            UIMgr.instance.ShowMessage("no_enough_item");
            return;
        }
        var card = m_tarots[place];
        Activities.TarotLottery(place, WhileOpen(reply =>
        {
            card.SetTap(null);
            ShowChests();
            ShowStones();
            ShowCosts();
            var found = CardOf(reply.GetString("id"));
            // The face is set when the card stands on its edge, and the things fly only after the
            // turn, so that neither gives the result away early.
            card.FlipItemTween(() => TarotFace.Show(card, found, ZemActivityController.GetDivineSelectBigPrize()),
                () => Fly(reply), showFlipEffect: true);
        }));
    }

    static JsonTree CardOf(string id) => Cards.GetTree(id);
}
