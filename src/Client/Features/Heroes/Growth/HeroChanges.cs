namespace Crownmere;

/// <summary>What more stars or another quality change: a row for each value with how it was and how it will be.</summary>
static class HeroChanges
{
    /// <param name="rows">A list of the part "change".</param>
    public static void Show(XList rows, JsonTree hero, (int Quality, int Star) from, (int Quality, int Star) to)
    {
        var (before, after) = (Values(from), Values(to));
        rows.Fill(before.GetKeysArray().Where(key => before.GetFloat(key) != after.GetFloat(key)), (row, key) =>
            row.GetComponent<Change>()!.Show(Localization.Get(key), before.GetFloat(key), after.GetFloat(key),
                value => PropertyFormatMgr.FormatPropValue(key, (float)value)));

        JsonTree Values((int Quality, int Star) at)
        {
            var values = new JsonTree { ["word_LvUpperLimit"] = HeroController.GetHeroMaxLevel(at.Quality, hero.GetInt("grade"), at.Star) };
            var shown = HeroController.GetHeroProp(hero, hero.GetInt("lv", 1), at.Star, at.Quality).GetSubJsonTree("n_cp")!;
            foreach (var key in shown.GetKeysArray().Where(static key => PropertyFormatMgr.IsShowProp(key, false)))
                values[key] = shown[key];
            return values;
        }
    }
}
