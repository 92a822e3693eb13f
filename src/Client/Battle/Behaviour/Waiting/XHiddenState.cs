namespace Crownmere;

/// <summary>The unit is out of everybody's reach for some time.</summary>
public sealed class XHiddenState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    public override void Start(JsonTree cfg) => After(Param.GetFloat("keep_time"), Finish);

    public override bool IsTrackable() => false;

    public override bool IsCanUseActivateSkill() => false;

    public override bool IsCanPauseAnimation() => false;
}
