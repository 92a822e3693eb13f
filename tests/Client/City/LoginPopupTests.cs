namespace Crownmere.Tests;

public sealed class LoginPopupTests : GameTest
{
    const int Day = 24 * 60 * 60;

    /// <summary>Gifts and news come before an offer, which gives way when there is much to tell.</summary>
    [Theory]
    [InlineData(1, "DailySignInUI KingdomSaleUI")]
    [InlineData(30, "GuideBindUI DailySignInUI")]
    public void A_few_popups_greet_whoever_comes_back(int days, string expected)
    {
        Given(static state => state.SetInt("maincity.building_list.1.build_lv", 8));
        Greeting();
        Wait(days * Day);
        LogIn();
        Assert.Equal(expected, string.Join(' ', Greeting()));
    }

    /// <summary>The pop-ups of a log-in, each closed as soon as it is there.</summary>
    List<string> Greeting()
    {
        GoHome();
        CityMgr.instance.LoginPopup();
        List<string> popups = [];
        for (Step(1); FrontToBack.First() is var front && front.Name is not (UIMain.Name or "MainCityUI"); Step(1))
        {
            popups.Add(front.Name);
            Screens.CloseUI(front.Name);
        }
        return popups;
    }
}
