using System.Collections;

namespace Crownmere;

/// <summary>One side of a battle: its units in their order, their places, and what they do together.</summary>
public partial class FormationController : XBattleSmartBehaviour, IEnumerable<GameObject>
{
    const string AutoBattleKey = "auto_battle_";

    /// <summary>The units, front rows first. Those that are gone stay until the next logic frame.</summary>
    public List<GameObject> m_heros { get; } = [];

    /// <summary>Units on the list.</summary>
    public int Count => m_heros.Count;

    /// <summary>Units that the side had and got, dead ones too.</summary>
    public int HeroCount { get; private set; }

    string Camp => gameObject.GetPropController().GetString("camp");

    /// <summary>1 when the side attacks along the grid, else -1.</summary>
    int DirFactor => GlobalManager.GetCampAttackDirFactor(Camp);

    public override void OnLogicFrameUpdate()
    {
        // The list may grow or shrink while its units act.
        for (var i = 0; i < m_heros.Count; i++)
        {
            var hero = m_heros[i];
            if (!hero.IsAlive() || GlobalManager.isPlayback)
                continue;
            hero.GetBehaviorController().Think();
            if (hero.IsDead())
                AddDeadHero(hero);
            hero.GetActiveSkillController().CheckAndUseActiveSkill();
        }
        m_heros.RemoveAll(static hero => hero.Destroyed);
    }

    public void AddHero(GameObject go)
    {
        m_heros.Add(go);
        HeroCount++;
        SortHeros(m_heros);
    }

    public void RemoveHero(GameObject go)
    {
        m_heros.Remove(go);
        HeroCount--;
        SortHeros(m_heros);
    }

    public void ClearHeros() => m_heros.Clear();

    /// <summary>Puts a unit on the list in place of another; it also takes over that one's place on the field.</summary>
    public void __SetHero(int pos, GameObject hero)
    {
        if (m_heros[pos].Alive() is { } old)
            (hero.Position, hero.Rotation) = (old.Position, old.Rotation);
        m_heros[pos] = hero;
    }

    public List<GameObject> GetHeros() => m_heros;

    /// <summary>The data of the units that the battle began with.</summary>
    public List<JsonTree> GetHerosData() => m_herosData;

    public GameObject? GetHero(int k) => k < Count ? m_heros[k] : null;

    public GameObject? GetHero(string heroID) => FindHero("id", heroID);

    public GameObject? GetHeroByUID(string uid) => FindHero("uid", uid);

    public bool IsMyHero(GameObject go) => go.GetPropController().GetString("camp") == Camp;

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
    public void GotoState(string stateName, JsonTree cfg)
    {
        foreach (var hero in this)
            hero.GetBehaviorController().GotoState(stateName, cfg);
    }

    public void StartStateSkillObj()
    {
        foreach (var hero in this)
            hero.GetCombatController().StartStateSkill();
    }

    public bool IsTeamAutoUseActiveSkill() => this.All(static hero => hero.GetBehaviorController().isAutoUseActiveSkill);

    public bool SetTeamAutoUseActiveSkill(bool isAuto)
    {
        foreach (var hero in this)
            hero.GetBehaviorController().SetAutoUseActiveSkill(isAuto);
        return isAuto;
    }

    /// <summary>Switches automatic active skills and remembers the choice for battles of this kind.</summary>
    public void SetAutoSkill(bool isAuto)
    {
        SetTeamAutoUseActiveSkill(isAuto);
        PlayerPrefs.SetInt(PlayerKey + AutoBattleKey + GlobalManager.currentState?.name, isAuto ? 1 : 2);
    }

    /// <summary>Sends all units some way along a direction.</summary>
    public void Move(Vector3 direction, float distance)
    {
        foreach (var hero in this)
            hero.GetBehaviorController().MoveTo(hero.Position + direction * distance);
    }

    /// <summary>What the settings of the present player are kept under.</summary>
    static string PlayerKey => Player.GetString("lord.uidk");

    GameObject? FindHero(string property, string value)
    {
        foreach (var hero in this)
            if (hero.GetPropController().GetString(property) == value)
                return hero;
        return null;
    }
}
