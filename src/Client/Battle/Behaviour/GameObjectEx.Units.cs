using System.Diagnostics.CodeAnalysis;

namespace Crownmere;

/// <remarks>How a battle unit fares, told by its behaviour.</remarks>
public static partial class GameObjectEx
{
    public static bool IsNullOrDead([NotNullWhen(false)] this GameObject? go) => !go.IsAlive() || go.IsDead();

    /// <summary>A unit without a behaviour counts as dead.</summary>
    public static bool IsDead(this GameObject go)
    {
        if (go.GetBehaviorController() is { } behaviour)
            return behaviour.currentStateName is "Death" or "Relive";
        GlobalManager.LogException(new InvalidOperationException(
            $"GameObjectEx.IsDead exception go name{go.Name}current state{GlobalManager.currentState?.name}"));
        return true;
    }

    public static bool IsDeadOrSleeping(this GameObject go) =>
        go.IsDead() || go.GetBehaviorController().currentStateName == "Sleep";

    public static bool IsInCombatState(this GameObject go) =>
        !go.IsDeadOrSleeping() && go.GetBehaviorController().currentStateName is not ("Happy" or "CombatOver");

    /// <summary>Whether enemies may aim at the unit.</summary>
    public static bool IsTrackable([NotNullWhen(true)] this GameObject? go) =>
        go.IsAlive() && !(GlobalManager.isPlayback && Is(go, "view_obj_death")) && go.GetBehaviorController()?.IsTrackable() == true;

    /// <summary>Whether the unit fights on the side that the player sees as his.</summary>
    public static bool IsMainPlayerHero(this GameObject hero) =>
        hero.GetPropController().GetString("camp") == GlobalManager.main_combat_actor.GetPropController().GetString("camp");
}
