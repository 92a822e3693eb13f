namespace Crownmere;

/// <summary>Lets the icon of a resource fly from the city to where the main screen counts it.</summary>
static class HarvestFlight
{
    const float Seconds = 0.5f;
    const int Size = 34;

    public static void Begin(Vector3 from, string res)
    {
        var flying = new GameObject("resObj", GlobalManager.hudRoot) { Layer = GlobalManager.hudRoot.Layer };
        var icon = flying.AddComponent<Sprite>();
        (icon.Width, icon.Height, icon.SpriteName) = (Size, Size, res);
        flying.Position = from;

        var bar = UIMgr.instance.FindUI("UIMainUI")?.FindDeep("Resources");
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
