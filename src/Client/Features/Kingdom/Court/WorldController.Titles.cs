namespace Crownmere;

/// <remarks>What the titles of the kingdoms and realms bring, a line for each bonus.</remarks>
public sealed partial class WorldController
{
    public List<string> GetKingdomTitleBuffDes(string titleId) => [.. BonusLines(ConfigManager.GetConfig("tolvar_kingdom_title", titleId))];

    public string GetKingdomTitleNameAndBuffDes(string titleId) =>
        string.Join('\n', GetKingdomTitleBuffDes(titleId).Prepend(Localization.Get("kingdom_title_" + titleId)));

    public List<string> GetAncientTitleBuffDes(string titleId) => [.. BonusLines(ConfigManager.GetConfig("ancient_holy_title", titleId))];

    /// <param name="k">The kingdom that gave it; 0 to leave it out.</param>
    public string GetAncientTitleNameAndBuffDes(string titleId, int k)
    {
        var name = Localization.Get("holy_title_" + titleId);
        return string.Join('\n', GetAncientTitleBuffDes(titleId).Prepend(k > 0 ? $"#{k} {name}" : name));
    }

    /// <param name="addColor">The colour tag of gains; the other is that of losses.</param>
    public string GetTarotKnightsTitleBuffStr(string title_id, string addColor, string reduceColor, bool showName)
    {
        if (ConfigManager.GetConfig("tarot_knights_title", title_id) is not { Count: > 0 } row)
            return "";
        var lines = BonusLines(row, (key, value) => PropertyFormatMgr.FormatPropValue(key, value, false, true), addColor, reduceColor);
        return string.Join('\n', showName ? lines.Prepend(Localization.Get("tarot_knights_title_" + title_id)) : lines);
    }

    /// <param name="title">A row with an entry for each bonus.</param>
    /// <param name="format">How values read; whole percents without it.</param>
    /// <param name="gain">The colour tag of what helps; <paramref name="loss"/> is that of the rest.</param>
    internal static IEnumerable<string> BonusLines(JsonTree? title, Func<string, float, string>? format = null, string gain = "",
        string loss = "")
    {
        foreach (var entry in (title ?? JsonTree.Empty).Values.OfType<JsonTree>())
        {
            if (entry.GetSubJsonTree("effect_show") is not { Count: > 0 } shown)
                continue;
            var (effect, isGain) = (shown.GetKeys()[0], entry.GetInt("judge") == 1);
            var (key, value) = ($"{entry.GetString("target_f")}_{effect}", shown.GetFloat(effect));
            var text = $"{Localization.Get("buff_name_" + key)} {(isGain ? '+' : '-')}{format?.Invoke(key, value) ?? $"{value:p0}"}";
            yield return (isGain ? gain : loss) is { Length: > 0 } color ? $"{color}{text}[-]" : text;
        }
    }
}
