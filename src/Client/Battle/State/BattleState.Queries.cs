namespace Crownmere;

/// <remarks>Who belongs to whom, and who stands near.</remarks>
public partial class BattleState
{
    string m_aPlayerCamp = "";
    string m_bPlayerCamp = "";

    public string aPlayerCamp => m_aPlayerCamp != "" ? m_aPlayerCamp : m_aPlayerCamp = Camp(m_aPlayer);

    public string bPlayerCamp => m_bPlayerCamp != "" ? m_bPlayerCamp : m_bPlayerCamp = Camp(m_bPlayer);

    /// <summary>Side A's units, then side B's, the dead ones too.</summary>
    protected IEnumerable<GameObject> Units => bPlayerFormation is null ? aPlayerFormation : aPlayerFormation.Concat(bPlayerFormation);

    static BattleState? Running => GlobalManager.currentBattleState;

    public bool IsAPlayerHero(GameObject go) => aPlayerFormation.IsMyHero(go);

    public bool IsBPlayerHero(GameObject go) => bPlayerFormation?.IsMyHero(go) ?? false;

    public FormationController? GetFormationController(GameObject go) =>
        IsAPlayerHero(go) ? aPlayerFormation : IsBPlayerHero(go) ? bPlayerFormation : null;

    /// <summary>The side object of the unit's side.</summary>
    public GameObject GetMasterPlayer(GameObject go) => IsAPlayerHero(go) ? m_aPlayer : m_bPlayer;

    public List<GameObject>? GetEnemyHeroList(GameObject go) =>
        Camp(go) != aPlayerCamp ? aPlayerFormation.m_heros : bPlayerFormation?.m_heros;

    /// <summary>The unit of a hero in the running battle; <paramref name="camp"/> "1" is side A.</summary>
    public static GameObject? GetHero(string heroID, string camp) =>
        (camp == "1" ? Running?.aPlayerFormation : Running?.bPlayerFormation)?.GetHero(heroID);

    public static GameObject? GetHeroByUID(string uid) =>
        Running?.aPlayerFormation?.GetHeroByUID(uid) ?? Running?.bPlayerFormation?.GetHeroByUID(uid);

    /// <summary>The enemy to aim at: the fewest rows away, then the fewest columns.</summary>
    /// <param name="me">A unit.</param>
    /// <param name="view_dist">The farthest row.</param>
    public GameObject? FindClosestEnemy(GameObject me, int view_dist)
    {
        if (GetEnemyHeroList(me) is not { } enemies)
            return null;
        var grid = GridManager.instance;
        grid.GetGridXZ(me, out var x, out var z);
        GameObject? best = null;
        var (rows, columns) = (view_dist, int.MaxValue);
        foreach (var enemy in enemies)
        {
            if (!enemy.IsTrackable())
                continue;
            grid.GetGridXZ(enemy, out var enemyX, out var enemyZ);
            var (dz, dx) = (Math.Abs(enemyZ - z), Math.Abs(enemyX - x));
            if (dz < rows || dz == rows && dx < columns)
                (best, rows, columns) = (enemy, dz, dx);
        }
        return best;
    }

    public GameObject? FindEnemy(GameObject me, int view_dist) => FindClosestEnemy(me, view_dist);

    /// <summary>The living units of both sides around a point; heights don't count, and the distance is rounded.</summary>
    public List<GameObject> OverlapSphere(Vector3 pos, float radius)
    {
        var found = new List<GameObject>();
        foreach (var unit in Units)
        {
            var (dx, dz) = (unit.Position.X - pos.X, unit.Position.Z - pos.Z);
            if (MathF.Round(MathF.Sqrt(dx * dx + dz * dz)) <= radius && !unit.IsDead())
                found.Add(unit);
        }
        return found;
    }

    /// <summary>The unit goes over to the other side.</summary>
    public void CaptureHero(GameObject hero)
    {
        var oldCamp = Camp(hero);
        var wasA = oldCamp == aPlayerCamp;
        hero.GetCombatController().SetCamp(wasA ? bPlayerCamp : aPlayerCamp);
        hero.GetPropController().SetBool("is_captive", true, true);
        hero.GetPropController().SetString("old_camp", oldCamp, false);
        (wasA ? aPlayerFormation : bPlayerFormation)?.RemoveHero(hero);
        (wasA ? bPlayerFormation : aPlayerFormation)?.AddHero(hero);
        hero.GetBehaviorController().RefreshEnemy(true);
    }

    static string Camp(GameObject go) => go.GetPropController().GetString("camp");
}
