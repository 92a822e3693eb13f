namespace Crownmere;

/// <summary>A straight part of an army's way, in the order in which it marches.</summary>
/// <param name="startPos">On the map's plane.</param>
/// <param name="endPos">On the map's plane.</param>
/// <param name="needTime">Seconds from the march's start to the end of this part.</param>
/// <param name="pathTime">Seconds that the army needs for it.</param>
/// <param name="inter">The piece that is in view, if any.</param>
public sealed record MarchPathInfo(Vector2 startPos, Vector2 endPos, float needTime, float pathTime, (Vector2 a, Vector2 b)? inter);
