namespace Crownmere;

/// <summary>
/// What the player does in a battle. Nothing works at once: it is written down for the next tick and done then, so that a
/// record of the battle does the same.
/// </summary>
public sealed class BattleUserInputMgr
{
    JsonTree m_manualUseSkillActions = [];
    JsonTree m_setAutoUseActiveSkillActions = [];
    JsonTree m_battleTimeScaleActions = [];

    /// <summary>All inputs of the battle: "use_skill", "auto_use_skill" and "battle_scale", each by tick.</summary>
    public JsonTree userInput { get; set; } = [];

    /// <param name="inputActions">The inputs of a battle that is repeated.</param>
    public void Init(JsonTree? inputActions)
    {
        userInput = inputActions ?? [];
        m_setAutoUseActiveSkillActions = Section("auto_use_skill");
        m_manualUseSkillActions = Section("use_skill");
        m_battleTimeScaleActions = Section("battle_scale");
    }

    public void ManualUseSkill(int frameCount, string heroID)
    {
        if (GlobalManager.isPlaybackBattle)
            return;
        var heroes = m_manualUseSkillActions.GetStringList(Next(frameCount));
        m_manualUseSkillActions.SetStringList(Next(frameCount), [.. heroes, heroID]);
    }

    public void SetAutoUseActiveSkill(int frameCount, bool isSet)
    {
        if (!GlobalManager.isPlaybackBattle)
            m_setAutoUseActiveSkillActions.SetBool(Next(frameCount), isSet);
    }

    public void SetBattleTimeScale(int frameCount, float timeScale)
    {
        if (!GlobalManager.isPlaybackBattle)
            m_battleTimeScaleActions.SetFloat(Next(frameCount), timeScale);
    }

    /// <summary>Does what was written down for the tick that begins.</summary>
    public void Update(int frameCount, FormationController aFormationCtrl, FormationController? bFormationCtrl)
    {
        var tick = Next(frameCount);
        if (m_manualUseSkillActions.GetStringList(tick) is { Count: > 0 } heroes)
            foreach (var unit in aFormationCtrl.ToList())
                if (!unit.IsNullOrDead() && heroes.Contains(unit.GetPropController().GetString("id")))
                    unit.GetActiveSkillController().UseActiveSkill();
        if (m_setAutoUseActiveSkillActions.HaveOwnValue(tick))
        {
            aFormationCtrl.SetTeamAutoUseActiveSkill(m_setAutoUseActiveSkillActions.GetBool(tick));
            UIMgr.instance.eventService.FireEvent("auto_use_active_change");
        }
        // Anybody can write a record, and at a speed of 0 its battle would never end.
        var speed = m_battleTimeScaleActions.GetFloat(tick);
        if (GameValue.Speeds.Contains(speed))
        {
            Time.Scale = speed;
            UIMgr.instance.eventService.FireEvent("time_scale_change");
        }
    }

    static string Next(int frameCount) => (frameCount + 1).ToString();

    JsonTree Section(string key)
    {
        if (userInput.GetSubJsonTree(key) is null)
            userInput.SetSubJsonTree(key, []);
        return userInput.GetSubJsonTree(key)!;
    }
}
