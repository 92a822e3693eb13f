namespace Crownmere.Engine;

/// <summary>Moves a panel to a place as a spring would. Strength 8 is usual, 1000 is practically at once.</summary>
public sealed class SpringMove : Component
{
    public Vector3 Target { get; set; }

    public float Strength { get; set; } = 8;

    public Action? OnFinished { get; set; }

    public bool IsMoving => Enabled;

    public static SpringMove Begin(GameObject panel, Vector3 target, float strength)
    {
        var spring = panel.GetOrAdd<SpringMove>();
        (spring.Target, spring.Strength, spring.OnFinished) = (target, strength, null);
        spring.Enabled = true;
        return spring;
    }

    /// <summary>Where a panel will come to rest, so that two quick steps go twice as far as one.</summary>
    public static Vector3 GoalOf(GameObject panel) =>
        panel.GetComponent<SpringMove>() is { IsMoving: true } spring ? spring.Target : panel.LocalPosition;

    public void Stop() => Enabled = false;

    protected internal override void Update()
    {
        var left = Target - gameObject.LocalPosition;
        var by = left * (1 - MathF.Exp(-Strength * Time.UnscaledDelta));
        var done = (left - by).LengthSquared() < 0.01f;
        if (done) by = left;
        if (gameObject.GetComponent<ScrollView>() is { } view) view.MoveRelative(by);
        else gameObject.LocalPosition += by;
        if (!done) return;
        Enabled = false;
        OnFinished?.Invoke();
    }
}
