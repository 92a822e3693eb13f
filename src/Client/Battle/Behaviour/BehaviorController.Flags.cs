namespace Crownmere;

/// <remarks>What the unit does by itself and what touches it. Rows of the table "behavior" begin it, effects change it.</remarks>
public sealed partial class BehaviorController
{
    int m_batiCount;
    bool m_noMiss;
    bool m_noRestoreHp;

    /// <summary>The unit's row of the table "behavior".</summary>
    public JsonTree? behaviorCfg { get; set; }

    /// <summary>How far, in rows, the unit sees enemies.</summary>
    public float alertRadius => behaviorCfg?.GetFloat("alert_radius") ?? 0;

    /// <summary>How far, in rows, an ally's target is borrowed when the unit sees no enemy itself.</summary>
    public float callRadius => behaviorCfg?.GetFloat("call_radius") ?? 0;

    /// <summary>How far from its place in the line-up a unit without a target may stand.</summary>
    public float goBackDis => behaviorCfg?.GetFloat("goback_dis") ?? 0;

    /// <summary>Stands still until its target uses a skill.</summary>
    public bool defMode => behaviorCfg?.GetBool("def_mode") ?? false;

    public bool autoFindEnemy { get; private set; }

    public bool isAutoUseSkill { get; private set; }

    public bool isAutoUseAutoSkill { get; private set; }

    public bool isAutoUseActiveSkill { get; private set; }

    public bool isNoMove { get; private set; }

    /// <summary>The unit gets no hp back by itself: in this battle, or while an effect keeps its wounds open.</summary>
    public bool noRestoreHp => m_noRestoreHp || gameObject.GetEffectController().Running("NoAutoRestoreHp").Any();

    public bool noRestoreRage { get; private set; }

    public bool isNoDirectDmg { get; private set; }

    public bool noDamage { get; private set; }

    /// <summary>Invincible.</summary>
    public bool isWudi { get; private set; }

    /// <summary>Hits on this unit never miss. Whoever wants to give all damage back lets every blow come.</summary>
    public bool noMiss => m_noMiss || currentState is XJingShiYiBangState;

    /// <summary>Super armour: the unit can't be knocked about.</summary>
    public bool isBati => m_batiCount > 0;

    /// <summary>The last decision found no cell to walk to: the unit stands where its close skills reach.</summary>
    public bool skill_dist_ready { get; set; }

    /// <summary>Takes over a row of the table "behavior".</summary>
    public void SetBehaviorID(string behaviorid)
    {
        behaviorCfg = ConfigManager.GetConfig("behavior", behaviorid);
        if (behaviorCfg is null)
        {
            GlobalManager.LogError("fail to find behavior config " + behaviorid);
            return;
        }
        autoFindEnemy = behaviorCfg.GetBool("auto_find_enemy");
        isAutoUseSkill = behaviorCfg.GetBool("auto_use_skill");
        isAutoUseAutoSkill = behaviorCfg.GetBool("auto_use_auto_skill");
        isAutoUseActiveSkill = behaviorCfg.GetBool("auto_use_active_skill");
        isNoMove = behaviorCfg.GetBool("no_move");
        m_noRestoreHp = behaviorCfg.GetBool("no_restore_hp");
        noRestoreRage = behaviorCfg.GetBool("no_restore_rage");
        isNoDirectDmg = behaviorCfg.GetBool("no_direct_dmg");
        noDamage = behaviorCfg.GetBool("no_dmg");
    }

    public void AddBati() => m_batiCount++;

    public void ReduceBati() => m_batiCount--;

    public void SetAutoBattle(bool b) => autoFindEnemy = b;

    public void SetAutoUseSkill(bool b) => isAutoUseSkill = b;

    public void SetAutoUseAutoSkill(bool b) => isAutoUseAutoSkill = b;

    public void SetAutoUseActiveSkill(bool b) => isAutoUseActiveSkill = b;

    /// <summary>Also tells the unit's movement, which stops.</summary>
    public void SetNoMove(bool b)
    {
        isNoMove = b;
        m_psCtrl.FirePropertyChangeEvent("no_move");
    }

    public void SetWudi(bool b) => isWudi = b;

    public void SetNoMiss(bool b) => m_noMiss = b;

    public void SetNoAutoRestoreHp(bool b) => m_noRestoreHp = b;

    public void SetNoAutoRestoreRage(bool b) => noRestoreRage = b;

    public void SetNoDirectDmg(bool b) => isNoDirectDmg = b;

    public void SetNoDamage(bool b) => noDamage = b;
}
