namespace Crownmere;

/// <summary>One heal: from the values of both units to the hp that it gives.</summary>
public sealed class HealObject
{
    public HealObject(GameObject target, in HealContext healCxt) => throw new NotImplementedException();

    public GameObject? source { get; }

    public GameObject? target { get; set; }

    public JsonTree? skillProp { get; set; }

    /// <summary>What was healed; 0 until <see cref="DoHeal(float)"/>.</summary>
    public int cureValue { get; set; }

    public void DoHeal() => DoHeal(1);

    /// <summary>Heals. <paramref name="depth"/> scales the healer's attack.</summary>
    public void DoHeal(float depth) => throw new NotImplementedException();
}
