/*
 * Puts the game through lost answers, delays and a cut line, and checks that each deed still takes
 * effect once and that the game ends up knowing what a new login would tell it. The deeds in
 * s_deeds feed the first theory by name. Both tapping tests go through TapThrice, which holds
 * answers back while it taps and restores the line afterwards. Known flattens the game's data into
 * paths, so that the test of the gap can compare states taken at different moments.
 */
using System.Collections;

namespace Crownmere.Tests;

/// <summary>A poor line takes time, and nothing else.</summary>
public sealed class PoorLineTests() : GameTest(asVeteran: true)
{
    /// <summary>
    /// The building in which the soldiers are trained, and from which they are collected by the
    /// same id.
    /// </summary>
    const string Barracks = "41";

    /// <summary>What happens to a lord while his line is gone.</summary>
    static readonly string[] s_news =
        ["attack 600", "gift RW1 3", "gift W 500", "cart RW1 3", "letter hello", "chat hello", "help", "reinforce"];

    /// <summary>What he is told without asking. Much else is the doing of others, and its own page asks for it.</summary>
    static readonly string[] s_told =
    [
        "march ", ".ArmyInfoLog.", ".user_info.", ".bagView.", ".soldier_list.", ".heroView.", ".maincity.", ".wall_data.", ".lord.lordState",
        ".compensate_reward_fn",
    ];

    /// <summary>
    /// A property, so s_deeds is read when the data is asked for. A static field up here would be
    /// initialised before s_deeds and find null.
    /// </summary>
    public static TheoryData<string> Deeds => [.. s_deeds.Keys];

    /// <summary>
    /// Each key must be the action's name as it stands in Log, because the test looks for a line
    /// that starts with the key and ": ok".
    /// </summary>
    static readonly Dictionary<string, Action> s_deeds = new()
    {
        ["BuildingAction.finishTrain"] = static () => City.TrainSoldierBuildingEnd(0, Barracks, null),
        ["LordAction.equipSuccinct"] = static () => Game.Gear.EquipSuccinct(
            Game.Gear.GetSingleLordAncientEquipOn(ELordEquipType.ARMOR).Idu!, "", EquipController.EquipTypeEnum.Ancient,
            static (_, _) => { }),
        ["ItemAction.useAllItem"] = static () => Game.Bag.UseItems("RW1", 1, null),
        ["GroupAction.helpAll"] = static () => Game.Alliance.ReqHelpAll(null, false),
    };

    [Theory]
    [MemberData(nameof(Deeds))]
    public void What_the_server_has_done_the_game_learns_however_long_that_takes(string deed)
    {
        // Gives the deed that collects soldiers something to collect; the hour lets the training
        // go on first.
        Do(cb => City.TrainSoldierBuilding("S1", Barracks, 1, 100, ZemCityController.TrainSoldierType.Normal, cb));
        Wait(Span.Hour);
        Server.Console.Run("plead");
        // Only what the deed itself causes may be counted below, so the log is emptied after the
        // preparations and before answers get lost.
        Log.Clear();
        Server.Console.Run("lost 4");
        s_deeds[deed]();
        Game.Ask("LordAction.lordView");
        StepUntil(static () => Screens.IsUIActive("CommonTipUI"), "The player isn't told.");
        Tap("BtnOk");
        Assert.False(Screens.IsUIActive("CommonTipUI"));
        AssertInStep();
        // A deed that was repeated and succeeded twice would leave two such lines.
        Assert.Single(Log, line => line.StartsWith($"{deed}: ok"));
    }

    /// <summary>The answer comes first, though the news of the refuge is older.</summary>
    [Fact]
    public void Soldiers_who_are_collected_while_others_leave_the_refuge_all_count()
    {
        Do(cb => City.TrainSoldierBuilding("S1", Barracks, 1, 100, ZemCityController.TrainSoldierType.Normal, cb));
        // Training and refuge are both under way before the clock moves on by a day, so the
        // collecting call below meets the results of both.
        Do(cb => City.SoldierSetRefuge(1, JsonTree.Create("soldier", JsonTree.Create("S1", 15), "lord", 0), cb));
        Clock.Advance(Span.Day);
        Do(cb => City.TrainSoldierBuildingEnd(0, Barracks, cb));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void However_often_he_taps_while_he_waits_the_city_moves_once(bool isCut)
    {
        const string Move = "TRANSFER_RANDOM";
        GoHome();
        // Without the item in the bag the move has to be paid for in diamonds, which makes the
        // number of moves countable. The balance is read only after the new login.
        Change(state => state.Remove($"bagView.item_list.{Move}"));
        LogIn();
        GoHome();
        var diamonds = Game.Lord.diamond;
        UIResetLordGenius.Show(Move, Move, null, 1);
        Settle();
        TapThrice(Screens.GetUI("ResetLordGeniusUI")!.GetElement("ResetBtn")!, isCut);
        AssertInStep();
        // Two moves would have cost twice the price.
        Assert.Equal(ZemItemController.GetItemPrice(Move), diamonds - Game.Lord.diamond);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void However_often_he_taps_while_he_waits_his_army_takes_one_speed_up(bool isCut)
    {
        const string Boots = "MARCH_SPEED1";
        // As many as there are taps, so each tap could use one up if it were let through.
        Give(Boots, 3);
        SendGatherers();
        var boots = TheLord.Count(Boots);
        UISpeedMarch.Show(Game.WorldMap.marchQueueList[^1].GetString("marchId"));
        Settle();
        TapThrice(Elements.Find(Screens.GetUI("SpeedMarchUI")!, "UseBtn")!, isCut);
        AssertInStep();
        Assert.Equal(boots - 1, TheLord.Count(Boots));
    }

    [Fact]
    public void After_a_gap_the_game_knows_what_a_log_in_would_tell()
    {
        SendGatherers();
        LogIn();
        var earlier = Known();
        Step(5);
        LogIn();
        var before = Known();
        // Two logins five seconds apart show which paths change by themselves. They are left out
        // later, since they would differ without any news.
        var clocks = Changes(earlier, before);

        // The line has to be cut before the news happens, or the game would hear of it at once and
        // the gap would test nothing.
        IsCut = true;
        foreach (var news in s_news)
            Assert.Equal("", Server.Console.Run(news));
        Arrival();
        Step(5);
        IsCut = false;
        Screens.CloseUI("CommonTipUI");
        Step(5);
        Settle();
        // Taken before the next login, which would bring everything up to date and hide whatever
        // the game had missed.
        var heard = Known();
        LogIn();
        var told = Known();
        var changes = Changes(before, told).Except(clocks).Where(static path => s_told.Any(path.StartsWith)).ToList();
        // Guards against an empty comparison: if no news had changed a watched path, the check
        // below would pass without testing anything.
        Assert.NotEmpty(changes);
        // A path that was 3, is 3 in heard and 6 in told gives the line "path: 3 and not 6". A
        // path that is absent reads as null, which differs from the "" that Known stores for a
        // null value.
        Assert.Equal("", string.Join('\n', changes.Where(path => heard.GetValueOrDefault(path) != told.GetValueOrDefault(path))
            .Select(path => $"{path}: {heard.GetValueOrDefault(path)} and not {told.GetValueOrDefault(path)}")));
        Expect("no way there");

        static IEnumerable<string> Changes(Dictionary<string, string> before, Dictionary<string, string> after) =>
            before.Keys.Union(after.Keys).Where(path => before.GetValueOrDefault(path) != after.GetValueOrDefault(path));
    }

    void SendGatherers()
    {
        GoIntoTheWorld();
        // Looks ring by ring outwards from the lord's city and takes the first resource cell.
        // Cells without data are passed over, and First throws if there is none within nine steps.
        var (x, y) = Enumerable.Range(1, 9).SelectMany(static steps => MapCells.Ring(Game.Lord.x, Game.Lord.y, steps))
            .First(static cell => Game.WorldMap.GetMapGridData(Game.Lord.k, cell.X, cell.Y)?.GetEnum<MAP_TP>("tp") == MAP_TP.RES);
        GoTo(x, y);
        SendArmy("CollectBtn");
    }

    /// <summary>Taps before any answer can have come, and then lets all of them arrive.</summary>
    void TapThrice(GameObject button, bool isCut)
    {
        (Lag, IsCut) = (60, isCut);
        // The place is found once, so all three taps land on the same point even if the button
        // changes after the first.
        var (at, _) = Reach(button);
        for (var i = 0; i < 3; i++)
        {
            Touches.Down(0, at.X, at.Y);
            Touches.Up(0, at.X, at.Y);
            // Three taps take 1.8 seconds in all, during which the answers are still held back.
            Step(0.6f);
        }
        (Lag, IsCut) = (0, false);
        Step(3);
        if (isCut)
            Expect("no way there");
    }

    /// <summary>All that the game has been told, by its places.</summary>
    static Dictionary<string, string> Known()
    {
        var known = new Dictionary<string, string>();
        Add("", Player.__GetJsonTree());
        // Marches are filed under their id and not their position, so a changed order in the list
        // doesn't count as a change.
        foreach (var march in Game.WorldMap.marchQueueList)
            Add("march " + march.GetString("marchId"), march);
        return known;

        // Goes down through trees by key and through lists by index and stores only the leaves as
        // text: {"lord":{"lv":9}} under "" becomes ".lord.lv" = "9". An empty tree or list leaves
        // no path.
        void Add(string path, object? value)
        {
            if (value is JsonTree tree)
                foreach (var (key, below) in tree)
                    Add($"{path}.{key}", below);
            else if (value is IList list)
                for (var i = 0; i < list.Count; i++)
                    Add($"{path}.{i}", list[i]);
            else
                known[path] = $"{value}";
        }
    }
}
