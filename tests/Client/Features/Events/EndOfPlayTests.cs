namespace Crownmere.Tests;

/// <summary>The last seconds of an event's play, and those of its prizes, for whoever looks at its page.</summary>
public sealed class EndOfPlayTests() : GameTest(asVeteran: true)
{
    const int Before = 10;

    static readonly (string Key, string Page, Action Show)[] s_events =
    [
        ("LIANLIANKAN", "LuckyLinkUI", UILuckyLink.Show), ("MINERAL_TYCOON", "MineralTycoonUI", UIMineralTycoon.Show),
        ("JUNGLE_EXPLORE", "JungleAdventureUI", UIJungleAdventure.Show),
    ];

    [Fact]
    public void A_page_stays_open_while_prizes_wait_and_says_why_it_closes()
    {
        foreach (var (key, page, show) in s_events)
        {
            Server.Console.Run($"events {key} start");
            LookOn("endTime");
            Assert.Equal((page, true), (page, Screens.IsUIActive(page)));
            Messages.Clear();
            LookOn("showEndTime");
            Assert.Equal((page, false), (page, Screens.IsUIActive(page)));
            Assert.Contains("msg_event_end", Messages);

            void LookOn(string end)
            {
                LogIn();
                Clock.Advance(Player.GetSubJsonTreeList($"activityCalendar.data.{key}.activityTime")[0].GetInt(end) - Now - Before);
                LogIn();
                Screens.ResetAllUI();
                show();
                Settle();
                Step(Before + 3);
            }
        }
        Assert.Empty(Refused);
    }
}
