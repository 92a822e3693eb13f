namespace Crownmere.Server;

/// <summary>What armies of some kinds do at their target. Any action group may say so; they are found by themselves.</summary>
public interface IMarches
{
    /// <summary>Whether a march is one of these.</summary>
    bool Leads(MARCH_TP kind);

    /// <summary>The only map on which it leads them, in place of those who do so elsewhere; null for all others.</summary>
    LandPlan? Land => null;

    /// <summary>Whether a march goes to a place of its own kind, where others than usual receive it.</summary>
    bool GoesTo(March march) => false;

    /// <summary>
    /// Refuses a march that makes no sense, before anybody leaves the city. It can note there what it needs to know later.
    /// </summary>
    /// <param name="owner">Whose army it is.</param>
    /// <param name="march">The army.</param>
    /// <param name="order">What else was asked for, to be read with care.</param>
    void Check(Player owner, March march, JsonTree order);

    /// <summary>Seconds that the army waits in its city before it sets out.</summary>
    int Waits(March march) => 0;

    /// <summary>The time to wait is over.</summary>
    void SetOut(Player owner, March march) { }

    /// <summary>The army's lord has made it faster.</summary>
    void Hurry(Player owner, March march) { }

    /// <summary>The army is there. Much may have changed since it left. What doesn't stay turns back.</summary>
    void Arrive(Player owner, March march);

    /// <summary>The time to stay is over, or the army is called back. It turns back when this is done.</summary>
    void Leave(Player owner, March march) { }
}
