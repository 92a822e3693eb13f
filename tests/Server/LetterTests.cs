namespace Crownmere.Tests.Server;

/// <summary>What one lord takes from another who is away stands in a letter.</summary>
public sealed class LetterTests : AlliedLordsTest
{
    [Fact]
    public void Whoever_loses_something_while_he_is_away_reads_who_has_taken_it()
    {
        var (leader, friend) = (Lords[0], Lords[1]);
        Server.Console.Run("win 100");
        friend.Player.Gate!.End();
        leader.Do("GroupAction.setGrade", "fid", friend.Player.Key, "grade", 8);
        leader.Do("GroupAction.setGroupTitle", "fuidk", friend.Player.Key, "title_id", 1);
        leader.Do("GroupAction.cleanGroupTitle", "fuidk", friend.Player.Key, "title_id", 1);
        var king = Lords.Single(static lord => lord.Player.State.GetInt("lord.titleId") == 1);
        king.Do("WorldwarAction.kingdomPardon", "k", king.Player.State["k"]);
        var letters = friend.Do("MailAction.getMailInfo", "type", 0).GetTree("mail").Rows.Select(static mail =>
            mail.Row.GetString("preview1.key")).ToHashSet();
        Assert.Superset(new HashSet<string>(["court_title_taken_title", "captives_pardoned_title"]), letters);
    }
}
