namespace Crownmere;

/// <summary>The place of one item in an <see cref="XScrollList"/>, and the object that stands there now, if any.</summary>
public record struct VirtualElement(Vector3 localPosition, GameObject? element = null, bool isPlaceholder = false);
