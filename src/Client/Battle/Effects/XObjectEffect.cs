namespace Crownmere;

/// <summary>An effect that sits on a unit. By itself it only shows, lasts and hands over to the effects that follow it.</summary>
public class XObjectEffect(JsonTree prop) : XEffect(prop)
{
    /// <summary>The unit that has the effect.</summary>
    public GameObject? master { get; }
}
