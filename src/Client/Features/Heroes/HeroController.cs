using System.Collections;

namespace Crownmere;

/// <summary>The player's heroes: who is with him, how they grow and how strong they are.</summary>
public sealed partial class HeroController : XActorBehaviour, IEnumerable<JsonTree>
{
    /// <summary>All heroes of the player, by their id.</summary>
    public JsonTree ownHero => throw new NotImplementedException();

    public int ownHerosCount => ownHero.Count;

    public int hero_count => ownHero.Count;

    /// <summary>A hero's values, worked out from his record and the tables; none when the player lacks him.</summary>
    public JsonTree? GetHeroByID(string heroID) => throw new NotImplementedException();

    /// <summary>A hero's record as the server keeps it.</summary>
    public JsonTree? GetHeroServerDataByID(string heroID) => ownHero.GetSubJsonTree(heroID);

    public bool IsOwnHero(string heroID) => ownHero.ContainsKey(heroID);

    public List<JsonTree> GetOwnHeros(Predicate<JsonTree>? pred) => throw new NotImplementedException();

    public IEnumerator<JsonTree> GetEnumerator() => throw new NotImplementedException();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}

public static partial class GameObjectComponentEx
{
    public static HeroController GetHeroController(this GameObject go) => go.GetComponent<HeroController>()!;
}
