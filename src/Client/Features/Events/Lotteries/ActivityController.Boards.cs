/*
 * Sends the requests of the two prize boards and keeps their red dots in step with the replies.
 * The expedition's dots are set in Guide straight from its view, after it loads and after a roll.
 * The star's dot is worked out on demand from its calendar entry instead, so the replies to
 * loading the star and to opening a chest are written back into that entry.
 */
namespace Crownmere;

/// <remarks>The two boards of prizes: the heroes' expedition and the wishing star.</remarks>
public sealed partial class ActivityController
{
    internal const string Expedition = "heroicExpedition", FreeStep = Expedition + ".free", ExpeditionChest = Expedition + ".reward";

    const string Star = "STAR";

    public void HeroicExpeditionView(UIEventCallback? cb) => Ask("ActivityAction.heroicExpeditionView", null, view =>
    {
        CheckHeroicExpeditionRedPoint(view);
        cb?.Invoke(view);
    });

    /// <summary>Goes one step or ten.</summary>
    /// <param name="m_data">The view that the screens have; it learns the new numbers.</param>
    public void HeroicExpeditionRoll(UIEventCallback? cb, int num, JsonTree m_data) =>
        Ask("ActivityAction.heroicExpeditionRoll", JsonTree.Create("num", num), reply =>
        {
            // These must be in the view before the dots are worked out from it: the roll counts
            // come from the reply, while box_reward is still the one the view had.
            foreach (var number in (ReadOnlySpan<string>)["day_roll", "all_roll", "free_roll", "rate1_roll", "rate2_roll"])
                m_data[number] = reply.GetInt(number);
            m_data["user_change"] = reply["user_change"];
            CheckHeroicExpeditionRedPoint(m_data);
            cb?.Invoke(reply);
        });

    public void HeroicExpeditionBox(string index, UIEventCallback? cb) =>
        Ask("ActivityAction.heroicExpeditionBox", JsonTree.Create("index", index), cb);

    /// <summary>Puts a prize of the player's choice into a cell.</summary>
    public void HeroicExpeditionUser(UIEventCallback? cb, string item, int pos) =>
        Ask("ActivityAction.heroicExpeditionUser", JsonTree.Create("item", item, "pos", pos), cb);

    public static void CheckHeroicExpeditionRedPoint(JsonTree? data)
    {
        if (data is null)
            return;
        Guide.SetHandleState(FreeStep, data.GetInt("free_roll") > 0);
        // A chest lights the dot while its box_reward entry reads 0 and all_roll has reached its
        // times. With times 50 it lights at 50 rolls, not at 49, and stops counting once the entry
        // is no longer 0.
        Guide.SetHandleState(ExpeditionChest, ConfigManager.GetTable("lottery_heroevent_target").Any(row =>
            row.Value is JsonTree chest && data.GetInt("box_reward." + row.Key) == 0 && data.GetInt("all_roll") >= chest.GetInt("times")));
    }

    public void LuckStarView(UIEventCallback? cb) => Ask("TaskAction.luckStarView", null, view =>
    {
        cb?.Invoke(view);
        UpdateStarInActivityCalendar(view);
    });

    public void LuckStarLottery(int num, UIEventCallback? cb) =>
        Ask("TaskAction.luckStarLottery", JsonTree.Create("num", num), cb);

    public void OpenLuckStarBox(string id, UIEventCallback? cb) => Ask("TaskAction.openLuckStarBox", JsonTree.Create("id", id), reply =>
    {
        cb?.Invoke(reply);
        UpdateStarInActivityCalendar(reply);
    });

    /// <summary>Whether a chest of the wishing star can be opened.</summary>
    public static bool CheckLuckyStarRedPoint() => GetActivityCalendarData(Star)?.GetSubJsonTree("activity_data") is { } data
        && ConfigManager.GetTable("lucky_star_change").Any(row =>
            row.Value is JsonTree chest && data.GetInt("boxes." + row.Key) != 1 && data.GetInt("star") >= chest.GetInt("score"));

    /// <summary>The calendar's red dot of the star depends on what its entry knows.</summary>
    void UpdateStarInActivityCalendar(JsonTree data)
    {
        if (GetActivityCalendarData(Star, out var id) is not { } entry)
            return;
        // Replaces the whole activity_data, leaving just the two values that
        // CheckLuckyStarRedPoint reads. A reply without boxes is stored as an empty tree, which
        // counts as no chest opened.
        entry["activity_data"] = JsonTree.Create("boxes", data.GetSubJsonTree("boxes") ?? new(), "star", data.GetInt("star"));
        Player.UpdatePropertySet(new() { [$"{Data}.{id}"] = entry });
    }

    sealed class StarDots : IEventDots
    {
        /// <summary>
        /// Both must hold: a chest can be opened, and the click check for the star agrees.
        /// </summary>
        public IEnumerable<EventDot> Dots =>
            [new(Node + Star, Star, "activityCalendar", static () => CheckLuckyStarRedPoint() && CheckActivityClickRedTime(Star))];
    }
}
