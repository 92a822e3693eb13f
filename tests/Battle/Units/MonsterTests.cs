/*
 * Checks what is worked out about units before they fight: a monster's properties and skills by
 * ObjectBuilder, and the resources to load by PreloadController. Each test adds its own small
 * tables with AddText before the call that reads them. The results are read from the monster's own
 * tree or from the dictionary passed in.
 */
namespace Crownmere.Tests;

public sealed class MonsterTests : ResourceTest
{
    [Fact]
    public void The_strength_of_a_wave_raises_a_monsters_growth_and_its_level_opens_skills()
    {
        AddText("monster", """
            { "M": { "n_cp": { "attack": 100, "max_hp": -5 }, "n_cp_grow": { "attack": 10 }, "monster_prop_factor": { "attack": 2 }, "skill": { "S1": {}, "S2": {} } } }
            """);
        AddText("skill", """{ "S1": { "activate_level": 10 }, "S2": { "activate_level": 130 } }""");
        var monster = JsonTree.Parse("""{"id":"M","level":120,"wave_monster_factor":{"attack":1.5}}""")!;

        ObjectBuilder.CalMonsterProp(monster);

        // Both factors act on the growth, not on the base: 100 + 10 × 2 × 1.5 = 130. A negative
        // max_hp comes out as 0.
        Assert.Equal((130, 0), (monster.GetInt("n_cp.attack"), monster.GetInt("n_cp.max_hp")));
        // The skill level stops at 100 although the monster has 120. S2 needs 130 and so stays
        // unusable, but is still listed.
        Assert.Equal("""{"S1":{"skill_id":"S1","usable":true,"level":100},"S2":{"skill_id":"S2","usable":false,"level":100}}""",
            monster.GetJson("skill"));
    }

    [Fact]
    public void What_skills_may_show_is_known_before_the_fight()
    {
        AddText("monster", """{ "M": { "res_path": "wolf", "skill": { "bite": {} } } }""");
        AddText("skill", """
            {
              "call": { "skill_type": 2, "execute_action_id": "Attack2", "summon_monster_id": "M", "target_effect": { "1": { "id": "E1" } } },
              "bite": { "skill_type": 1, "sound_id": "sound/bite", "summon_monster_id": "M" }
            }
            """);
        // E1 and E2 attach each other, and "bite" summons the monster that owns it, so the search
        // must not follow anything twice without end.
        AddText("effect", """{ "E1": { "attach_effect_id": ["E2"] }, "E2": { "material": "material/ice", "attach_effect_id": ["E1"] } }""");
        var needed = new Dictionary<string, WaitForLoadLevel.enProloadTypes>();

        PreloadController.GetPreLoadSkillFxResources(needed, JsonTree.Parse("""{"res_path":"sage","skills":{"call":1,"unknown":1}}""")!);

        // The action's name goes in lower case behind the res_path: "sage" and "Attack2" give
        // "sage_s_attack2". The unknown skill costs one logged error and does not stop the rest.
        Assert.Equal(["material/ice", "sage_s_attack2", "sage_s_death", "sound/bite", "wolf"], needed.Keys.Order(StringComparer.Ordinal));
        Assert.Equal("skill not exist id:unknown uid:", Assert.Single(Errors));
    }
}
