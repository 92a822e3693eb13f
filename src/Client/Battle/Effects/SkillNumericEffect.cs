namespace Crownmere;

/// <summary>Changes the values that a unit fights with while it uses one skill. That skill holds it, not the unit.</summary>
public sealed class SkillNumericEffect(JsonTree prop) : XEffect(prop)
{
}
