/*
 * Swaps the closed and opened pictures of a box and runs its pulse; SetBoxOpen ends a highlight,
 * so SetHighlight(true) has to come after it.
 */
namespace Crownmere;

/// <summary>A single reward box: closed, open, or pulsing while it waits to be opened.</summary>
public sealed class XBox : XUIBehaviour
{
    const float PulseSeconds = 0.5f, PulseSize = 1.1f;

    public void SetBoxOpen(bool isOpen)
    {
        SetHighlight(false);
        gameObject.Find("normal")?.SetActive(!isOpen);
        gameObject.Find("opened")?.SetActive(isOpen);
    }

    public void SetHighlight(bool highlight)
    {
        gameObject.Find("light")?.SetActive(highlight);
        // The old pulse stops before the scale is reset, or it could go on resizing the box.
        if (gameObject.GetComponentInChildren<TweenScale>(inactiveToo: true) is { } running)
            running.Enabled = false;
        gameObject.LocalScale = Vector3.One;
        if (highlight)
            TweenScale.Begin(gameObject, PulseSeconds, new(PulseSize)).Style = TweenStyle.PingPong;
    }
}
