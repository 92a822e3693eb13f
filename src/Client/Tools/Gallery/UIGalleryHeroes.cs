/*
 * Fills three lists and two labels with heroes made up on the spot, so the player's own heroes are
 * not needed. OnShow walks through s_heroes for each list, and the place of a hero in it decides
 * quality, greying and marks. Grown builds each hero from its row in the table "hero".
 */
namespace Crownmere;

/// <summary>Shows heroes in all forms that stand on no screen of their own.</summary>
public sealed class UIGalleryHeroes : XUI
{
    static readonly string[] s_heroes = ["H1", "H4", "H5"];

    public override void OnShow(XEvent e)
    {
        // The three cards get qualities 3, 4 and 5 and powers 1400, 2800 and 4200; the first is
        // the captain.
        xWidget<XList>("team").Fill(s_heroes.Index(), static (card, hero) =>
        {
            var widget = card.GetComponent<XHeroPreviewer>()!;
            widget.show_captain = hero.Index == 0;
            widget.editTeamHero = Grown(hero.Item, hero.Index + 3);
            widget.SetPower(1400 * (hero.Index + 1));
        });
        // Qualities 2, 3 and 4 here. The second card carries a state and the third is grey, so
        // each look appears once.
        xWidget<XList>("known").Fill(s_heroes.Index(), static (card, hero) =>
        {
            var widget = card.GetComponent<XHeroView>()!;
            widget.hero = Grown(hero.Item, hero.Index + 2);
            widget.SetGray(hero.Index == 2);
            widget.SetState(hero.Index == 1 ? "On the march" : "");
        });
        xWidget<XList>("faces").Fill(s_heroes.Index(), static (box, hero) =>
        {
            var widget = box.GetComponent<XHeroViewBox>()!;
            widget.SetHero(Grown(hero.Item, 1));
            widget.SetIconGray(hero.Index == 2);
        });
        // Grown runs once, and both labels get the same hero.
        xWidget<XHeroNameLabel>("name").hero = xWidget<XHeroQualityLabel>("quality").hero = Grown("H2", 4);
    }

    /// <summary>
    /// All figures follow from the quality: 4 gives level 48, four stars and sub-quality 0, while 3
    /// gives level 36 and sub-quality 1. The id must have a row in the table.
    /// </summary>
    static JsonTree Grown(string id, int quality)
    {
        var row = ConfigManager.GetRow("hero", id);
        var hero = JsonTree.Create("level", quality * 12, "star", quality, "quality", quality, "sub_quality", quality % 2,
            "name2", row["name"], "name", $"hero_qualityH_{row.GetInt("grade")}");
        hero.prototype = row;
        return hero;
    }
}
