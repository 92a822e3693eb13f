namespace Crownmere;

/// <remarks>The theme of the season. Its parts are known by numbers.</remarks>
public sealed partial class ZemActivityController
{
    internal const string Theme = "themeActivity", ThemeParts = Theme + ".theme_data.";

    const string ThemeNode = "themeActivities.";

    public void UpdateThemeActivitiesView(UIEventCallback? cb) => ActivityController.AskFor(Theme, "FeedAction.themeActivity", null, cb);

    /// <summary>Adds to what the player has done for a part of the theme, while it is played.</summary>
    public void UpdateThemeActivityProgress(string taskId, long deltaNum)
    {
        if (PropController.IsTold || Player.GetSubJsonTree(Theme) is not { } theme || theme.GetString("theme_id") == ""
            || Now < theme.GetInt("start_time") || Now >= theme.GetInt("end_time")
            || Player.GetSubJsonTree(ThemeParts + taskId) is not { } part)
            return;
        part["num"] = Math.Max(0, part.GetInt64("num") + deltaNum);
        Player.FirePropertyChangeEvent($"{ThemeParts}{taskId}.num");
    }

    /// <summary>Adds a deed to the parts of the theme that ask for it.</summary>
    internal void CountForTheme(Deed deed, long count)
    {
        foreach (var (type, part) in Player.GetTree(Theme + ".theme_data").Rows.ToList())
            if (part.GetInt("deed") == (int)deed)
                UpdateThemeActivityProgress(type, count);
    }

    /// <summary>Takes the reward of a task.</summary>
    /// <param name="type">The part of the theme.</param>
    public void GetThemeActivitiesRewards(string type, string index, UIEventCallback? cb) =>
        Gain("FeedAction.getThemeReward", JsonTree.Create("type", type, "index", index), info =>
        {
            UpdatePuzzleItemNum(info.GetSubJsonTreeList("syncItem"));
            Player.SetInt($"{ThemeParts}{type}.task.{index}.fn", 2, true);
            cb?.Invoke(info);
        });

    /// <summary>Buys in one of the stores that take the theme's coins.</summary>
    public void BuyThemeStoreItem(string type, string index, UIEventCallback? cb, int consumeNum, int buyNum) =>
        BuyFestivalSpecialsItem(type, index, info =>
        {
            var purse = type == "9" ? Theme + ".theme_item_num" : $"{ThemeParts}{type}.consume_item_num";
            Player.SetInt64(purse, Math.Max(0, Player.GetInt64(purse) - (long)buyNum * consumeNum), true);
            cb?.Invoke(info);
        }, buyNum);

    /// <summary>Buys what costs diamonds.</summary>
    public void BuyFestivalSpecialsItem(string type, string index, UIEventCallback? cb, int buyNum) =>
        Gain("FeedAction.themeShopping", JsonTree.Create("type", type, "index", index, "num", buyNum), info =>
        {
            var good = $"{ThemeParts}{type}.task.{index}";
            Player.SetInt64(good + ".buy_num",
                Math.Min(Player.GetInt64(good + ".buy_num") + buyNum, Player.GetInt64(good + ".limit")), true);
            cb?.Invoke(info);
        });

    /// <summary>Counts the scraps of pictures among what has come in.</summary>
    static void UpdatePuzzleItemNum(List<JsonTree> syncItem)
    {
        const string Scraps = ThemeParts + "25.info.n";
        if (HasThemePart("25"))
            foreach (var change in syncItem.Where(static change => change.GetString("itemId") == "PUZZLE"))
                Player.SetInt64(Scraps, Player.GetInt64(Scraps) + change.GetInt64("diff"), false);
    }

    /// <summary>Whether a task of a part is done and its reward waits.</summary>
    static bool GetThemeActivitiesRedPoint(string type) => HasThemePart(type)
        && Player.GetSubJsonTree(ThemeParts + type) is { } part
            && part.GetTree("task").Values.OfType<JsonTree>()
            .Any(task => task.GetInt("fn") != 2 && part.GetInt64("num") >= task.GetInt64("condition")
                && (type != "19" || task.GetInt64("condition") > 0 || IsThemePlayed));

    /// <summary>Whether the theme goes on and has a part.</summary>
    static bool HasThemePart(string type) =>
        Now < Player.GetInt(Theme + ".reward_time") && Player.GetSubJsonTree(ThemeParts + type) is { Count: > 0 };

    /// <summary>Whether the games of the theme can be played. In its last days it only hands out what was won.</summary>
    internal static bool IsThemePlayed => Now < Player.GetInt(Theme + ".end_time");

    /// <summary>Whether the player may begin a game of the theme: he is told when it is too late.</summary>
    internal static bool MayPlayTheme()
    {
        if (!IsThemePlayed)
            UIMgr.instance.ShowMessage("msg_event_end");
        return IsThemePlayed;
    }

    sealed class TaskDots : IEventDots
    {
        public IEnumerable<EventDot> Dots => ((string[])["1", "2", "3", "4", "5", "6", "7", "8", "19", "22", "23", "24", "31"])
            .Select(static type => new EventDot(ThemeNode + type, "THEME_ACTIVITY", Theme, () => GetThemeActivitiesRedPoint(type)));
    }

    sealed class GameDots : IEventDots
    {
        public IEnumerable<EventDot> Dots =>
        [
            new(ThemeNode + "25", "THEME_ACTIVITY", $"{Theme} {Board}", HasPuzzleNews),
            new(ThemeNode + "27", "DICE", $"{Theme} {DicePark} maincity.building_list.1.build_lv", HasParkNews),
            new(ThemeNode + "28", "THEME_ACTIVITY", $"{Theme} {FateView}", static () => IsThemePlayed && HasThemePart("28")
                && TimeMgr.instance.IsBeforeToday(
                    Player.GetInt(FateView + ".last_time", Player.GetInt(ThemeParts + "28.info.last_time")))),
            new(ThemeNode + "29", "THEME_ACTIVITY", Theme, static () =>
                IsThemePlayed && HasThemePart("29") && PlayerPrefsManager.GetInt(ThemeNode + "29", 0) == 0),
        ];
    }
}
