namespace Crownmere;

/// <summary>What young dragons give, reckoned from the server's list of meals ("log").</summary>
static class DragonGifts
{
    const string Meal = "1", Friend = "2";

    /// <summary>The gifts of a dragon: those for a meal, or those of a friend.</summary>
    public static JsonTree? Of(string quality, bool isFriend) =>
        ConfigManager.GetConfig("festival_dragon_gift")?.GetSubJsonTree($"{quality}.{(isFriend ? Friend : Meal)}");

    /// <summary>What all meals have brought; some count more than once.</summary>
    public static JsonTree ForMeals(JsonTree data)
    {
        var sum = new JsonTree();
        var multiple = Math.Max(1, ConfigManager.rules.GetInt("dragon_double_multiple", 1));
        foreach (var meal in data.GetSubJsonTreeList("log"))
            Add(sum, RewardOf(meal.GetString("dargon_id"), false, meal.GetString("gift_id")), meal.GetInt("double") > 0 ? multiple : 1);
        return sum;
    }

    /// <summary>What those left who have become friends.</summary>
    public static JsonTree OfFriends(JsonTree data)
    {
        var sum = new JsonTree();
        foreach (var meal in data.GetSubJsonTreeList("log"))
            Add(sum, RewardOf(meal.GetString("dargon_id"), true, meal.GetString("full_gift_id")), 1);
        return sum;
    }

    static JsonTree? RewardOf(string dragon, bool isFriend, string gift) =>
        Of(ConfigManager.GetRow("festival_dragon", dragon).GetString("quality"), isFriend)?.GetSubJsonTree(gift + ".reward");

    static void Add(JsonTree sum, JsonTree? reward, int times)
    {
        for (var i = 0; i < times && reward is not null; i++)
            sum.AddNumberic(reward);
    }
}
