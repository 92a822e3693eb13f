/*
 * Checks how the season's tasks count, what their points and a paid pass bring, and what is sent
 * by mail when the season ends. The theory about goals works on plain data, while the others play
 * through the client and compare it with the server. The long test builds on its own steps: points
 * come first, then the pass, then the end of the event.
 */
using Crownmere.Server;
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>The season pays for levels, and more to those with a pass.</summary>
public sealed class PassTests : GameTest
{
    /// <summary>
    /// Of 12 and 1 with goals 10 and 3, 10 + 1 = 11 count out of 13, and with 4 instead of 1 it is
    /// 10 + 3 = 13. Type 2 alone ignores the fives, so 4 of 10 are done.
    /// </summary>
    [Theory]
    [InlineData("2_5", 10, 3, 12, 1, 11, 13)]
    [InlineData("2_5", 10, 3, 12, 4, 13, 13)]
    [InlineData("2", 10, 0, 4, 9, 4, 10)]
    public void A_task_counts_each_goal_only_up_to_its_end(string type, int first, int second, int twos, int fives, int done, int target)
    {
        var task = JsonTree.Create("task_type", type, "target1", first, "target2", second);
        var progress = JsonTree.Create("2", twos, "5", fives);
        Assert.Equal((target, done),
            ((int)UIBattleSeason.GetTaskProgress(task, progress).Target, (int)UIBattleSeason.GetTaskProgress(task, progress).Done));
        // The bar on the screen and the rule for completion must agree.
        Assert.Equal(done == target, SeasonTask.IsComplete(task, progress));
        // On a new day nothing is done yet, and he still reads how much is asked for.
        Assert.Equal((0, target, 0), UIBattleSeason.GetTaskProgress(task, new()));
        Assert.False(SeasonTask.IsComplete(task, new()));
    }

    [Fact]
    public void Tasks_of_the_season_raise_a_level_and_the_pass_opens_what_is_locked()
    {
        GrowTo(5);
        GoHome();
        Tell<SeasonActions>(Deed.Train, 2000);
        Assert.True(Guide.IsNeedHandle("battleSeason.task.day"));
        Tap("BATTLE_PASS");
        Tap("TaskBox");
        Tap("OnceReceiveDayBtn");
        Tap("Toggle/2");
        Tap("OnceReceiveWeekBtn");
        // The tasks of the day and the week bring 200 points together.
        Assert.Equal(200, Player.GetInt("battleSeasonView.point"));
        Do(static cb => Activities.ReqFinishBattleSeasonTask("9999", "2", 0, cb));
        Assert.Equal("msg_code_1", Refused[^1]);

        var before = Bag.GetItemCount("SPDA4");
        Tap("RewardBox");
        Tap("OneReceiveBtn");
        Assert.Equal(before + 2, Bag.GetItemCount("SPDA4"));
        Tap("Close");
        Assert.False(ZemActivityController.CheckCanReceiveReward());

        Buy("20102");
        // The pack adds 2000 to the 200 points at once, so none of its experience stays in the bag
        // as an item.
        Assert.Equal((2, 2200, 0),
            (Player.GetInt("battleSeasonView.pay"), Player.GetInt("battleSeasonView.point"), Bag.GetItemCount("SEASON_EXP")));
        Tap("TreasureBoxBtn");
        Tap("BtnOk");
        Assert.Equal(1, Player.GetInt("battleSeasonView.box_reward"));
        AssertInStep();

        // A task of the last week that he has done and not collected brings him the level whose reward are 150 diamonds.
        Server.InTurn(() => Server.Players.Take(TheLord).Notes.SetInt("events.BATTLE_PASS.weeks.3.task.7", 2000));
        Server.Console.Run("events BATTLE_PASS end");
        // Asks for the season again after its end, before the mail is looked for.
        Do(Activities.ReqBattleSeasonView);
        Assert.Contains("season_left", $"{Mails()}");
        // The chests of the other weeks come with it.
        Assert.Equal(50 + 150 + 3 * 100,
            Do(cb => Ask("MailAction.readMail", JsonTree.Create("mail", $"M{TheLord.Notes.GetInt("mails")}"), cb))!.GetInt("reward.D"));
        Tap("Close");
        Tap("BATTLE_PASS");
        Assert.Equal("word_StartSoon", Messages[^1]);
    }

    [Theory]
    [InlineData("20101", "battleSeason.reward.boxReward")]
    [InlineData("1005", "gather.AllMonthCard")]
    public void What_a_pass_brings_calls_as_soon_as_it_is_paid(string pack, string dot)
    {
        GrowTo(5);
        // The mark must be off first, so that only the purchase can have lit it. No wait stands
        // between the two.
        Assert.False(Guide.IsNeedHandle(dot));
        Buy(pack);
        Assert.True(Guide.IsNeedHandle(dot));
    }
}
