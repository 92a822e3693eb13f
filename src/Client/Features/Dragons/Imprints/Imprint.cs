namespace Crownmere;

/// <summary>One imprint as the screens list it: what the dragon wears, a copy from the store, or one that can be cast.</summary>
sealed record Imprint(string Item, int Lv, bool IsWorn = false)
{
    const string Materials = "DRA_";

    /// <summary>Its name for the server.</summary>
    public string Key => $"{Item}#{Lv}";

    public JsonTree Row => ConfigManager.GetRow(DragonController.Castings, Item);

    public int Pos => Row.GetInt("pos");

    public int Grade => Row.GetInt("grade");

    public bool IsTop => Lv >= DragonController.TopLevel(Item);

    /// <summary>What the dragon wears at a position.</summary>
    public static Imprint? Worn(int pos) =>
        ImprintName.Split(Player.GetString($"{DragonController.Worn}.{pos}")) is var (id, lv) ? new(id, lv, true) : null;

    /// <summary>The store, each copy by itself.</summary>
    public static IEnumerable<Imprint> Stored() =>
        Player.GetTree(DragonController.Stored).Values.OfType<JsonTree>().SelectMany(static entry =>
            Enumerable.Repeat(new Imprint(entry.GetString("id"), entry.GetInt("lv")), Math.Max(0, entry.GetInt("num"))));

    /// <summary>All that imprints are cast and strengthened with, the rarest materials first.</summary>
    public static List<string> AllMaterials()
    {
        var costs = ConfigManager.GetTable(DragonController.Reinforcements).Values.OfType<JsonTree>()
            .SelectMany(static levels => levels.Values.OfType<JsonTree>()).Select(static level => level.GetSubJsonTree("1.need"))
            .Concat(ConfigManager.GetTable(DragonController.Castings).Values.OfType<JsonTree>()
                .Select(static row => row.GetSubJsonTree("need_item")));
        return [.. costs.SelectMany(static cost => cost?.GetKeys() ?? []).Distinct()
            .OrderByDescending(static id => id.StartsWith(Materials, StringComparison.Ordinal)).ThenByDescending(static id => id.Length)
            .ThenByDescending(static id => id, StringComparer.Ordinal)];
    }

    /// <summary>Shows it in a box, with its grade and its level.</summary>
    public void ShowIn(XZemViewBox box)
    {
        box.showCount = false;
        box.SetItem(Item, 1);
        box.SetLblText(Localization.Get("word_rank", Grade));
        box.SetTLLblText(Lv > 0 ? $"+{Lv}" : "");
        box.SetTick(IsWorn);
    }
}
