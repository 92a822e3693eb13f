/*
 * Fights battles and sends scouts on the test server, then reads the reports on the client's
 * screens and compares them with the armies behind them. Arm and Send let the player attack,
 * BeAttacked lets an enemy come, and OpenReports then opens the list. The state of both sides has
 * to be set before the march begins, because the report tells of the battle as it was fought.
 * Where the wording or layout alone matters, Show puts a made-up report on the screen without a
 * battle.
 */
using System.Globalization;
using Crownmere.Server;
using Crownmere.Tests.Server;

namespace Crownmere.Tests;

/// <summary>What armies did, as their lord reads it.</summary>
public sealed class ReportTests : GameTest
{
    const int Soldiers = 5000;

    static ZemEmailController Mail => Game.Mails;

    static XScrollList Rows => Screens.GetUI("EmailUI")!.GetWidget<XScrollList>("list");

    [Fact]
    public void A_scout_and_an_attack_are_read_about_as_they_went()
    {
        var (enemy, x, y) = Arm();
        // Counts the enemy's soldiers by "sum" before the battle, as the upper bound for what the
        // scout may report.
        var all = enemy.State.GetSubJsonTreeList("soldier_list").Sum(static kind => kind.GetInt64("sum"));
        // The building is there for the scout to find; the report is expected to show it as 0★
        // 3/10.
        Server.InTurn(() => Server.Players.Take(enemy).State.SetSubJsonTree("maincity.building_list.99",
            JsonTree.Create("build_id", "B19", "build_idu", "99", "build_lv", 33)));
        // The scout goes first, while the enemy's army is still whole. The two trips leave two
        // reports.
        Send("ScoutBtn", x, y);
        Send("AttachBtn", x, y);
        OpenReports();
        Assert.Equal(2, Rows.totalCount);

        Tap($"Your scout was at K:2 X:{x} Y:{y}");
        // A few of his men march too while somebody looks at the map.
        var seen = Screens.GetUI("ReadBattleEmailUI")!.GetElement("DefArmyInfo").GetWidget<Label>("num").Text;
        // Up to a tenth may be missing from the scout's number. The label has separators between
        // thousands, which the parser has to be told to allow.
        Assert.InRange(long.Parse(seen, NumberStyles.AllowThousands, CultureInfo.CurrentCulture), all * 9 / 10, all);
        Assert.True(Reads("0★ 3/10"));
        Tap("Close");

        Tap($"Victory at K:2 X:{x} Y:{y}");
        var left = Truth.GetSubJsonTree("soldier_list.S1")!;
        // Losses are what marched less what is left at the server: with 4,800 left, the labels
        // would read 5,000 and 200.
        Assert.Equal(($"{Soldiers:N0}", $"{Soldiers - left.GetInt("sum"):N0}"), (Text("TotalSoldierNum"), Text("DeathSoldierNum")));
        Tap("btnHint");
        Assert.True(Reads("Talents: Page 1"));
        // Arm gave the player march look 2, and this is the name the report has for it.
        Assert.True(Reads("Look of the march: Ember Legion"));
        Tap("detailBtn");
        Assert.False(Reads("Stakes"), "Traps have marched.");
        // Keeping the report closes it and takes it out of the list, so one of two rows is left.
        Tap("CollectEmailBtn");
        Assert.False(Screens.IsUIActive("ReadBattleEmailUI"));
        Tap("Close");
        Assert.Equal(1, Rows.totalCount);
    }

    /// <summary>Those of its men who are out on the map stay there.</summary>
    [Fact]
    public void Whoever_attacks_an_empty_city_reads_that_nobody_was_there()
    {
        var (enemy, x, y) = Arm();
        Server.InTurn(() =>
        {
            // Dropping the planned marches keeps men from coming home during the test. ToList is
            // needed because entries are removed while the list is walked, and it must happen
            // before the player's own march is planned, which would be dropped too.
            Server.Agenda.All.Where(static entry => entry.Method.Contains("March")).ToList().ForEach(Server.Agenda.Remove);
            foreach (var kind in Server.Players.Take(enemy).State.GetSubJsonTreeList("soldier_list"))
                kind["curnum"] = 0;
        });
        Send("AttachBtn", x, y);
        OpenReports();
        Tap($"Victory at K:2 X:{x} Y:{y}");
        Assert.True(Reads(Localization.Get("no_war_soldier")));
        Assert.DoesNotContain(["detailBtn", "BattleBuff", "AtkLordInfo"],
            part => Screens.GetUI("ReadBattleEmailUI")!.GetElement(part).Active);
        // The coordinates in the report are a link: both mail screens must close and the map must
        // stand at the city.
        Tap("preview1");
        StepUntil(static () => Screens.IsUIActive("WorldMapUI"), "The map doesn't open.");
        Assert.Equal((false, false, new Vector2(x, y)),
            (Screens.IsUIActive("ReadBattleEmailUI"), Screens.IsUIActive("EmailUI"), UIWorldMap.CurPos));
    }

    /// <summary>Its wounded are in the hospital, and none of them has seen how the enemy fared.</summary>
    [Fact]
    public void An_army_that_falls_to_the_last_man_only_tells_of_itself()
    {
        // Twenty soldiers meet 100,000 of each of the enemy's kinds, so that none of them comes
        // back.
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 10);
            state.SetSubJsonTree("soldier_list.S1",
                JsonTree.Create("soldier_id", "S1", "sum", 20, "curnum", 20, "hurt", 0, "cnum", 0));
        });
        // Kept in a variable, since Weakest is worked out anew at each use and would name another
        // lord once this one's army has been raised.
        var enemy = Weakest;
        Server.InTurn(() =>
        {
            foreach (var kind in Server.Players.Take(enemy).State.GetSubJsonTreeList("soldier_list"))
                kind["curnum"] = 100_000L;
        });
        Send("AttachBtn", enemy.State.GetInt("x"), enemy.State.GetInt("y"));
        OpenReports();
        Tap("Nobody was left standing");
        Assert.Equal((true, false), (Panel("AllDeathInfo"), Panel("BattleInfo")));

        static bool Panel(string name) => Screens.GetUI("ReadBattleEmailUI")!.GetElement(name).Active;
    }

    [Fact]
    public void Traps_that_stand_alone_are_read_about_too()
    {
        Do(City.WallView);
        Given(static state =>
        {
            // The soldiers are taken away, which leaves 50 traps as the whole defence.
            state.SetSubJsonTree("soldier_list", new());
            state.SetSubJsonTree("wall_data.traps_list", JsonTree.Create("T1", JsonTree.Create("sum", 50, "hurt", 0)));
        });
        BeAttacked();
        OpenReports();
        Tap("Preview1");
        Assert.StartsWith("50 traps: ", Text("TrapInfo"));
        Assert.NotEqual("0", Text("DeathSoldierNum"));
    }

    [Fact]
    public void Whoever_was_struck_down_and_got_up_again_was_beaten_and_is_left_on_every_page()
    {
        const int Few = 900;
        Given(static state => state.SetSubJsonTree("soldier_list.S1",
            JsonTree.Create("soldier_id", "S1", "sum", Few, "curnum", Few, "hurt", 0, "cnum", 0)));
        BeAttacked();
        OpenReports();
        Tap("Preview1");
        var box = Screens.GetUI("ReadBattleEmailUI")!.GetElement("DefInjuriesInfo");
        // The label begins with the number, followed by words. At least one must have risen, or
        // the sums below would prove nothing about them.
        var risen = int.Parse(Text("RisenInfo").Split(' ')[0]);
        Assert.InRange(risen, 1, Few);
        var (hurt, dead, left) = (Number(box, "HurtSoldierNum"), Number(box, "DeathSoldierNum"), Number(box, "RemainSoldierNum"));
        // Each of the 900 ends up hurt, dead or left. Those who rose are not a fourth group: they
        // appear again under the way they ended.
        Assert.Equal(Few, hurt + dead + left);
        Tap("detailBtn");
        var details = Screens.GetUI("BattleDetailUI")!;
        Assert.Equal(left, Number(details.GetElement("def"), "survive"));
        // Those whom the enemy's lord has hired have their share, each rounded down.
        var beaten = details.GetElement("atk").GetWidget<XList>("armies")
            .Sum(static army => int.Parse(army.gameObject.GetWidget<Label>("Victories").Text.Split(": ")[1]));
        // Whoever rose could be beaten a second time and counts once more for the enemy. With 300
        // hurt, 200 dead and 50 risen the victories come to 550, or 549 when the shares are
        // rounded down.
        Assert.InRange(beaten, hurt + dead + risen - 1, hurt + dead + risen);

        static int Number(GameObject at, string label) => int.Parse(at.GetWidget<Label>(label).Text);
    }

    /// <summary>The second hero is out, and the best who is at home stands in for him.</summary>
    [Theory]
    [InlineData("H1")]
    [InlineData("H2")]
    public void Heroes_on_the_wall_defend_the_city(string chosen)
    {
        Given(state =>
        {
            state.SetSubJsonTree("soldier_list.S1",
                JsonTree.Create("soldier_id", "S1", "sum", 20, "curnum", 20, "hurt", 0, "cnum", 0));
            // The wall is given H1 or H2. H2 is marching, so in both cases H1 has to fight, and
            // his level of 5000 shows in the enemy's losses.
            state.SetSubJsonTree("formation.7.order", JsonTree.Create(chosen, "1"));
            state.SetInt("heroView.had.H1.lv", 5000);
            state.SetInt("heroView.had.H2.march", 1);
        });
        BeAttacked();
        OpenReports();
        Tap("Preview1");
        // Twenty soldiers alone couldn't strike down more enemies than they are.
        var fallen = Screens.GetUI("ReadBattleEmailUI")!.GetElement("AtkInjuriesInfo").GetWidget<Label>("DeathSoldierNum").Text;
        Assert.InRange(int.Parse(fallen), 21, int.MaxValue);
        Tap("detailBtn");
        Assert.Single(Screens.GetUI("BattleDetailUI")!.GetElement("def").GetWidget<XList>("heroList"));
    }

    [Fact]
    public void What_hunters_have_won_lies_in_their_reports()
    {
        foreach (var _ in "123")
            Server.Console.Run("mail hunt");
        // A lost hunt joins the three won ones in the same row, so that the page has a defeat to
        // show as well.
        Server.Console.Run("mail hunt_lost");
        GoHome();
        // Read before the first reward, so the 1500 below cover both the single Collect and the
        // button for the rest.
        var wood = TheLord.Count("W");
        Tap("MAIL");
        Tap("BattleEmail");
        Assert.Equal(1, Rows.totalCount);
        Tap("Monster Hunt");
        Assert.True(Reads("Defeat"));
        Tap("Collect");
        Step(3);
        Tap("Read the report");
        Assert.Equal("Frost Troll", Text("monsterName"));
        Tap("Close");
        Tap("BtnGetAll");
        Assert.Equal(wood + 1500, TheLord.Count("W"));
        Assert.False(Screens.GetUI("MonsterCombineEmailUI")!.GetWidget<Button>("BtnGetAll").IsEnabled);
        Tap("Close");
        // The list can hold rows that are switched off, so the one in use is picked by ActiveSelf.
        Assert.False(Rows.Single(static row => row.gameObject.ActiveSelf).gameObject.GetElement("GiftBtn").ActiveSelf);
    }

    [Fact]
    public void A_shared_report_is_read_by_others_and_never_before()
    {
        Server.Console.Run("mail battle");
        var other = Join();
        var id = Report().GetString("id");
        Assert.False(IsShared());
        GoHome();
        Tap("MAIL");
        Tap("BattleEmail");
        Tap("Victory at K:2 X:86 Y:216");
        Tap("ShareBtn");
        // The player has no alliance, so he is led to the screen for joining one, and nothing has
        // been shared.
        Tap("union");
        Assert.True(Screens.IsUIActive("StrongestUnionJoinUI"));
        Assert.False(IsShared());
        Tap("Close");
        // Whoever may not speak stays with his report.
        Server.Console.Run("mute 60");
        // While he is muted the tap on "world" must neither close the report nor share it. The
        // same tap works once the mute is lifted.
        Tap("ShareBtn");
        Tap("world");
        Assert.True(Screens.IsUIActive("ReadBattleEmailUI") && !IsShared());
        Server.Console.Run("mute 0");
        Settle();
        Tap("ShareBtn");
        Tap("world");
        Assert.False(Screens.IsUIActive("ReadBattleEmailUI"));
        Assert.True(IsShared());

        // Opens the report as it was shared. It is the same screen, but the buttons that belong to
        // the owner's mail are hidden.
        Tap("clickArea");
        var report = Screens.GetUI("ReadBattleEmailUI")!;
        Assert.DoesNotContain(["ShareBtn", "CollectEmailBtn", "RemoveEmailBtn"], button => report.GetElement(button).ActiveSelf);

        // Asks as the other player, by the owner's key and the battle's id. A win of 1 in the
        // answer means that the content was handed out.
        bool IsShared() => other.Ask("ChatAction.getBattleContent", "fuidk", TheLord.Key, "battle_id", id).GetInt("info.content_arr.win") == 1;
    }

    /// <summary>"max" is the key of a text.</summary>
    [Fact]
    public void A_lord_named_like_the_key_of_a_text_keeps_his_name()
    {
        // The name is set before the attack so that it goes into the report itself.
        Given(static state => state.SetString("name", "max"));
        BeAttacked();
        OpenReports();
        Assert.Contains("max", Text("Preview2"));
    }

    /// <summary>
    /// Here win tells how it went for the attacker: 1 is a victory in an attack report, but a
    /// failed defence in one of kind 3 for side 2. There 2 means that the defence held, even with
    /// side 0, and a win of 0 reads as a defeat.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 1, "Victory")]
    [InlineData(1, 2, 1, "Defeat")]
    [InlineData(3, 1, 2, "The defence has failed")]
    [InlineData(3, 2, 2, "The defence has held")]
    [InlineData(3, 2, 0, "The defence has held")]
    [InlineData(3, 0, 0, "Defeat")]
    public void The_banner_says_how_it_went_for_the_reader(int kind, int win, int side, string banner)
    {
        Show(JsonTree.Create("tp", kind, "content_arr", JsonTree.Create("win", win, "side", side)));
        Assert.Equal(banner, Text("StateDesc"));
    }

    [Fact]
    public void Whoever_has_lost_reads_that_nobody_led_his_soldiers()
    {
        // The test changes this copy below, and the configured mail stays as it is.
        var mail = ConfigManager.GetConfig("mail", "robbed")!.Clone();
        Show(mail);
        Assert.True(Reads("No hero led the defence: none was at home."));
        // Side 2 is the defender. One hero on that side is enough to make the sentence disappear.
        mail.SetSubJsonTree("content_arr.2.hero", JsonTree.Create("H1", JsonTree.Create("lv", 1)));
        Show(mail);
        Assert.False(Reads("No hero led the defence: none was at home."));
    }

    [Fact]
    public void Bonuses_count_only_where_they_could()
    {
        var mail = ConfigManager.GetConfig("mail", "battle")!.Clone();
        // The bonuses for the wall and against monsters had no part in this battle, and the rows
        // expected below leave them out.
        mail.SetFloat("content_arr.2.buff.10_wall_hp_scaling", .4f);
        mail.SetFloat("content_arr.1.buff.10_damage_monster", .2f);
        // This timed bonus on collecting is put first in the list. If it weren't left out, the
        // first row under Titles would read 50% and not 5%.
        mail.SetSubJsonTreeList("content_arr.1.time_buff", [
            JsonTree.Create("from_id", "3", "effectId", "10_spd_collect", "add", .5f, "endTime", 2000000000),
            .. mail.GetSubJsonTreeList("content_arr.1.time_buff")]);
        Show(mail);
        var buffs = Screens.GetUI("ReadBattleEmailUI")!.GetWidget<XList>("BuffInfo");
        // Archers fought, mages didn't; the load comes last.
        Assert.Equal(["Attack of infantry 25% 8%", "Attack of archers 12% 0%", "Attack of riders 0% 20%", "Attack of all 10% 0%",
            "Load 30% 0%"],
            buffs.Select(static row => $"{Of(row, "name")} {Of(row, "atk")} {Of(row, "def")}"));

        Tap("Titles");
        Assert.Equal("5%", Text("TimeBuffList/1/list/0/atk"));

        static string Of(Widget row, string label) => row.GetWidget<Label>(label).Text;
    }

    /// <summary>
    /// Counts "curnum", the soldiers at home, and not "sum", which includes those who are out.
    /// </summary>
    static long Home(Player lord) => lord.State.GetSubJsonTreeList("soldier_list").Sum(static kind => kind.GetInt64("curnum"));

    void Show(JsonTree mail)
    {
        // The copy receives the date, so a caller can change its own mail and show it again.
        mail = mail.Clone();
        mail["date"] = Now;
        Screens.ShowUI("ReadBattleEmailUI", JsonTree.Create("mailId", "none", "mailType", 6, "data", mail));
        Step(0.4f);
    }

    /// <summary>The lord with the smallest army at home whose city no shield protects.</summary>
    Player Weakest => Server.Players.All
        .Where(lord => !lord.HasAccount && Server.Tables["neighbour"].GetInt(lord.Id + ".is_shielded") == 0).MinBy(Home)!;

    /// <summary>Gives the player an army, and tells whom it can attack, and where.</summary>
    (Player Enemy, int X, int Y) Arm()
    {
        Given(static state =>
        {
            // The building level, soldiers and look are set before the army is sent, because the
            // march and its report are made from them.
            state.SetInt("maincity.building_list.1.build_lv", 10);
            state.SetSubJsonTree("soldier_list.S1",
                JsonTree.Create("soldier_id", "S1", "sum", Soldiers, "curnum", Soldiers, "hurt", 0, "cnum", 0));
            state.SetSubJsonTree("buySkinPack.march_skin_list", JsonTree.Create("2", JsonTree.Create("lv", 0, "e_t", SkinKind.ForEver)));
            state.SetString("buySkinPack.march_skin", "2");
        });
        // The army at home decides who is weakest, so this enemy is fixed here and handed back
        // with his place. Callers may then change his soldiers without aiming at somebody else.
        var enemy = Weakest;
        return (enemy, enemy.State.GetInt("x"), enemy.State.GetInt("y"));
    }

    /// <summary>The smallest army comes that could.</summary>
    void BeAttacked()
    {
        // The dice are loaded before the attack is ordered, so that chance can't choose a
        // different enemy from run to run.
        Server.Chance = new LoadedDice(0);
        Server.Console.Run("attack 60");
        // One second more than the 60 given to the attack, so that it has arrived and been fought.
        Wait(61);
    }

    void OpenReports()
    {
        GoHome();
        Tap("MAIL");
        Tap("BattleEmail");
    }

    /// <summary>Sends a scout or the whole army to a city, as a player does, and waits until they are home again.</summary>
    void Send(string button, int x, int y)
    {
        GoIntoTheWorld();
        GoTo(x, y);
        // A scout's button is tapped again after BeginWar, while an attack goes through SendArmy,
        // which has the army to choose as well.
        if (button == "ScoutBtn")
        {
            Tap(button);
            BeginWar();
            Tap(button);
        }
        else
            SendArmy(button);
        // Exactly one march must be under way. Without this check a march that never left would
        // pass the loop unnoticed.
        Assert.Single(Actor.GetWorldController().marchQueueList);
        // One Arrival isn't enough, as the march has to reach the city and come home before it
        // leaves the queue.
        while (Actor.GetWorldController().marchQueueList.Count > 0)
            Arrival();
    }
}
