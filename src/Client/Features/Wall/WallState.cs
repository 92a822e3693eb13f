namespace Crownmere;

/// <summary>How whole the city wall is. While it burns it loses durability each second.</summary>
readonly record struct WallState(int Durability, int Full, int FireEnd, int LossPerSecond)
{
    public bool IsBurning => FireEnd > Game.Now;

    /// <summary>A fire takes its toll every second.</summary>
    public bool IsDamaged => IsBurning || Durability < Full;

    /// <summary>Nothing is left of it before the fire goes out by itself.</summary>
    public bool Falls => IsBurning && Durability <= (long)LossPerSecond * (FireEnd - Game.Now);

    public static WallState Now
    {
        get
        {
            var wall = City.Wall_data?.GetSubJsonTree("wall_info") ?? JsonTree.Empty;
            var loss = City.GetCurBuildingCfg(EnumBuildName.Door)?.GetInt("effect.cut_back") ?? 0;
            var end = wall.GetInt("fire_type") == CityNews.OnFire ? wall.GetInt("fire_end_time") : 0;
            // What stood when the server last told of it has burnt on since.
            var burnt = Math.Max(0, Math.Min(Game.Now, end) - wall.GetInt("fire_time")) * loss;
            return new(Math.Max(0, Math.Min(wall.GetInt("hp"), wall.GetInt("max_hp")) - burnt), wall.GetInt("max_hp"), end, loss);
        }
    }

    /// <summary>Shows the durability in a bar, which shrinks while the wall burns.</summary>
    /// <param name="ended">Called when nothing is left of it, or the fire is out.</param>
    public void Show(GameObject bar, Action ended)
    {
        var (left, isBurning) = (Durability, IsBurning && LossPerSecond > 0);
        bar.GetWidget<Slider>("bar").Value = Full > 0 ? (float)Durability / Full : 1;
        bar.GetWidget<Label>("MaxValue").SetText($"/ {XUtil.ToFormatString(Full, 1)}");
        bar.GetWidget<Label>("CurValue").SetText(XUtil.ToFormatString(left, 1));
        var number = bar.GetWidget<XNumIncrease>("CurValue");
        number.StopIncrease();
        var slide = bar.GetComponent<XProgressSlideBar>()!;
        slide.Stop(false);
        if (!isBurning)
            return;
        number.isReduce = true;
        number.StartIncrease(left, LossPerSecond, Math.Max(0, left - LossPerSecond * (FireEnd - Game.Now)), () => ended(), 1);
        slide.StartProgress(left / LossPerSecond, Full / LossPerSecond, true);
    }
}
