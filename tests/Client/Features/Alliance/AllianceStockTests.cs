/*
 * Checks what members get from an alliance and what they pay from its common store: chests that
 * lapse with time, and a warehouse that land fills and buildings empty. Chests and finished
 * buildings are brought about through the server console, and Wait moves the game time on which
 * both lapse and yield depend. The order of waiting and building therefore decides the expected
 * numbers.
 */
namespace Crownmere.Tests;

/// <summary>What allies share and store.</summary>
public sealed class AllianceStockTests : GameTest
{
    /// <summary>
    /// The id of an alliance that the tests join without founding it.
    /// </summary>
    const string Watchers = "101";

    static ZemUnionController Alliance => Actor.GetUnionController();

    public AllianceStockTests() => Given(static state =>
    {
        state.SetInt("maincity.building_list.1.build_lv", 5);
        state.SetInt64("user_info.score.D", 1000);
    });

    [Fact]
    public void Chests_that_allies_share_are_opened_in_time_or_lost()
    {
        GoHome();
        Do(cb => Alliance.JoinUnion(Watchers, cb));
        Server.Console.Run("chest UCHEST3");
        Settle();
        Tap("UNION");
        // The welcome chest and UCHEST3. Only the second outlasts the wait below.
        Assert.Equal("2", Text("btn_gift/point/Label"));

        // The one that welcomed him waits for half a day only.
        Wait(13 * Span.Hour);
        Tap("btn_gift");
        Tap("take");
        Assert.Equal(3, Screens.GetUI("StrongestUnionGiftUI")!.GetElement("2").GetWidget<XList>("rewards").count);
        AssertInStep();
        Assert.False(Screens.GetUI("StrongestUnionGiftUI")!.GetWidget<Button>("takeBtn").IsEnabled);
        Tap("clearBtn");
        Assert.Equal(0, Screens.GetUI("StrongestUnionGiftUI")!.GetWidget<XList>("list").count);

        // New ones come while he looks.
        Server.Console.Run("chest UCHEST1");
        Server.Console.Run("chest UCHEST2");
        Settle();
        Assert.Equal(2, Screens.GetUI("StrongestUnionGiftUI")!.GetWidget<XList>("list").count);
        // Takes both new chests at once, so the count of unopened ones falls to zero.
        Tap("takeBtn");
        Assert.Equal(0, Game.Mails.GetMailRedNumByType(MAIL_RED_TYPE.UNION_GIFT));
    }

    [Fact]
    public void Whoever_has_no_allies_for_a_while_finds_their_chests_again_when_he_has_others()
    {
        Do(cb => Alliance.JoinUnion(Watchers, cb));
        // The one that welcomed him has gone.
        Wait(13 * Span.Hour);
        Server.Console.Run("chest UCHEST1");
        Do(static cb => Alliance.QuitUnion(cb, 0));
        Wait(Span.Week);
        Do(static cb => Alliance.JoinUnion(Watchers, cb));
        // This is UCHEST1, kept through the week without allies. A second welcome chest would make
        // it two.
        Assert.Equal(1, Game.Mails.GetMailRedNumByType(MAIL_RED_TYPE.UNION_GIFT));
    }

    [Fact]
    public void Land_fills_the_warehouse_and_flags_are_paid_from_it()
    {
        GoHome();
        Do(cb => Alliance.CreateUnion("Night Owls", "OWL", "1", "en", "BAN1", cb));
        Assert.Equal((2000, 0), Timber());
        var place = Do(Actor.GetComponent<WorldController>()!.FindGroupOre)!;
        Build("UB1", 0, 0);
        Assert.Equal((1200, 0), Timber());
        Server.Console.Run("raise");
        Wait(2 * Span.Hour);
        // UB1 cost 2000 - 1200 = 800. Two hours at 120 then give 1200 + 240 = 1440.
        Assert.Equal((1440, 120), Timber());

        // Somewhere on the edge of that land there is room.
        for (var step = 0; step < 40 && Timber().Count == 1440; step++)
            Build("UB9", step / 5 + 5, step % 5);
        // The hour has to pass before the flag is raised, so it still yields 120: 1440 - 400 for
        // the flag + 120 = 1160. Only then does the speed rise to 240.
        Wait(Span.Hour);
        Server.Console.Run("raise");
        Assert.Equal((1160, 240), Timber());
        Tap("UNION");
        Tap("UnionWarehouseBtn");
        Assert.Equal($"{TheLord.Name} has set up: Flag.", Text("Des"));

        void Build(string id, int right, int down)
        {
            // Sent without a callback, so Settle has to let the answer arrive. A refusal shows
            // only in the unchanged timber.
            Actor.GetComponent<ZemSocketController>()!.SendMsg(ZemMsgNo.REQ_GROUP_BUILD,
                JsonTree.Create("k", place.GetInt("k", 2),
                "x", place.GetInt("voidX") + right, "y", place.GetInt("voidY") + down, "buildId", id));
            Settle();
        }

        (int Count, int Speed) Timber() => Do(Alliance.ReqUnionWarehouseView)!.GetSubJsonTree("warehouseView.UW") is { } wood
            ? (wood.GetInt("curCap"), wood.GetInt("speed")) : default;
    }
}
