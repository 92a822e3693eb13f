namespace Crownmere;

/// <summary>A hero's head in the frame of his quality, with his kind of troops, level and stars. All screens show heroes so.</summary>
public class XHeroHead : XUIBehaviour
{
    const string Frame = "hero_quality_border_", Mask = "texture/mask/hero_head_mask", Away = "toplay_icon";
    const int BestQuality = 6, BestGrade = 4;

    bool m_showStar = true;

    public XTextureWithMaterial? Bg => Part<XTextureWithMaterial>("bg");

    public XTextureWithMaterial? Icon => Part<XTextureWithMaterial>("heroIcon");

    public Sprite? Border => Part<Sprite>("border");

    public Sprite? HeroType => Part<Sprite>("heroType");

    public Sprite? Lord => Part<Sprite>("lord");

    public Sprite? LordState => Part<Sprite>("lord_state");

    public GameObject? LvBg => xSubObject("lvBg");

    public Label? LvLabel => Part<Label>("lvLab");

    public GameObject? Grade => xSubObject("grade");

    public GameObject? Tick => xSubObject("tick");

    static MainActorController? MainActorCtrl => GlobalManager.main_actor.Alive()?.GetMainActorController();

    /// <param name="hero">The hero's record.</param>
    /// <param name="isUnlock">The player has him; others are grey, without level and stars.</param>
    /// <param name="show_lord">Marks the hero whose face the lord wears.</param>
    /// <param name="lord_hid">That hero; empty for the player's own.</param>
    /// <param name="show_lord_state">Shows where the lord is.</param>
    /// <param name="show_march">Marks a hero who is out on a march.</param>
    /// <param name="checkHeroInLan">The level of a hero in a slot of the magic door has a colour of its own.</param>
    public void SetHead(JsonTree hero, bool isUnlock, bool show_lord, string lord_hid, bool show_lord_state, bool show_march,
        bool checkHeroInLan)
    {
        var (id, level) = (hero.GetString("id"), hero.GetInt("lv"));
        var isLord = id == (lord_hid != "" ? lord_hid : MainActorCtrl?.head);
        SetTick(false);
        m_showStar = isUnlock;
        SetFrame(hero.GetInt("quality"));
        // Monsters lead no troops.
        HeroType.SetSpriteName(hero.GetInt("soldier_type") is not 0 and var type ? HeroController.GetHeroSoliderTypeIcon(type) : "");
        // A battle can be watched without a player.
        var isInDoor = checkHeroInLan && MainActorCtrl is not null && MagicDoor.CheckHeroIsInLan(id) > 0;
        ShowLevel(isUnlock && level > 0 ? $"{(isInDoor ? Tints.Link : Tints.Plain)}{BuildingStars.Level(level)}[-]" : "");
        SetStar(hero.GetInt("star"));
        Grade?.SetActive(hero.GetInt("grade") == BestGrade);
        Icon?.ClearTexture();
        Icon?.SetTextureBySpriteName(HeroController.GetHeroSkinHeadIcon(hero.GetString("icon"), hero.GetInt("skin_id")) + Backdrop(hero));
        Icon?.SetMaskTexture(Mask);
        SetGray(!isUnlock);

        Lord?.gameObject.SetActive(show_lord && isLord);
        var isAway = hero.GetInt("march") == 1;
        ShowState(show_lord_state && isLord ? isAway ? Away : MainActorCtrl?.stateIcon ?? "" : show_march && isAway ? Away : null);
    }

    public void SetStar(int star)
    {
        if (gameObject.FindDeep("Star") is not { } row)
            return;
        row.SetActive(star > 0 && m_showStar);
        if (row.ActiveSelf)
            row.FindComponent<XList>()?.Resize(star);
    }

    /// <summary>An empty frame; on request with the shade of a head.</summary>
    public void Clear(bool show_head_bg)
    {
        SetFrame(0);
        Icon?.ClearTexture();
        if (show_head_bg)
        {
            Icon?.SetTextureBySpriteName("image_huisetouxiang");
            Bg?.SetTextureBySpriteName("bg_heidi");
            Icon?.SetMaskTexture(Mask);
            Bg?.SetMaskTexture(Mask);
        }
        HeroType.SetSpriteName("");
        ShowLevel("");
        SetStar(0);
        foreach (var mark in (ReadOnlySpan<string>)["grade", "lord", "lord_state"])
            xSubObject(mark).SetActive(false);
    }

    public void SetTick(bool isShow) => Tick?.SetActive(isShow);

    public void SetGray(bool isGray)
    {
        Icon?.SetGray(isGray);
        Border.SetGrey(isGray);
    }

    /// <summary>Behind a hero of a higher quality its colour glows.</summary>
    static string Backdrop(JsonTree hero) =>
        hero.GetInt("quality") is > 1 and <= BestQuality and var quality && hero.GetString("type") == "hero" ? $"@{quality}" : "";

    /// <summary>Marks that are switched off are set too.</summary>
    T? Part<T>(string name) where T : class => xSubObject(name).GetComponentInChildren<T>(inactiveToo: true);

    void SetFrame(int quality)
    {
        var frame = Frame + Math.Clamp(quality, 0, BestQuality);
        Bg?.SetMaskTexture("");
        Bg?.SetTextureBySpriteName(frame);
        Border.SetSpriteName(frame);
    }

    void ShowLevel(string text)
    {
        LvBg?.SetActive(text != "");
        LvLabel.SetText(text);
    }

    void ShowState(string? sign)
    {
        LordState?.gameObject.SetActive(sign is not null);
        LordState.SetSpriteName(sign);
    }
}
