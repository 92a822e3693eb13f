namespace Crownmere;

/// <remarks>Where units stand when the battle begins and when they come back to it.</remarks>
public partial class FormationController
{
    /// <summary>Rows of the layout, counted from the front.</summary>
    public const int FORMATION_LENGTH = 7;

    /// <summary>Rows between the spawn point and the front of a side that doesn't begin there.</summary>
    const int RowsAhead = 6;

    /// <summary>The data of all who began the battle, from the front to the rear.</summary>
    public List<JsonTree> m_herosData { get; private set; } = [];

    /// <summary>Lines up the side for a battle, its front row at the spawn point (head) or six rows ahead of it.</summary>
    public void InitFormation(bool head, GameObject spawn_point, List<GameObject> heros) =>
        InitFormation(GetHeadGrid(gameObject, head, spawn_point), heros);

    public void InitFormation(int head_grid, List<GameObject> heros)
    {
        m_heros.Clear();
        m_heros.AddRange(heros);
        m_herosData = heros.ConvertAll(static hero => hero.GetPropController().__GetJsonTree());
        m_dieHeroUIDs.Clear();
        m_dieMainHeroUIDs.Clear();
        HeroCount = heros.Count;
        Lineup(gameObject, head_grid, m_heros);
    }

    public static void Lineup(GameObject master, bool head, GameObject sp, List<GameObject> heros) =>
        Lineup(master, GetHeadGrid(master, head, sp), heros);

    /// <summary>Sorts units and places them on the layout, which lies behind a cell, facing the enemy.</summary>
    public static void Lineup(GameObject master, int head_grid, List<GameObject> heros)
    {
        var grid = GridManager.instance;
        var right = grid.GetRightDirection();
        var forward = grid.GetForwardDirection(master);
        var front = grid.GetGridCenter(head_grid);
        var layout = new FormationPos[FORMATION_LENGTH, 3];
        Layout(heros, layout);
        foreach (var (row, column) in DupPos_to_BattlePos)
        {
            // The second column lies to the right of the first, the third to its left.
            var aside = column switch { 1 => 1, 2 => -1, _ => 0 };
            var place = front + right * (aside * GridManagerBase.GRID_SIZE_X) - forward * (row * GridManagerBase.GRID_SIZE_Z);
            place.Y = GlobalManager.GetHeight(place.X, place.Z);
            var (x, z) = grid.GetGridPos(place);
            foreach (var hero in layout[row, column].gos)
            {
                hero.Position = place;
                hero.SetForward(forward);
                hero.GetPropController().SetInt("init_x", x, false);
                hero.GetPropController().SetInt("init_z", z, false);
            }
        }
    }

    /// <summary>
    /// The cell where a unit that comes back to the battle should stand: in its old column, as far ahead of the rearmost
    /// unit as its row in the formation is.
    /// </summary>
    public int FindPositionInFormation(GameObject hero)
    {
        var grid = GridManager.instance;
        var rear = GetRearHero(true);
        if (rear is null || rear == hero)
            return grid.GetGridID(hero);
        var x = hero.GetPropController().GetInt("init_x");
        var z = grid.GetGridPos(rear.Position).z + (FormationRow(rear) - FormationRow(hero)) * GlobalManager.GetCampAttackDirFactor(hero);
        // Where the rearmost stands at the edge of the field, those who belong behind him stand beside him.
        (x, z) = grid.GetGridPos(grid.ClipPositionInGrid(grid.GetGridCenter(x, z)));
        return grid.GetGridInfo(x, z)?.CanComeIn(hero) == false
            ? grid.FindEmptyGridNearby(hero, x, z, false, false)
            : grid.ComposeGridID(x, z);
    }

    static int FormationRow(GameObject hero) => hero.GetPropController().GetInt("formation_row");

    static int GetHeadGrid(GameObject master, bool head, GameObject sp)
    {
        var (x, z) = GridManager.instance.GetGridPos(sp.Position);
        return GridManager.instance.ComposeGridID(x, head ? z : z + RowsAhead * GlobalManager.GetCampAttackDirFactor(master));
    }
}
