/*
 * Plays levels through the combat screen by tapping its buttons, then looks at both the screen and
 * the battle behind it. Fight brings the player to the city if needed, sets the last level he has
 * won and opens a battle, and Leave gives up through the pause page and waits until he is home.
 * Since what he has won decides which buttons and speeds he gets, tests call the two in turn to
 * see what carries over to the next battle. A battle that should stand still is recognised by its
 * tick count.
 */
namespace Crownmere.Tests;

/// <summary>A level that the player fights himself.</summary>
public sealed class CombatScreenTests : RoadTest
{
    static PropController Player => GlobalManager.main_actor.GetPropController();

    static BattleState Battle => GlobalManager.currentBattleState!;

    static GameObject Screen => UIMgr.instance.FindUI("CombatUI")!;

    /// <summary>
    /// The picture on the speed button is the only sign of the speed shown, for example btn_x2.
    /// </summary>
    static string Speed => Screen.GetWidget<XTextureWithMask>("TimeScale").m_name;

    [Fact]
    public void A_tap_on_a_ready_hero_uses_his_skill_and_a_fallen_one_is_grey()
    {
        Fight("H1,H2 M11,M3");
        var button = Screen.FindDeep("H2")!.GetComponent<XActiveSkillButtonNew>()!;
        var light = button.gameObject.Find("light")!;
        // His rage isn't full yet, so this tap must neither light the button nor freeze the
        // battle.
        Tap(button.HeroHead!.gameObject);
        Run(2);
        Assert.False(light.ActiveSelf || CombatFreezeManager.instance.IsCombatFreezeState());

        button.m_heroObj!.GetCombatController().FillRage(true);
        RunUntil(() => light.ActiveSelf);
        Tap(button.HeroHead.gameObject);
        // The light goes out with the tap itself, before a frame has run, while the freeze only
        // follows later.
        Assert.False(light.ActiveSelf);
        RunUntil(CombatFreezeManager.instance.IsCombatFreezeState);
        Assert.True(ScreenEffectManager.instance!.isDimmed);
        Assert.NotEqual(1, button.gameObject.GetWidget<Slider>("ragebar").Value);

        Battle.aPlayerFormation.GetHero("H1")!.GetBehaviorController().GotoState("Death");
        Run(1);
        Assert.True(Screen.FindDeep("H1")!.GetWidget<Sprite>("border").Grey);

        // The last enemies fall while his skill still holds the battle.
        Battle.aPlayerFormation.NextFrame(static _ => Battle.bPlayerFormation!.GotoState("Death"));
        RunUntil(static () => GlobalManager.isBattleEnd);
        // The battle ends in the middle of the skill, and the dimmed screen must not stay behind.
        Assert.False(ScreenEffectManager.instance.isDimmed);
        Assert.Empty(Errors);
    }

    [Fact]
    public void The_battle_waits_while_the_player_trains_a_hero()
    {
        GoToCity();
        // Both the server and the player's own data need the money: one decides about the upgrade,
        // the other is what the page sees.
        foreach (var price in (ReadOnlySpan<string>)["user_info.score.HEP", "user_info.score.M"])
        {
            Given(state => state.SetInt(price, 100_000));
            Player.SetInt(price, 100_000, true);
        }
        Fight("H1,H2 M11", "BR1_1");
        Tap(Screen.FindDeep("H1")!.GetComponent<XActiveSkillButtonNew>()!.HeroHead!.gameObject);
        RunUntilOpen("HeroMiniUI");
        Run(3);
        // Read after a few frames, when the battle has come to rest. Every later check compares
        // with this tick.
        var (page, tick) = (UIMgr.instance.FindUI("HeroMiniUI")!, Battle.tickCount);
        Tap(page.FindDeep("UpgradeBtn")!);
        // The upgrade goes through while the battle is held, so waiting for the server must not
        // depend on battle time.
        RunUntil(static () => Player.GetInt("heroView.had.H1.lv") == 2);
        // Nor may a look at another window let it go on behind the page.
        GlobalManager.instance.OnApplicationFocus(false);
        Run(2);
        Assert.False(UIMgr.instance.IsUIActive("BattlePauseUI"));
        Assert.Equal(tick, Battle.tickCount);
        Tap(page.FindDeep("Close")!);
        RunUntil(() => Battle.tickCount > tick);
        Assert.Empty(Errors);
    }

    /// <summary>
    /// Each row gives the last level won, the speed at the start and the speed after each tap. With
    /// nothing won a tap changes nothing. After BR1_3 the battle starts at 2 and the taps give 1,
    /// 2, 1, and after BR2_13 they go from 1 through 2 and 3 back to 1.
    /// </summary>
    [Theory]
    [InlineData("", "1", "1 1")]
    [InlineData("BR1_3", "2", "1 2 1")]
    [InlineData("BR1_4", "1", "2 1")]
    [InlineData("BR2_13", "1", "2 3 1")]
    public void Levels_unlock_speeds(string won, string first, string taps)
    {
        Fight("H1 M11", won);
        Assert.Equal("btn_x" + first, Speed);
        foreach (var next in taps.Split(' '))
        {
            Tap(Screen.FindDeep("TimeScale")!);
            Assert.Equal("btn_x" + next, Speed);
        }
        Run(3);
        // The last character of the taps becomes an index into the list of speeds: '1' gives 0,
        // the first entry.
        Assert.Equal(UICombatMain.GetSpeedList()[taps[^1] - '1'], Time.Scale);

        // His choice holds while he tries the next level again.
        Leave();
        Fight("H1 M11", won);
        // After BR1_3 this shows that the choice counts: the first battle began at 2, but the next
        // begins at 1, where he left it.
        Assert.Equal("btn_x" + taps[^1], Speed);
    }

    [Fact]
    public void Automatic_skills_are_for_those_who_have_won_a_level()
    {
        Fight("H1 M11");
        Assert.False(Screen.FindDeep("AutoBattle")!.ActiveSelf);
        Leave();

        Fight("H1 M11", "BR1_1");
        // Once the button is there, automatic skills are on without a tap.
        Assert.True(Screen.FindDeep("Auto")!.Active && Battle.IsTeamAutoUseActiveSkill());
        Tap(Screen.FindDeep("AutoBattle")!.GetComponentInChildren<Button>()!.gameObject);
        Run(3);
        Assert.False(Screen.FindDeep("Auto")!.Active || Battle.IsTeamAutoUseActiveSkill());
        Leave();

        // What he has chosen holds in the next battle too, but not where he sees nothing that he could tap.
        Fight("H1 M11", "BR1_1");
        Assert.False(Battle.IsTeamAutoUseActiveSkill());
        Leave();
        JsonTree? result = null;
        TestBattle.Start("H1 H1", 77, BattleDisplayType.NoGraphics, e => result = e.ps, GlobalManager.SN_MAINLINE);
        RunUntil(() => result is not null);
        // He has switched automatic skills off, yet the statistics of this unseen battle must show
        // that H1 used his third skill.
        Assert.Contains("use_skill_H1_3", $"{result!.GetObject("replay.combatStat.1.hero")}");
    }

    [Fact]
    public void The_back_key_pauses_and_goes_on_and_who_gives_up_comes_home()
    {
        Fight("H1 M11");
        UIMgr.instance.OnEscape();
        // Gives the pause time to take hold before the tick is read.
        Run(2);
        var tick = Battle.tickCount;
        RunSeconds(1);
        Assert.Equal(tick, Battle.tickCount);
        // Silent, but a game that is closed now begins with music.
        Assert.True(SettingMgr.bgm_sound_on);
        UIMgr.instance.OnEscape();
        RunSeconds(1);
        Assert.True(Battle.tickCount > tick && !UIMgr.instance.IsUIActive("BattlePauseUI"));

        Leave();
        Assert.False(UIMgr.instance.IsUIActive("CombatUI"));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Five_taps_on_the_clock_bring_out_a_button_that_turns_the_battle_until_it_ends()
    {
        Fight("H1 M11");
        var upright = Desktop.Size;
        for (var tap = 0; tap < 5; tap++)
            Tap(Screen.FindDeep("btn_show_screen_rotate")!);
        // Looked up only after the five taps, since they bring it out.
        var turn = Screen.FindDeep("btn_screen_rotate")!;
        Tap(turn);
        Run(2);
        Assert.True(turn.Active && Desktop.IsWide);
        // After the turn the window has other proportions, so every button must still lie within
        // its borders, or the player couldn't reach it.
        Assert.All(Screen.GetComponentsInChildren<Button>(), static button =>
        {
            var place = Desktop.ToWindow(button.gameObject.Position);
            Assert.InRange(place.X, 0, Desktop.Size.X);
            Assert.InRange(place.Y, 0, Desktop.Size.Y);
        });

        Battle.aPlayerFormation.NextFrame(static _ => Battle.bPlayerFormation!.GotoState("Death"));
        RunUntil(() => Desktop.Size == upright);
        Assert.True(GlobalManager.isBattleEnd);
    }

    /// <summary>
    /// Calls the click handler directly, without asking whether the target is visible or covered. A
    /// target without a handler throws.
    /// </summary>
    static void Tap(GameObject target) => Listener.Get(target).Click!(target);

    /// <param name="teams">Both sides, as for <see cref="TestBattle"/>.</param>
    /// <param name="won">The last level that the player has won.</param>
    void Fight(string teams, string won = "")
    {
        if (!IsHome())
            GoToCity();
        // Must be set before the battle starts, because the screen decides by it which speeds and
        // buttons to offer.
        Player.SetString("dungeonView.dungeon", won, true);
        TestBattle.Start(teams, 77, BattleDisplayType.Normal, static _ => { }, GlobalManager.SN_MAINLINE);
        RunUntilOpen("CombatUI");
        Run(3);
    }

    void Leave()
    {
        UIBattlePause.Show();
        Run(2);
        Tap(UIMgr.instance.FindUI("BattlePauseUI")!.FindDeep("ExitBtn")!);
        RunUntil(IsHome);
    }
}
