/*
 * Holds, by event key, what UIActivity draws on a card and the action behind its button.
 * UIActivity finds the card, asks LockOf whether the player is kept out, and calls StateOf with
 * the event's entry to learn what to say and to which time to count. Those functions read the
 * entry and the clock when they are called, so a card must be asked again once its time has come.
 */
namespace Crownmere;

/// <summary>The cards of the events that go on now: picture, title, how each tells its state, and where it leads.</summary>
static class ActivityCards
{
    /// <summary>
    /// This level itself is enough: 13 is kept out, 14 is not. LockOf looks at the castle before
    /// the alliance, so a player who lacks both is told of the castle.
    /// </summary>
    const int RebelCastle = 14;

    const string Ends = "dekaron_tips5", Opens = "dekaron_tips4", Begins = "dekaron_tips3";

    /// <param name="StateOf">Gives a text key, and the time to which the card counts; 0 for none.</param>
    /// <param name="Open">Null while there is nothing to open.</param>
    public sealed record Card(string Picture, string Title, Func<JsonTree, (string Key, int Until)> StateOf, Action? Open = null);

    /// <summary>
    /// The second value must be a point in time, since UIActivity subtracts Now from it. WORLD_BOSS
    /// is given seconds, so it adds Now: with last_time 600 the card counts 600 seconds.
    /// </summary>
    static readonly Dictionary<string, Card> s_cards = new()
    {
        ["UNIONWAR"] = new("act_union_war_bg", "word_chaoticBattlefield", static entry => entry.GetInt("time.timer") >= 1
            ? (entry.GetInt("time.time_part") == 1
                ? "arena_tips36"
                : $"activity_state_{entry.GetInt("time.time_part")}", Stamp(entry)) : ("", 0)),
        ["LEAGUE"] = new("img_lianmenghuodong", "word_LEAGUE", static entry => Phase.Next(
            ("activity_start_time", entry.GetInt("act_open_time")), (Ends, entry.GetInt("reward_time")),
            ("activity_tips1", entry.GetInt("act_end_time"))),
            UIAllianceActivityMain.ShowUI),
        ["WORLD_BOSS"] = new("bj_guaiwuruqin", "word_WORLD_BOSS", static entry => (entry.GetInt("fn") switch
        {
            1 => "word_Waken",
            2 => "word_Awake_Time",
            3 => "word_Killed",
            4 => "word_Escaped",
            _ => "",
        }, Now + entry.GetInt("last_time")), UIMonsterInvade.Show),
        ["PERSONAL_ACTIVITY"] = new("bj_gerenhuodong", "word_PERSONAL_ACTIVITY", static entry => (Ends, entry.GetInt("endTime")),
            UIPersonalActivity.Show),
        ["INDIAN_ARROWHEADS"] = new("bj_wabao", "word_INDIAN_ARROWHEADS", static _ => ("", 0), static () => UIDigTreasure.Show("1")),
        ["EXPEDITION"] = new("act_expedition_bg", "word_HeroExpedition", static entry => (Ends, entry.GetInt("end_time")),
            static () => UIExpedition.Show(true, 0)),
        ["UNIONBARRIER"] = new("act_union_barrier_bg", "word_guildBoss", static entry =>
            Stamp(entry) > Now ? ("union_boss_startActivity", Stamp(entry)) : ("word_noCall", 0)),
        ["REBEL"] = new("bj_panjunlaixi", "word_traitor",
            static entry => Phase.Next(("word_StartSoon", entry.GetInt("start_time")), (Ends, entry.GetInt("end_time"))),
            UIRebellionAttack.Show),
        ["DUNGEON"] = new("act_dungeon_bg", "dekaron_tips2", static _ => ("", 0)),
        ["BITEFIGHT"] = new("bj_heiyejianglin", "word_NightFall", static entry => (Ends, Stamp(entry)), UIDarknessActivity.Show),
        ["EXPEDITION_A"] = new("event_old_roads", "word_EXPEDITION_A",
            static entry => entry.GetInt("time.start") <= Now && Now <= entry.GetInt("time.end")
            ? (Ends, entry.GetInt("time.end")) : ("", 0)),
        ["MANY_ARENA"] = new("event_team_arena", "word_MANY_ARENA",
            static entry => entry.GetInt("cur_end_time") >= 1 ? (Ends, entry.GetInt("cur_end_time"))
            : entry.GetInt("next_start_time") >= 1 ? (Begins, entry.GetInt("next_start_time")) : ("", 0)),
        ["CROSS_ARENA"] = new("event_cross_arena", "word_CROSS_ARENA", Arena, static () => UIArenaNew.Show(ArenaRules.Arena)),
        ["ARENA"] = new("bj_jingjichang", "dekaron_tips1", Arena),
    };

    /// <summary>
    /// Null for an event without a card; UIActivity then sets only the row's name and prizes.
    /// </summary>
    public static Card? Find(string key) => s_cards.GetValueOrDefault(key);

    /// <summary>What keeps the player out of an event, in words; "" when nothing does.</summary>
    public static string LockOf(string key) => key != "REBEL" ? ""
        : City.castleLevel < RebelCastle ? Localization.Get("Maincity_259", Localization.Get("build_name_B1"), RebelCastle)
        : Alliance.gid == "" ? Localization.Get("Maincity_202") : "";

    /// <summary>
    /// An fn other than 1 or 2 gives no words, yet the stamp's time is still passed on.
    /// </summary>
    static (string, int) Arena(JsonTree entry) => (entry.GetInt("fn") switch { 1 => Opens, 2 => Ends, _ => "" }, Stamp(entry));

    /// <summary>
    /// last_time only decides whether the stamp counts. When it is 0 the result is 0 whatever the
    /// stamp holds, so UNIONBARRIER finds nothing later than Now and says "word_noCall".
    /// </summary>
    static int Stamp(JsonTree entry) => entry.GetInt("last_time") >= 1 ? entry.GetInt("stamp") : 0;
}
