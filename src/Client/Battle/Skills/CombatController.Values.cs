namespace Crownmere;

/// <remarks>The unit's combat values, hit points and rage. All of them live in its properties, where its bars read them.</remarks>
public sealed partial class CombatController
{
    public int GetHP() => m_propCtrl.GetInt("hp");

    public int GetMaxHP() => m_cp.GetInt("max_hp");

    public int GetRage() => m_propCtrl.GetInt("rage");

    public int GetMaxRage() => m_cp.GetInt("max_rage");

    /// <summary>The values that count, made of the four trees below.</summary>
    public JsonTree GetCombatProps() => m_cp;

    /// <summary>The unit's own values.</summary>
    public JsonTree? GetNakedCp() => m_propCtrl.GetSubJsonTree("n_cp");

    /// <summary>Values that no effect can raise by a share.</summary>
    public JsonTree GetNakedCp2() => m_propCtrl.GetTree("n_cp_2");

    /// <summary>What effects add.</summary>
    public JsonTree? GetEcp() => m_propCtrl.GetSubJsonTree("e_cp");

    /// <summary>The shares by which effects raise the unit's own values; 0.1 is a tenth.</summary>
    public JsonTree? GetEcpPercent() => m_propCtrl.GetSubJsonTree("e_cp_p");

    public void UpdateCombatProps(XEvent e)
    {
        if (GlobalManager.isBattleEnd || gameObject.IsDead())
            return;
        m_cp.Clear();
        m_cp.AddNumberic(GetNakedCp() ?? JsonTree.Empty, true);
        m_cp.AddByPercent(GetEcpPercent() ?? JsonTree.Empty, true);
        m_cp.AddNumberic(GetEcp() ?? JsonTree.Empty, true);
        m_cp.AddNumberic(GetNakedCp2(), true);
    }

    /// <summary>Gives full hp, unless the unit keeps what it brought from an earlier battle.</summary>
    public void RestoreHP(bool isFireEvent)
    {
        if (CanBeRestored("no_restore_hp"))
            FillHp(isFireEvent);
    }

    public void FillHp(bool isFireEvent) => m_propCtrl.SetInt("hp", GetMaxHP(), isFireEvent);

    /// <summary>Gives the rage with which a battle begins.</summary>
    public void ResetRage(bool isFireEvent)
    {
        if (!CanBeRestored("no_restore_rage"))
            return;
        var side = m_propCtrl.GetObject("actor") as GameObject;
        var quick = side.Alive()?.GetPropController().GetBool("is_quick_use_active_skill") == true;
        m_propCtrl.SetInt("rage", quick ? (int)MathF.Round(GetMaxRage() * 0.5f) : m_propCtrl.GetInt("initial_rage"), isFireEvent);
    }

    public void FillRage(bool isFireEvent) => m_propCtrl.SetInt("rage", GetMaxRage(), isFireEvent);

    public void RestoreHpAndRage()
    {
        RestoreHP(false);
        ResetRage(false);
    }

    public void AddRage(float addRage)
    {
        var rate = DamageObject.GetRageRecoverRate(m_cp.GetFloat("rage_recover_value"), m_propCtrl.GetInt("level"));
        var rage = (int)MathF.Round((rate + 1) * addRage + GetRage());
        m_propCtrl.SetInt("rage", Math.Clamp(rage, 0, GetMaxRage()), true);
    }

    public void AttackRecoverRage()
    {
        if (!gameObject.IsArtifact())
            AddRage(m_cp.GetFloat("attack_rage_recover"));
    }

    public void BeHitRecoverRage(int damageHp)
    {
        var gain = (float)damageHp / GetMaxHP() * m_cp.GetFloat("behit_rage_recover_factor") * GetMaxRage();
        AddRage(Math.Max(1, MathF.Round(gain)));
    }

    public void KillRecoverRage(GameObject victim)
    {
        if (!gameObject.IsArtifact() && victim.GetPropController().GetInt("kill_recover_rage_value") is > 0 and var gain)
            AddRage(gain);
    }

    /// <summary>Heals and returns the new hp.</summary>
    public int HealHP(int hp)
    {
        var healed = Math.Min(GetHP() + hp, GetMaxHP());
        m_propCtrl.SetInt("hp", healed, true);
        return healed;
    }

    /// <summary>Takes over what the player has just improved about this hero, in the middle of a battle.</summary>
    public void RefreshCombatProps()
    {
        var id = m_propCtrl.GetString("id");
        if (Heroes.GetHeroByID(id) is not { } hero)
            return;
        var (hp, maxHp) = (GetHP(), GetMaxHP());
        var level = hero.GetInt("lv");
        var record = JsonTree.Create("hero_pos", hero.GetObject("hero_pos"), "id", id, "lv", level, "level", level,
            "quality", hero.GetObject("quality"), "star", hero.GetObject("star"), "awake_lv", hero.GetInt("awake_lv"),
            "skills", hero.GetObject("skills"), "military", hero.GetObject("military"), "guard", m_propCtrl.GetInt("guard"));
        foreach (var (key, value) in record)
            m_propCtrl.SetObject(key, value, false);
        var naked = HeroController.GetHeroProp(record).GetTree("n_cp");
        // No training changes what a skill takes, and in the first levels that is less than usual.
        naked.Remove("max_rage");
        GetNakedCp()?.Replace(naked);
        UpdateCombatProps(XEvent.Empty);
        RefreshSkills(id, level);
        // Whoever fights this battle again begins with him as he is now, or might lose it.
        if ((m_propCtrl.GetObject("actor") as GameObject).Alive()?.GetPropController()
            .GetSubJsonTree($"{BattleConst.Heros}.{id}") is { } begun)
            foreach (var key in (ReadOnlySpan<string>)["lv", "quality", "star", "awake_lv", "military"])
                begun[key] = record[key];
        if (hp > GetMaxHP() || hp == maxHp)
            RestoreHP(true);
        CombatStatMgr.instance.UpdateHeroProp(m_propCtrl.GetString("uid"), record);
    }

    /// <summary>Adds what the side's artifact gives to each of its units.</summary>
    public void SetArtifactAddition(JsonTree artifact)
    {
        var bonus = artifact.GetSubJsonTree("add_cp") ?? artifact.GetTree("n_cp");
        var delay = ConfigManager.misc?.GetFloat("flow_effect_delay") ?? 0;
        foreach (var (key, _) in bonus)
        {
            var value = bonus.GetFloat(key);
            if (value <= 0)
                continue;
            GetEcp()?.AddFloat(key, value);
            gameObject.GetAvatarController().FlowBuffText(key, true, "s_artifact_add_effect", value, delay);
            gameObject.FireEvent("e_cp");
        }
    }

    bool CanBeRestored(string unless) => !m_propCtrl.GetBool(unless) && !gameObject.IsNullOrDead() && !GlobalManager.isBattleEnd;

    void AutoRecover()
    {
        if (!gameObject.IsInCombatState() || m_behaviorCtrl.noRestoreHp)
            return;
        var rate = DamageObject.GetHpRecoverRate(m_cp.GetFloat("hp_recover_value"), m_propCtrl.GetInt("level"));
        var gain = (int)MathF.Round(rate * GetMaxHP());
        if (gain < 1)
            return;
        HealHP(gain);
        gameObject.GetAvatarController().FlowTextByID("auto_recover_hp", gain.ToString());
    }
}
