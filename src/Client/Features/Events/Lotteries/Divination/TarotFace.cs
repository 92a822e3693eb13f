namespace Crownmere;

/// <summary>What a card of the divination shows when it lies face up.</summary>
static class TarotFace
{
    /// <summary>The pools from which the two cards come that nobody sees before they are turned.</summary>
    public const int FirstMystery = 7, LastMystery = 8;

    /// <summary>The thing on a card, which for the great one is the prize that the player has chosen.</summary>
    public static ID_Count? ItemOf(JsonTree card, JsonTree? prize) => card.GetInt("big_gift") == 1
        ? prize is null ? null : new(prize.GetString("item"), prize.GetInt("num"))
        : JsonTree.ToID_CountArray(card.GetTree("reward")) is [var first, ..] ? first : null;

    public static void Show(UITarotItem at, JsonTree card, JsonTree? prize)
    {
        var isGreat = card.GetInt("big_gift") == 1;
        if (card.GetString("multiple") is { Length: > 0 } multiple)
            at.ShowForward("×" + multiple);
        else if (ItemOf(card, prize) is { } item)
            at.ShowForward(item.id, item.count, isGreat);
        else
            at.ShowForward("", 0, isGreat, showQuestionMark: true);
    }

    /// <summary>All that can lie under a card from a pool.</summary>
    public static List<ID_Count> GetMysticalReward(int id) =>
        [.. ZemActivityController.GetDivineLotteryGameListCfg().Values.OfType<JsonTree>().Where(card => card.GetInt("id") == id)
            .Select(static card => ItemOf(card, null)).OfType<ID_Count>()];

    public static void ShowPool(int id)
    {
        if (GetMysticalReward(id) is { Count: > 0 } items)
            UISpecialReward.ShowUI(items, btnTips: Localization.Get("divine_mystery"));
    }
}
