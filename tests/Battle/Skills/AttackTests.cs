/*
 * Runs one attack at a time between two idle heroes and checks how often it hits, when, and which
 * events end it. Attack starts the duel, builds a skill record from the kind, the effect and extra
 * fields, and hands it to AttackMgr. Its listeners fill m_hits and m_told, which the tests read as
 * they let time run. Attack has to come first in a test, since it starts the battle that Hero and
 * Enemy are read from and replaces m_told.
 */
namespace Crownmere.Tests;

public sealed class AttackTests : DuelTest
{
    List<string> m_told = [];
    int m_hits;

    [Theory]
    [InlineData("general", "F_slash", 2)]
    [InlineData("fly", "F_arrow", 2)]
    [InlineData("fly", "F_arrow", 2, "small_target_range")]
    [InlineData("fly_collider", "F_beam", 2)]
    [InlineData("fall", "F_meteor", 7)]
    [InlineData("chain", "F_lightning", 2)]
    public void Every_kind_strikes_and_ends(string kind, string fx, int place, string area = "small")
    {
        // Two depths make two blows, hence the 2 hits below. The area is a field name, so one row
        // can put "small_target_range" in place of "small".
        Attack(kind, fx, place, $""" "execute_depth": [0.5, 0.5], "{area}": [1, 1] """);
        RunUntil(() => m_told.Contains("attack_end"));
        Assert.Equal(2, m_hits);
        Assert.Equal(["attack_end"], m_told);
        Assert.Empty(AttackMgr.instance.attackCtrls);
        // Nobody serves the game's files here.
        Assert.All(Errors, static error => Assert.Contains("download", error));
    }

    [Fact]
    public void Blows_come_at_their_times_and_a_broken_attack_has_no_more()
    {
        Attack("general", "F_slash", 2, """ "execute_begin_time": [0.5, 1, 1.5], "execute_depth": [1, 1, 1] """);
        // The waits add up: 0.4 s lies before the blow at 0.5, 0.7 s after it, and 1.2 s after the
        // one at 1. The third, at 1.5, is still to come when the skill is broken.
        foreach (var (seconds, hits) in new (float, int)[] { (0.4f, 0), (0.3f, 1), (0.5f, 2) })
        {
            RunSeconds(seconds);
            Assert.Equal(hits, m_hits);
        }
        Hero.FireEvent("skill_broken.S");
        RunSeconds(1);
        Assert.Equal(2, m_hits);
        Assert.Equal(["broken_skill", "attack_end"], m_told);
    }

    [Fact]
    public void A_beam_hits_everyone_on_its_way_however_fast_the_battle_runs()
    {
        Attack("fly_collider", "F_beam", 2, "");
        foreach (var speed in GameValue.Speeds)
            for (var rows = 1; rows <= 9; rows++)
            {
                Time.Scale = speed;
                Enemy.Position = Hero.Position + Vector3.UnitZ * (rows * GridManagerBase.GRID_SIZE_Z);
                var hit = new List<GameObject?>();
                var ps = JsonTree.Create("fx_id", "F_beam", "src_object", Hero, "tgt_pos", Enemy.Position);
                ps.SetEventCallback("on_hit", e => hit.Add(e.ps.GetGameObject("target")));
                ObjectBuilder.CreateFxEffect(ps);
                // Once no effect is left the beam has flown its whole way, so an empty list is a
                // miss and not a hit still to come.
                RunUntil(() => FxBuilder.instance.GetAllFxEffects().Count == 0);
                Assert.True(hit.Contains(Enemy), $"{rows} rows away at speed {speed}");
            }
    }

    void Attack(string kind, string fx, int place, string more)
    {
        Duel("""{"S": {"skill_type": 1}}""");
        var skill = JsonTree.Parse($$"""{"id": "S", "attack_type": "{{kind}}", {{more}} }""")!;
        skill.SetSubJsonTree("execute_fx", JsonTree.Create("1", JsonTree.Create("id", fx, "target_type", place)));
        // A miss would spoil the count of hits.
        Enemy.GetBehaviorController().SetNoMiss(true);
        Enemy.Position += Vector3.UnitZ * 5;
        Enemy.GetBehaviorController().SetNoMove(true);
        Enemy.GetEventController().SetEventListener("be_damage", Props, _ => m_hits++);
        m_told = Listen(Hero, "broken_skill", "attack_end");
        AttackMgr.instance.DoAttack(new()
        {
            Striker = Striker.Of(Hero, skill), damageType = DAMAGE_TYPE.PHYSICAL_ATTACK, targets = [Enemy],
        });
    }
}
