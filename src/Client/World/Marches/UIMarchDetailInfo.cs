/*
 * Fills a modal screen from the "formation" of the march that ShowUI passes along: a list of
 * soldier kinds with their numbers and a list of hero heads. OnShow reads all of it from the
 * event, so nothing is kept between openings. The window is fitted to the soldiers last.
 */
namespace Crownmere;

/// <summary>Who marches in an army: its heroes and its soldiers.</summary>
public sealed class UIMarchDetailInfo : XUI
{
    /// <summary>
    /// Height counted for each kind of soldier when the window is fitted: 5 kinds ask for 300.
    /// </summary>
    const int RowHeight = 60;

    public UIMarchDetailInfo() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="march">Anything that has a "formation".</param>
    public static void ShowUI(JsonTree march) => UIMgr.instance.ShowUI("MarchDetailInfoUI", JsonTree.Create("march_info", march));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        var soldiers = e.ps.GetSubJsonTreeList("march_info.formation.soldier");
        xWidget<XList>("SoldierList").Fill(soldiers, static (row, kind) =>
        {
            var id = kind.GetString("k");
            row.GetWidget<Sprite>("Icon").SetSpriteName("Mini" + id);
            // A kind that the configuration doesn't know gets an empty text key instead of
            // failing.
            row.GetWidget<Label>("SoldierName").SetTextKey(ConfigManager.GetConfig("soldier")?.GetString(id + ".name") ?? "");
            row.GetWidget<Label>("SoldierNum").SetText(XUtil.ToFormatString(kind.GetInt64("v"), 1));
        });
        // The lord's own face comes first.
        var heroes = e.ps.GetSubJsonTreeList("march_info.formation.hero").Select(static hero => hero.GetString("k")).OrderBy(static id => id != Lord.head)
            .Select(static id => Heroes.GetHeroByID(id)).OfType<JsonTree>().ToList();
        // Counts the heroes that GetHeroByID could resolve, not the ids in the march, so the
        // section also hides when none of the ids is known.
        xSubObject("HeroInfo").SetActive(heroes.Count > 0);
        xWidget<XList>("HeroList").Fill(heroes, static (head, hero) => head.GetComponent<XHeroHead>()!.SetHead(hero, true, true, "", false, true, true));
        xSubObject("page").ShowFoot(heroes.Count > 0);
        xSubObject("UI").FitTo(xWidget<ScrollView>("SoldierList"), soldiers.Count * RowHeight);
    }

    public override void OnClickScreen() => CloseUI();
}
