namespace Crownmere;

/// <summary>Writes who a hero is and how good.</summary>
static class HeroCaption
{
    /// <summary>His own name; one without a title has no other.</summary>
    public static string Name(JsonTree hero) => Localization.Get(hero.GetString("name2", hero.GetString("name")));

    /// <summary>His quality with its step. Those who have none yet show the one that they would have.</summary>
    public static string Quality(JsonTree hero, out Color color)
    {
        var (quality, step) = (hero.GetInt("quality"), hero.GetInt("sub_quality"));
        if (quality == 0)
            quality = hero.GetInt("quality_level_show", 1);
        color = XColorTable.QualityToColor(quality);
        return HeroController.QualityToName(quality, false) + (step > 0 ? $"+{step}" : "");
    }
}
