namespace Crownmere;

/// <summary>A ball of glass in which holy water rises and sinks.</summary>
public sealed class WaterOrb : Component
{
    /// <summary>The part that it takes a second to fill.</summary>
    const float Speed = 0.8f;

    /// <summary>The rim of the ball above and below the water.</summary>
    const float Rim = 1 / 12f;

    public Sprite? Water;

    /// <summary>How full it becomes, from 0 to 1.</summary>
    public float Goal { get; set; }

    protected override void Update()
    {
        if (!Water.IsAlive())
            return;
        var step = Speed * Time.Delta;
        Water.FillAmount += Math.Clamp(Rim + Math.Clamp(Goal, 0, 1) * (1 - 2 * Rim) - Water.FillAmount, -step, step);
    }
}
