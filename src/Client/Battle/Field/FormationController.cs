using System.Collections;

namespace Crownmere;

/// <summary>One side of a battle: its units in their order, their places, and what they do together.</summary>
public partial class FormationController : XBattleSmartBehaviour, IEnumerable<GameObject>
{
    /// <summary>The units, front rows first. Those that are gone stay until the next logic frame.</summary>
    public List<GameObject> m_heros { get; } = [];

    /// <summary>Units on the list.</summary>
    public int Count => m_heros.Count;

    /// <summary>Units that the side had and got, dead ones too.</summary>
    public int HeroCount { get; private set; }

    public void AddHero(GameObject go) => throw new NotImplementedException();

    public void RemoveHero(GameObject go) => throw new NotImplementedException();

    public void ClearHeros() => m_heros.Clear();

    /// <summary>Puts a unit on the list in place of another; it also takes over that one's place on the field.</summary>
    public void __SetHero(int pos, GameObject hero) => throw new NotImplementedException();

    public List<GameObject> GetHeros() => m_heros;

    /// <summary>The data of the units that the battle began with.</summary>
    public List<JsonTree> GetHerosData() => throw new NotImplementedException();

    public GameObject? GetHero(int k) => throw new NotImplementedException();

    public GameObject? GetHero(string heroID) => throw new NotImplementedException();

    public GameObject? GetHeroByUID(string uid) => throw new NotImplementedException();

    public bool IsMyHero(GameObject go) => throw new NotImplementedException();

    /// <summary>The living and dead units that still exist. The list must not change meanwhile.</summary>
    public IEnumerator<GameObject> GetEnumerator()
    {
        foreach (var hero in m_heros)
            if (hero.IsAlive())
                yield return hero;
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public void GotoState(string stateName) => GotoState(stateName, new JsonTree());

    /// <summary>Sends all units into a behaviour state.</summary>
    public void GotoState(string stateName, JsonTree cfg) => throw new NotImplementedException();

    public void StartStateSkillObj() => throw new NotImplementedException();

    public bool IsTeamAutoUseActiveSkill() => throw new NotImplementedException();

    public bool SetTeamAutoUseActiveSkill(bool isAuto) => throw new NotImplementedException();

    /// <summary>Switches automatic active skills and remembers the choice for battles of this kind.</summary>
    public void SetAutoSkill(bool isAuto) => throw new NotImplementedException();

    /// <summary>Sends all units some way along a direction.</summary>
    public void Move(Vector3 direction, float distance) => throw new NotImplementedException();
}
