/*
 * Opens the theme's hub on a chosen tab for the sample screens. Show uses the theme the hub loads
 * for itself, while ShowOther feeds the hub a record built from the config tables. Both open the
 * hub first and hand the rest to Later, which tries again until the hub's tabs are filled.
 */
namespace Crownmere;

/// <summary>The hub of the theme on each kind of tab, and its stall.</summary>
sealed class ThemeSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["ThemeActivitiesUI"] = UIThemeActivities.Show,
        ["ThemeActivitiesUI campaign"] = static () => Show("1"),
        ["ThemeActivitiesUI days"] = static () => Show("32"),
        ["ThemeActivitiesUI stall"] = static () => Show("9"),
        ["ThemeActivitiesUI ribbons"] = static () => Show("26"),
        ["ThemeActivitiesUI bargains"] = static () => Show("10"),
        ["ThemeActivitiesUI bonus"] = static () => Show("11"),
        ["ThemeActivitiesUI patrons"] = static () => ShowOther("LANTERNS", "19"),
        ["ThemeActivitiesUI hearts"] = static () => ShowOther("HEARTS", "31"),
        ["ThemeActivitiesUI harvest"] = static () => ShowOther("HARVEST", "7"),
        ["ThemeActivitiesUI welfare"] = static () => ShowOther("HEARTS", "30"),
        ["ThemeBuyItemsUI"] = static () => UIThemeBuyItems.Show("CALL_SEAL", "2", 8, "SPRING_FLOWER", 30, null),
    };

    static void Show(string tab)
    {
        UIThemeActivities.Show();
        Later(hub => hub.ToggleOnClick(tab));
    }

    /// <summary>A theme that isn't on now, with some tasks done.</summary>
    static void ShowOther(string theme, string tab)
    {
        UIThemeActivities.Show();
        Later(hub =>
        {
            var parts = new JsonTree();
            foreach (var (type, row) in ConfigManager.GetRow("theme", theme + ".parts").Rows)
            {
                // The row is cloned because the two merges below write into it, and the table's
                // own row must stay as it is.
                var part = ConfigManager.GetRow("theme_part", type).Clone();
                part.Merge(row);
                // The count equals the second task's condition, so that task shows as done and a
                // task that needs more shows as still open.
                part.Merge(JsonTree.Create("type", type, "num", part.GetInt64("task.2.condition"),
                    "start_time", Now - Span.Day, "end_time", Now + 2 * Span.Day));
                // 2 is the mark that a claim leaves behind, so the first task shows as taken.
                if (part.ContainsKey("task.1.condition"))
                    part.SetInt("task.1.fn", 2);
                parts[type] = part;
            }
            hub.UpdateView(JsonTree.Create("theme_id", theme, "end_time", Now + 4 * Span.Day,
                "reward_time", Now + 6 * Span.Day, "theme_data", parts));
            // UpdateView has just opened the first tab, so the wanted one must be chosen after it.
            hub.ToggleOnClick(tab);
        });
    }

    /// <summary>Does something once the hub has its theme.</summary>
    internal static void Later(Action<UIThemeActivities> act) => UIMgr.instance.CallLater(0.2f, () =>
    {
        if (UIMgr.instance.GetUI(UIThemeActivities.Screen)?.GetComponent<UIThemeActivities>() is not { } hub)
            return;
        // No first tab means that the theme hasn't been filled in yet, so this waits another 0.2
        // seconds. If the hub is gone, the check above ends the waiting.
        if (hub.xWidget<HubTabs>("ToggleInfo").First == "")
            Later(act);
        else
            act(hub);
    });
}
