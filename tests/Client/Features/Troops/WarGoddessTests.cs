/*
 * Checks that the goddess revives half of the fallen and does so once. Of 1,000 mourned soldiers
 * 500 return, so the army ends 500 short, and a second tap brings a message and no more soldiers.
 */
namespace Crownmere.Tests;

/// <summary>What becomes of those who fall in a war.</summary>
public sealed class WarGoddessTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void The_goddess_brings_half_of_the_fallen_back_once()
    {
        var before = City.GetSoldierCurNum("S30");
        Assert.Equal("", Server.Console.Run("mourn 4 S30 1000"));
        GoHome();
        Tap("UB_WAR_GODDESS");
        Assert.Equal(("1,000", "500"), (Text("DiedCount"), Text("ReviveCount")));
        Tap("ReviveBtn");
        Assert.Equal(before - 500, City.GetSoldierCurNum("S30"));
        Tap("ReviveBtn");
        Assert.Equal("hasResurreced", Messages.Last()); // sic
        AssertInStep();
    }
}
