using Crownmere.Tests.Client;

namespace Crownmere.Tests;

/// <summary>Battles from their start to their end.</summary>
public sealed class WholeBattleTests : RoadTest
{
    [Fact]
    public void The_same_seed_gives_the_same_battle_with_and_without_pictures()
    {
        GoToCity();
        var time = System.Diagnostics.Stopwatch.StartNew();
        var first = Fight(BattleDisplayType.NoGraphics);
        Console.WriteLine(time.ElapsedMilliseconds + "ms " + first.Substring(0, 200)); time.Restart();
        var second = Fight(BattleDisplayType.NoGraphics);
        Console.WriteLine(time.ElapsedMilliseconds + "ms "); time.Restart();
        var third = Fight(BattleDisplayType.Normal);
        Console.WriteLine(time.ElapsedMilliseconds + "ms "); time.Restart();
        File.WriteAllText("/tmp/b1", first); File.WriteAllText("/tmp/b2", second); File.WriteAllText("/tmp/b3", third);
        Console.WriteLine((first == second) + " " + (first == third) + " ms ");
        Assert.Fail(string.Join("\n", Errors.Distinct()));
    }

    string Fight(BattleDisplayType display)
    {
        var result = "";
        var side = JsonTree.Create("heros", Units(["H1", "H2", "H3"]));
        var other = JsonTree.Create("heros", Monsters(["M1", "M2", "M3"]), "wave_monster_factor", new JsonTree());
        var context = BattleContext.CreateBattleContext(
            ObjectBuilder.CreateEmptyActor(ACTOR_LIFE.DONT_DELETE, side), ObjectBuilder.CreateEmptyActor(ACTOR_LIFE.DONT_DELETE, other),
            15, "jingjichang", 120, new(e => result = $"{e.ps.GetString("result")} {e.ps.GetInt("use_time")} {e.ps.GetInt("seed_count")}"
                + string.Join("\n", e.ps.GetSubJsonTree("playback_seq")!.GetSubJsonTreeList("seq").Select(PlaybackRecorder.Decode))), 0, 77, "", "", null, null, null,
            display, false, "");
        GlobalManager.StartBattle("test_combat", JsonTree.Create("battle_context", context));
        RunUntil(() => result != "" || Errors.Exists(e => !e.Contains("effect") && !e.Contains("prefab")));
        return result;
    }

    static JsonTree Units(string[] ids)
    {
        var tree = new JsonTree();
        foreach (var id in ids) tree[id] = SkillBattleState.GenerateHeroData(id);
        return tree;
    }

    static JsonTree Monsters(string[] ids)
    {
        var tree = new JsonTree();
        foreach (var id in ids) tree[id] = JsonTree.Create("id", id, "level", 1, "wave_monster_factor", new JsonTree());
        return tree;
    }
}
