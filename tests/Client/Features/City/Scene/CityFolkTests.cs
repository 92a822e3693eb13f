namespace Crownmere.Tests;

/// <summary>Who comes to the city besides its own people.</summary>
public sealed class CityFolkTests : GameTest
{
    const string Raids = "city_raid";

    [Fact]
    public void Whoever_has_an_offer_stays_until_it_is_taken()
    {
        Given(state =>
        {
            state.SetBool("admin", true);
            state.SetInt("function_unlock.H3.gm_see", 1);
            state.SetInt("payment_first.ice_last_time", 500);
        });
        SetsByHand("payment_first");
        var figure = Open("MainCityUI").FindDeep("h3_td")!;
        // He walks on also when the player has been elsewhere.
        Screens.CloseUI("MainCityUI");
        Open("MainCityUI");
        Assert.True(figure.Active);
        var place = figure.LocalPosition;
        Step(10);
        Assert.NotEqual(place, figure.LocalPosition);

        Player.SetInt("payment_first.ice_fn", 1, true);
        Step(0.1f);
        Assert.False(figure.Active);
    }

    [Fact]
    public void The_cart_comes_with_every_gift()
    {
        var city = Open("MainCityUI");
        Assert.Null(city.FindDeep("cart"));
        for (var gift = 0; gift < 2; gift++)
        {
            Game.Compensation.isHaveCompensation = true;
            Step(0.1f);
            Assert.True(city.FindDeep("cart")!.Active);
            Game.Compensation.isHaveCompensation = false;
            Step(0.1f);
            Assert.False(city.FindDeep("cart")!.Active);
        }
    }

    [Fact]
    public void Burning_fields_and_their_sign_say_who_holds_them_and_at_last_who_has_fled()
    {
        SetsByHand("dungeonView");
        GoHome();
        foreach (var place in (string[])["75", "BR1_2"])
        {
            Messages.Clear();
            UIMainCity.MoveToBuildIdu(place, null);
            Step(1);
            Tap(place);
            Assert.Equal(["raid_later"], Messages);
        }
        Messages.Clear();
        Player.SetString("dungeonView.dungeon", "BR1_2", true);
        Screens.FindUI("MainCityUI")!.GetComponentInChildren<XMainCityMap>()!.CheckGuideAnim();
        Assert.Equal(["raid_over"], Messages);
    }

    [Fact]
    public void Raiders_burn_fields_until_their_level_is_won()
    {
        SetsByHand("dungeonView");
        BuiltIn.Add("localization/" + Raids, static () => new TextAsset("""
            { "BR1_1": { "open": 1, "fields": ["69"], "picture": "B6", "sign": { "x": 9, "y": 9 }, "stand": { "x": 9, "y": 9 },
              "patrol": [10, 10, 20, 20], "flee": [10, 10, 20, 20] } }
            """));
        ConfigManager.UnloadConfig(Raids);
        try
        {
            var city = Open("MainCityUI");
            Assert.Equal("B6", Part("69/buildIcon").GetComponent<Sprite>()!.SpriteName);
            Assert.True(Part("69/fire_root").Active && Part("BR1_1").Active);

            Player.SetString("dungeonView.dungeon", "BR1_1", true);
            city.GetComponentInChildren<XMainCityMap>()!.CheckGuideAnim();
            Assert.False(Part("69/fire_root").Active);
            Assert.True(Part("69/block_lock").Active);
            Step(5);
            Assert.Null(city.FindDeep("BR1_1"));
            Assert.Null(city.FindDeep("fleeing"));

            GameObject Part(string path) => city.GetComponentInChildren<XMainCityMap>()!.gameObject.Find("scenePanel/" + path)!;
        }
        finally
        {
            BuiltIn.Remove<TextAsset>("localization/" + Raids);
            ConfigManager.UnloadConfig(Raids);
        }
    }
}
