/*
 * Makes up the record of a lord and shows it by two ways. XTwmOpponentPanel reads captain and team
 * from the record under "twm", while OpponentArenaController works on an object that was given the
 * record as its properties. Record builds the tree that both share.
 */
namespace Crownmere;

/// <summary>Shows what can be read from the record of another lord: the teams that defend him.</summary>
public sealed class UIGalleryOpponent : XUI
{
    static readonly string[] s_heroes = ["H2", "H5", "H9", "H12", "H14"];

    public override void OnShow(XEvent e)
    {
        var panel = xWidget<XTwmOpponentPanel>("panel");
        // The record must be in place before GetMasterHero, which is asked of the panel and not
        // given the record.
        panel.opponent = Record();
        var captain = panel.GetMasterHero(XTwmOpponentPanel.GetTeamCaptain(panel.opponent));
        RankEntry.ShowFace(xSubObject("panel"), panel.opponent);
        xLabel("name").SetText(panel.opponent.GetString("name"));
        xLabel("captain").SetText(Localization.Get(captain.GetString("name")));
        XHeads.Show(xWidget<XList>("several"), XTwmOpponentPanel.GetTeamHeros(panel.opponent));

        var opponent = xSubObject("one").GetOrAdd<PropController>();
        // The controller's GetTeamHeros takes no record, so the properties are set on the same
        // object first.
        opponent.SetJson(panel.opponent);
        XHeads.Show(xWidget<XList>("one"), opponent.gameObject.GetOrAdd<OpponentArenaController>().GetTeamHeros());
    }

    /// <summary>
    /// Levels fall and qualities rise along s_heroes: H2 has level 30 and quality 1, H14 level 26
    /// and quality 5. A team maps an id to its place; "twm" gets all five and "arena" the first
    /// three. The captain H9 must be among the heroes, or there would be no entry for him.
    /// </summary>
    static JsonTree Record()
    {
        var (heroes, all, some) = (new JsonTree(), new JsonTree(), new JsonTree());
        foreach (var (i, id) in s_heroes.Index())
        {
            heroes[id] = XHeads.WithRow(JsonTree.Create("lv", 30 - i, "quality", 1 + i), id);
            all[id] = i;
            if (i < 3)
                some[id] = i;
        }
        return JsonTree.Create("name", "Sunniva", "head", "H22", "hero", heroes, "arena", JsonTree.Create("defense_team", some),
            "twm", JsonTree.Create("defense_team", all, "defense_captain", "H9"));
    }
}
