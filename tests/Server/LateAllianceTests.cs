/*
 * Tests gifts and skills of an alliance with a lord late in the game, whom the base class provides
 * as Lord.
 */
namespace Crownmere.Tests.Server;

/// <summary>What a great alliance has for its members.</summary>
public sealed class LateAllianceTests : LateLordTest
{
    [Fact]
    public void A_chest_for_allies_waits_until_the_player_has_some()
    {
        // He leaves and his notes on gifts are dropped, so whatever is counted below has come
        // since then.
        Lord.Ask("GroupAction.doQuit");
        Change(static lord => lord.Notes.Remove("alliance_gifts"));
        Server.Console.Run("pack 1");
        Pass(Span.Week);
        Lord.Do("GroupAction.join", "gid", "101");
        Assert.InRange(Lord.Do("GroupAction.giftView").GetTree("data").Values.OfType<JsonTree>()
            .Count(gift => gift.GetInt64("time") > Server.Clock.Now), 1, 2);
    }

    [Fact]
    public void A_charged_skill_of_the_alliance_stays_charged_when_it_rises()
    {
        // He gives until an answer is no longer "ok", so the number of gifts needn't be known
        // here.
        while (Lord.Ask("GroupAction.doDonate", "tech_id", "AT_MILL", "type", 2, "num", 10).GetString("msg") == "ok") { }
        // One second beyond the end of the study: if it ends at 1000 and it is 400 now, 601
        // seconds pass.
        Pass(Lord.Do("GroupAction.techUpgrade", "tech_id", "AT_MILL").GetInt64("up_tech_time") - Server.Clock.Now + 1);
        Lord.Do("GroupAction.setGroupSkill", "tech_id", "AT_FEAST");
    }
}
