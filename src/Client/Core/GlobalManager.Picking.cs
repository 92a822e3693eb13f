namespace Crownmere;

/// <remarks>Touches places of the interface in code, as a finger would.</remarks>
public sealed partial class GlobalManager
{
    /// <summary>Calls a method by its name on the foremost visible thing at a place of the world.</summary>
    public static void RayCast2D(Vector3 worldPos, string eventName, object? userdata) =>
        Collider.Pick(worldPos)?.gameObject.Send(eventName, userdata);

    public static void RayCast2DClick(Vector3 worldPos) => RayCast2D(worldPos, "OnClick", null);

    public static void RayCast2DPress(Vector3 worldPos, bool isHover) => RayCast2D(worldPos, "OnPress", isHover);
}
