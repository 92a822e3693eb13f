/*
 * Lets one lord enter arenas and checks what the server pays him and how it settles fights that he
 * never finishes. A fight begins with AttackAction.attackPreInfo; the tests then leave it open, or
 * report a winner, and look at the log, the score or the prizes. Time passes through Pass, and the
 * console starts and ends the events that some arenas depend on. Team supplies the heroes for each
 * fight.
 */
using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>What a lord has won in an arena, and what he has lost there.</summary>
public sealed class ArenaTests : LateLordTest
{
    /// <summary>
    /// Arena is sent as ancient and names the arena, while the other two are sent as pk_type and
    /// name the kind of fight.
    /// </summary>
    const int Arena = 1, Fight = 15, TitleFight = 16;

    [Fact]
    public void Each_day_in_the_arena_is_paid_and_bought_attacks_stay()
    {
        Lord.Do("ArenaAction.view", "ancient", Arena);
        // Fetches what is due today, so that the week that follows starts with nothing open.
        Lord.Do("ArenaAction.getRankReward", "ancient", Arena);
        Lord.Do("ArenaAction.buyTimes", "ancient", Arena, "num", 10);
        Pass(Span.Week);
        var place = Lord.Do("ArenaAction.view", "ancient", Arena).GetInt("last_rank");
        // The rows cover ranges of ranks with both ends included, so exactly the row around his
        // last rank gives the daily prize.
        var prize = Server.Tables["cross_arena_ranking_reward"].Values.OfType<JsonTree>()
            .First(row => row.GetInt("start_rank") <= place && place <= row.GetInt("end_rank")).GetInt("res.D");
        // The last one of seven waits in the arena itself.
        Assert.Equal((15, 6 * prize), (Player.State.GetInt("arena_attack_num"), Gifts("mail_arena").GetInt("D")));
        Lord.Do("ArenaAction.getRankReward", "ancient", Arena);
    }

    /// <summary>Nobody can fetch his prize there when the arena has closed.</summary>
    [Fact]
    public void The_last_day_in_the_arena_of_the_ancient_realm_is_paid_by_mail()
    {
        Server.Console.Run("events ANCIENT_ARENA start");
        Lord.Do("ArenaAction.view", "ancient", 2);
        // He has to be in the arena for a day before it closes, since it is that day's prize which
        // must reach him afterwards.
        Pass(Span.Day);
        Server.Console.Run("events ANCIENT_ARENA end");
        Pass(Span.Day);
        Assert.True(Gifts("mail_arena").GetInt("D") >= 20);
    }

    [Fact]
    public void Whoever_leaves_a_fight_has_lost_it()
    {
        var foe = Lord.Do("ArenaAction.view", "ancient", Arena).GetSubJsonTreeList("pk_list")[0];
        // He logs in again, or has given up and looks at his reports.
        foreach (var lost in (int[][])[[2], [2, 2]])
        {
            // Opens a fight without ever reporting its end. In the first round a new log-in
            // follows, and the log must be [2]; in the second he goes straight to the log, which
            // must have grown to [2, 2]. The 2 under win marks a fight that is lost.
            Lord.Do("AttackAction.attackPreInfo", "pk_type", Fight, "ancient", Arena, "rank", foe["rank"], "form_json", Team());
            if (lost.Length == 1)
                Lord.Do("IndexAction.run");
            Assert.Equal(lost, Lord.Do("ArenaAction.pkLog", "ancient", Arena).GetSubJsonTreeList("arenaLog")
                .ConvertAll(static fight => fight.GetInt("win")));
        }
    }

    [Fact]
    public void Whoever_leaves_a_fight_for_titles_loses_points()
    {
        Server.Console.Run("events H_CROSS_ARENA start");
        Lord.Do("RankingAction.rankView", "type", 25, "page", 1, "page_num", 10);
        // Starts from a known score, so that the range below means a loss of at least 1 and at
        // most 100 points.
        Change(static lord => lord.Notes.SetInt("events.H_CROSS_ARENA.score", 2000));
        var rival = Lord.Do("HighArenaAction.changeRival").GetSubJsonTreeList("rival_data")[0];
        // A title fight takes several teams by number, so the single team is wrapped once more
        // under 1.
        Lord.Do("AttackAction.attackPreInfo", "pk_type", TitleFight, "fuidk", rival["uidk"], "form_json", JsonTree.Create("1", Team()));
        Assert.InRange(Lord.Do("RankingAction.rankView", "type", 25, "page", 1, "page_num", 10).GetInt("my_score"), 1900, 1999);
    }

    [Fact]
    public void Whoever_had_won_a_match_before_he_left_has_won_it_when_the_season_is_over_too()
    {
        Server.Console.Run("events H_CROSS_ARENA start");
        var rival = Lord.Do("HighArenaAction.changeRival").GetSubJsonTreeList("rival_data")[0];
        Lord.Do("AttackAction.attackPreInfo", "pk_type", TitleFight, "fuidk", rival["uidk"], "form_json", JsonTree.Create("1", Team()));
        // The result goes in encrypted with the key from the server's own table, as the action
        // expects it. The season ends right after it, so the win must count without another visit
        // to the arena.
        Lord.Do("HighArenaAction.decided", "param2", XUtil.AesCipher("""{"winner":1}""",
            Server.Tables["crypt"].GetString("crypt_key"), Server.Tables["crypt"].GetString("crypt_iv")));
        Server.Console.Run("events H_CROSS_ARENA end");
        Assert.NotEmpty(Gifts("high_arena_place"));
    }

    /// <summary>His first hero, alone.</summary>
    JsonTree Team() => JsonTree.Create("1",
        JsonTree.Create("heroidu", Player.State.GetSubJsonTree("heroView.had")!.GetKeys()[0], "hero_pos", 0));
}
