namespace Crownmere;

/// <summary>What is known of a lord, as groups of names and values.</summary>
static class LordFacts
{
    /// <summary>A share and the level of his castle, while all others are amounts.</summary>
    const string Share = "1.7", Castle = "2.1";

    public static void Fill(XList list, IEnumerable<(string Title, IEnumerable<(string Name, string Value)> Facts)> groups)
    {
        list.Fill(groups, static (group, entry) =>
        {
            group.GetWidget<Label>("title").SetText(entry.Title);
            group.GetWidget<XList>("list").Fill(entry.Facts, static (row, fact) =>
            {
                row.GetWidget<Label>("name").SetText(fact.Name);
                row.GetWidget<Label>("num").SetText(fact.Value);
            });
            group.GetComponent<UIGridEx>()!.ResetPositionAndAdjustParentSize();
        });
        list.Layout(false);
    }

    /// <summary>The numbers that the server keeps of a lord.</summary>
    /// <param name="stat">By group and id; what is missing is 0, and a value below one is a share.</param>
    public static void FillStatistics(XList list, JsonTree? stat, params ReadOnlySpan<string> groups)
    {
        List<(string, IEnumerable<(string, string)>)> shown = [];
        foreach (var group in groups)
        {
            var rows = ConfigManager.GetTable("tolvar_interface").Values.OfType<JsonTree>()
                .Where(row => row.GetString("type") == group).OrderBy(static row => row.GetInt("sort")).ToList();
            shown.Add((Localization.Get(rows.LastOrDefault()?.GetString("type_key") ?? ""), rows.Select(row =>
                (Localization.Get(row.GetString("name_key")), Write(stat, $"{group}.{row.GetString("id")}")))));
        }
        Fill(list, shown);
    }

    static string Write(JsonTree? stat, string fact)
    {
        var value = stat?.GetFloat(fact) ?? 0;
        return fact == Share || value is > 0 and < 1 ? XUtil.ToPercent(value)
            : fact == Castle ? BuildingStars.Steps((int)value)
            : XUtil.ToFormatString(stat?.GetInt64(fact) ?? 0, 1);
    }
}
