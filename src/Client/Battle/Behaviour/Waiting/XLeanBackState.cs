namespace Crownmere;

/// <summary>The unit flinches at a hit.</summary>
public sealed class XLeanBackState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    public override void Start(JsonTree cfg) => PlayThen("Damage", Finish);
}
