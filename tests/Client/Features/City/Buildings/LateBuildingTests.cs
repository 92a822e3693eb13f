/*
 * Plays a veteran's city through the client and checks a field at level 39, the gift for a higher
 * castle and the hint to free builders. Given sets the state where the veteran's own won't do;
 * then the test acts and reads the city or the screen. Logging in between two equal checks would
 * reveal a level that had not been kept.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>What is left to build for those who have played for years.</summary>
public sealed class LateBuildingTests() : GameTest(asVeteran: true)
{
    const string Castle = "1", Field = "61", Contract = "SPDB1";

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Beyond_the_last_level_ten_steps_make_a_star_which_is_announced(bool byBackKey)
    {
        Given(static state => state.SetInt($"maincity.building_list.{Field}.build_lv", 39));
        Do(then => City.BuildingDiamondBuild(Field, 1, then));
        Assert.Equal(39, City.GetBuildLvByIdu(Field));
        LogIn();
        Assert.Equal(39, City.GetBuildLvByIdu(Field));

        City.ShowBuildUpgradePanel(Field);
        Settle();
        // The expected gain is row 40 less row 39, so the test holds when the table's numbers
        // change.
        var kind = City.GetBuildByIdu(Field)!.GetString("build_id");
        var gain = Row(kind, 40).GetInt("effect_show.strength") - Row(kind, 39).GetInt("effect_show.strength");
        Assert.EndsWith($"+{gain:N0}", Text("Strength"));
        if (byBackKey)
            Screens.OnEscape();
        else
            Tap("btn");
        Settle();
        Assert.Equal(40, City.GetBuildLvByIdu(Field));
        LogIn();
        Assert.Equal(40, City.GetBuildLvByIdu(Field));
    }

    [Fact]
    public void A_higher_castle_brings_gifts_once()
    {
        GoHome();
        var before = Bag.GetItemCount(Contract);
        Do(then => City.BuildingDiamondBuild(Castle, 1, then));
        Tap("btn");
        // The gift of level 31 must arrive exactly once: a second one would make the count too
        // high.
        Assert.Equal(before + Row("B1", 31).GetInt("gift." + Contract), Bag.GetItemCount(Contract));
    }

    [Fact]
    public void Builders_without_work_show_the_way_also_to_who_can_pay_for_nothing()
    {
        Given(static state =>
        {
            foreach (var good in (string[])["R", "W", "S", "I", "G"])
                state.SetInt64("user_info.score." + good, 0);
        });
        GoHome();
        Tap("Builders are free");
        Step(1);
        Assert.NotNull(ArrowManager.GetNameArrowShow());
    }
}
