/*
 * Starts automatic gathering for one AUTO_GATHER1, stops and resumes it, and checks that no army
 * leaves once the time is up. Out reads the marches the client knows of, and Wait moves the time
 * on between the steps.
 */
using Crownmere.Server;

namespace Crownmere.Tests;

/// <summary>Armies that gather by themselves for as long as the player has bought.</summary>
public sealed class GatheringTests() : GameTest(asVeteran: true)
{
    static List<JsonTree> Out => Actor.GetWorldController().marchQueueList;

    [Fact]
    public void Armies_leave_again_and_again_until_their_time_is_up()
    {
        GoHome();
        var (bells, wood) = (Lord.Count("AUTO_GATHER1"), Lord.Count("W"));
        UIAutoCollect.Show();
        Settle();
        Tap("collectBtn");
        if (Screens.IsUIActive("MessageBox"))
            Tap("OK");
        Tap("ResetBtn");
        Assert.Equal(bells - 1, Lord.Count("AUTO_GATHER1"));
        Wait(2);
        var first = Out.Select(static march => march.GetString("marchId")).ToList();
        Assert.Equal(5, first.Count);
        Assert.Equal(5, Out.DistinctBy(static march => march.GetString("mapInfoId")).Count());

        Tap("statusBtn");
        LetThemComeHome();
        Assert.True(Lord.Count("W") > wood);
        // The first tap stopped new departures; this one resumes them, and five armies are out
        // again.
        Tap("statusBtn");
        Wait(2);
        Assert.Equal(5, Out.Count);
        // If the bought time were not over by now, armies would leave again and Out would not
        // become empty.
        Wait(9 * 3600);
        LetThemComeHome();
        AssertInStep();

        // Waiting for the latest eTime brings every army past its phase. The check of Count keeps
        // Max from throwing on an empty list.
        void LetThemComeHome()
        {
            // Out, there and back.
            for (var phase = 0; phase < 3 && Out.Count > 0; phase++)
                Wait(Out.Max(static march => march.GetInt("eTime")) - Now + 1);
            Assert.Empty(Out);
        }
    }
}
