namespace Crownmere;

/// <summary>A hero's figure with his quality, stars, level and power.</summary>
public sealed class XHeroPreviewer : XUIBehaviour
{
    static readonly Color s_captain = new(69 / 255f, 158 / 255f, 180 / 255f);

    public bool show_level { get; set; } = true;

    /// <summary>Says beside the level that he leads.</summary>
    public bool show_captain { get; set; }

    /// <summary>What the lord rides, if the figure is his own.</summary>
    public string ride { get; set; } = "";

    public JsonTree hero
    {
        get;
        set
        {
            field = value;
            UpdateUI(false);
        }
    } = JsonTree.Empty;

    /// <summary>A hero of a team that is being made up, where the player may turn the figure.</summary>
    public JsonTree editTeamHero
    {
        get => hero;
        set
        {
            hero = value;
            UpdateUI(true);
        }
    }

    public void SetPower(int power) => xLabel("hero_power").SetInt(power);

    void UpdateUI(bool canTurn)
    {
        var view = xWidget<XModelPreviewer>("view");
        view.isCanRotate = canTurn;
        view.PreviewModel(hero.GetString("res_path"), 1, hero.GetString("type") == "master" ? ride : "");
        xLabel("hero_quality").SetText(HeroCaption.Quality(hero, out var color));
        xLabel("hero_quality").Color = color;
        xWidget<XList>("stars").Resize(HeroController.GetHeroStar(hero));
        xLabel("hero_level").SetText(!show_level ? "" : BuildingStars.Level(hero.GetInt("level"))
            + (show_captain ? $" ({Localization.Get("s_captain")})" : ""));
        xLabel("hero_level").Color = show_level && show_captain ? s_captain : Color.White;
    }
}
