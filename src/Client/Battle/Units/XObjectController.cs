namespace Crownmere;

/// <summary>Knows the components of a fighter, so that the battle steps them without a search.</summary>
public sealed class XObjectController : XBattleSmartBehaviour
{
    public CombatController? combatCtrl { get; private set; }

    public BehaviorController? behaviourCtrl { get; private set; }

    public AvatarController? avatarCtrl { get; private set; }

    public AnimationController? animationCtrl { get; private set; }

    public EventController? battleEventCtrl { get; private set; }

    public MoveController? moveCtrl { get; private set; }

    public ChargeController? chargeCtrl { get; private set; }

    public ActiveSkillController? activeSkillCtrl { get; private set; }

    public PreloadController? preloadCtrl { get; private set; }

    public ItemBoxController? itemboxCtrl { get; private set; }

    /// <summary>Only artifacts have one.</summary>
    public ArtifactCombatController? artifactCtrl { get; private set; }

    public EffectController? effectCtrl { get; private set; }

    /// <summary>Only summoned units have one.</summary>
    public SummonMonsterController? summonMonsterCtrl { get; private set; }

    public ModifierController? modifierCtrl { get; private set; }

    /// <summary>The components that a tick of the battle steps, in that order.</summary>
    public XBattleSmartBehaviour[] InTickOrder { get; private set; } = [];

    public override void OnStart()
    {
        base.OnStart();
        combatCtrl = GetComponent<CombatController>();
        behaviourCtrl = GetComponent<BehaviorController>();
        avatarCtrl = GetComponent<AvatarController>();
        animationCtrl = GetComponent<AnimationController>();
        battleEventCtrl = GetComponent<EventController>();
        moveCtrl = GetComponent<MoveController>();
        chargeCtrl = GetComponent<ChargeController>();
        activeSkillCtrl = GetComponent<ActiveSkillController>();
        preloadCtrl = GetComponent<PreloadController>();
        itemboxCtrl = GetComponent<ItemBoxController>();
        artifactCtrl = GetComponent<ArtifactCombatController>();
        effectCtrl = GetComponent<EffectController>();
        summonMonsterCtrl = GetComponent<SummonMonsterController>();
        modifierCtrl = GetComponent<ModifierController>();

        XBattleSmartBehaviour?[] order =
        [
            animationCtrl, avatarCtrl, behaviourCtrl, battleEventCtrl, moveCtrl, combatCtrl, activeSkillCtrl, chargeCtrl, effectCtrl,
            itemboxCtrl, artifactCtrl, summonMonsterCtrl, modifierCtrl,
        ];
        InTickOrder = [.. order.OfType<XBattleSmartBehaviour>()];
    }
}
