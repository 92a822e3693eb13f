/*
 * Shows each card of a round with its place in the order of turning. Show passes the deck, the
 * turned cards and the prize's id; UpdateView goes through the deck and asks Contains for each
 * card whether it was turned, as which, and under what multiplier. Contains relies on the keys of
 * "ids" being in the order of turning. Mystery cards that weren't turned get a question mark.
 */
namespace Crownmere;

/// <summary>The cards of a round of the divination: which were turned already, when, and what multiplied them.</summary>
public sealed class UIDivinationRecord : XUI
{
    public UIDivinationRecord() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="msg">The cards ("poker"), those that were turned ("ids"), and the great prize ("reward_id").</param>
    public static void Show(JsonTree msg) => UIMgr.instance.ShowUI("DivinationRecordUI", msg);

    public override void OnShow(XEvent e) => UpdateView(e.ps);

    /// <summary>When a card was turned, from 1, and the sum of the multipliers that were turned directly before it.</summary>
    public static bool Contains(JsonTree? ids, string value, out string key, out int mul)
    {
        (key, mul) = ("", 0);
        var (cards, number) = (ZemActivityController.GetDivineLotteryGameListCfg(), 0);
        var isMultiplier = FactorOf(value) > 0;
        foreach (var place in ids?.GetKeys() ?? [])
        {
            var card = ids!.GetString(place);
            var factor = FactorOf(card);
            number++;
            // Multipliers add up until an ordinary card uses them. With ×2, ×3, A, ×2, B turned, A
            // is third with 5, and B is fifth with 2, as A set the sum back to 0. A multiplier
            // itself gets 0.
            mul = isMultiplier || factor == 0 && card != value ? 0 : mul + factor;
            if (card != value)
                continue;
            key = number.ToString();
            return true;
        }
        // The sum may still hold multipliers that were turned last, so mul counts only when the
        // result is true.
        return false;

        int FactorOf(string card) => cards.GetInt(card + ".multiple");
    }

    void UpdateView(JsonTree data)
    {
        var cards = ZemActivityController.GetDivineLotteryGameListCfg();
        var ids = data.GetSubJsonTree("ids");
        // The message only tells whether there is a prize; which one is read from the player's
        // data.
        var prize = data.GetInt("reward_id") > 0 ? ZemActivityController.GetDivineSelectBigPrize() : null;
        xWidget<XList>("Cards").Fill(data.GetStringList("poker").Index(), (cell, entry) =>
        {
            var (place, id) = entry;
            var card = cards.GetTree(id);
            var isFound = Contains(ids, id, out var order, out var factor);
            var isHidden = !isFound && place + 1 is >= TarotFace.FirstMystery and <= TarotFace.LastMystery;
            // Left blank, like the item below, so that the label and the box don't tell what lies
            // there.
            var multiple = isHidden ? "" : card.GetString("multiple");
            var item = isHidden || multiple != "" ? null
                : TarotFace.ItemOf(card, prize) ?? TarotFace.ItemOf(JsonTree.Create("reward", card["reward"]), null);
            cell.GetElement("Question").SetActive(isHidden);
            cell.GetElement("Question").SetListener(_ => TarotFace.ShowPool(place + 1));
            cell.GetElement("Great").SetActive(card.GetInt("big_gift") == 1);
            cell.GetWidget<Label>("Multiple").SetText(multiple == "" ? "" : "×" + multiple);
            cell.GetWidget<Label>("Order").SetText(isFound ? Localization.Get("word_manyTimes", order) : "");
            cell.GetElement("Turned").SetActive(isFound);
            cell.GetElement("Factor").SetActive(isFound && factor > 0);
            cell.GetWidget<Label>("Factor/Value").SetText($"×{factor}");
            var box = cell.GetWidget<XZemViewBox>("vb");
            box.gameObject.SetActive(item is not null);
            if (item is { } shown)
                box.SetItem(shown.id, shown.count);
            box.SetGray(isFound);
        });
    }
}
