/*
 * Checks how units, chests and effects are made, what they share and how they go away. Fight puts
 * up a small battle first, because the builders need its formations and scene. Loading, dying and
 * closing take game time, so the tests step with RunUntil or RunSeconds before they look at the
 * outcome.
 */
namespace Crownmere.Tests;

public sealed class UnitTests : FightTest
{
    [Fact]
    public void A_fighter_reads_what_it_lacks_from_its_record_and_then_from_the_table()
    {
        Fight("H1 H2", "H3", mode: BattleDisplayType.Normal);
        var unit = Battle.aPlayerFormation.GetHero("H1")!;
        var props = unit.GetPropController();

        Assert.Equal(("captain", 10, Battle.aPlayerCamp), (props.GetString("res_path"), props.GetInt("lv"), props.GetString("camp")));
        // The unit and the battle hold the same tree, not copies, so a change made through one is
        // seen by the other. The battle finds the tree by its uid, and that is why writing another
        // uid throws.
        Assert.Same(props.__GetJsonTree(), Battle.GetHeroProp(props.GetString("uid")));
        Assert.Throws<InvalidOperationException>(() => props.__GetJsonTree().SetString("uid", "another"));
        // The order counts as well as the members: movement and behaviour tick before combat, and
        // modifiers last. A controller that is added or moved must be entered here.
        Assert.Equal(
            [
                typeof(AnimationController), typeof(AvatarController), typeof(BehaviorController), typeof(EventController),
                typeof(MoveController),
                typeof(CombatController), typeof(ActiveSkillController), typeof(ChargeController), typeof(EffectController),
                typeof(ItemBoxController), typeof(ModifierController),
            ],
            unit.GetComponent<XObjectController>()!.InTickOrder.Select(static part => part.GetType()));
    }

    [Fact]
    public void Units_come_in_the_order_of_their_records_and_one_without_a_model_stays_away()
    {
        Fight("H1", "H3", mode: BattleDisplayType.Normal);
        var records = "H2 nobody H5".Split(' ').Select(static id => JsonTree.Create("id", id)).ToList();
        var wait = ObjectBuilder.CreateXObjectsAsync(Battle.m_aPlayer, records);
        ResourceManager.ScheduleWaitForRequest(wait);
        RunUntil(() => wait.isLoadOver);

        // The record that cannot be loaded keeps its place with a null xo, so results and records
        // match by index. It also counts as finished; otherwise progress would stop at two of
        // three and the wait would not end.
        Assert.Equal(["H2", null, "H5"], wait.GetResults().Select(static unit => unit.xo?.GetPropController().GetString("id")));
        Assert.Equal((1f, 3), (wait.progress, wait.finished));

        // A model that has loaded when its scene is gone becomes nobody: half a unit would break whoever waits for it.
        var late = ObjectBuilder.CreateXObjectsAsync(Battle.m_aPlayer, [JsonTree.Create("id", "H2")]);
        ResourceManager.ScheduleWaitForRequest(late);
        // The scene goes before a single step is run, so the load can only end after it.
        GlobalManager.sceneRoot.DestroyNow();
        RunUntil(() => late.isLoadOver);
        Assert.Null(Assert.Single(late.GetResults()).xo);
    }

    /// <summary>
    /// With summon_die 1 the unit outlives its summoner, unless summon_keep_time sets a limit; with
    /// 0 or 2 it dies with him.
    /// </summary>
    [Theory]
    [InlineData("""{"summon_die":0}""", true)]
    [InlineData("""{"summon_die":1}""", false)]
    [InlineData("""{"summon_die":1,"summon_keep_time":0.5}""", true)]
    [InlineData("""{"summon_die":2}""", true)]
    public void A_summoned_unit_is_worth_a_share_of_its_summoner_and_may_die_with_him(string skill, bool dies)
    {
        Fight("H1 H3", "H9", mode: BattleDisplayType.Normal);
        var summoner = Battle.aPlayerFormation.GetHero("H3")!;
        var prop = JsonTree.Parse(skill)!;
        prop["level"] = 1;
        var unit = AttackController.CreateSummonMonster(summoner, prop, summoner.Position, "M1")!;

        // At level 1 the share is a tenth of the summoner's naked max_hp, rounded to a whole
        // number: 1234 would give 123.
        var share = MathF.Round(summoner.GetCombatController().GetNakedCp()!.GetFloat("max_hp") * 0.1f);
        Assert.Equal(share, unit.GetCombatController().GetMaxHP());
        // CreateSummonMonster does not leave this to be skipped: the test enters the unit into the
        // formation itself before the summoner dies.
        Battle.aPlayerFormation.AddHero(unit);
        summoner.GetBehaviorController().OnDeath(null);
        // One second is longer than the keep time of 0.5, so that case has run out by the check.
        RunSeconds(1);
        Assert.Equal(dies, unit.IsNullOrDead());
    }

    [Fact]
    public void A_chest_is_opened_once_and_goes_back_closed()
    {
        Fight("H1", "H9", mode: BattleDisplayType.Normal);
        var opened = 0;
        var box = ObjectBuilder.CreateBox(new(30, 0, 0), Quaternion.Identity, "chest", new(), () => opened++)!;
        // The ray starts nine units above the chest and goes straight down, so the chest must be
        // found by its own "Box" shape.
        Assert.Same(box, GlobalManager.Raycast("Box", new(new(30, 9, 0), -Vector3.UnitY), out _));
        box.GetComponent<BoxController>()!.OpenBox();
        // The callback runs within OpenBox, before any step. Four seconds later the chest is
        // hidden and shut, ready to be shown again, and the callback has not run a second time.
        Assert.Equal((1, false), (opened, box.GetComponent<Chest>()!.IsClosed));
        RunSeconds(4);
        Assert.Equal((1, false, true), (opened, box.Active, box.GetComponent<Chest>()!.IsClosed));
    }

    [Fact]
    public void Effects_of_a_kind_share_one_object()
    {
        Fight("H1", "H9", mode: BattleDisplayType.Normal);
        var pool = EmptyObjectPool.instance.__GetOrCreateCache("attach");
        // The cache may already hold objects from setting up the fight, so only its growth is
        // judged.
        var before = pool.cache_size;
        for (var i = 0; i < 100; i++)
        {
            var fx = ObjectBuilder.CreateFxEffect(JsonTree.Create("fx_id", "F_hit", "type", "attach",
                "src_object", Battle.aPlayerFormation.GetHero(0)));
            // Each effect is given back before the next is made. A hundred rounds therefore need
            // one new object at most, or none if one was free.
            ObjectBuilder.DestroyFxEffect(fx!.GetComponent<FxEffect>()!.uid);
        }
        Assert.InRange(pool.cache_size - before, 0, 1);
    }
}
