/*
 * Turns a bare model into a working unit, either a fighter or a mere view of a recorded one. Both
 * ways first place the model in the scene and load its properties, then add the components, and
 * start them only when all are attached. A fighter is also entered in the battle state and in the
 * recording before it starts.
 */
namespace Crownmere;

/// <remarks>What makes a unit of a model.</remarks>
public sealed partial class ObjectBuilder
{
    /// <summary>A fighter's components in the order in which they start.</summary>
    static readonly Type[] s_fighterParts =
    [
        typeof(AnimationController), typeof(MoveController), typeof(CombatController), typeof(ActiveSkillController),
        typeof(BehaviorController), typeof(PreloadController), typeof(ChargeController), typeof(AvatarController),
        typeof(EffectController), typeof(ItemBoxController), typeof(ModifierController),
    ];

    /// <summary>The components of a unit that only shows a recorded battle, in the order in which they start.</summary>
    static readonly Type[] s_viewParts =
    [
        typeof(AnimationController), typeof(BehaviorController), typeof(MoveController), typeof(BounceController),
        typeof(HitFlyController), typeof(JumpAndAttackController), typeof(HitBackController), typeof(FrozenController),
        typeof(HiddenController), typeof(PreloadController), typeof(ChargeController), typeof(CircleController),
        typeof(LineController), typeof(MaterialController), typeof(AvatarController), typeof(ItemBoxController),
        typeof(ModifierController), typeof(XViewObjectController),
    ];

    /// <summary>Makes a fighter of a model and enters it in the running battle.</summary>
    public static void InitXObject(GameObject master, GameObject? xo, JsonTree ps, Vector3 pos, Quaternion orient)
    {
        // The model is null when loading failed, which the loader has already logged.
        if (!xo.IsAlive())
            return;
        if (!GlobalManager.sceneRoot.IsAlive())
        {
            // The player has left the place while the model loaded.
            xo.DestroyNow();
            return;
        }
        // A failure is logged and goes no further, so CreateXObject still returns the model, with
        // whatever parts it had got by then.
        try
        {
            PutIntoScene(xo, ps);
            var target = xo.AddComponent<RayTarget>();
            (target.Radius, target.Height) = (1, ps.GetFloat("radius", 1));
            AddParts(xo, s_fighterParts);
            // These parts depend on the unit's record, so they can't be in the fixed list. They
            // come before StartParts so that they are started with the rest.
            if (ps.GetString("type") == "artifact")
                xo.AddComponent<ArtifactCombatController>();
            if (ps.GetBool("is_summon"))
                xo.AddComponent<SummonMonsterController>();
            xo.AddComponent<XObjectController>();
            GlobalManager.currentBattleState?.AddHeroProp(ps);
            GlobalManager.playbackRecorder.RecordCreateXViewObject(master, ps, pos, orient);
            StartParts(xo);
        }
        catch (Exception ex)
        {
            GlobalManager.LogException(ex, ps);
        }
    }

    /// <summary>
    /// Unlike InitXObject, this neither records the unit nor enters it in the battle, and
    /// exceptions reach the caller.
    /// </summary>
    public static void InitXViewObject(GameObject? xo, JsonTree ps)
    {
        if (!xo.IsAlive())
            return;
        PutIntoScene(xo, ps);
        xo.Name = Localization.Get(ps.GetString("name"));
        AddParts(xo, s_viewParts);
        StartParts(xo);
    }

    /// <summary>
    /// The properties are filled and started here, ahead of the other parts, because those read
    /// them while starting, as ArtifactCombatController does with "sub_type" and "actor".
    /// </summary>
    static void PutIntoScene(GameObject xo, JsonTree ps)
    {
        GameObjectEx.SetParent(xo, GlobalManager.sceneRoot, resetLocal: false);
        xo.SetScale(ps.GetFloat("scale", 1));
        (xo.Tag, xo.Layer) = (GlobalManager.TAG_LOGIC_OBJECT, Layers.Find(GlobalManager.TAG_LOGIC_OBJECT));
        xo.GetOrAdd<EventController>();
        var props = xo.GetOrAdd<PropController>();
        props.SetJson(ps);
        props.StartNow();
    }

    /// <summary>
    /// Parts that the model already has are kept, not doubled.
    /// </summary>
    static void AddParts(GameObject xo, Type[] parts)
    {
        foreach (var part in parts)
            if (xo.GetComponent(part) is null)
                xo.AddComponent(part);
    }

    /// <summary>
    /// Two passes let OnLateStart count on every listed part having started. The list is a copy, so
    /// a part that is added during a start doesn't disturb the loops, but isn't started by them
    /// either.
    /// </summary>
    static void StartParts(GameObject xo)
    {
        var parts = xo.GetComponents<XBattleSmartBehaviour>().ToList();
        foreach (var part in parts)
            part.StartNow();
        foreach (var part in parts)
            part.OnLateStart();
    }
}
