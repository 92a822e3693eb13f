namespace Crownmere.Tests;

/// <summary>What rulers do for others: titles, gifts, boons and words, and the vote on the next contest.</summary>
public sealed class CourtTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void A_king_gives_titles_to_allies_and_to_others_and_takes_them_back()
    {
        OpenThrone();
        Tap("WonderTitle");
        var free = ((string[])["2", "3", "4", "5", "6", "7", "8"]).First(static title => Find("KingdomTitleUI", title, "Choose").Active);
        Touch("KingdomTitleUI", free, "Choose");
        Tap("ManagerBtn");
        Assert.Equal("clan_power30", Messages[^1]);
        Assert.False(Holder()!.HasAccount);

        Touch("KingdomTitleUI", free, "CancelTitle");
        Tap("OK");
        Assert.Null(Holder());
        // It rests for an hour before somebody else can have it.
        Assert.False(Find("KingdomTitleUI", free, "Choose").Active);
        Wait(3601);
        UIKingdomTitle.Show(2, false, "");
        Settle();
        Touch("KingdomTitleUI", free, "Choose");
        Tap("otherUnion");
        Tap("106");
        Tap("ManagerBtn");
        Assert.NotNull(Holder());
        Assert.False(Screens.IsUIActive("SetTitleForUnionMemberUI"));
        AssertInStep();

        LogIn();
        Assert.Equal(1, Player.GetInt("lord.titleId"));

        Crownmere.Server.Player? Holder() => Server.Players.All.FirstOrDefault(lord => lord.State.GetInt("lord.k") == 2 && lord.State.GetString("lord.titleId") == free);
    }

    [Fact]
    public void A_king_thanks_a_lord_speaks_to_his_kingdom_and_buys_it_a_boon()
    {
        UIKingdomReward.Show(2, true, Server.Players.All.First(static lord => !lord.HasAccount && lord.State.GetInt("lord.k") == 2).Key);
        Settle();
        Touch("KingdomRewardUI", "3", "FuncBtn");
        Assert.Equal("clan_power35", Messages[^1]);
        Assert.False(Find("KingdomRewardUI", "3", "FuncBtn").GetComponent<Button>()!.IsEnabled);
        Screens.CloseUI("KingdomRewardUI");

        OpenThrone();
        Tap("WonderNotice");
        Tap("Edit");
        Type("Message", "To the bridges! [url='https://example.com']Go[/url]");
        Tap("OK");
        Assert.Contains("To the bridges!", Text("Content"));
        Assert.DoesNotContain("[url='https", Text("Content"));
        Screens.CloseUI("KingdomNoticeUI");

        Give("D", 5000);
        var before = Truth.GetFloat("update_buff.10_spd_build");
        Tap("WonderStrengthen");
        Touch("KingdomEnhanceUI", "1", "Goto");
        Tap("KingUseBtn");
        Assert.True(Find("KingdomEnhanceUI", "1", "Process").Active);
        Assert.Equal(before + 0.1f, Truth.GetFloat("update_buff.10_spd_build"), 4);
        AssertInStep();
        Wait(8 * 3600 + 1);
        Assert.Equal(before, Truth.GetFloat("update_buff.10_spd_build"), 4);
    }

    void OpenThrone()
    {
        GoHome();
        UIWonderDetail.Show(2, 100);
        Settle();
    }

    void Touch(string screen, string row, string button)
    {
        Step(1);
        Tap(Find(screen, row, button));
        Step(1);
        Settle();
    }

    /// <summary>Something in a row of a list.</summary>
    static GameObject Find(string screen, string row, string name) => Screens.FindUI(screen)!.FindDeep(row)!.FindDeep(name)!;
}
