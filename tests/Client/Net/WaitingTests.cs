namespace Crownmere.Tests;

/// <summary>Who waits for the server, and who needn't.</summary>
public sealed class WaitingTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void What_the_game_asks_by_itself_after_a_log_in_keeps_nobody_from_his_first_click()
    {
        var signs = 0;
        NetLinks.ShowLoading = wanted => signs += wanted ? 1 : 0;
        LogIn();
        GoHome();
        // The log-in itself shows it.
        Assert.Equal(1, signs);
        Tap("PACK");
        Assert.True(signs > 1);
    }
}
