/*
 * Unlocks H3 for an admin, with an offer time 500 seconds ahead, and checks that the city shows
 * the figure h3_td and can run on for ten seconds.
 */
namespace Crownmere.Tests;

/// <summary>Who is about in the city besides its buildings.</summary>
public sealed class CityFolkTests : CityTest
{
    [Fact]
    public void Whoever_has_an_offer_walks_about_until_it_is_taken()
    {
        Given(state =>
        {
            state.SetBool("admin", true);
            state.SetInt("function_unlock.H3.gm_see", 1);
            state.SetInt("payment_first.ice_last_time", Now + 500);
        });
        var screen = Open("MainCityUI");
        var figure = screen.FindDeep("h3_td");
        Assert.True(figure!.Active);
        Step(10);
    }
}
