namespace Crownmere;

/// <summary>A cheering hero with his name, title, quality and stars. One whom nobody knows yet is a shadow.</summary>
public sealed class XHeroView : XUIBehaviour
{
    public JsonTree hero
    {
        get;
        set
        {
            field = value;
            UpdateUI(true);
        }
    } = JsonTree.Empty;

    /// <summary>A hero who awakens, and whom the player can't turn.</summary>
    public JsonTree awakHero
    {
        get => hero;
        set
        {
            hero = value;
            UpdateUI(false);
        }
    }

    public void SetAwakeLbl(string str)
    {
        if (str != "")
            ShowText("awak", str);
    }

    public void SetState(string str) => ShowText("state", str);

    public void SetGray(bool b)
    {
        SetAwakGray(b);
        xSubObject("unknown").SetActive(b);
        xSubObject("value").SetActive(!b);
    }

    /// <summary>Shows the shadow alone; what is known of the hero stays.</summary>
    public void SetAwakGray(bool b)
    {
        xWidget<XModelPreviewer>("View").SetShadow(b);
        xSubObject("unknown").SetActive(false);
        xSubObject("value").SetActive(true);
    }

    void UpdateUI(bool canTurn)
    {
        var own = XColorTable.QualityToColor(hero.GetInt("quality"));
        xLabel("HeroName").SetText(HeroCaption.Name(hero));
        xLabel("HeroTitle").SetTextKey(hero.GetString("name"));
        xLabel("HeroQuality").SetText(HeroCaption.Quality(hero, out _));
        xLabel("HeroName").Color = xLabel("HeroQuality").Color = own;
        var view = xWidget<XModelPreviewer>("View");
        (view.prefixAnimName, view.isCanRotate) = ("Win", canTurn);
        view.PreviewModel(hero.GetString("res_path"), 1);
        xWidget<XList>("Star").Resize(HeroController.GetHeroStar(hero));
    }

    void ShowText(string part, string text)
    {
        xSubObject(part).SetActive(true);
        xLabel(part).SetText(text);
    }
}
