/*
 * Lets an enemy march on the city and checks what the watchtower tells, how the player is warned,
 * and when both end. Attack starts the march through the server's console and makes sure that it
 * has reached the player's ArmyInfoLog; Seen reads that log, and XEnemyAlert.WarningNow tells
 * which warning is on. A march drops out when it arrives, turns back or loses its target, and it
 * comes back when the city returns in time. One test instead writes log entries itself to listen
 * for the sounds.
 */
using Crownmere.Tests.Server;
using static Crownmere.UIWatchTowerWarningColor;

namespace Crownmere.Tests;

/// <summary>Somebody marches on the city: the watchtower sees him, the player is warned, and the army arrives.</summary>
public sealed class WatchtowerTests : GameTest
{
    static WatchTowerController Tower => Game.WatchTower;

    /// <summary>
    /// Null when nobody is coming. More than one entry makes SingleOrDefault throw, so it suits
    /// tests with a single march.
    /// </summary>
    static JsonTree? Seen => Player.GetSubJsonTreeList("ArmyInfoLog.log").SingleOrDefault();

    public WatchtowerTests()
    {
        // In the city he doesn't know who lives around it until he has seen the map.
        GoIntoTheWorld();
        GoHome();
    }

    /// <summary>
    /// Three levels give three degrees of knowledge: at 1 neither name nor size, at 14 the name and
    /// a rough size, at 30 the exact size and the number of heroes as well. Of name, only whether
    /// it is a question mark is compared, and # stands for the number that the log reports.
    /// </summary>
    [Theory]
    [InlineData(1, "?", "? soldiers")]
    [InlineData(14, "", "~100 soldiers")]
    [InlineData(30, "", "# soldiers")]
    public void A_higher_tower_tells_more(int level, string name, string soldiers)
    {
        var tower = City.GetBuildIduById(EnumBuildName.Watchtower);
        Given(state => state.SetInt($"maincity.building_list.{tower}.build_lv", level));
        GoHome();
        Attack(600);
        Tap("Dijunlaixi");
        Tap("ViewBtn");
        soldiers = soldiers.Replace("#", Seen!.GetString("offensive.soldier_num"));
        Assert.Equal((name == "?", soldiers), (Text("EnemyName") == "?", Text("ArmyLimit")));
        Assert.Equal(level >= 30, Text("HeroToPlayNum") == "Heroes: 1");
    }

    /// <summary>
    /// Follows one march of 600 seconds through the player's choices: ignored, warned of again,
    /// filtered by size, given another colour, and arrived.
    /// </summary>
    [Fact]
    public void An_attack_is_seen_until_it_arrives()
    {
        Attack(600);
        Assert.Equal(WarningType.Enemy, XEnemyAlert.WarningNow());
        Tap("Dijunlaixi");
        Tap("Ignore");
        Assert.Null(XEnemyAlert.WarningNow());
        Tap("Warn me");
        Assert.NotNull(XEnemyAlert.WarningNow());

        // It may be of any size, as long as the tower can't count it. A higher one sees that it's too small to speak of.
        Tap("DetailBtn");
        Tap("LimitList/0");
        Assert.Equal(("1", WarningType.Enemy), (Truth.GetString("ArmyInfoLog.warn_type"), XEnemyAlert.WarningNow()));
        var level = $"maincity.building_list.{City.GetBuildIduById(EnumBuildName.Watchtower)}.build_lv";
        Change(state => state.SetInt(level, 14));
        // Level 14 is set on Player as well, and the log is asked for again, before the warning is
        // judged by a size that the tower can now estimate.
        Player.SetInt(level, 14, true);
        Tower.GetArmyInfoLog(null);
        Settle();
        Assert.Null(XEnemyAlert.WarningNow());
        // Colour 2 is refused with a message, while 5 is taken and becomes green.
        Tap("EnemyWarning/colors/2");
        Assert.Equal("canntUseColor", Messages[^1]);
        Tap("EnemyWarning/colors/5");
        Assert.Equal(WarningColor.green, WatchTowerController.GetWarningColor(WarningType.Enemy));

        // Who sees it on the map is warned no sooner.
        GoIntoTheWorld();
        Assert.Null(XEnemyAlert.WarningNow());

        // Counted before the wait, which outlasts the 600 seconds by one, so that exactly one new
        // mail belongs to the arrival.
        var mails = TheLord.Notes.GetInt("mails");
        Wait(601);
        Assert.Null(Seen);
        Assert.Equal(mails + 1, TheLord.Notes.GetInt("mails"));
    }

    /// <summary>
    /// Closing the tower must bring back the map at the same place. Leaving the tower for the
    /// levels must not, or the map would cover them.
    /// </summary>
    [Fact]
    public void Who_comes_from_the_map_returns_there_unless_he_goes_elsewhere()
    {
        Attack(600);
        GoIntoTheWorld();
        var place = UIWorldMap.CurPos;
        Look();
        Tap("Close");
        StepUntil(static () => Screens.IsUIActive("WorldMapUI"), "The map doesn't come back.");
        Step(3);
        Assert.Equal(place, UIWorldMap.CurPos);

        Look();
        UILevel.ShowLatest();
        // Gives a map that returns with a delay the time to show itself before its absence is
        // checked.
        Step(3);
        Assert.Equal((true, false), (Screens.IsUIActive("LevelUI"), Screens.IsUIActive("WorldMapUI")));

        void Look()
        {
            Tap("Dijunlaixi");
            StepUntil(static () => Screens.IsUIActive("WatchTowerWarningUI"), "The tower doesn't show.");
        }
    }

    /// <summary>
    /// At level 2 there is one point to spend. The dot must vanish on the tower's page, which was
    /// opened before the talents and is still there.
    /// </summary>
    [Fact]
    public void The_dot_of_the_talents_goes_with_the_last_point()
    {
        Given(state =>
        {
            state.SetInt("lord.lv", 2);
            state.SetInt64("lord.exp", Server.Tables["lord_exp"].GetInt64("2"));
        });
        GoHome();
        UIWatchTowerWarning.Show(City.GetBuildIduById(EnumBuildName.Watchtower));
        StepUntil(static () => Screens.IsUIActive("WatchTowerWarningUI"), "The tower doesn't show.");
        Assert.True(HasDot());
        Tap("btn_Genius");
        Tap("GN_BUILD");
        Tap("UpgradeBtn");
        Assert.Equal((0, false), (Truth.GetInt("genius_point"), HasDot()));

        static bool HasDot() => Screens.GetUI("WatchTowerWarningUI")!.GetElement("btn_Genius/point").ActiveSelf;
    }

    [Fact]
    public void Whoever_turns_back_is_forgotten()
    {
        Attack(600);
        Tap("Dijunlaixi");
        // The part of marching_id before the first hyphen names the player who sent the march, and
        // the server finds him by it.
        var march = Seen!.GetString("marching_id");
        var horn = ZemCityController.GetItemListByType((int)enItemType.KINGDOM_MARCH_RECALL)[0].GetString("id");
        Server.InTurn(() =>
        {
            var rival = Server.Players.Take(march.Split('-')[0]);
            rival.State.SetInt("user_info.score.D", 1000);
            Server.Hear("REQ_MARCH_RECALL", rival, JsonTree.Create("mId", march, "itemId", horn));
        });
        Settle();
        Assert.Null(Seen);
        Assert.False(Tower.NeedAlert(out _));
        // Passes the moment at which the army would have arrived; the page must then say that all
        // is quiet.
        Wait(600);
        Assert.True(Reads(Localization.Get("watchtower_quiet")));
    }

    /// <summary>
    /// Both the entry and the warning must go as soon as the city has moved. The log is then asked
    /// for again, since a fresh answer must not bring the march back.
    /// </summary>
    [Fact]
    public void Whoever_moves_away_is_warned_no_longer()
    {
        GoIntoTheWorld();
        Attack(600);
        MoveCity(TheLord, FreeLand(6));
        Assert.Equal((null, null), (Seen, XEnemyAlert.WarningNow()));
        Tower.GetArmyInfoLog(null);
        Settle();
        Assert.Null(Seen);
    }

    [Fact]
    public void Whoever_comes_back_before_the_enemy_is_warned_again()
    {
        GoIntoTheWorld();
        Attack(600);
        // Kept before the first move, because Player's x and y change with the city.
        var home = (Player.GetInt("x"), Player.GetInt("y"));
        MoveCity(TheLord, FreeLand(6));
        MoveCity(TheLord, home);
        Step(2);
        Settle();
        Assert.Equal((2, WarningType.Enemy), (Seen?.GetInt("type"), XEnemyAlert.WarningNow()));
    }

    /// <summary>
    /// One friend and two enemies are announced in turn, which must give one sound for the friend
    /// and one for each enemy, in that order. The refresh that follows brings nobody new and must
    /// stay silent.
    /// </summary>
    [Fact]
    public void An_enemy_is_heard_although_friends_are_on_their_way()
    {
        var speaker = new TestSpeaker();
        Speaker.Current = speaker;
        Warn("1", WatchTowerController.WatchTowerType.HELP);
        Warn("2", WatchTowerController.WatchTowerType.BE_ATK);
        Warn("3", WatchTowerController.WatchTowerType.BE_ATK);
        Actor.FireEvent("RefreshMainUI");
        Step(2);
        // The speaker is shared by the whole game, so it is taken out before the comparison, which
        // may throw.
        Speaker.Current = null;
        Assert.Equal(["sound/warning_2", "sound/warning_1", "sound/warning_1"],
            speaker.Played.Where(static sound => sound.Contains("warning", StringComparison.Ordinal)));

        void Warn(string id, WatchTowerController.WatchTowerType type)
        {
            // Keeps the earlier entries and adds one, so that the friend is still on his way when
            // the enemies appear.
            Player.SetSubJsonTreeList("ArmyInfoLog.log", [.. Player.GetSubJsonTreeList("ArmyInfoLog.log"), JsonTree.Create(
                "marching_id", id, "type", (int)type, "offensive", JsonTree.Create("end_time", Now + 600))], true);
            Step(2);
        }
    }

    /// <summary>A small army comes, which doesn't take the city.</summary>
    void Attack(int seconds)
    {
        // Fixed dice make the attack turn out the same in each run.
        Server.Chance = new LoadedDice(0);
        Assert.Equal("", Server.Console.Run($"attack {seconds}"));
        Step(2);
        Settle();
        // Fails here if the march never reached the player, so the tests can use Seen afterwards.
        Assert.Equal(2, Seen?.GetInt("type"));
    }
}
