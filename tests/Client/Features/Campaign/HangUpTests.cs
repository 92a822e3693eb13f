/*
 * Opens HangupUI when heroes have searched for 50 seconds, finds no button to take anything, waits
 * and takes the finds.
 */
namespace Crownmere.Tests;

/// <summary>What heroes find while their lord does something else.</summary>
public sealed class HangUpTests : GameTest
{
    [Fact]
    public void The_first_finds_show_while_the_player_waits_for_them()
    {
        Given(static state =>
        {
            state.SetString("dungeonView.dungeon", "BR1_4");
            state.SetInt("dungeonView.gj_start_time", Now - 50);
        });
        UIHangup.ShowUI(null);
        Settle();
        Assert.False(Screens.GetUI("HangupUI")!.GetElement("takeBtn").Active);
        // 50 and 12 make 62, and by then the button must be there.
        Wait(12);
        Step(1);
        Settle();
        Tap("takeBtn");
        Assert.False(Screens.IsUIActive("HangupUI"));
    }
}
