namespace Crownmere;

/// <summary>Kinds of battles for which a player arranges his team.</summary>
public enum FormationType
{
    None,
    Mainline,
    Arean, // sic
    WallDefense,
    ArenaDefense,
}

/// <summary>A place of the formation and the units on it.</summary>
public sealed class FormationPos
{
    public List<GameObject> gos { get; } = [];
}

/// <summary>A place of the formation on a screen, with the data of the heroes on it.</summary>
public sealed class FormationJsontreePos
{
    public List<JsonTree> heroList { get; } = [];

    public int Count => heroList.Count;

    public void AddHero(JsonTree hero) => heroList.Add(hero);

    public void Clear() => heroList.Clear();
}

/// <summary>A hero on a screen that picks a team; his place is below 0 as long as he has none.</summary>
public sealed class HeroInfo
{
    public required JsonTree hero { get; set; }

    public int heroPos { get; set; } = -1;
}

/// <remarks>
/// Nine slots, three rows of three, on a layout of seven rows and three columns. A layout call fills the places and
/// answers the hero id in each slot.
/// </remarks>
public partial class FormationController
{
    public static void SortHeros(List<GameObject> heros) => throw new NotImplementedException();

    public static void SortHeros(List<HeroInfo> heros) => throw new NotImplementedException();

    public static void SortHeros(List<JsonTree> heros) => throw new NotImplementedException();

    public static string?[] Layout(List<GameObject> heroes, FormationPos[,] layout) => throw new NotImplementedException();

    public static string?[] Layout(List<HeroInfo> heroes, FormationJsontreePos[,] layout) => throw new NotImplementedException();

    public static string?[] Layout(List<JsonTree> heroes, FormationJsontreePos[,] layout, string?[]? customTeamPos) =>
        throw new NotImplementedException();

    public static string GetFormationSaveKey(FormationType type) => throw new NotImplementedException();

    /// <summary>The hero ids by slot as the player arranged them, or null.</summary>
    public static string[]? GetCustomFormationPos(FormationType type) => throw new NotImplementedException();

    public static void SaveCustomFormationPos(string?[] customTeamPos, FormationType type) => throw new NotImplementedException();

    /// <summary>Exchanges two places, given as row × 3 + column of the layout.</summary>
    public static void ChangeHeroPos(int pos_1, int pos_2, FormationType type) => throw new NotImplementedException();
}
