/*
 * Answers whether a month card runs and how much extra it brings, and feeds the dots that announce
 * a gift. Cards are looked up by payment id in the player's data under Cards, so the answers are
 * as fresh as that data.
 */
namespace Crownmere;

/// <remarks>Cards that bring something each day for a month.</remarks>
public sealed partial class ZemActivityController
{
    const string Cards = Accumulated + ".month_card_list";

    /// <summary>Whether the player's card still runs.</summary>
    public bool IsBuyMonthCard(string month_id) => Now < Player.GetInt($"{Cards}.{month_id}.end_time");

    /// <summary>How much more cards bring by the server's age.</summary>
    public float GetMonthCardExtraMul(string activityId) => ConfigManager.GetRow("month_card_extra", activityId)
        .Values.OfType<JsonTree>().TakeWhile(row => row.GetInt("time") <= GetServerDay()).LastOrDefault()?.GetFloat("add") ?? 0;

    /// <summary>
    /// A card missing from the data is not ready, nor is one whose end has come, even if its last
    /// gift was not taken.
    /// </summary>
    static bool IsCardReady(string id) => Player.GetSubJsonTree($"{Cards}.{id}") is { } card
        && card.GetInt("next_time") == 0 && card.GetInt("is_get") == 0 && card.GetInt("end_time") > Game.Now;

    sealed class CardDots : IEventDots
    {
        const string Elite = ZemShopController.PAYMENT_VIP_PASS_ID;

        /// <summary>
        /// The first dot watches the elite card alone, the second the whole list, so a ready elite
        /// card meets both conditions.
        /// </summary>
        public IEnumerable<EventDot> Dots =>
        [
            new("gather.MonthCard." + Elite, "vipPass", Accumulated, static () => IsCardReady(Elite)),
            new("gather.AllMonthCard", "PAYMENT_WELFARE", Accumulated,
                static () => Player.GetTree(Cards).GetKeys().Exists(IsCardReady)),
        ];
    }
}
