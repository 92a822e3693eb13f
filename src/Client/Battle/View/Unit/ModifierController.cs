namespace Crownmere;

/// <summary>Brings a unit to the size that the newest of its modifiers wants.</summary>
public sealed class ModifierController : XBattleSmartBehaviour
{
    /// <summary>Answers the uid by which the modifier is cancelled; a new one for an empty uid.</summary>
    public string AddScaleModifier(float value, float speed, string uid) => throw new NotImplementedException();

    public void CancelScaleModifier(string uid) => throw new NotImplementedException();
}
