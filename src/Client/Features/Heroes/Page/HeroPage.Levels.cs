namespace Crownmere;

/// <remarks>
/// Levels: a tap on the button brings one, holding it brings one after the other. Those show at once; the server is asked when the
/// player lets go.
/// </remarks>
public abstract partial class HeroPage
{
    const float lv_up_star_time = 0.5f, lv_up_once_time = 0.3f;

    /// <summary>So many taps within a second, and the player hears that he can hold the button.</summary>
    const int HastyTaps = 3;

    const string LevelSound = "sound/building_UP_public";

    int next_button_down_time, click_count;

    /// <summary>The level at which the player began to hold the button, and whether any level has shown since then.</summary>
    int m_heldFrom;

    bool m_wasHeld;

    /// <summary>The level to which the next tap trains the hero at once; 0 for just the next one.</summary>
    protected int m_force_up_lv;

    /// <summary>Where the next tap takes the hero. What was to bring him further may have been spent on his gear meanwhile.</summary>
    int NextLevel => m_force_up_lv > m_hero.GetInt("lv") + 1 && CanReach(m_force_up_lv) ? m_force_up_lv : m_hero.GetInt("lv") + 1;

    /// <summary>Asks for a level and shows what it brought. After a refusal the hero shows as he is.</summary>
    public void Uplv(int lv, UIEventCallback? cb) => Heroes.HeroUpLv(m_hero_id, lv, reply =>
    {
        UpdateData(m_hero_id);
        ShowHeroUpEffect();
        UpdateAttritube(true);
        UpdateButtons();
        UpdateRedPoint();
        UIMgr.instance.PlaySound(LevelSound, OtherManager.Voice_Building_Task);
        cb?.Invoke(reply);
    });

    /// <summary>Light around the hero. Others call this by its name.</summary>
    public void ShowHeroUpEffect() => Model.PlayFX("ui/ui_fx_levelUp", 3, Vector3.Zero, new(.6f));

    protected void UpdateButtons()
    {
        xSubObject("Btn_group").SetActive(!m_heroIsLock);
        xSubObject("conditionG").SetActive(!m_heroIsLock);
        xSubObject("label_no_hero_des").SetActive(m_heroIsLock);
        if (m_heroIsLock)
            return;
        var level = m_hero.GetInt("lv");
        var isLast = level >= HeroController.GetHeroMaxGradeQualityStarLevel(m_hero);
        xSubObject("UpgradeBtn").SetPossible(!IsAway && Heroes.HeroCanUpLV(m_hero, false));
        xButton("UpgradeBtn").SetTextKey(isLast ? "word_maxLevel" : NextLevel > level + 1 ? BuildingStars.Level(NextLevel) : "word_training");
        HeroController.GetHeroLvUpCondition(level, NextLevel, out var exp, out var gold, out var dust);
        UpdateUpgradeCondition(exp, gold, dust);
    }

    protected bool CanReach(int level)
    {
        HeroController.GetHeroLvUpCondition(m_hero.GetInt("lv"), level, out var exp, out var gold, out var dust);
        return Heroes.CheckHeroCanUpLV(m_hero, level - 1, exp, gold, dust, false);
    }

    /// <summary>What follows a tap on the button.</summary>
    protected virtual void OnUpgrade()
    {
        if (m_wasHeld)
        {
            m_wasHeld = false;
            return;
        }
        if (!MayUpgrade() || !Heroes.HeroCanUpLV(m_hero, true))
            return;
        HintAtHolding();
        var level = m_hero.GetInt("lv");
        var next = NextLevel;
        m_force_up_lv = 0;
        HeroController.GetHeroLvUpCondition(level, next, out _, out _, out var dust);
        var skills = SkillController.GetHeroLvCanUnLockSkillIdLvs(m_hero, next);
        if (skills.Count > 0 && dust > 0)
            AskFirst(skills, next);
        else
        {
            LetSkillsFly(skills);
            Uplv(next, null);
        }
    }

    /// <summary>Whoever stands behind the magic door has the level of others.</summary>
    bool IsAway => MagicDoor.CheckHeroIsInLan(m_hero_id) > 0;

    bool MayUpgrade()
    {
        if (IsAway)
            UIMgr.instance.ShowMessage("msg_magicGate_tips_5");
        return !IsAway;
    }

    void HintAtHolding()
    {
        var now = Now;
        if (next_button_down_time < now)
            next_button_down_time = now + 1;
        else if (click_count++ == HastyTaps)
        {
            UIMgr.instance.ShowMessage("levelup_tips1");
            click_count = 0;
        }
    }

    void HoldOnUpLv(bool pressed)
    {
        if (pressed)
            (m_heldFrom, m_wasHeld) = (m_hero.GetInt("lv"), false);
        xSubObject("UpgradeBtn").GetOrAdd<XHoldOnEx>().SetHoldOnListener(pressed, lv_up_star_time, lv_up_once_time,
            new(this, tick => UpdateLvUpChange(m_heldFrom, m_heldFrom + tick.GetInt("times") - 1)),
            new(this, end => LetGo(m_heldFrom + end.GetInt("times") - 2)));
    }

    void LetGo(int reached)
    {
        if (reached > m_heldFrom)
            Uplv(reached, null);
    }

    /// <summary>Shows the next level while the button is held, or ends that at what is in the way.</summary>
    void UpdateLvUpChange(int base_lv, int cur_lv)
    {
        // The first step only shows where he stands: whoever lets go then has tapped slowly, and gets his level by that.
        m_wasHeld = cur_lv > base_lv;
        if (!MayUpgrade())
        {
            StopHolding();
            return;
        }
        HeroController.GetHeroLvUpCondition(base_lv, cur_lv + 1, out var exp, out var gold, out var dust);
        if (!Heroes.CheckHeroCanUpLV(m_hero, cur_lv, exp, gold, dust, true))
        {
            StopHolding();
            LetGo(cur_lv);
            return;
        }
        m_hero["lv"] = cur_lv;
        UpdateAttritube(true);
        UpdateUpgradeCondition(exp, gold, dust);
        var skills = SkillController.GetHeroLvCanUnLockSkillIdLvs(m_hero, cur_lv + 1);
        if (skills.Count > 0 && dust > 0)
        {
            StopHolding();
            if (cur_lv > base_lv)
                Uplv(cur_lv, _ => AskFirst(skills, cur_lv + 1));
            else
                AskFirst(skills, cur_lv + 1);
            return;
        }
        LetSkillsFly(skills);
        UIFlowList.FlowNcpChangeList(m_hero.GetSubJsonTree("n_cp_grow"), "flow_tip", 2);
        ShowHeroUpEffect();
        UIMgr.instance.PlaySound(LevelSound, OtherManager.Voice_Building_Task);
    }

    void StopHolding()
    {
        m_wasHeld = true;
        xSubObject("UpgradeBtn").GetOrAdd<XHoldOnEx>().DisableHoldOn();
    }

    /// <summary>Where stardust opens a skill, the player sees first what he gets.</summary>
    void AskFirst(List<JsonTree> skills, int level) => UIHeroUpLvTip.Show(m_hero_id, skills, _ => Uplv(level, null));

    void UpdateUpgradeCondition(int exp_need, int gold_need, int need_dust) =>
        HeroCosts.Show(xSubObject("conditionG"), exp_need, gold_need, need_dust);

    /// <summary>The signs of skills that become stronger rise from the hero and drop into their places.</summary>
    protected virtual void LetSkillsFly(List<JsonTree> skills)
    {
        foreach (var skill in skills)
            if (ConfigManager.GetConfig("skill", skill.GetString("id"))?.GetString("icon") is { Length: > 0 } icon)
                addSkillIconEffect(icon, Model.gameObject.Position, xSubObject("btn_skill").Position);
    }

    void addSkillIconEffect(string iconname, Vector3 beginPos, Vector3 endPos)
    {
        var sign = m_skillIcon.Build(topFrame!);
        sign.GetComponent<Sprite>().SetSpriteName(iconname);
        (sign.Position, sign.LocalScale) = (beginPos, Vector3.Zero);
        var flight = sign.AddComponent<UITweenSequence>();
        flight.AddTweener(JsonTree.Create("type", "scale", "duration", 0.6f, "scale", Vector3.One));
        flight.AddTweener(JsonTree.Create("type", "position", "duration", 0.5f, "position", endPos, "world_space", true));
        flight.SetOnFinished(sign.Discard);
        flight.Begin();
    }
}
