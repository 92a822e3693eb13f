namespace Crownmere;

/// <remarks>What floats above a building: a bubble with something to do, and flames while the city burns.</remarks>
public abstract partial class SceneItem
{
    const float Forever = 0;

    protected const string Flames = "ui/zhuchengzhandouhuoyan";

    /// <summary>Buildings with flames of their own size; none on the plots and on the boat.</summary>
    static readonly Dictionary<string, string?> s_flames = new()
    {
        ["B1"] = "_castle", ["B2"] = "_wall", ["B13"] = "_warchTower", ["B3"] = "_res", ["B4"] = "_res", ["B5"] = "_res", ["B6"] = "_res",
        ["B11"] = "_res", ["B17"] = "_res", ["B24"] = "_res", [NoBuilding] = null, ["B28"] = null,
    };

    /// <summary>A bubble above a building: what it shows, and what a tap on it does. An urgent one is red.</summary>
    protected sealed record Tip(string Icon, Action Tap, bool IsUrgent = false);

    /// <summary>What the building wants of the player now.</summary>
    protected virtual Tip? Wish => null;

    protected Tip? ShownTip { get; private set; }

    /// <summary>Shows the bubble for the building's wish. A new star comes first.</summary>
    protected void CheckTip()
    {
        var hasStar = m_data?.GetInt("tips") > 0 && !City.BuildingIsInQueue(idu);
        var tip = hasStar ? new("star_on", ShowStar) : IsOpen ? Wish : null;
        var bubble = xSubObject("TipBg");
        if (tip is not null)
        {
            bubble.GetComponent<Sprite>()!.SpriteName = tip.IsUrgent ? "Image_hongziyuankuang" : "image_huangkuang";
            bubble.GetWidget<Sprite>("icon").SpriteName = tip.Icon;
            bubble.SetListener(_ => tip.Tap());
            if (ShownTip is null)
                PopUp(bubble);
        }
        bubble.SetActive(tip is not null);
        ShownTip = tip;
    }

    protected void ShowStar() => UIBuildingUpgradeStar.Show(m_build_lv, idu, m_build_id, null);

    protected bool HasRed(string dot) => Guide.IsNeedHandle(dot);

    /// <summary>The fire on the building; the whole city burns when its wall does.</summary>
    protected virtual string? Fire =>
        Player.GetInt("wall_fire_tips") == 1 && s_flames.GetValueOrDefault(m_build_id, "") is { } size ? Flames + size : null;

    /// <summary>Lets an effect play at one of the item's places for as long as it is named, or none.</summary>
    protected void ShowEffect(string place, string? path, float seconds = Forever)
    {
        var at = gameObject.Find(place)!;
        at.SetActive(path is not null);
        if (path is null)
            at.DiscardChildren();
        else if (at.Children.Count == 0)
            UIMgr.instance.PlayFX(m_buildIcon, path, seconds, at)!.LocalPosition = Vector3.Zero;
    }

    static void PopUp(GameObject bubble)
    {
        bubble.LocalScale = new(0.3f, 0.3f, 1);
        TweenScale.Begin(bubble, 0.25f, Vector3.One).Ease = Ease.BounceOut;
    }
}
