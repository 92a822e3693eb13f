/*
 * Shows the "formation" of the record given to ShowUI, soldiers by kind and heroes by portrait.
 * OnShow does all the work: it fills both lists, hides the hero part when it would be empty, and
 * fits the window to the number of soldier kinds.
 */
namespace Crownmere;

/// <summary>Who marches in an army: its heroes and its soldiers.</summary>
public sealed class UIMarchDetailInfo : XUI
{
    public UIMarchDetailInfo() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="march">Anything that has a "formation".</param>
    public static void ShowUI(JsonTree march) => UIMgr.instance.ShowUI("MarchDetailInfoUI", JsonTree.Create("march_info", march));

    public override void OnShow(XEvent e)
    {
        var soldiers = e.ps.GetSubJsonTreeList("march_info.formation.soldier");
        TroopList.Show(xWidget<XList>("SoldierList"), soldiers);
        // The lord's own face comes first.
        var heroes =
            e.ps.GetSubJsonTreeList("march_info.formation.hero").Select(static hero => hero.GetString("k"))
                .OrderBy(static id => id != Lord.head)
            .Select(static id => Heroes.GetHeroByID(id)).OfType<JsonTree>().ToList();
        // OfType has dropped the ids for which no hero was found, so an army with only such ids
        // counts as having none.
        xSubObject("HeroInfo").SetActive(heroes.Count > 0);
        xWidget<XList>("HeroList").Fill(heroes, static (head, hero) =>
            head.GetComponent<XHeroHead>()!.SetHead(hero, true, true, "", false, true, true));
        xSubObject("page").ShowFoot(heroes.Count > 0);
        // Four kinds of soldiers ask for 4 * 60 = 240.
        xSubObject("UI").FitTo(xWidget<ScrollView>("SoldierList"), soldiers.Count * TroopList.RowHeight);
    }

    public override void OnClickScreen() => CloseUI();
}
