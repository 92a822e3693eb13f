/*
 * Compares what the client makes of the dragon with what the server holds. Buffs and power are
 * worked out on both sides and set side by side, and notice dots are looked up for prepared bags
 * without opening a page. The feeding and skill pages are worked by touch, after which Truth and
 * TheLord show what the taps have cost and changed. A count or level has to be read before the tap
 * that changes it, since the assertions rest on the difference.
 */
using Crownmere.Server;

namespace Crownmere.Tests;

/// <summary>What the game makes of the dragon's data.</summary>
public sealed class DragonModelTests() : GameTest(asVeteran: true)
{
    const string Notice = "dragonNotice.dragon.";

    static DragonController Dragon => Game.Dragon;

    [Fact]
    public void What_the_dragon_is_said_to_give_is_what_the_server_counts()
    {
        // The three groups add to this one tree in turn, so a buff that comes from more than one
        // of them ends up as a single sum under its key.
        var counted = new JsonTree();
        Server.Actions.Group<DragonActions>().AddBuffs(TheLord, counted);
        Server.Actions.Group<DragonSkillActions>().AddBuffs(TheLord, counted);
        Server.Actions.Group<ImprintActions>().AddBuffs(TheLord, counted);
        var shown = Dragon.GetAllBuff();
        // Both key lists are sorted, so the order in which the trees hold them doesn't matter. The
        // client keeps the number one level deeper: what the server has under a key is compared
        // with that key plus ".val", to four decimals.
        Assert.Equal(counted.GetKeys().Order(), shown.GetKeys().Order());
        Assert.All(shown.GetKeys(), key => Assert.Equal(counted.GetFloat(key), shown.GetFloat(key + ".val"), 4));
        Assert.Equal(Server.Actions.Group<DragonActions>().Power(TheLord),
            DragonController.GetPower(Dragon.CurQuality(), Dragon.CurStar(), Dragon.CurLv()));
    }

    // The second level of the first skill takes 200, that of the dragon 50.
    [Theory]
    [InlineData("LS_LORE1", 2, "skill.LSK1.upLv", false)]
    [InlineData("LS_LORE1", 3, "skill.LSK1.upLv", true)]
    [InlineData("LS_FOOD1", 0, "up_lv", false)]
    [InlineData("LS_FOOD1", 1, "up_lv", true)]
    [InlineData("LS_STAR", 3, "up_star", false)]
    [InlineData("LS_STAR", 4, "up_star", true)]
    [InlineData("LS_FANG", 5, "skill.LSK1.upStar", true)]
    public void Dots_show_what_the_bag_can_do(string item, int count, string dot, bool isLit)
    {
        // Rows about skills start with a dragon of level 5, the others with level 1. Two LS_LORE1
        // fall short of the skill's next level and three are enough; in the same way three LS_STAR
        // leave the dot dark and four light it.
        Given(state =>
        {
            state.SetSubJsonTree("dragon.d_a", JsonTree.Create("eq", 1, "star", 1, "lv", dot.StartsWith("skill") ? 5 : 1, "exp", 0));
            state.SetSubJsonTree("dragon.sk", JsonTree.Create("LSK1", JsonTree.Create("lv", 1, "exp", 0, "star", 0)));
            state.SetSubJsonTree("bagView.item_list", JsonTree.Create(item, count));
        });
        Assert.Equal(isLit, Actor.GetGuideController().IsNeedHandle(Notice + dot));
    }

    [Fact]
    public void Who_leaves_with_his_finger_on_the_button_has_fed_his_dragon()
    {
        GoHome();
        UIDragonMain.Show();
        Settle();
        Step(1);
        var level = Dragon.CurLv();
        // The finger goes down here and comes up only after PressBack, so the page closes in the
        // middle of a hold. The levels gained by then must survive it.
        var (at, _) = Reach(Screens.GetUI("DragonMainUI")!.FindDeep("btnUpLv")!);
        Touches.Down(0, at.X, at.Y);
        Step(1.05f);
        // A gift that comes meanwhile takes nothing back.
        var fed = Shown();
        Server.Console.Run("gift SPDA1 1");
        Step(0.1f);
        Assert.True(Shown() >= fed);
        // The label has to be read while the page is still there. It is checked later against the
        // model's level, which shows that the last number he saw was really kept.
        var shown = Text("labName");
        PressBack();
        Touches.Up(0, at.X, at.Y);
        Settle();
        Assert.True(Dragon.CurLv() > level);
        Assert.EndsWith($"Level {Dragon.CurLv()}", shown);
        AssertInStep();

        // Takes the last word of the label, so "Level 7" gives 7. A label that doesn't end in a
        // number makes the parse throw.
        static int Shown() => int.Parse(Text("labName").Split(' ')[^1]);
    }

    [Fact]
    public void A_skill_learns_gets_stars_and_gives_all_back()
    {
        const string skill = "dragon.sk.LSK2";
        var lore = TheLord.Count("LS_LORE3");
        var fangs = TheLord.Count("LS_FANG");
        var stars = Truth.GetInt(skill + ".star");
        UIDragonSkill.Show();
        Step(1);
        Tap("board/1/skill");
        Tap("btnUpLv");
        Tap("itemList/2");
        Tap("btnOk");
        Assert.True(Truth.GetInt(skill + ".lv") > 5 && TheLord.Count("LS_LORE3") < lore);
        AssertInStep();
        Tap("btnReset");
        Tap("btnOk");
        // A reset leads to level 1 with no experience, not to level 0.
        Assert.Equal((1, 0), (Truth.GetInt(skill + ".lv"), Truth.GetInt(skill + ".exp")));
        Assert.True(TheLord.Count("LS_LORE3") >= lore);

        UIDragonSkillUpStar.Show("LSK2");
        Step(1);
        Tap("btnUpStar");
        Assert.Equal(stars + 1, Truth.GetInt(skill + ".star"));
        Tap("btnReset");
        Tap("btnOk");
        Assert.Equal(0, Truth.GetInt(skill + ".star"));
        // More fangs than at the start, although one star was paid for in between: the reset also
        // returns what earlier stars had cost.
        Assert.True(TheLord.Count("LS_FANG") > fangs);
    }
}
