namespace Crownmere;

/// <remarks>Who is about in the city: soldiers on the parade ground, people with offers, and the cart with gifts.</remarks>
public sealed partial class XMainCityMap
{
    const string Parade = "solider_click_node"; // sic
    const string Cart = "cart";
    const string Dancer = "DANCE";
    const int GroundDepth = 100;
    const float HeroSize = 1.3f;

    static readonly Vector2 s_parade = new(-647.3f, -43.6f), s_cart = new(406, -74);

    static readonly Vector2[] m_soldierSquarePos =
    [
        new(-648.3f, 25.6f), new(-728.3f, -0.4f), new(-808.3f, -36.4f), new(-567.3f, -7.6f), new(-647.3f, -43.6f), new(-727.3f, -79.6f),
        new(-486.3f, -50.8f), new(-566.3f, -86.8f), new(-646.3f, -122.8f), new(-405.3f, -94), new(-485.3f, -130), new(-565.3f, -166),
    ];

    /// <summary>Around the parade ground, where heroes show themselves.</summary>
    static readonly Vector2[] m_tdsPos = [new(-508, -58), new(-598, -121), new(-424, -204), new(-672, -85), new(-347, -246),
        new(-270, -285)];

    /// <summary>People with offers: where the player's data tell of them, how they look, where they walk and what they say.</summary>
    static readonly (string Feature, string Name, string Offer, string Who, Vector2 From, Vector2 To, string Text)[] s_offerers =
    [
        ("H3", "h3_td", "payment_first.ice", "H3", new(-51, 410), new(-217, 330), "Maincity_490"),
        ("GIFT", "gift_td", "payment_first.quick", "H13", new(-987, 314), new(-774, 201), "Maincity_491"),
        ("H7", "h7_td", "payment_first.h7", "H7", new(-591, 321), new(-478, 261), "Maincity_baring_slogan"),
        (Dancer, "girl_td", "", "Girl", new(-789, 417), new(-675, 349), ""),
    ];

    /// <summary>The map, while the player looks at it.</summary>
    public static XMainCityMap? Shown => UIMgr.instance.GetUI("MainCityUI")?.GetComponentInChildren<XMainCityMap>();

    /// <summary>How far in front something lies that stands at a place of the map.</summary>
    public static int DepthAt(Vector2 place) => GroundDepth - 1
        + DepthStep * BuildingController.GetBuildingPosSortIndex((int)place.X + m_mapWidth / 2, m_mapHeight / 2 - (int)place.Y);

    /// <summary>Puts a figure into the city.</summary>
    public GameObject? AddFigure(string template) => GlobalManager.CreatePrefab(m_scenePanel, template);

    void UpdateFigures()
    {
        UpdateSolider();
        UpdateGiftHero();
        UpdateHeroRide();
        UpdateCart();
        UpdateDragon();
        CheckGuideAnim();
    }

    void UpdateSolider() // sic
    {
        for (var i = 0; i < m_soldierSquarePos.Length; i++)
        {
            var place = m_soldierSquarePos[i];
            var square = Figure($"soldier_square_{(int)place.X}_{(int)place.Y}", "soldier_square", place, DepthAt(place));
            square.SetListener(static _ => UITroopDetail.Show());
            square.GetComponent<SoldierSquare>()!.Set(ZemCityController.soldierSquares.ElementAtOrDefault(i));
        }
        if (m_scenePanel.Find(Parade) is null)
            Figure(Parade, "parade_ground", s_parade).SetListener(static _ => UITroopDetail.Show());
    }

    void UpdateGiftHero()
    {
        foreach (var (feature, name, offer, who, from, to, text) in s_offerers)
        {
            var isHere = Features.CheckFeatureIsUnlock(feature) && Player.GetInt(offer + "_fn") == 0;
            var figure = m_scenePanel.Find(name);
            if (isHere && figure is null)
            {
                figure = Figure(name, "moveHero", from);
                figure.SetListener(_ => UIFunctionButton.OpenWindow(DoorOf(feature), null));
                figure.GetComponent<XMoveHero>()!.Init(who, from, to, text);
            }
            figure?.SetActive(isHere);
            if (isHere)
                figure!.GetComponent<XMoveHero>()!.ShowEnd(Player.GetInt(offer + "_last_time"));
        }
    }

    /// <summary>The dancer lives in the manor as soon as there is one.</summary>
    static string DoorOf(string feature) =>
        feature == Dancer && Features.CheckFeatureIsUnlock(EnumBuildName.Manor) ? EnumBuildName.Manor : feature;

    void UpdateHeroRide()
    {
        for (var i = 0; i < m_tdsPos.Length; i++)
        {
            var hero = HeroController.s_tds.ElementAtOrDefault(i);
            if (hero is not null)
                Figure($"td{i}", "hero_td", m_tdsPos[i], DepthAt(m_tdsPos[i])).GetComponent<XModelPreviewer>()!
                    .PreviewModel("preview_td", hero, HeroSize, "");
            m_scenePanel.Find($"td{i}")?.SetActive(hero is not null);
        }
    }

    void UpdateCart()
    {
        var isWaiting = Compensation.isHaveCompensation;
        var cart = m_scenePanel.Find(Cart);
        if (isWaiting && cart is not { ActiveSelf: true })
        {
            cart ??= Figure(Cart, Cart, s_cart, DepthAt(s_cart));
            cart.SetActive(true);
            cart.GetComponent<CartItem>()!.ShowCart();
            cart.Find("Cart").SetListener(static _ =>
                UICompensation.Show(UICompensation.CompensationType.carriage, "word_getProps", "Maincity_1_80", "word_receive", null));
        }
        else if (!isWaiting)
        {
            cart?.SetActive(false);
        }
    }

    /// <summary>It shows as soon as it has hatched.</summary>
    void UpdateDragon()
    {
        var isThere = Player.GetSubJsonTree("dragon.d_a") is { Count: > 0 };
        if (isThere)
            Figure("dragon", "city_dragon", DragonFlyController.StandPos).GetComponent<DragonFlyController>()!.SetDragon();
        m_scenePanel.Find("dragon")?.SetActive(isThere);
    }

    /// <summary>The figure of a name; it comes into the city when it is first asked for.</summary>
    /// <param name="depth">Where its lowest part lies; its template says so unless told.</param>
    GameObject Figure(string name, string template, Vector2 place, int? depth = null)
    {
        if (m_scenePanel.Find(name) is { } known)
            return known;
        var figure = AddFigure(template)!;
        (figure.Name, figure.LocalPosition) = (name, new(place, 0));
        if (depth is { } wanted)
            Widget.ShiftDepths(figure, wanted - figure.GetComponent<Widget>()!.Depth);
        return figure;
    }
}
