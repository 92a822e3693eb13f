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

/// <summary>A hero on a screen that picks a team; his slot is below 0 as long as he has none.</summary>
public sealed class HeroInfo(JsonTree hero, int heroPos)
{
    public JsonTree hero { get; } = hero;

    public int heroPos { get; set; } = heroPos;
}

/// <remarks>
/// Nine slots, three rows of three, on a layout of seven rows and three columns. A layout call fills the places and
/// answers the hero id in each slot.
/// </remarks>
public partial class FormationController
{
    /// <summary>The place of each slot on the layout.</summary>
    public static readonly (int Row, int Column)[] DupPos_to_BattlePos = [(1, 2), (1, 0), (1, 1), (3, 2), (3, 0), (3, 1), (5, 2),
        (5, 0), (5, 1)];

    /// <summary>The place of each slot as one number: row × 3 + column.</summary>
    public static readonly List<int> TeamPos = [.. DupPos_to_BattlePos.Select(static pos => pos.Row * 3 + pos.Column)];

    /// <summary>The slots that heroes of the front, the middle and the rear try one after the other.</summary>
    static readonly int[][] s_heroTypePos = [[1, 2, 0, 3, 4, 5, 7, 8, 6], [4, 3, 5, 7, 6, 8, 1, 0, 2], [7, 8, 6, 5, 4, 3, 2, 1, 0]];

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

    /// <summary>Sorts from front to rear; the dead come last.</summary>
    public static void SortHeros(List<GameObject> heros) =>
        XUtil.SortStable(heros, static (a, b) => (a.IsNullOrDead(), b.IsNullOrDead()) switch
        {
            (false, false) => Order(a.GetPropController().__GetJsonTree()) - Order(b.GetPropController().__GetJsonTree()),
            var (aIsDead, bIsDead) => aIsDead.CompareTo(bIsDead),
        });

    public static void SortHeros(List<HeroInfo> heros) => XUtil.SortStable(heros, static (a, b) => Order(a.hero) - Order(b.hero));

    public static void SortHeros(List<JsonTree> heros) => XUtil.SortStable(heros, static (a, b) => Order(a) - Order(b));

    public static string?[] Layout(List<GameObject> heroes, FormationPos[,] layout)
    {
        SortHeros(heroes);
        Empty(layout);
        var data = heroes.ConvertAll(static hero => hero.GetPropController().__GetJsonTree());
        return Assign(data, i => data[i].GetInt("hero_pos", -1), (i, slot) => At(layout, slot).gos.Add(heroes[i]));
    }

    /// <summary>Also tells the heroes without a slot which one they got.</summary>
    public static string?[] Layout(List<HeroInfo> heroes, FormationJsontreePos[,] layout)
    {
        SortHeros(heroes);
        Empty(layout);
        return Assign(heroes.ConvertAll(static info => info.hero), i => heroes[i].heroPos, (i, slot) =>
        {
            heroes[i].heroPos = slot;
            At(layout, slot).AddHero(heroes[i].hero);
        });
    }

    /// <summary>Heroes stand where the player's own arrangement has them.</summary>
    public static string?[] Layout(List<JsonTree> heroes, FormationJsontreePos[,] layout, string?[]? customTeamPos)
    {
        SortHeros(heroes);
        Empty(layout);
        return Assign(heroes, i => Array.IndexOf(customTeamPos ?? [], heroes[i].GetString("id")),
            (i, slot) => At(layout, slot).AddHero(heroes[i]));
    }

    public static string GetFormationSaveKey(FormationType type) => $"{PlayerKey}_{type}_dupTeam";

    /// <summary>The hero ids by slot as the player arranged them, or null.</summary>
    public static string[]? GetCustomFormationPos(FormationType type) =>
        PlayerPrefs.GetString(GetFormationSaveKey(type)) is { Length: > 0 } saved ? saved.Split(',') : null;

    public static void SaveCustomFormationPos(string?[] customTeamPos, FormationType type) =>
        PlayerPrefs.SetString(GetFormationSaveKey(type), string.Join(',', customTeamPos));

    /// <summary>Exchanges two places of the player's arrangement, given as in <see cref="TeamPos"/>.</summary>
    public static void ChangeHeroPos(int pos_1, int pos_2, FormationType type)
    {
        var team = GetCustomFormationPos(type) ?? new string?[TeamPos.Count];
        var (i, j) = (TeamPos.IndexOf(pos_1), TeamPos.IndexOf(pos_2));
        (team[i], team[j]) = (team[j], team[i]);
        SaveCustomFormationPos(team, type);
    }

    static int Order(JsonTree hero) => hero.GetInt("formation_row") * 1000 + hero.GetInt("formation_col");

    static void Empty<T>(T[,] layout) where T : new()
    {
        for (var row = 0; row < FORMATION_LENGTH; row++)
            for (var column = 0; column < 3; column++)
                layout[row, column] = new();
    }

    static T At<T>(T[,] layout, int slot) => layout[DupPos_to_BattlePos[slot].Row, DupPos_to_BattlePos[slot].Column];

    /// <summary>
    /// Gives each hero the slot he wishes, if that is free, or else the best free one for his row. Wishes count only where no
    /// id comes twice, as with the heroes of a player; many monsters of one kind just fill up.
    /// </summary>
    static string?[] Assign(List<JsonTree> heroes, Func<int, int> wish, Action<int, int> place)
    {
        var slots = new string?[TeamPos.Count];
        var ids = heroes.ConvertAll(static hero => hero.GetString("id")!);
        var isPlaced = new bool[ids.Count];
        if (ids.Distinct().Count() == ids.Count)
            for (var i = 0; i < ids.Count; i++)
                if (wish(i) is >= 0 and < 9 and var slot && slots[slot] is null)
                    Place(i, slot);
        for (var i = 0; i < ids.Count; i++)
        {
            var kind = Math.Clamp(heroes[i].GetInt("formation_row") / 2 - 1, 0, s_heroTypePos.Length - 1);
            if (!isPlaced[i] && s_heroTypePos[kind].FirstOrDefault(slot => slots[slot] is null, -1) is >= 0 and var free)
                Place(i, free);
        }
        return slots;

        void Place(int i, int slot)
        {
            (slots[slot], isPlaced[i]) = (ids[i], true);
            place(i, slot);
        }
    }
}
