namespace Crownmere;

/// <summary>Shows how far a hero is on his way to the next level.</summary>
static class HeroExperience
{
    /// <summary>All experience at which a level begins; 0 after the last one.</summary>
    public static int BeginOf(int level) => ConfigManager.GetRow("hero_exp", $"herolv_{level}").GetInt("exp_need");

    public static void Show(Slider bar, int level, int exp)
    {
        var (begin, end) = (BeginOf(level), BeginOf(level + 1));
        var isLast = end == 0;
        var (done, all) = (Math.Clamp(exp - begin, 0, Math.Max(0, end - begin)), end - begin);
        bar.Value = isLast || all <= 0 ? 1 : done / (float)all;
        bar.gameObject.GetWidget<Label>("Label").SetText(isLast ? Localization.Get("hero_level_last") : XUtil.OutOf(done, all));
    }
}
