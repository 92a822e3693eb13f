namespace Crownmere;

/// <summary>One running attack: its visual effects, its blows and their times, until all of them are done.</summary>
public abstract partial class AttackController : XPauseable
{
    public enum STATE
    {
        START = 0,
        END = 1,
    }

    public STATE state { get; private set; } = STATE.END;

    /// <summary>The kind of the attack, such as "fly".</summary>
    public string attackType { get; protected init; } = "";

    public AttackContext attackCxt { get; set; } = new();

    /// <summary>Calls back after seconds on the attack's own clock; at once for none. The attack waits for it.</summary>
    public void DelayCall(float t, CsCallbackFunc cb) => throw new NotImplementedException();

    public bool IsAttackerDead() => throw new NotImplementedException();

    public virtual void AttackEnd() => throw new NotImplementedException();
}
