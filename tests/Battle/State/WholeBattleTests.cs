using Crownmere.Tests.Client;

namespace Crownmere.Tests;

/// <summary>Battles from their start to their end.</summary>
public sealed class WholeBattleTests : RoadTest
{
    [Fact]
    public void The_same_seed_gives_the_same_battle_with_and_without_pictures()
    {
        GoToCity();
        var unseen = Fight(77, BattleDisplayType.NoGraphics);
        Assert.Equal(unseen, Fight(77, BattleDisplayType.Normal));
        Assert.NotEqual(unseen, Fight(78, BattleDisplayType.NoGraphicsNoWinnerAni));
        Assert.StartsWith("success", unseen);
        Assert.Empty(Errors);
    }

    /// <summary>The result, then all that was to be seen.</summary>
    string Fight(uint seed, BattleDisplayType display)
    {
        JsonTree? result = null;
        TestBattle.Start("H1,H2,H3 M1,M2,M3", seed, display, e => result = e.ps);
        RunUntil(() => result is not null);
        var seen = result!.GetSubJsonTree("playback_seq")!.GetSubJsonTreeList("seq").Select(PlaybackRecorder.Decode)
            .TakeWhile(entry => entry.GetString("record_type") != "result");
        return $"{result.GetString("result")} {result.GetInt("use_time")} s, {result.GetInt("seed_count")}\n{string.Join('\n', seen)}";
    }
}
