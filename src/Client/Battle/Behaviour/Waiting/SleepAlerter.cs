namespace Crownmere;

/// <summary>Watches over a sleeping unit and wakes it when an enemy comes near.</summary>
public sealed class SleepAlerter : Component
{
    /// <summary>The watched circle is wider than the sight of a unit that is awake.</summary>
    const float WiderThanSight = 1.5f;

    /// <summary>The sleeper.</summary>
    public GameObject? alerter_object { get; set; }

    public void Watch()
    {
        if (alerter_object.Alive() is not { } sleeper || GlobalManager.currentBattleState?.GetEnemyHeroList(sleeper) is not { } enemies)
            return;
        var radius = sleeper.GetBehaviorController().alertRadius * WiderThanSight;
        foreach (var enemy in enemies)
            if (!enemy.IsNullOrDead() && Vector3.Distance(enemy.Position, sleeper.Position) <= radius)
            {
                sleeper.GetBehaviorController().Alert();
                gameObject.Destroy();
                return;
            }
    }
}
