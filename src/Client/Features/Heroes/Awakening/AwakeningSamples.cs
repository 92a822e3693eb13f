/*
 * Opens the screens of awakening and of stone exchange with prepared heroes; Awake sets the level
 * and returns the hero's id, so it can stand as Show's argument.
 */
namespace Crownmere;

/// <summary>A hero in whom much sleeps yet, and one who is half awake.</summary>
sealed class AwakeningSamples : ISamples
{
    public string[] OnlyHere => ["HeroAwakeUI"];

    public Dictionary<string, Action> Screens => new()
    {
        ["HeroAwakeUI"] = static () => UIHeroAwake.Show(Awake("H1", 2)),
        ["HeroAwakeUI asleep"] = static () => UIHeroAwake.Show(Awake("H1", 0)),
        ["HeroAwakeUpUI"] = static () => UIHeroAwakeUp.Show(Awake("H1", 2)),
        ["ExchangeHeroStoneUI"] = static () => HeroSamples.OverPage("H2", static () => UIExchangeHeroStone.Show("PRISM1", "H2", "")),
        ["ExchangeHeroStoneMiniUI"] = static () =>
            HeroSamples.OverMini("H2", static () => UIExchangeHeroStone.ShowMiniUI("PRISM1", "H2", "")),
    };

    static string Awake(string hero, int level)
    {
        // The value stays in Player afterwards, so each awakening sample sets its own: H1 needs 2
        // in one and 0 in another.
        Player.SetInt($"heroView.had.{hero}.awake_lv", level, false);
        return hero;
    }
}
