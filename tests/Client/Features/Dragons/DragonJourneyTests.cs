using Crownmere.Server;

namespace Crownmere.Tests;

/// <summary>The lord's dragon: how it hatches, eats, gets stars and another form, and what its skills learn.</summary>
public sealed class DragonJourneyTests : GameTest
{
    const string Lair = "49", Body = "dragon.d_a";

    [Fact]
    public void A_dragon_hatches_in_its_lair_and_grows()
    {
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 12);
            state.SetSubJsonTree("user_info.score",
                JsonTree.Create("W", 9_000_000, "R", 9_000_000, "G", 9_000_000, "S", 9_000_000, "I", 9_000_000, "D", 0));
            state.SetSubJsonTree("bagView.item_list", JsonTree.Create("LS_FOOD1", 3, "LS_FOOD2", 5, "LS_STAR", 28));
        });
        GoHome();
        TapLair();
        Tap("B40");
        Tap("buildBtn");
        Step(1);
        Tap("UpgradeBtn");
        Assert.Null(Truth.GetSubJsonTree(Body));
        // Without one nobody wears or smelts imprints, whatever his client asks for.
        var imprint = Server.Tables["lair_seal_advance"].GetKeys()[0] + "#0";
        Assert.All((JsonTree[])[Join().Ask("DragonAction.setImprint", "type", 1, "pos", 1, "imprint", imprint),
            Join().Ask("DragonAction.cleanImprint", "imprints", JsonTree.Create(imprint, 1))],
            static reply => Assert.Equal(Refusal.BadRequest, reply.GetString("msg")));
        Wait(Actor.GetZemCityController().GetBuildQueueData(Lair)!.GetInt("time") - Now + 1);
        Assert.True(Player.GetInt(Body + ".lv") == 1, "The game doesn't hear of the dragon.");

        var power = Truth.GetInt64("lord.sword");
        Screens.CloseAllUI();
        GoHome();
        TapLair();
        Tap("Raise");

        // The first levels take 50, 180, 330 and 490 in all; the smallest food goes first.
        Tap("btnUpLv");
        Assert.Equal((2, 100, 2L), (Truth.GetInt(Body + ".lv"), Truth.GetInt(Body + ".exp"), TheLord.Count("LS_FOOD1")));
        Assert.True(Truth.GetInt64("lord.sword") > power);
        AssertInStep();

        Hold("btnUpLv", 1.05f);
        Assert.Equal(4, Truth.GetInt(Body + ".lv"));
        Assert.NotNull(Truth.GetSubJsonTree("dragon.sk.LSK1"));
        Assert.Equal($"{DragonController.SkillBuff("LSK1", 0, 5)}", $"{DragonController.SkillBuffByLv("LSK1", 5)}");
        Assert.False(Screens.FindUI("DragonMainUI")!.GetElement("btnUpLv").Active);
        AssertInStep();

        // The first tap only leads to the stars.
        for (var taps = 0; taps < 5; taps++)
            Tap("btnUpStar");
        Assert.Equal((5, 0L), (Truth.GetInt(Body + ".star"), TheLord.Count("LS_STAR")));
        Give("LS_RISE", 10);
        Tap("btnUpQuality");
        // It celebrates, whatever comes into the bag meanwhile.
        Give("LS_STAR", 5);
        Step();
        Assert.False(Screens.FindUI("DragonUpgradeUI")!.GetElement("price").Active);
        Assert.Equal((2, 1), (Truth.GetInt(Body + ".eq"), Truth.GetInt(Body + ".star")));
        Assert.Equal("lair_model2", Game.Dragon.CurModel());
    }

    [Fact]
    public void A_bite_is_less_than_a_level_and_nobody_says_otherwise()
    {
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 12);
            state.SetSubJsonTree("dragon", JsonTree.Parse("""{"d_a":{"eq":1,"star":1,"lv":2,"exp":50},"sk":{},"ipt":{}}""")!);
        });
        Give("LS_FOOD1", 1);
        UIDragonMain.Show();
        Settle();
        Tap("btnNextLv");
        Tap("itemList/0");
        Tap("btnOk");
        Assert.Equal((2, 0L), (Truth.GetInt(Body + ".lv"), TheLord.Count("LS_FOOD1")));
        Assert.DoesNotContain("updateSu", Messages);
    }

    [Fact]
    public void What_the_dragon_has_eaten_and_learned_ahead_counts_as_soon_as_it_may()
    {
        Given(static state =>
        {
            state.SetSubJsonTree("dragon", JsonTree.Parse("""
                {"d_a":{"eq":1,"star":1,"lv":4,"exp":2230},"sk":{"LSK1":{"lv":1,"exp":0,"star":0}},"ipt":{},"i_lk":{},"i_bag":{}}
                """)!);
            state.SetSubJsonTree("bagView.item_list", JsonTree.Create("LS_LORE3", 1, "LS_FOOD3", 2, "LS_STAR", 4));
        });
        GoHome();
        Do(then => Game.Dragon.RequestDragonUpStar(1, () => then(JsonTree.Empty)));
        Assert.Equal((6, 6), (Truth.GetInt(Body + ".lv"), Player.GetInt(Body + ".lv")));
        UIDragonSkillUpLv.Show("LSK1");
        Settle();
        Tap("itemList/2");
        Assert.Contains("+1", Text("labAddLv"));
        Tap("btnOk");
        Assert.Equal(2, Truth.GetInt("dragon.sk.LSK1.lv"));
        Do(then => Game.Dragon.RequestDragonUpLv(7, () => then(JsonTree.Empty)));
        Assert.Equal((3, 3), (Truth.GetInt("dragon.sk.LSK1.lv"), Player.GetInt("dragon.sk.LSK1.lv")));
    }

    [Fact]
    public void A_new_star_shines_although_the_page_was_closed_while_it_flew()
    {
        Given(static state =>
        {
            state.SetSubJsonTree("dragon",
                JsonTree.Parse("""{"d_a":{"eq":1,"star":1,"lv":2,"exp":50},"sk":{},"ipt":{},"i_lk":{},"i_bag":{}}""")!);
            state.SetInt("bagView.item_list.LS_STAR", 90);
        });
        UIDragonUpgrade.Show();
        Settle();
        Tap("btnUpStar");
        Tap("Close");
        UIDragonUpgrade.Show();
        Settle();
        Assert.Equal("star_on", Screens.GetUI("DragonUpgradeUI").GetWidget<Sprite>("stars/star2").SpriteName);
    }

    [Fact]
    public void A_dragon_can_change_its_form_on_the_day_when_its_kingdom_is_old_enough()
    {
        Given(static state =>
        {
            state.SetSubJsonTree("dragon",
                JsonTree.Parse("""{"d_a":{"eq":4,"star":5,"lv":80,"exp":0},"sk":{},"ipt":{},"i_lk":{},"i_bag":{}}""")!);
            state.SetInt("bagView.item_list.LS_RISE", 900);
        });
        GoHome();
        UIDragonMain.Show();
        Settle();
        Time.Rest(Span.Week);
        Wait(Span.Week);
        Assert.True(Game.Guide.IsNeedHandle("dragonNotice.dragon.up_star"));
        Tap("btnUpQuality");
        Tap("btnUpQuality");
        Assert.Equal(5, Truth.GetInt(Body + ".eq"));
    }

    void TapLair()
    {
        UIMainCity.MoveToBuildIdu(Lair, null);
        Step(1);
        Tap(Screens.FindUI("MainCityUI")!.FindDeep(Lair)!);
        Step(1);
    }
}
