namespace Crownmere;

/// <summary>The gate to the levels of the campaign. What the heroes bring home by themselves piles up in front of it.</summary>
public sealed class TransferItem : SceneItem
{
    const int MostMinutes = 360;

    protected override string Feature => "BARRIERALL";

    protected override string[] Watched => ["dungeonView"];

    protected override string[] RedDots => [Feature];

    protected override Tip? Wish => HangUp.Elapsed >= ConfigManager.rules.GetInt("limit_time_on")
        ? new("icon_TreasureChest@Gold", OnTap)
        : null;

    protected override void OnTap()
    {
        if (IsOpen)
            UICloudLoading.Show(true, static _ => UILevel.ShowLatest());
        else
            Features.ShowUnlockTip(Feature, false);
    }

    protected override void Build()
    {
        base.Build();
        UpdateMiJing();
    }

    void UpdateMiJing()
    {
        var minutes = Math.Min(HangUp.Elapsed / 60, MostMinutes);
        var count = minutes switch { < 3 => 0, <= 5 => 1, <= 40 => 11, _ => 11 + (minutes - 10) / 30 };
        ShowPile(count);
    }

    /// <summary>The pieces always lie at the same places, so that the pile only grows.</summary>
    void ShowPile(int count)
    {
        var pile = gameObject.GetElement("MiJings");
        foreach (var fetched in pile.Children.Skip(count).ToArray())
            XStyleMgr.DestroyWidget(fetched);
        var random = new Random(3);
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI * (1 + random.NextSingle()));
            var place = new Vector3(cos, sin * 0.6f, 0) * (75 + random.Next(25));
            if (i >= pile.Children.Count)
                XStyleMgr.AddWidget(pile, "MiJing")!.LocalPosition = place;
        }
    }
}
