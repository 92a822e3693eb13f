/*
 * Lists the rows of the rank table with name, extra soldiers and needed wins, and marks the hero's
 * own. Rows are matched by counting them from 1, so the table must keep its ranks in ascending
 * order.
 */
namespace Crownmere;

/// <summary>All military ranks, with the one that a hero has.</summary>
public sealed class UIHeroMilitaryRank : XUI
{
    public UIHeroMilitaryRank() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string heroId) => UIMgr.instance.ShowUI("HeroMilitaryRankUI", JsonTree.Create("heroId", heroId));

    public override void OnShow(XEvent e)
    {
        var ranks = ConfigManager.GetTable("hero_military_quality");
        // A hero whom the player lacks gets 0, which matches no row, as the count starts at 1.
        var own = Heroes.GetHeroServerDataByID(e.ps.GetString("heroId"))?.GetInt("military_lv") ?? 0;
        var rank = 0;
        xWidget<XList>("list").Fill(ranks.GetKeysArray(), (row, key) =>
        {
            row.GetWidget<Sprite>("Icon").SetSpriteName("RK" + key);
            var name = Localization.Get("rank_name_RK" + key);
            var extra = ranks.GetInt(key + ".extra_soldier_num");
            // The count rises here, before the colour is chosen and before the comparison with the
            // hero's rank below.
            row.GetWidget<Label>("Name").SetText($"{XColorTable.GetHeroMilitaryLvToColor(++rank)}{name}[-]");
            row.GetWidget<Label>("Extra").SetText($"{Tints.Better}{Localization.Get("army_limit")} +{extra}[-]");
            row.GetWidget<Label>("wins").SetText(Localization.Get("rank_wins", ranks.GetInt(key + ".wins")));
            row.GetElement("present").SetActive(rank == own);
        });
    }
}
