namespace Crownmere;

/// <summary>The unit is frozen in the middle of its movement.</summary>
public sealed class XFrozenState(string control, BehaviorController ctrl) : XHoldState(control, ctrl)
{
    string m_fx_uid = "";

    public override void Start(JsonTree cfg)
    {
        base.Start(cfg);
        m_fx_uid = m_avatarCtrl.AddFX(Param.GetGameObject("sender"), Param.GetString("fx_id"));
        // The ice stays as long as this state, not as long as its own row says.
        if (m_avatarCtrl.GetFx(m_fx_uid) is { } ice)
            ice.keep_time = 0;
        m_animCtrl.PauseCurrentAnimation();
        var time = Param.GetFloat("keep_time", 3);
        GlobalManager.playbackRecorder.RecordFrozen(gameObject, time);
        After(time, Leave);
    }

    public override void End()
    {
        m_avatarCtrl.RemoveFX(m_fx_uid);
        m_animCtrl.ResumeCurrentAnimation();
    }

    public override bool IsCanPauseAnimation() => false;
}
