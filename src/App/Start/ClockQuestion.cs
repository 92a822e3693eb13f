using System.Collections;
using Crownmere.Server;

namespace Crownmere.App;

/// <summary>
/// Asks the player whether this machine's clock is right when it is far ahead of the day on which he last played. Until he says so, his city
/// goes on from that day.
/// </summary>
static class ClockQuestion
{
    /// <summary>Waits for such a leap, and until nothing else asks for the player at home.</summary>
    public static IEnumerator Ask(ServerClock clock)
    {
        while (clock.Leap == 0 || GuideManager.IsGuiding || !UIShowQueueMgr.IsCityFree || UIShowQueueMgr.instance is { IsIdle: false })
            yield return null;
        var then = clock.Present;
        if (clock.IsSourceLost)
        {
            UIMgr.instance.ShowOKMessageBox(Localization.Get("clock_lost", Day(then + clock.Leap), Day(then)));
            yield break;
        }
        UIMgr.instance.ShowMessageBox(Localization.Get("clock_leap", Day(then + clock.Leap), Day(then)), MessageBoxMode.CUSTOM,
            ["clock_right", "clock_wrong"], ["button_teal", "button_menu"], answer =>
            {
                if (answer.GetInt("btnIndex") != 1) return;
                clock.Believe();
                // All that has changed meanwhile comes with the log-in.
                GlobalManager.GotoState(GlobalManager.SN_PLATFORM_LOGIN, restartSame: true);
            });

        string Day(long time) => LanguageCulture.Write(clock.DateOf(time), "yyyy/MM/dd");
    }
}
