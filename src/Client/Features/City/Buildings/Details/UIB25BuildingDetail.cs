namespace Crownmere;

/// <summary>The levels of the prison, and on a further page how much stronger a captured lord of each level makes the army.</summary>
public sealed class UIB25BuildingDetail : UIBuildingDetail
{
    const string Attack = "atk_a";

    protected override List<string[]> Pages(IEnumerable<JsonTree> rows) => [.. base.Pages(rows), [Attack]];

    protected override string Caption(int page) => page == 0 ? base.Caption(page) : "prison_lords_level";

    protected override IEnumerable<(string, bool, JsonTree)> Lines(int page) => page == 0 ? base.Lines(page)
        : ConfigManager.GetTable("tolvar_imprison_effect").Values.OfType<JsonTree>().Select(static row => (
            $"{row.GetString("imprison_low_lv")}-{row.GetString("imprison_limit_lv")}", false,
            JsonTree.Create("effect_show", JsonTree.Create(Attack, XUtil.ToPercent(row.GetFloat("effect." + Attack))))));
}
