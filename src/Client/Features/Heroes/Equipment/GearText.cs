namespace Crownmere;

/// <summary>Says what a piece of gear is.</summary>
static class GearText
{
    /// <param name="row">Holds the labels "name" and "power", which tells its grade.</param>
    public static void ShowName(GameObject row, JsonTree piece)
    {
        var quality = piece.GetInt("quality");
        foreach (var (label, key) in (ReadOnlySpan<(string, string)>)[("name", piece.GetString("name")),
            ("power", $"euqip_quality_{quality}")])
        {
            // The colour of common things is too pale for a page.
            row.GetWidget<Label>(label).SetText(quality > 1
                ? $"{XColorTable.EquipQualityToBBColor(quality)}{Localization.Get(key)}[-]" : Localization.Get(key));
        }
    }

    /// <summary>Says what a piece of gear is and which heroes it suits, on a part of the name "gear_head".</summary>
    public static void ShowHead(GameObject head, JsonTree hero, int place, JsonTree piece)
    {
        ShowName(head, piece);
        var type = ConfigManager.GetRow("hero_eq", piece.GetString("id")).GetInt("0.hero_type");
        head.GetWidget<Label>("occupation").SetText(HeroController.GetHeroTypeName(type));
        head.GetWidget<Sprite>("occupationSp").SetSpriteName(HeroController.GetHeroTypeIcon(type));
        head.GetWidget<XEquipViewBox>("view_box").SetHeroAndSlot(hero, place, false);
    }
}
