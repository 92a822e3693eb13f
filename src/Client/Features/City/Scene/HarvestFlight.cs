/*
 * Makes a short-lived icon that shrinks on its way to the resource bar and sets off the bar's
 * effect when it lands. Begin does all of it, and the flight's end callback removes the icon.
 */
namespace Crownmere;

/// <summary>Lets the icon of a resource fly from the city to where the main screen counts it.</summary>
static class HarvestFlight
{
    const float Seconds = 0.5f;
    const int Size = 34;
    const int AboveAll = 9000;

    public static void Begin(Vector3 from, string res)
    {
        // Without a living bar, or an icon for this resource in it, nothing flies.
        if (UIMain.resBar.Alive() is not { } bar || bar.Find(res + "/icon") is not { } target)
            return;
        var flying = new GameObject("resObj", bar.GetComponentInParent<UIMain>()!.gameObject) { Layer = bar.Layer };
        var icon = flying.AddComponent<Sprite>();
        (icon.Width, icon.Height, icon.Depth, icon.SpriteName) = (Size, Size, AboveAll, res);
        // Set once the object has its parent, as a position in the world, like the target's.
        flying.Position = from;
        TweenScale.Begin(flying, Seconds, new(0.7f, 0.7f, 1));
        var flight = TweenPosition.Begin(flying, Seconds, target.Position, inWorld: true);
        flight.Ease = Ease.EaseIn;
        flight.SetOnFinished(() =>
        {
            bar.GetComponent<XResourceBar>()?.StartGetResourceEffect(res);
            flying.Destroy();
        });
    }
}
