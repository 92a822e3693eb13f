namespace Crownmere;

/// <summary>Knows the components of a fighter, so that the battle steps them without a search.</summary>
public sealed class XObjectController : XBattleSmartBehaviour
{
    static readonly Type[] s_order =
    [
        typeof(AnimationController), typeof(AvatarController), typeof(BehaviorController), typeof(EventController), typeof(MoveController),
        typeof(CombatController), typeof(ActiveSkillController), typeof(ChargeController), typeof(EffectController),
        typeof(ItemBoxController), typeof(ArtifactCombatController), typeof(SummonMonsterController), typeof(ModifierController),
    ];

    /// <summary>The components that a tick of the battle steps, in that order.</summary>
    public XBattleSmartBehaviour[] InTickOrder { get; private set; } = [];

    public override void OnStart() => InTickOrder = [.. s_order.Select(gameObject.GetComponent).OfType<XBattleSmartBehaviour>()];
}
