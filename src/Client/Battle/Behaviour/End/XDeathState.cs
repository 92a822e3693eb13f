/*
 * Takes a unit from its last blow to either a new life or its removal. Start empties its values,
 * asks through the event "reborn" whether an effect raises it, and tells others of the death
 * accordingly. When the death clip is over, Vanish reads that answer: it goes on to "Reborn", or
 * fades the unit out and lets Remove destroy it.
 */
namespace Crownmere;

/// <summary>The unit dies: it falls, and either rises again or fades away.</summary>
public sealed class XDeathState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    const float FadeTime = 2;

    JsonTree? m_rebornPs;

    public bool isWaitForReborn { get; private set; }

    /// <summary>It rises again, and on its own side.</summary>
    public bool WillFightOn => isWaitForReborn && m_rebornPs?.GetInt("reborn_change_camp") != 1;

    static BattleState? Battle => GlobalManager.currentBattleState;

    public override void Start(JsonTree cfg)
    {
        m_propCtrl.SetInt("rage", 0, true);
        m_propCtrl.SetBool("show_blood_bar", false, true);
        m_propCtrl.SetInt("hp", 0, true);
        After(m_animCtrl.GetAnimationLength("Death"), Vanish);

        // Must come before the record, the news and the clearing below, which all depend on the
        // answer.
        AskForRebirth();
        GlobalManager.playbackRecorder.RecordHeroDeath(gameObject, isWaitForReborn);
        // For its old side a unit that rises on the other one is dead.
        if (!WillFightOn)
            Announce();
        // A unit that will rise skips this and keeps its effects and its cell.
        if (!isWaitForReborn)
        {
            if (gameObject.IsCaptive())
                ReturnCaptive();
            ShedEffects();
            GridManager.instance.ClearStandPos(gameObject);
        }
        PlayWithSound("Death");
    }

    public override bool CanTransferTo(string new_state, JsonTree ps) => new_state is "Relive" or "Reborn";

    public override bool IsTrackable() => false;

    public override bool IsCanUseActivateSkill() => false;

    /// <summary>An effect on the unit may answer that it raises the unit again.</summary>
    void AskForRebirth()
    {
        var info = DeathInfo.Allocate();
        // Listeners write their answer into info during this call; it is read right after and
        // before info returns to the pool.
        m_eventCtrl.FireEvent("reborn", JsonTree.Create("death_info", info));
        (isWaitForReborn, m_rebornPs) = (info.isReborn, info.ps);
        DeathInfo.Free(info);
    }

    void Announce()
    {
        var news = JsonTree.Create("gameObject", gameObject, "killer", Param.GetGameObject("killer"));
        m_eventCtrl.FireEvent("die", news);
        GlobalManager.battleEventService.FireEvent("die", news);
    }

    void ReturnCaptive()
    {
        // The order matters: the unit leaves the formation of its present camp, changes camp, and
        // only then is the formation looked up again to take it in. The news of its death has gone
        // out by now, still under the captor's camp.
        Battle?.GetFormationController(gameObject)?.RemoveHero(gameObject);
        m_combatCtrl.SetCamp(m_propCtrl.GetString("old_camp"));
        Battle?.GetFormationController(gameObject)?.AddHero(gameObject);
    }

    void Vanish()
    {
        if (isWaitForReborn)
        {
            GlobalManager.battleEventService.FireEvent("request_relive", JsonTree.Create("gameObject", gameObject));
            m_behaviorCtrl.GotoState("Reborn", m_rebornPs);
            return;
        }
        m_avatarCtrl.FadeOut(FadeTime);
        After(FadeTime, Remove);
    }

    void Remove()
    {
        // The corpse needs the unit's position, so it is made before the unit is destroyed.
        if (!m_propCtrl.GetBool("is_not_create_corpse"))
            Battle?.CreateCorpse(gameObject.Position);
        Battle?.GetFormationController(gameObject)?.RemoveHero(gameObject);
        ObjectBuilder.DestroyXObject(gameObject);
    }
}
