/*
 * Brings dead units back in two ways. The first plays a clip and gives back a share of the hit
 * points, on the other side if the effect says so; the second waits out a delay and then restores
 * the unit. Both end in Alert. GameObjectEx.IsDead counts a unit in "Relive" as dead, but not one
 * in "Reborn".
 */
namespace Crownmere;

/// <summary>The unit rises from the dead with part of its strength, perhaps to fight for the other side.</summary>
public sealed class XRebornState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    public override void Start(JsonTree cfg)
    {
        m_animCtrl.Play("Reborn");
        if (cfg.GetInt("reborn_change_camp") == 1)
            GlobalManager.currentBattleState?.CaptureHero(gameObject);
        // Comes after the possible change of side and before GetMaxHP is read, so that the share
        // is taken of the updated maximum.
        m_combatCtrl.UpdateCombatProps(XEvent.Empty);
        var share = XEffect.GetAddValue(cfg, cfg.GetInt("level", 1));
        // A share of 0.3 of 1000 gives 300 hit points.
        m_propCtrl.SetInt("hp", (int)MathF.Round(share * m_combatCtrl.GetMaxHP()), true);
        m_avatarCtrl.AddFX(cfg.GetGameObject("sender"), cfg.GetString("fx_id_2"));
        AddAttachedEffects(gameObject);
        After(m_animCtrl.GetAnimationLength("Death"), m_behaviorCtrl.Alert);
    }

    public override bool IsTrackable() => false;
}

/// <summary>The unit lies dead for a while and comes back as good as new.</summary>
public sealed class XReliveState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    public override void Start(JsonTree cfg)
    {
        m_avatarCtrl.SetVisible(true);
        if (cfg.GetGameObject("relive_sp") is { } place)
            gameObject.SyncTransform(place);
        // The wait is 10 seconds when the configuration or its entry is missing.
        After(ConfigManager.misc?.GetFloat("arena_relive_time", 10) ?? 10, () =>
        {
            m_behaviorCtrl.Alert();
            m_combatCtrl.RestoreHP(true);
        });
    }

    public override void End() => m_avatarCtrl.SetVisible(true);

    /// <summary>
    /// Only the timer's own way out is open, so a control or a victory pose cannot cut the wait
    /// short.
    /// </summary>
    public override bool CanTransferTo(string new_state, JsonTree ps) => new_state == "Alert";

    public override bool IsTrackable() => false;

    public override bool IsCanUseActivateSkill() => false;

    public override bool IsCanPauseAnimation() => false;
}
