/*
 * Checks what becomes of news and answers while a player is paused, still logging in or already
 * logged out. Bring makes the news: it changes the player's goods in the server's turn and pushes
 * the change to him. The tests differ in when that happens, before or after the socket opens, and
 * in who still listens.
 */
using Crownmere.Server;

namespace Crownmere.Tests;

/// <summary>What the server tells a player whose socket isn't open.</summary>
public sealed class AwayTests : GameTest
{
    const string Wood = "W";

    [Fact]
    public void Whoever_hides_the_window_for_a_moment_misses_nothing()
    {
        GoHome();
        GlobalManager.instance.OnApplicationPause(true);
        Bring(TheLord);
        Step(1);
        GlobalManager.instance.OnApplicationPause(false);
        Step(1);
    }

    [Theory]
    [InlineData(3, 3)]
    [InlineData(2000, 0)]
    public void What_comes_during_a_log_in_is_heard_after_it_unless_it_is_too_much(int count, int heard)
    {
        var friend = new OtherLord(Server, "device-2");
        Bring(friend.Player);
        friend.Do("IndexAction.run");
        // With a count of 3 four changes are pushed in all, but the one before IndexAction.run
        // isn't heard, so 3 are left. Of 2000 none is kept.
        for (var i = 0; i < count; i++)
            Bring(friend.Player);
        Assert.Equal(heard, friend.Listen().Hear(ZemMsgNo.ACK_ITEM_DATA_SYNC).Count);
    }

    [Fact]
    public void Whoever_has_logged_out_hears_no_more_of_what_he_asked()
    {
        GoHome();
        // The answers must still be on their way when the game goes to the login.
        Lag = 15;
        var heard = new List<string>();
        foreach (var isForAnyone in (bool[])[false, true])
            foreach (var lang in (string[])["en", "no language at all"])
                GlobalManager.requestMgr.Request(new ActionRequest("ChatAction.setChatLang", JsonTree.Create("lang", lang),
                    (_, _, _, _) => heard.Add($"{isForAnyone}"))
                {
                    HoldsOthers = false, Refused = (_, _) => heard.Add($"refused {isForAnyone}"), IsForAnyone = isForAnyone,
                });
        City.GetAlchemy(1, null);
        Step(0.2f);
        GlobalManager.GotoState(GlobalManager.SN_PLATFORM_LOGIN, new());
        Step(2);
        Assert.DoesNotContain("msg_code_1", Messages);
        // Four requests went out, a good and a bad language for each kind. Only those marked
        // IsForAnyone may still call back, once with success and once refused.
        Assert.Equal(["True", "refused True"], heard);
    }

    void Bring(Player lord) => Server.InTurn(() =>
    {
        var taken = Server.Players.Take(lord);
        taken.Push(ZemMsgNo.ACK_ITEM_DATA_SYNC, JsonTree.Create("resItem", new List<JsonTree> { taken.Change(Wood, 5) }));
    });
}
