/*
 * Offers the lover screens by name, each as an action that opens one of them in a chosen state.
 * Where a state needs it, the action first writes values to Player and then shows the screen;
 * nothing here puts them back afterwards. Screens that belong on top of a lover's page go through
 * Over.
 */
namespace Crownmere;

/// <summary>The family of a lord who has played for years.</summary>
sealed class LoverSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["LoverHomeUI"] = UILoverHome.Show,
        ["LoverUI"] = UILover.Show,
        ["LoverUI tired"] = static () =>
        {
            Player.SetInt("ladyInfo.CallNum", 0, false);
            UILover.Show();
        },
        ["LoverDetailsUI"] = static () => UILoverDetails.Show("MM2"),
        ["LoverDetailsUI first"] = static () => UILoverDetails.Show("MM1"),
        ["LoverDetailsUI gentleman"] = static () =>
        {
            // Written before Show, so that the screen finds it when it opens. The id in the key
            // and the id that is shown must be the same lover.
            Player.SetInt("ladyInfo.PYList.MM4.sex", 1, false);
            UILoverDetails.Show("MM4");
        },
        ["LoverDressUI"] = static () => UILoverDress.Show("MM2"),
        ["LoverDressUI bride"] = static () =>
        {
            Player.SetInt("ladyInfo.PYList.MM1.model_MM1_5", 1, false);
            UILoverDress.Show("MM1");
        },
        ["LoverGiftUI"] = static () => Over("MM3", static () => UILoverGift.Show("MM3")),
        ["LoverSkillUI"] = static () => Over("MM4", static () => UILoverSkill.Show("MM4")),
        ["UseLoverItemUI"] = static () => UIUseLoverItem.Show(LoverController.LOVE_DAN, 100, null),
        ["UseLoverItemUI buy"] = static () =>
        {
            // The same constant builds the key and opens the screen, so the count of 0 belongs to
            // the item on show.
            Player.SetInt("bagView.item_list." + LoverController.LUCK_NUM_ITEM, 0, false);
            UIUseLoverItem.Show(LoverController.LUCK_NUM_ITEM, 20, null);
        },
        ["LoverLockUI"] = static () => UILoverLock.Show("MM8"),
        ["LoverPreviewUI"] = static () => UILoverPreview.Show("MM9", null),
        ["LoveBuyUI"] = static () => UILoveBuy.Show("MM8"),
        ["LordGuardHeroUI"] = static () => UILordGuardHero.Show(Lovers.NameOf(LoverController.FirstLover)),
        ["HeroSelectUI guard"] = static () => UIHeroSelect.Show(JsonTree.Create("girlid", "MM2", "sex", 0), UIHeroSelect.EntryType.Lover),
        ["LoverCallRoomUI"] = static () =>
        {
            // These ids have to match the list below, or a lover in it would appear without her
            // offset.
            foreach (var lover in (ReadOnlySpan<string>)["MM1", "MM4"])
                Player.SetInt($"ladyInfo.PYList.{lover}.D4_offset", 32, false);
            UILoverCallRoom.Show(
                [JsonTree.Create("Id", "MM1", "Num", 1, "Qual", 0), JsonTree.Create("Id", "MM4", "Num", 2, "Qual", 3)], false, true);
        },
    };

    /// <summary>Opens a screen where the player finds it: over her page.</summary>
    static void Over(string lover, Action show)
    {
        // The page must open first, since the other screen is meant to lie over it.
        UILoverDetails.Show(lover);
        show();
    }
}
