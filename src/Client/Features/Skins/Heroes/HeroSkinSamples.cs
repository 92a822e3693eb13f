/*
 * Fills the player's data with made-up clothes and opens the real screens on them. The entries
 * that go through Dressed write a hero and the bag first; the two that open BuyHeroSkinUI write
 * nothing, and show what the data hold at that time.
 */
namespace Crownmere;

/// <summary>What heroes wear.</summary>
sealed class HeroSkinSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["HeroSkinUI"] = static () => UIHeroSkin.Show(Dressed("H1"), 1),
        ["HeroSkinUI to come"] = static () => UIHeroSkin.Show(Dressed("H2"), 2),
        ["HeroSkinBuffUI"] = static () => UIHeroSkinBuff.Show(Dressed("H1")),
        ["HeroSkinBuffCollectUI"] = static () =>
        {
            foreach (var hero in (string[])["H1", "H2", "H3"])
                Dressed(hero);
            UIHeroSkinBuffCollect.Show();
        },
        ["BuyHeroSkinUI"] = static () => UIBuyHeroSkin.ShowBuySkin("H2", 2),
        ["BuyHeroSkinUI stones"] = static () => UIBuyHeroSkin.ShowBuySkinStone("SKIN_STONE2", 9, null),
    };

    /// <summary>Only the game believes it, until it hears of the hero again.</summary>
    static string Dressed(string hero)
    {
        // Clothes 0 get level 1 and clothes 1 level 3, so H1 opens on some that he has and wears,
        // and H2 with 2 on some that he lacks.
        Player.UpdatePropertySet(new()
        {
            [$"heroView.had.{hero}.skin_list"] = JsonTree.Create("0", 1, "1", 3), [$"heroView.had.{hero}.skin_id"] = 1,
            ["bagView.item_list.SKIN_STONE2"] = 40, ["bagView.item_list.STONE_BOX"] = 3,
        });
        return hero;
    }
}
