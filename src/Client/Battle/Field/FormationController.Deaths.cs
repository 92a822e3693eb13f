namespace Crownmere;

/// <remarks>Who died, who is left, and the show at the end.</remarks>
public partial class FormationController
{
    /// <summary>Notes a death. Summoned units and those that will rise again don't count as main heroes.</summary>
    public void AddDeadHero(GameObject go) => throw new NotImplementedException();

    public int GetDeadCount() => throw new NotImplementedException();

    public int GetCurLivingHeroCount() => throw new NotImplementedException();

    public int GetMainHeroDeadCount() => throw new NotImplementedException();

    public List<string> GetMainHeroDead() => throw new NotImplementedException();

    /// <summary>Nobody is left who could win the battle: summoned units, captives and artifacts can't.</summary>
    public bool IsAllDead() => throw new NotImplementedException();

    /// <summary>The living unit that stands farthest ahead.</summary>
    public GameObject? GetFrontHero() => throw new NotImplementedException();

    public GameObject? GetRearHero(bool excludeStaticHero) => throw new NotImplementedException();

    /// <summary>Whom the camera shows at the end ("target"), and how wide the front row is ("front_x_distance").</summary>
    public JsonTree GetWinnerCameraAnimationInfo() => throw new NotImplementedException();

    /// <summary>The middle of the side along the field, in the world.</summary>
    public float GetFormationMidZ() => throw new NotImplementedException();

    /// <summary>Lets the side cheer, then calls back.</summary>
    public void PlayWinAnimation(CsCallbackFunc? complete_handler) => throw new NotImplementedException();
}
