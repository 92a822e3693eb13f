namespace Crownmere;

/// <summary>The unit flinches at a hit.</summary>
public sealed class XLeanBackState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    public override void Start(JsonTree cfg)
    {
        base.Start(cfg);
        PlayThen("Damage", Finish);
    }
}
