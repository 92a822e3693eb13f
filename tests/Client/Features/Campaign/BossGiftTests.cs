/*
 * Goes from home into the campaign with progress at BR1_4, takes the present there and checks the
 * lord's purse and the stored mark.
 */
namespace Crownmere.Tests;

public sealed class BossGiftTests : GameTest
{
    [Fact]
    public void The_present_for_a_beaten_boss_is_taken_once()
    {
        Given(static state => state.SetString("dungeonView.dungeon", "BR1_4"));
        GoHome();
        var diamonds = TheLord.Count("D");
        Tap("BARRIERALL");
        StepUntil(static () => Screens.IsUIActive("LevelUI"), "The campaign doesn't open.");
        Settle();
        var gift = Screens.GetUI("LevelUI")!.GetComponentsInChildren<Widget>().Find(static widget => widget.gameObject.Name == "gift")!;
        Tap(gift.gameObject.Parent!);
        Settle();
        // Compared with the count from before, so the 20 hold whatever he owned at first.
        Assert.Equal((diamonds + 20, 2), (TheLord.Count("D"), Truth.GetInt("dungeonView.boss_reward.BR1_4")));
        Assert.False(gift.gameObject.Active);
    }
}
