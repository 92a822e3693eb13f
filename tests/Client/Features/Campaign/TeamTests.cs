/*
 * Forms teams on the team screens, sends them into levels and follows each fight to its end or
 * back to the city. Most fights start from a team screen, whose OK hands the chosen places to the
 * campaign, and the tests then run the game until the next screen opens. State is often set twice,
 * because Given changes what the server holds while the client keeps a copy of its own after it
 * has reached the city. Tap, Drag and SlotOf drive and read the team screens, and Field fetches
 * the drawn scene with its figures.
 */
using Crownmere.Engine.Figures;

namespace Crownmere.Tests;

/// <summary>Forms teams, fights for levels with them and sees how that ends.</summary>
public sealed class TeamTests : RoadTest
{
    static HeroController Heroes => GlobalManager.main_actor.GetHeroController();

    [Fact]
    public void Heroes_join_leave_and_change_places()
    {
        GoToCity();
        // Stays null until the screen calls back with a choice, so it tells whether a battle was
        // asked for.
        JsonTree? start = null;
        UIDupTeam.ShowUI([new(Heroes.GetHeroByID("H1")!, 2)], null, 2, choice => start = choice, enBattleType.mainLine, true);
        Run(1);
        // GetTeam has places as its keys, while GetTeamIds below gives the heroes.
        Assert.Equal(["2"], UIDupTeam.GetTeam().GetKeys());

        // There is a place for another, and then no more.
        Assert.Contains(ArrowManager.GetNameArrowShow(), (string[])["H2", "H3"]);
        Tap("DupTeamUI", "MyHeroList/H2");
        Assert.Null(ArrowManager.GetNameArrowShow());
        // The team was opened for two heroes, so a third is turned away and the ids below stay H1
        // and H2.
        Tap("DupTeamUI", "MyHeroList/H3");
        Assert.Equal(["H1", "H2"], UIDupTeam.GetTeamIds().Order());
        Assert.Equal(Heroes.GetHeroByID("H1")!.GetInt("sword") + Heroes.GetHeroByID("H2")!.GetInt("sword"), UIDupTeam.GetTeamCombatPower());

        // To a free place, and then to one that is taken.
        var slotOfH2 = SlotOf("H2");
        Drag(2, 8);
        Assert.Equal(8, SlotOf("H1"));
        Drag(8, slotOfH2);
        // Dropping H1 on a taken place swaps the two, so H2 goes to 8, where H1 came from.
        Assert.Equal((slotOfH2, 8), (SlotOf("H1"), SlotOf("H2")));
        // The keys of this team are one higher than the places: the hero on place 8 is found under
        // 9.
        Assert.Equal(["9"], UIDupTeam.GetWallDefTeam().GetKeys().Where(static key => key == "9"));

        // A tap on a taken place sends its hero away. H2 stands on 8 since the swap, so H1
        // remains.
        Tap("DupTeamUI", $"my_team/{FormationController.TeamPos[8]}");
        Assert.Equal(["H1"], UIDupTeam.GetTeamIds());
        // A tap on a hero who is in the team takes him out. The team is now empty, and OK must not
        // start a battle with it.
        Tap("DupTeamUI", "MyHeroList/H1");
        Tap("DupTeamUI", "buttons/OK");
        Assert.Null(start);

        // The battle begins by itself after a while.
        Tap("DupTeamUI", "MyHeroList/H3");
        // Nobody taps OK here. The seven seconds have to outlast the countdown, and the choice
        // then says that the battle began by itself.
        RunSeconds(7);
        Assert.True(start?.GetBool("is_auto_battle"));
        Assert.False(start!.GetBool("skip"));
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_high_window_leaves_the_heroes_on_their_places()
    {
        GoToCity();
        var (first, second) = (Heroes.GetHeroByID("H1")!, Heroes.GetHeroByID("H2")!);
        UIDupTeam.ShowUI([new(first, 2), new(second, 8)], null, 2, null, enBattleType.mainLine, true);
        var before = Spots();
        Desktop.Resize(400, 1000);
        // Zip stops at the shorter list, so without this check an empty scene would pass the
        // comparison below.
        Assert.Equal(2, before.Length);
        Assert.All(before.Zip(Spots()), static pair => Assert.True(Vector3.Distance(pair.First, pair.Second) < 0.05f, $"{pair}"));

        // Each call draws the scene anew, so the second one sees the figures after the window has
        // changed its size.
        Vector3[] Spots() => [.. Field().Figures.Select(static one => one.Position)];
    }

    /// <summary>
    /// Puts each look from the hero table on each of the three rear places and measures how far it
    /// reaches to the left in the picture. Only places and headings come from the figures on the
    /// screen; the hero is built anew for each sample.
    /// </summary>
    [Fact]
    public void Every_hero_fits_into_the_rear_of_a_team()
    {
        GoToCity();
        UIDupTeam.ShowUI([new(Heroes.GetHeroByID("H1")!, 6), new(Heroes.GetHeroByID("H2")!, 7), new(Heroes.GetHeroByID("H3")!, 8)], null, 3,
            null, enBattleType.mainLine, true);
        var field = Field();
        Assert.Equal(3, field.Figures.Count);
        // Heroes may share a look, and measuring one twice would tell nothing new.
        foreach (var look in ConfigManager.GetTable("hero").Rows.Select(static hero => hero.Row.GetString("res_path")).Distinct())
        {
            var row = ModelLook.Of(look);
            var mesh = FigureMesh.Of(row, field.Detail);
            // Wings move as their hero breathes. When he joins, his weapon may swing out of the picture for a moment, but no wing.
            foreach (var (place, i) in field.Figures.SelectMany(static place => Enumerable.Range(0, 16).Select(i => (place, i))))
            {
                var clip = i < 8 ? Clip.Idle : Clip.Greet;
                SceneFigure hero = new(row) { Position = place.Position, Heading = place.Heading, Clip = clip, Time = i % 8 / 8f };
                // In Idle the whole body counts, in Greet only the vertices on the bones from
                // WingL to TipR. Each vertex is moved by its bone, then by the hero's place in the
                // world, and last projected onto the screen.
                var left = mesh.Vertices.Where(vertex => clip == Clip.Idle || vertex.Bone is >= Bone.WingL and <= Bone.TipR)
                    .Select(vertex => field.ToScreen(Vector3.Transform(vertex.At, hero.Skin[(int)vertex.Bone] * hero.World)).X)
                    .DefaultIfEmpty(field.Box.Right).Min();
                Assert.True(left > field.Box.Left, $"{look} reaches {left} in {clip}");
            }
        }
    }

    /// <summary>
    /// Draws the panels, because the scene is picked out of the draw list. Single also demands that
    /// there is exactly one scene on the screen.
    /// </summary>
    SceneView Field()
    {
        Run(2);
        DrawList list = new();
        Panel.DrawAll(list);
        return list.Batches.Select(static batch => batch.Special).OfType<SceneView>().Single();
    }

    /// <summary>
    /// The team has H1 on 0 and H2 on 4. Only the same heroes on the same places are the same team:
    /// swapped places, another hero, a missing hero and no saved team at all are each told apart.
    /// </summary>
    [Theory]
    [InlineData("""{"H1":0,"H2":4}""", true)]
    [InlineData("""{"H1":4,"H2":0}""", false)]
    [InlineData("""{"H3":0,"H2":4}""", false)]
    [InlineData("""{"H1":0}""", false)]
    [InlineData(null, false)]
    public void A_team_knows_whether_it_is_saved(string? saved, bool isSame)
    {
        TeamInfo team = new([new(JsonTree.Create("id", "H1"), 0), new(JsonTree.Create("id", "H2"), 4)], 0);
        Assert.Equal(isSame, team.IsSameTeam(JsonTree.Parse(saved)));
        // What the team writes about itself must be read back as the same team.
        Assert.True(team.IsSameTeam(team.GetTeamsData()));
    }

    [Fact]
    public void Whoever_skips_the_replay_of_a_defeat_reads_again_that_time_was_up()
    {
        GoToCity();
        Given(static state => state.SetString("dungeonView.dungeon", "BR1_3"));
        // The client has loaded its state already, so its copy is moved to the same level as the
        // server's. ChooseTeam asks the client for the latest level.
        GlobalManager.main_actor.GetPropController().SetString("dungeonView.dungeon", "BR1_3", true);
        ChooseTeam("H1");
        RunUntilOpen("LevelCombatFailUI");
        PlaybackMgr.instance.PlaybackCurrentBattle((int)BattleMgr.enPkType.Mainline);
        RunUntil(static () => GlobalManager.isPlaybackBattle && GlobalManager.isBattleStart);
        // The old screen has to be gone before the replay is skipped, or the wait below would end
        // at once on the screen of the first defeat.
        Assert.False(UIMgr.instance.IsUIActive("LevelCombatFailUI"));
        PlaybackMgr.instance.SkipReplay();
        RunUntilOpen("LevelCombatFailUI");
        Assert.True(UIMgr.instance.GetUI("LevelCombatFailUI").GetElement("Late").Active);
    }

    [Fact]
    public void After_defeats_the_player_tries_again_and_with_others_he_wins()
    {
        GoToCity();
        Given(static state => state.SetString("dungeonView.dungeon", "BR1_3"));
        GlobalManager.main_actor.GetPropController().SetString("dungeonView.dungeon", "BR1_3", true);
        ChooseTeam("H1");
        RunUntilOpen("LevelCombatFailUI");
        // Alone he stands his ground until the time is up.
        Assert.True(UIMgr.instance.GetUI("LevelCombatFailUI").GetElement("Late").Active);
        Assert.Equal("Close", ArrowManager.GetNameArrowShow());

        Tap("LevelCombatFailUI", "RetryBtn");
        // Waits for the first defeat to leave the screen, because RunUntilOpen would otherwise
        // find it still open and never see the second fight.
        RunUntil(static () => !UIMgr.instance.IsUIActive("LevelCombatFailUI"));
        RunUntilOpen("LevelCombatFailUI");
        // One request for the first fight and one for the second: trying again is a real battle
        // and not a replay.
        Assert.Equal(2, Served.Count(static line => line.Contains("attack1")));

        Press("LevelCombatFailUI", Localization.Get("word_AdjustLineup"));
        RunUntilOpen("DupTeamUI");
        Assert.Equal("City", State);
        // The team that lost is laid out again, so the two taps below add to H1 and don't replace
        // him.
        Assert.Equal(["H1"], UIDupTeam.GetTeamIds());
        Tap("DupTeamUI", "MyHeroList/H2");
        Tap("DupTeamUI", "MyHeroList/H3");
        Tap("DupTeamUI", "buttons/OK");
        RunUntilOpen("LevelCombatSuccessUI");
        RunSeconds(3);
        var screen = UIMgr.instance.FindUI("LevelCombatSuccessUI")!;
        Assert.Contains(screen.GetWidget<XList>("ItemList"), static box => box.gameObject.Active);
        Tap("LevelCombatSuccessUI", "FuncBtns/OK");
        RunUntil(IsHome);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Whoever_fights_for_an_old_level_again_finds_his_heroes_in_their_places()
    {
        GoToCity();
        Given(static state =>
        {
            state.SetString("dungeonView.dungeon", "BR1_3");
            // The saved order goes from hero to place, the other way round than GetTeam.
            state.SetSubJsonTree("formation.1.order", JsonTree.Create("H1", 5, "H2", 1));
        });
        GlobalManager.main_actor.GetMainlineController().ChooseTeam("BR1_1", enBattleType.mainLine);
        RunUntilOpen("AdjustTeamUI");
        var stand = UIMgr.instance.FindUI("AdjustTeamUI")!.FindDeep("my_team")!.Find($"{FormationController.TeamPos[5]}")!;
        Assert.True(stand.GetElement("info").Active);
        Tap("AdjustTeamUI", "MyHeroList/H3");
        Tap("AdjustTeamUI", "btn_group/OK");
        RunUntil(() => Served.Any(static line => line.Contains("attackPreInfo")));
        var places = TheLord.State.GetSubJsonTree("formation.1.order")!;
        // H1 and H2 keep 5 and 1, and three distinct places show that H3 was given one of his own.
        Assert.Equal((5, 1, 3), (places.GetInt("H1"), places.GetInt("H2"), places.Values.Distinct().Count()));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Whoever_is_refused_a_battle_can_try_again()
    {
        GoToCity();
        Given(static state => state.SetSubJsonTree("formation.1.order", JsonTree.Create("H1", 5)));
        // The campaign was not moved forward for this test, so this level is still out of reach
        // and the request is refused.
        GlobalManager.main_actor.GetMainlineController().ChooseTeam("BR1_9", enBattleType.mainLine);
        RunUntilOpen("AdjustTeamUI");
        for (var i = 1; i <= 2; i++)
        {
            Tap("AdjustTeamUI", "btn_group/OK");
            // The count must grow with each tap: one request after the first, two after the
            // second. If the refusal left the screen locked, the second wait would not end well.
            RunUntil(() => Served.Count(static line => line.Contains("attackPreInfo")) == i);
            RunSeconds(1);
        }
        Assert.Empty(Errors);
    }

    /// <summary>
    /// Opens the team screen with one hero on place 0 and confirms at once. The callback reads the
    /// team when OK is tapped, so it sends what the screen holds at that moment, to the latest
    /// level that the client knows.
    /// </summary>
    void ChooseTeam(string hero)
    {
        var campaign = GlobalManager.main_actor.GetMainlineController();
        UIDupTeam.ShowUI([new(Heroes.GetHeroByID(hero)!, 0)], null, 5, _ => campaign.AttackPreInfo(campaign.GetLatestLevel(),
            (int)BattleMgr.enPkType.Mainline, 1, 1, UIDupTeam.GetTeam(), true, null, false), enBattleType.mainLine, false);
        Run(1);
        Tap("DupTeamUI", "buttons/OK");
    }

    /// <summary>
    /// The hero must be in the team. Otherwise Find gives null and the test breaks off here.
    /// </summary>
    static int SlotOf(string hero) => UIDupTeam.s_teamInfo!.team.Find(info => info.hero.GetString("id") == hero)!.heroPos;

    /// <summary>
    /// Sends the event of a finished drag with both places instead of moving a finger. No frame
    /// runs afterwards, so the team must have changed as soon as this returns.
    /// </summary>
    static void Drag(int from, int to)
    {
        var cells = UIMgr.instance.FindUI("DupTeamUI")!.FindDeep("my_team")!;
        GlobalManager.main_actor.FireEvent("TeamDrag", JsonTree.Create(
            "srcObj", cells.Find($"{FormationController.TeamPos[from]}"), "tarObj", cells.Find($"{FormationController.TeamPos[to]}")));
    }

    /// <summary>
    /// Looks for the element only below the named screen, as several screens can have the same
    /// names in them. It calls the click handler directly, so the element must be visible and have
    /// one, and then runs on for the game to react.
    /// </summary>
    void Tap(string screen, string name)
    {
        var target = Elements.Find(UIMgr.instance.FindUI(screen), name);
        Assert.True(target is { Active: true }, $"{screen} shows no {name}");
        Listener.Get(target).Click!(target);
        Run(1);
    }
}
