namespace Crownmere;

/// <remarks>How an alliance's building is: being built or pulled down, damaged or on fire.</remarks>
public abstract partial class XMapItem
{
    const string Smoke = "smoke_", Flames = "fire_";

    protected void ShowBuildingFx(JsonTree? data)
    {
        var status = StatusOf(data);
        var sign = status switch
        {
            FlagState.FLAG_STATE_BUILDING => "icon_lianmengjianzhujianzao",
            FlagState.FLAG_STATE_REMOVE => "icon_lianmengjianzhuchaichu",
            _ => "",
        };
        if (Optional<Sprite>("buildingFlag") is { } flag)
        {
            flag.gameObject.SetActive(sign != "");
            flag.SetSpriteName(sign);
        }
        var isAtWork = status == FlagState.FLAG_STATE_REMOVE
            || status == FlagState.FLAG_STATE_BUILDING && data!.GetInt("info.memberNum") > 0;
        PlayBuildingFx(isAtWork, "ui/jianzaotexiao1");
    }

    protected void ShowBurnOrDamageFx(JsonTree? data) =>
        Burn(FireOf(StatusOf(data)));

    /// <summary>How the pictures of what a damaged or burning building gives off begin.</summary>
    internal static string FireOf(FlagState status) =>
        status switch { FlagState.FLAG_STATE_DAMAGE => Smoke, FlagState.FLAG_STATE_FIRE => Flames, _ => "" };

    /// <param name="what">How the names of the pictures begin; empty to put it out.</param>
    internal static void Burn(SpriteAnimation? fire, string what)
    {
        if (fire is null)
            return;
        fire.gameObject.SetActive(what != "");
        fire.NamePrefix = what;
    }

    /// <summary>Smoke and flames of a lord's city, by the number that the server sends.</summary>
    internal static string CityFire(JsonTree cell) => cell.GetInt("info.attack") switch { 1 => Smoke, 2 => Flames, _ => "" };

    protected void Burn(string what) => Burn(Optional<SpriteAnimation>("Fire"), what);

    void PlayBuildingFx(bool isPlayUpgradeAnim, string path)
    {
        if (gameObject.Find("UpgradeBuildingAnim") is not { } place)
            return;
        place.SetActive(isPlayUpgradeAnim);
        if (!isPlayUpgradeAnim)
        {
            foreach (var effect in place.Children.ToArray())
                effect.Discard();
        }
        else if (place.Children.Count == 0)
            UIMgr.instance.PlayFX(xWidget<Widget>("castle"), path, 0, place);
    }

    static FlagState StatusOf(JsonTree? data) => data?.GetEnum<FlagState>("info.groupbuildStatus") ?? FlagState.FLAG_STATE_NULL;
}
