/*
 * Hides the unit, keeps it at the position of its first target and gives that target effects for
 * keep_time. The end of that time, the target's death and a missing target lead to Complete, which
 * brings the unit back and then waits for the paused animation to end. End calls ComeBack too, for
 * a state that is broken off; m_isHidden makes it act once per start.
 */
namespace Crownmere;

/// <summary>The unit vanishes into another, lends it effects, and comes back at its place in the line-up.</summary>
public sealed class XTongXinYiTiState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    readonly List<string> m_effectUIDs = [];
    GameObject? m_target;
    bool m_isHidden;

    GameObject? Sender => Param.GetGameObject("sender");

    public override void Start(JsonTree cfg)
    {
        m_isHidden = true;
        m_animCtrl.Pause();
        m_avatarCtrl.SetVisible(false);
        GlobalManager.playbackRecorder.RecordHidden(gameObject);
        m_target = FirstTarget;
        if (m_target is null)
        {
            Complete();
            return;
        }
        // Comes before any update moves the unit to its target, so fx on the ground appear at the
        // place it left.
        ShowStart();
        m_target.GetEventController().SetEventListener("die", m_behaviorCtrl, OnTargetDie);
        foreach (var id in cfg.GetStringList("attach_effect_id"))
            m_effectUIDs.Add(AddObjectEffecTo(m_target, id));
        After(cfg.GetFloat("keep_time"), Complete);
    }

    public override void End() => ComeBack();

    public override void OnSmartUpdate()
    {
        base.OnSmartUpdate();
        if (!m_isHidden)
            return;
        if (m_target.IsNullOrDead())
            Complete();
        else
            gameObject.Position = m_target.Position;
    }

    public override bool IsTrackable() => false;

    public override bool IsCanUseActivateSkill() => false;

    public override bool IsCanPauseAnimation() => false;

    void ShowStart()
    {
        var fx = Param.GetString("fx_id");
        if (ConfigManager.GetConfig("fx", fx)?.GetString("type") == "attach")
            m_avatarCtrl.AddFX(Sender, fx);
        else
            ShowFx(fx, gameObject.Position);
    }

    void OnTargetDie(XEvent e) => Complete();

    /// <summary>Comes back, and fights on when the animation that was interrupted has ended.</summary>
    void Complete()
    {
        // Comes first because it resumes the animation whose end is awaited next. If
        // AddAnimationEvent returns false, After finishes the state instead.
        ComeBack();
        if (!m_animCtrl.AddAnimationEvent(1, _ => Finish()))
            After(0, Finish);
    }

    void ComeBack()
    {
        if (!m_isHidden)
            return;
        m_isHidden = false;
        m_animCtrl.Resume();
        // Done while the unit is still invisible, so that it isn't seen jumping from the target's
        // place.
        PlaceInFormation();
        m_avatarCtrl.SetVisible(true);
        m_avatarCtrl.AddFX(Sender, Param.GetString("complete_fx_id"));
        GlobalManager.playbackRecorder.RecordCancelHidden(gameObject);
        TakeEffectsBack();
    }

    void PlaceInFormation()
    {
        // No battle, no formation or no position found all give -1, and the unit then stays where
        // it last followed its target.
        var cell = GlobalManager.currentBattleState?.GetFormationController(gameObject)?.FindPositionInFormation(gameObject) ?? -1;
        if (cell == -1)
            return;
        gameObject.Position = GridManager.instance.GetGridCenter(cell);
        GlobalManager.playbackRecorder.RecordSetPosition(gameObject, gameObject.Position);
    }

    void TakeEffectsBack()
    {
        // Effects are removed by the ids kept at Start; on a dead target nothing is taken back.
        if (m_target.IsAlive())
        {
            m_target.GetEventController().RemoveEventListener("die", m_behaviorCtrl, OnTargetDie);
            m_effectUIDs.ForEach(m_target.GetEffectController().RemoveEffect);
        }
        m_effectUIDs.Clear();
        m_target = null;
    }
}
