namespace Crownmere;

/// <summary>A lasting wish to change how a unit stands there.</summary>
public abstract class XModifier(ModifierController ctrl, string type)
{
    public enum STATE { WORKING, DONE, IDLE }

    public string type { get; } = type;

    public GameObject targetObject { get; } = ctrl.gameObject;

    public STATE state { get; protected set; }

    public abstract void Update();

    public void ScheduleToIdle() => state = STATE.IDLE;

    public void ScheduleToWork() => state = STATE.WORKING;
}

/// <summary>Brings a unit to a size, quickly at first and slower as it comes close.</summary>
public sealed class XModifierScale(ModifierController ctrl, float target, float speed, string uid) : XModifier(ctrl, "scale")
{
    const float Near = 0.001f;

    public string uid { get; } = uid == "" ? BattleLocalUIDGenerator.NextUID() : uid;

    public override void Update()
    {
        var scale = targetObject.LocalScale.X;
        scale += (target - scale) * Math.Clamp(GlobalManager.battleTimeMgr.deltaTime * speed, 0, 1);
        targetObject.SetScale(scale);
        if (Math.Abs(scale - target) < Near)
            state = STATE.DONE;
    }
}
