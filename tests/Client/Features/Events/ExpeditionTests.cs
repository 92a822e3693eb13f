/*
 * Reports deeds straight to the server and checks the points on the screen, the honour and the
 * letters that follow from them. One test covers the expedition at home, the other the ancient
 * realm with enemies of two kingdoms.
 */
using Crownmere.Server;
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>The far expedition.</summary>
public sealed class ExpeditionTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void Deeds_on_an_expedition_reach_aims_and_a_place()
    {
        GoHome();
        Tell<ExpeditionActions>(Deed.LairKind, 100);
        Tap("ACTIVITY");
        Tap("btn_EXPEDITION/Icon");
        Assert.Equal("Points: 4,900", Text("curScores"));
        Tap("Toggle/rank");
        var page = JsonTree.Create("page", 1, "page_num", 50);
        Assert.Contains(Lord.lordName, $"{Do(cb => Ask("RankingAction.expeditionActRankView", page, cb))}");
        Assert.Contains("expedition_aim", $"{Mails()}");
        AssertInStep();
        Server.Console.Run("events EXPEDITION end");
        // The letter for an aim came while the event ran; the one for the place is looked for only
        // after its end.
        Assert.Contains("expedition_rank", $"{Mails()}");
    }

    [Fact]
    public void In_the_ancient_realm_soldiers_of_other_kingdoms_count()
    {
        Server.Console.Run("join 90");
        Wait(2);
        // Read after joining, so that the 150 more below come from the two deeds alone.
        var honour = Player.GetInt("ancientView.honorView.person_honor");
        // One is from home and one from another kingdom.
        foreach (var enemy in (ReadOnlySpan<string>)["505", "605"])
            Tell<ExpeditionActions>(Deed.Kill, 15000, enemy);
        UIExpedition.Show(true, 0);
        Settle();
        Assert.Equal(("Points: 21,200", honour + 150), (Text("curScores"), Player.GetInt("ancientView.honorView.person_honor")));
        Assert.Contains("expedition_aim", $"{Mails()}");
    }
}
