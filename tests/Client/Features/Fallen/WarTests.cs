/*
 * Lets soldiers fall by console commands and brings them back through the hospital and the
 * goddess, comparing the city's count with the one taken before the battle. Both tests go by the
 * differences, so the number a veteran starts with doesn't matter.
 */
namespace Crownmere.Tests;

/// <summary>What becomes of those who fall in a war.</summary>
public sealed class WarTests() : GameTest(asVeteran: true, byDay: true)
{
    [Fact]
    public void Those_who_fall_in_the_raid_are_healed_in_the_field_or_wake_up_on_the_day_after()
    {
        var before = City.GetSoldierCurNum("S30");
        Server.Console.Run("battle 6");
        Assert.Equal("", Server.Console.Run("fall S30 100"));
        GoHome();
        Tap("WAR_HOSPITAL");
        Tap("Reduce");
        // More soldiers fall while the page is open: the new row starts at 0, and the 99 already
        // chosen must stay.
        Server.Console.Run("fall S29 10");
        Settle();
        Assert.Equal([("S30", 99), ("S29", 0)],
            Screens.GetUI("FieldHospitalUI")!.GetComponentsInChildren<SoldierChoice>().Select(static row => (row.Soldier, row.Chosen)));
        Tap("ReviveBtn");
        Assert.Equal("99/100", Text("num"));
        // Kept before the speed-up shortens the cure, so waiting until then is surely long enough.
        var end = Player.GetInt("fieldHospitalView.cure_time");
        Tap("ReviveBtn");
        Tap("UseBtn");
        Tap("use");
        Assert.True(Player.GetInt("fieldHospitalView.cure_time") < end);
        Screens.CloseUI("UseSpeedItemUI");
        Wait(end - Now);
        Tap("ReviveBtn");
        Assert.Equal((before - 1, "1/1"), (City.GetSoldierCurNum("S30"), Text("num")));

        // More than a whole day, so the next day has begun whatever the hour, and the one who was
        // left unhealed can come back.
        Wait(25 * Span.Hour);
        LogIn();
        GoHome();
        Tap("WAR_HOSPITAL");
        Tap("allReviveBtn");
        Assert.Equal(before, City.GetSoldierCurNum("S30"));
    }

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
        // The second try must be refused, though 500 are still dead.
        Tap("ReviveBtn");
        Assert.Equal("hasResurreced", Messages.Last()); // sic
    }
}
