namespace Crownmere;

/// <summary>Gives an artifact its rage: it grows with the skills that the rest of its side uses.</summary>
public sealed class ArtifactCombatController : XBattleSmartBehaviour
{
    static readonly HashSet<string> s_kinds = ["spear", "shield", "sword", "wand"];

    GameObject? m_master;
    CombatController m_combatCtrl = null!;

    /// <summary>What kind of artifact it is; the table "misc" has numbers for each.</summary>
    string m_subType = "";

    public override void OnStart()
    {
        m_combatCtrl = gameObject.GetCombatController();
        var props = gameObject.GetPropController();
        m_subType = props.GetString("sub_type");
        m_master = (props.GetObject("actor") as GameObject).Alive();
        if (m_master?.GetEventController() is { } side)
        {
            side.SetEventListener("use_skill_end", this, UseSkill);
            side.SetEventListener("be_damage", this, BeDamage);
        }
        gameObject.GetEventController().SetEventListener("die", this, OnDie);
    }

    public void UseSkill(XEvent e)
    {
        var attacker = e.ps.GetGameObject("attacker");
        if (attacker != gameObject && !attacker.IsNullOrDead())
            AddRage(TypeOf(e));
    }

    /// <summary>A shield also gains from the plain blows that its side takes.</summary>
    public void BeDamage(XEvent e)
    {
        if (m_subType == "shield" && TypeOf(e) == SKILL_TYPE.GENERAL_SKILL)
            AddRage(SKILL_TYPE.GENERAL_SKILL);
    }

    void OnDie(XEvent e)
    {
        if (m_master.Alive()?.GetEventController() is not { } side)
            return;
        side.RemoveEventListener("use_skill_end", this, UseSkill);
        side.RemoveEventListener("be_damage", this, BeDamage);
    }

    void AddRage(SKILL_TYPE type)
    {
        if (type is SKILL_TYPE.GENERAL_SKILL or SKILL_TYPE.AUTO_SKILL or SKILL_TYPE.ACTIVE_SKILL && s_kinds.Contains(m_subType))
            m_combatCtrl.AddRage(ConfigManager.misc.GetInt($"artifact_{m_subType}_factor_{(int)type}"));
    }

    static SKILL_TYPE TypeOf(XEvent e) =>
        ConfigManager.GetConfig("skill", e.ps.GetString("skill_id"))?.GetEnum<SKILL_TYPE>("skill_type") ?? SKILL_TYPE.NONE;
}
