namespace Crownmere;

/// <summary>Knows the components of a unit that only shows a recorded battle.</summary>
public sealed class XViewObjectController : XBattleSmartBehaviour
{
    public AnimationController? animationCtrl { get; private set; }

    public BehaviorController? behaviourCtrl { get; private set; }

    public MoveController? moveCtrl { get; private set; }

    public BounceController? bounceCtrl { get; private set; }

    public HitFlyController? hitFlyCtrl { get; private set; }

    public JumpAndAttackController? jumpAndAttackCtrl { get; private set; }

    public HitBackController? hitBackCtrl { get; private set; }

    public FrozenController? frozenCtrl { get; private set; }

    public HiddenController? hiddenCtrl { get; private set; }

    public PreloadController? preloadCtrl { get; private set; }

    public ChargeController? chargeCtrl { get; private set; }

    public CircleController? circleCtrl { get; private set; }

    public LineController? lineCtrl { get; private set; }

    public MaterialController? meterialCtrl { get; private set; } // sic

    public AvatarController? avatarCtrl { get; private set; }

    public ItemBoxController? itemboxCtrl { get; private set; }

    public ModifierController? modifierCtrl { get; private set; }

    public EventController? battleEventCtrl { get; private set; }

    /// <summary>The components that a tick of the battle steps, in that order.</summary>
    public XBattleSmartBehaviour[] InTickOrder { get; private set; } = [];

    public override void OnStart()
    {
        base.OnStart();
        animationCtrl = GetComponent<AnimationController>();
        behaviourCtrl = GetComponent<BehaviorController>();
        moveCtrl = GetComponent<MoveController>();
        bounceCtrl = GetComponent<BounceController>();
        hitFlyCtrl = GetComponent<HitFlyController>();
        jumpAndAttackCtrl = GetComponent<JumpAndAttackController>();
        hitBackCtrl = GetComponent<HitBackController>();
        frozenCtrl = GetComponent<FrozenController>();
        hiddenCtrl = GetComponent<HiddenController>();
        preloadCtrl = GetComponent<PreloadController>();
        chargeCtrl = GetComponent<ChargeController>();
        circleCtrl = GetComponent<CircleController>();
        lineCtrl = GetComponent<LineController>();
        meterialCtrl = GetComponent<MaterialController>();
        avatarCtrl = GetComponent<AvatarController>();
        itemboxCtrl = GetComponent<ItemBoxController>();
        modifierCtrl = GetComponent<ModifierController>();
        battleEventCtrl = GetComponent<EventController>();

        XBattleSmartBehaviour?[] order =
        [
            animationCtrl, behaviourCtrl, moveCtrl, bounceCtrl, hitFlyCtrl, jumpAndAttackCtrl, hitBackCtrl, frozenCtrl, hiddenCtrl,
            preloadCtrl, chargeCtrl, circleCtrl, lineCtrl, meterialCtrl, avatarCtrl, itemboxCtrl, modifierCtrl, battleEventCtrl,
        ];
        InTickOrder = [.. order.OfType<XBattleSmartBehaviour>()];
    }
}
