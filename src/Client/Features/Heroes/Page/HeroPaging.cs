namespace Crownmere;

/// <summary>Goes from hero to hero through a list, round its ends.</summary>
static class HeroPaging
{
    /// <summary>The neighbour of a hero. One who isn't in the list stands before its first and behind its last.</summary>
    public static string Next(List<string> heroes, string hero, int step)
    {
        var next = heroes.IndexOf(hero) + step;
        return heroes.Count == 0 ? hero : heroes[next >= heroes.Count ? 0 : next < 0 ? heroes.Count - 1 : next];
    }

    /// <summary>Wires the arrows of a screen that lies over the hero screen, which goes along.</summary>
    public static void Wire(GameObject screen, Action<int> change)
    {
        foreach (var (button, step) in (ReadOnlySpan<(string, int)>)[("preHeroBtn", -1), ("nextHeroBtn", 1)])
            screen.GetElement(button).SetListener(_ =>
            {
                change(step);
                GlobalManager.main_actor.FireEvent(CommonEventName.Change_Hero, JsonTree.Create("step", step));
            });
    }

    public static void ShowArrows(GameObject screen, bool isShown)
    {
        foreach (var button in (ReadOnlySpan<string>)["preHeroBtn", "nextHeroBtn"])
            screen.GetElement(button).SetActive(isShown);
    }
}
