namespace Crownmere;

/// <remarks>The soldiers in the city, and the squares in which they stand on the parade ground.</remarks>
public sealed partial class ZemCityController
{
    const int SoldiersInFigure = 100;
    const int FiguresInSquare = 9;

    /// <summary>How many squares a kind of soldiers may fill at most, by its share of all.</summary>
    static readonly (float Share, int Squares)[] s_mostSquares = [(1, 12), (1 / 2f, 6), (1 / 3f, 4), (1 / 4f, 3), (1 / 8f, 2), (0, 1)];

    /// <summary>Equally strong kinds stand in this order.</summary>
    static readonly SoldierType[] s_marchingOrder =
        [SoldierType.infantry, SoldierType.pikeman, SoldierType.archer, SoldierType.mage, SoldierType.cavalry];

    /// <summary>The column "type" of the soldier table.</summary>
    public enum SoldierType { infantry = 1, archer, cavalry, mage, pikeman }

    /// <summary>A square on the parade ground with so many figures.</summary>
    public readonly record struct SoldierSquareData(SoldierType type, int number);

    public static List<SoldierSquareData> soldierSquares { get; } = [];

    public JsonTree SoldierList => Player.GetSubJsonTree("soldier_list") ?? new();

    /// <summary>Soldiers of one id who are in the city now.</summary>
    public int GetSoldierCurNum(string soldier_id) => Player.GetInt($"soldier_list.{soldier_id}.curnum");

    /// <summary>All healthy soldiers of one id, wherever they are.</summary>
    public int GetSoliderCount(string soldier_id) => GetSoliderCount(SoldierList.GetSubJsonTree(soldier_id)); // sic

    public static int GetSoliderCount(JsonTree? soldiers) =>
        soldiers is null ? 0 : Math.Max(0, soldiers.GetInt("sum") - soldiers.GetInt("hurt"));

    /// <summary>Soldiers of one id who can be upgraded now.</summary>
    public int GetUpgradeSoliderCount(string soldier_id) => Math.Max(0, GetSoldierCurNum(soldier_id));

    /// <summary>The squares of one kind of soldiers, all full but the last.</summary>
    public static List<SoldierSquareData> CalcSoldierSquareData(SoldierType type, int soldierNum, int totalNumber)
    {
        var most = s_mostSquares.First(row => (float)soldierNum / totalNumber >= row.Share).Squares;
        var figures = (soldierNum + SoldiersInFigure - 1) / SoldiersInFigure;
        List<SoldierSquareData> squares = [];
        for (; figures > 0 && squares.Count < most; figures -= FiguresInSquare)
            squares.Add(new(type, Math.Min(figures, FiguresInSquare)));
        return squares;
    }

    /// <summary>Draws up the squares anew.</summary>
    public void UpdateSoldierSqureInfo() // sic
    {
        var army = SoldierList.GetKeysArray()
            .GroupBy(id => (SoldierType)ConfigManager.GetRow("soldier", id).GetInt("type"), GetUpgradeSoliderCount)
            .ToDictionary(static kind => kind.Key, static kind => kind.Sum());
        var kinds = s_marchingOrder.Where(type => army.GetValueOrDefault(type) > 0).OrderByDescending(type => army[type]).ToList();
        var total = kinds.Sum(type => army[type]);
        soldierSquares.Clear();
        soldierSquares.AddRange(kinds.SelectMany(type => CalcSoldierSquareData(type, army[type], total)));
        PlayerEvents.FireEvent("soldier_square_change", JsonTree.Empty);
    }

    void OnSoldiersChanged(XEvent e)
    {
        UpdateSoldierSqureInfo();
        UIMainCity.SendUpdateSceneItem();
    }
}
