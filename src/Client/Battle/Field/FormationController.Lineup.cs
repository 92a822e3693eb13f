namespace Crownmere;

/// <remarks>Where units stand when the battle begins and when they come back to it.</remarks>
public partial class FormationController
{
    public const int FORMATION_LENGTH = 7;

    /// <summary>Lines up the side for a battle, its front row at the spawn point (head) or six rows ahead of it.</summary>
    public void InitFormation(bool head, GameObject spawn_point, List<GameObject> heros) => throw new NotImplementedException();

    public void InitFormation(int head_grid, List<GameObject> heros) => throw new NotImplementedException();

    public static void Lineup(GameObject master, bool head, GameObject sp, List<GameObject> heros) => throw new NotImplementedException();

    public static void Lineup(GameObject master, int head_grid, List<GameObject> heros) => throw new NotImplementedException();

    /// <summary>The cell where a unit that comes back to the battle should stand.</summary>
    public int FindPositionInFormation(GameObject hero) => throw new NotImplementedException();
}
