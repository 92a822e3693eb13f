/*
 * Follows a crown through what may end it or what it can do: a move to another kingdom, the end of
 * the king's alliance, and the giving and taking of titles. Each test begins with Crown, which
 * leaves one lord connected and lets him win the throne. What follows is read from the lord's
 * state, from the map or from his mail.
 */
using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>A king rules where he lives, until others win the throne.</summary>
public sealed class KingTests : AlliedLordsTest
{
    const int Throne = 100, Far = 3;

    [Fact]
    public void Who_moves_to_another_kingdom_is_king_nowhere()
    {
        var king = Crown(Lords[1]);
        Assert.Equal("ok", king.Ask("WorldwarAction.setkingdomMigrateManage", "type", 1).GetString("msg"));
        king.Do("GroupAction.doQuit");
        // Nobody moves in a war.
        Server.Console.Run("war end");
        Server.InTurn(() => Server.Players.Take(king.Player).Change("TRANSFER_NOVICE", 1));
        king.Say(ZemMsgNo.REQ_MOVE_CITY_FIXED_POS_K, "k", Far, "x", 90, "y", 176, "itemId", "TRANSFER_NOVICE");
        Assert.Equal((Far, 0), (king.Player.State.GetInt("lord.k"), king.Player.State.GetInt("lord.titleId")));
        // Crown has cut all other connections. Now another lord is there while a second passes,
        // and the title must not come back to the one who left.
        Lords[2].Listen();
        Pass(1);
        Assert.Equal(0, king.Player.State.GetInt("lord.titleId"));
        Assert.NotEqual("ok", king.Ask("WorldwarAction.setkingdomMigrateManage", "type", 1).GetString("msg"));
    }

    [Fact]
    public void Who_ends_his_alliance_is_still_named_beside_his_throne()
    {
        var king = Crown(Lords[0]);
        king.Do("GroupAction.doDismiss");
        var place = Server.Tables.Row(LandPlan.Of(1).Places, $"{Throne}").GetTree("pos");
        king.Say(ZemMsgNo.REQ_MAP_GRID_DETAIL, "k", king.Player.State["k"], "x", place["x"], "y", place["y"]);
        var name = Assert.Single(king.Hear(ZemMsgNo.ACK_MAP_GRID_DETAIL)).GetString("mapWonderDetail.name");
        // With no alliance left to name, the throne shows the king's own name.
        Assert.Equal(king.Player.Name, name);
    }

    [Fact]
    public void Whoever_gets_a_title_or_loses_it_hears_from_whom()
    {
        const string Title = "5";
        var (king, lord) = (Crown(Lords[0]), Lords[1]);
        // Somebody may hold the title already, so it is taken back first and the test begins with
        // a free one.
        if (king.Do("WorldwarAction.kingdomTitleView", "k", king.Player.State["k"]).GetTree("titles").ContainsKey(Title))
            king.Do("WorldwarAction.kingdomTitleCancel", "id", Title);
        Pass(Span.Day);
        king.Do("WorldwarAction.kingdomTitle", "id", Title, "uid", lord.Player.Key);
        king.Do("WorldwarAction.kingdomTitleCancel", "id", Title);
        Pass(Span.Day);
        king.Do("WorldwarAction.kingdomTitle", "id", Title, "uid", lord.Player.Key);
        // The lord still holds the title given last when the throne falls to another, which brings
        // the third letter, after those for the giving and the taking.
        Crown(Lords[2]);
        var letters = lord.Do("MailAction.getMailInfo", "type", 0).GetTree("mail").Rows
            .Select(static mail => mail.Row.GetString("preview1.key")).ToHashSet();
        // Other letters may lie there too; only these three must.
        Assert.Superset(new HashSet<string>(["court_title_given_title", "court_title_taken_title", "court_title_over_title"]), letters);
    }

    /// <summary>Only he is here to win the throne.</summary>
    OtherLord Crown(OtherLord lord)
    {
        // Some lords may not be connected, hence the question mark. Whoever is needed after this
        // has to listen again.
        Lords.ForEach(static lord => lord.Player.Gate?.End());
        lord.Listen();
        Server.Console.Run($"win {Throne}");
        return lord;
    }
}
