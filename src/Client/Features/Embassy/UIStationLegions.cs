/*
 * Fills a dialog from one server message about the lord who keeps a garrison in the player's city.
 * Show hands the message to the UI manager, and OnShow reads it back from the event: "holdLord"
 * gives the portrait, name and place, "holdFormation.soldier" the troops, and "holdHero" the
 * heroes. Nothing is kept in fields, so each showing is drawn from its own message.
 */
namespace Crownmere;

/// <summary>The army that another lord keeps in the player's city.</summary>
public sealed class UIStationLegions : XUI
{
    public UIStationLegions() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="msg">What the server says of those who stand by the player.</param>
    public static void Show(JsonTree msg) => UIMgr.instance.ShowUI("StationLegionsUI", msg);

    public override void OnStart()
    {
        xButton("btn_back").SetListener(_ =>
        {
            // Type 2 sends home the one who keeps the garrison, not the helpers. The dialog closes
            // without waiting for an answer.
            WorldMap.ReqEmbassyRepatriate(2);
            CloseUI();
        });
    }

    public override void OnShow(XEvent e)
    {
        var lord = e.ps.GetTree("holdLord");
        var soldiers = e.ps.GetSubJsonTreeList("holdFormation.soldier");
        xWidget<XLordHeadIcon>("LordIcon").SetHead2(lord.GetString("head"), lord.GetString("uid"), 0, "", "");
        xLabel("LordName").SetText(Markup.Escape(lord.GetString("name")));
        xSubObject("LordIcon").SetListener(_ =>
        {
            // Who has no castle can't be visited.
            if (lord.GetInt("k", -1) == -1)
                return;
            CloseUI();
            UIWorldMap.ShowAndMove(lord.GetInt("x"), lord.GetInt("y"), k: lord.GetInt("k"));
        });
        xLabel("TitleDes").SetText(Localization.Get("station_function_14", TroopList.Sum(soldiers)));
        TroopList.Show(xWidget<XList>("LegionsList"), soldiers);
        // False sorts before true, so the hero whose id equals the lord's head comes first.
        // OrderBy is stable, and the others keep the server's order.
        var heroes = e.ps.GetSubJsonTreeList("holdHero").OrderBy(hero => hero.GetString("id") != lord.GetString("head")).ToList();
        xLabel("heroCount").SetText(Localization.Get("Watchtower_45", heroes.Count));
        xSubObject("ParticipatingHeroes").SetActive(heroes.Count > 0);
        xWidget<XList>("HeroList").Fill(heroes, (head, hero) =>
        {
            // Works on a clone, so that merging this hero's own values leaves the configured row
            // as it was.
            var shown = ConfigManager.GetRow("hero", hero.GetString("id")).Clone();
            shown.Merge(hero);
            head.GetComponent<XHeroHead>()!.SetHead(shown, true, hero.GetString("id") == lord.GetString("head"), "", false, false, false);
        });
        xSubObject("page").ShowFoot(heroes.Count > 0);
        topFrame!.FitTo(xWidget<ScrollView>("LegionsList"), soldiers.Count * TroopList.RowHeight);
    }
}
