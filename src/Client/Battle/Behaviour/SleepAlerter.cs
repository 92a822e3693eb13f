namespace Crownmere;

/// <summary>Watches over a sleeping unit and wakes it when an enemy comes near.</summary>
public sealed class SleepAlerter : Component
{
    /// <summary>The sleeper.</summary>
    public GameObject? alerter_object { get; set; }
}
