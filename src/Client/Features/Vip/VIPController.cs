using System.Globalization;

namespace Crownmere;

/// <summary>The player's VIP level: its points, its box of each day, and what each level brings.</summary>
public sealed class VIPController : XActorBehaviour
{
    const int NoLevel = 99;

    /// <summary>Effects that are numbers; all others are shares.</summary>
    static readonly HashSet<string> s_numbers =
    [
        "arena_fight", "add_elite_purchase_num", "unlock_eq", "lord_eq_lv", "call_a", "produce_crystal", "search_a", "arena_free",
        "produce_g", "produce_h", "produce_l", "array_increase", "time_on", "power_time", "barrier_fight",
    ];

    int m_currentVIPLevel;

    static JsonTree Levels => ConfigManager.GetTable("payment_vip_effect");

    /// <summary>The level that the player was told of last.</summary>
    public int lv() => m_currentVIPLevel;

    public override void OnStart()
    {
        m_currentVIPLevel = Lord.vip_level;
        Player.SetPropertyChangeEventListener("user_info.vip_lv", this, OnLevel);
    }

    public static void GetVipView(UIEventCallback? cb) => Ask("FeedAction.vipView", null, cb);

    /// <summary>Takes the box of the day.</summary>
    public static void GetVipDayOffReward(UIEventCallback? cb) => Ask("FeedAction.getVipDayOffReward", null, cb);

    /// <summary>Turns items into points.</summary>
    /// <param name="type">0 for items of the bag, 1 to buy them first.</param>
    public static void AddVipPoint(string itemID, int num, int type, bool bol, UIEventCallback? cb) =>
        Use("FeedAction.addVipPoint", itemID, num, type, bol, info =>
        {
            UpdateVipScore(info.GetInt("vip_score"));
            UpdateVipLevel(info.GetInt("vip_lv"));
        }, cb);

    /// <summary>Lengthens the time for which the player is a VIP.</summary>
    public static void ActivateVIP(string itemID, int num, int type, bool bol, UIEventCallback? cb) =>
        Use("FeedAction.activateVip", itemID, num, type, bol, static info => UpdateVipTime(info.GetInt("vip_time")), cb);

    public static void UpdateVipTime(int vipTime) => Player.UpdatePropertySet(new() { ["user_info.vip_time"] = vipTime });

    public static void UpdateVipScore(int score) => Player.UpdatePropertySet(new() { ["user_info.vip_score"] = score });

    public static void UpdateVipLevel(int lv) => Player.UpdatePropertySet(new() { ["user_info.vip_lv"] = lv });

    /// <summary>Today's box still waits.</summary>
    public static bool CheckReceiveVipReward() => Lord.vip_level > 0 && Player.GetInt("vipView.reward_dayOff") == 0;

    /// <summary>The points that are missing to the highest level. More of them bring nothing.</summary>
    public static long PointsToTop =>
        Levels.Keys.Max(static level => Levels.GetInt64(level + ".need_score")) - Player.GetInt64("user_info.vip_score");

    /// <summary>The lowest level that has an effect; 99 when none has.</summary>
    public static int GetVipLimitLv(string key) => Levels
        .Where(row => row.Value is JsonTree level && level.HaveOwnValue("vip_effect." + key))
        .Select(static row => int.Parse(row.Key)).Append(NoLevel).Min();

    /// <summary>What some levels bring, each effect with its values, in the order in which it is shown.</summary>
    /// <param name="group">The levels' keys.</param>
    /// <param name="cfg">A row for each level, with its "vip_effect".</param>
    public static List<(string Key, string Value)> GetVIPEffects(List<string> group, JsonTree cfg)
    {
        var effects = group.ConvertAll(level => cfg.GetTree(level + ".vip_effect"));
        return [.. effects.SelectMany(static level => level.Keys).Distinct().OrderBy(getVipShowSort)
            .Select(key => (key, string.Join('/', effects.Select(level => GetValue(key, level.GetObject(key))))))];
    }

    /// <summary>An effect's value as the player reads it.</summary>
    public static string GetValue(string key, object? val)
    {
        var text = Convert.ToString(val ?? 0, CultureInfo.InvariantCulture)!;
        var number = float.Parse(text, CultureInfo.InvariantCulture);
        return key switch
        {
            "hero_preset" => $"{Localization.Get("word_preset")} {(int)number + 1}",
            "free_time" => $"{(int)number / 60}",
            _ when s_numbers.Contains(key) => text,
            _ => (number * 100).ToString("G7", CultureInfo.CurrentCulture) + "%",
        };
    }

    /// <summary>The place of an effect among the others; -1 for one that has none.</summary>
    static int getVipShowSort(string name) => // sic
        ConfigManager.rules.GetSubJsonTree("vip_show")?.FirstOrDefault(place => place.Value as string == name).Key is { } key
            ? int.Parse(key) : -1;

    static void Use(string action, string item, int count, int type, bool bol, UIEventCallback update, UIEventCallback? cb) =>
        Ask(action, JsonTree.Create("item_id", item, "num", count, "type", type, "bol", bol), info =>
        {
            update(info);
            if (type == VipRules.Owned)
                Bag.RemoveItemData(item, info.GetInt("num", count));
            cb?.Invoke(info);
        });

    void OnLevel(XEvent e)
    {
        if (Lord.vip_level == m_currentVIPLevel)
            return;
        UIVIPLevelUp.ShowInQueue(m_currentVIPLevel, Lord.vip_level);
        m_currentVIPLevel = Lord.vip_level;
    }
}
