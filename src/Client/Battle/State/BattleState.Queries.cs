namespace Crownmere;

/// <remarks>Who belongs to whom, and who stands near.</remarks>
public partial class BattleState
{
    public string aPlayerCamp => throw new NotImplementedException();

    public string bPlayerCamp => throw new NotImplementedException();

    public bool IsAPlayerHero(GameObject go) => throw new NotImplementedException();

    public bool IsBPlayerHero(GameObject go) => throw new NotImplementedException();

    public FormationController? GetFormationController(GameObject go) => throw new NotImplementedException();

    /// <summary>The side object of the unit's side.</summary>
    public GameObject GetMasterPlayer(GameObject go) => throw new NotImplementedException();

    public List<GameObject>? GetEnemyHeroList(GameObject go) => throw new NotImplementedException();

    /// <summary>The unit of a hero in the running battle; <paramref name="camp"/> "1" is side A.</summary>
    public static GameObject? GetHero(string heroID, string camp) => throw new NotImplementedException();

    public static GameObject? GetHeroByUID(string uid) => throw new NotImplementedException();

    /// <summary>The enemy to aim at: the fewest rows away, then the fewest columns.</summary>
    /// <param name="me">A unit.</param>
    /// <param name="view_dist">The farthest row.</param>
    public GameObject? FindClosestEnemy(GameObject me, int view_dist) => throw new NotImplementedException();

    public GameObject? FindEnemy(GameObject me, int view_dist) => FindClosestEnemy(me, view_dist);

    /// <summary>The living units of both sides around a point; heights don't count.</summary>
    public List<GameObject> OverlapSphere(Vector3 pos, float radius) => throw new NotImplementedException();

    /// <summary>The unit goes over to the other side.</summary>
    public void CaptureHero(GameObject hero) => throw new NotImplementedException();
}
