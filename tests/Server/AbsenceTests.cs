using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>What happens to a lord doesn't hang on when somebody next looks at him: others rely on it at its time.</summary>
public sealed class AbsenceTests : AlliedLordsTest
{
    [Fact]
    public void What_an_ally_has_done_for_all_counts_when_play_ends()
    {
        var (one, other) = (Lords[1], Lords[2]);
        Server.Console.Run("events LEAGUE end");
        Server.Console.Run("events LEAGUE start");
        var task = other.Do("GroupActivityAction.Info").GetSubJsonTree("taskList")!.GetKeys()[0];
        other.Do("GroupActivityAction.getTask", "taskId", task, "task_type", 0);
        var row = Server.Tables.Row("union_task", task);
        Server.InTurn(() => Server.Actions.Group<LeagueActions>().Count(Server.Players.Take(other.Player),
            (Deed)row.GetInt("deed"), "", row.GetInt("target_num")));
        other.Player.Gate!.End();
        Pass(one.Do("GroupActivityAction.Info").GetInt64("reward_time") - Now + 1);
        Assert.Equal(row.GetInt("integral"), one.Do("GroupActivityAction.MemberRank").GetSubJsonTreeList("rank_list")
            .Find(member => member.GetString("uidk") == other.Player.Key)!.GetInt("score"));
    }
}
