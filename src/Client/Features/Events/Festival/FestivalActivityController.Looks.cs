namespace Crownmere;

/// <remarks>How the festival looks and speaks, which differs from theme to theme.</remarks>
public sealed partial class FestivalActivityController
{
    /// <summary>Shows the theme's picture of a part, or else the one that it has for all.</summary>
    public static void UpdateThemeBG(Sprite picture, string actId) =>
        picture.SetSpriteName(Themed($"bg_festival_{Theme}_{GetSubtaskId(actId)}",
            Themed("bg_festival_" + Theme, "storedvalue_feast_bg")));

    /// <summary>Says what a part of the festival is about.</summary>
    public static void UpdateActivityDes(Label label, string actId)
    {
        var key = "festival_slogan_" + actId;
        label.SetTextKey(LocalizationMgr.Exists($"{key}_{Theme}") ? $"{key}_{Theme}" : key);
    }

    /// <summary>The colour for the name of a young dragon, as a tag.</summary>
    public static string GetDragonQualityColor(int quality) => XColorTable.ItemQualityToBBCode(quality + 2);

    /// <summary>Who has won what in the slot machine; null for what isn't worth telling.</summary>
    public static string? GetRecordText(JsonTree data)
    {
        var row = ConfigManager.GetRow("festival_draw", data.GetString("id"));
        var prize = row.GetInt("first_prize");
        if (prize is not (FestivalPrize.Great or FestivalPrize.Big))
            return null;
        var lord = $"#{data.GetString("k")}{XPlayerName.WithTag(data.GetString("g_shot_name"), data.GetString("name"))}";
        var (item, count) = JsonTree.ToID_CountArray(row.GetTree("reward")).FirstOrDefault();
        var name = ZemItemController.GetItemCfg(item ?? "") is { } thing
            ? $"{XColorTable.ItemQualityToBBCode(thing.GetInt("quality"))}{ZemItemController.GetItemName(thing, true)}[-]" : "";
        return Localization.Get(prize == FestivalPrize.Great ? "wold_Easter18" : "wold_Easter17", lord, name, count);
    }

    /// <summary>The first of two sprites if it was painted, else the second.</summary>
    internal static string Themed(string sprite, string usual) => XStyleMgr.CheckSpriteName(sprite) ? sprite : usual;
}
