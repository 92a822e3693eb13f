namespace Crownmere;

/// <summary>Lets the icon of a resource fly from the city to where the main screen counts it.</summary>
static class HarvestFlight
{
    const float Seconds = 0.5f;
    const int Size = 34;
    const int AboveAll = 9000;

    /// <param name="field">What the resource comes from.</param>
    public static void Begin(GameObject field, string res)
    {
        var hud = UIMgr.instance.FindUI(UIMain.Name);
        var flying = new GameObject("resObj", hud ?? field.Parent) { Layer = field.Layer };
        var icon = flying.AddComponent<Sprite>();
        (icon.Width, icon.Height, icon.Depth, icon.SpriteName) = (Size, Size, AboveAll, res);
        flying.Position = field.Position;

        var bar = hud?.FindDeep("Resources");
        // Without the main screen it leaves at the top.
        var to = bar?.Find(res + "/icon")?.Position ?? new(0, 1, 0);
        TweenScale.Begin(flying, Seconds, new(0.7f, 0.7f, 1));
        var flight = TweenPosition.Begin(flying, Seconds, to, inWorld: true);
        flight.Ease = Ease.EaseIn;
        flight.SetOnFinished(() =>
        {
            bar?.Send("StartGetResourceEffect", res);
            flying.Destroy();
        });
    }
}
