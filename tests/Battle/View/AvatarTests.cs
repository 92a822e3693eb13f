/*
 * Checks what AvatarController shows around a unit: its bars, floating texts and attached effects.
 * Duel sets a Hero against an Enemy, and the tests then call the avatar directly or let the game
 * run. Bars and texts are looked up under the shared hudRoot, where a unit's part is named "hud-"
 * and the unit's name.
 */
namespace Crownmere.Tests;

public sealed class AvatarTests : DuelTest
{
    static AvatarController Avatar => Hero.GetAvatarController();

    [Fact]
    public void Bars_show_for_a_while_after_a_hit()
    {
        Duel("{}");
        Time.Scale = 1;
        var bars = Bar(Hero);
        Assert.False(bars.Active);

        Avatar.ShowCombatBloodBar();
        Assert.True(bars.Active);
        // Hiding the unit hides the bars but does not end their time, so they are back when it is
        // shown again.
        Avatar.SetVisible(false);
        Assert.False(bars.Active);
        Avatar.SetVisible(true);
        Assert.True(bars.Active);
        // No tick has passed since the bars were called up, so this is also the start of their
        // time.
        var start = GlobalManager.battleTimeMgr.m_frameCount;
        RunUntil(() => !bars.Active);
        // Two seconds, counted on every third tick.
        Assert.InRange(GlobalManager.battleTimeMgr.m_frameCount - start, 180, 186);
    }

    /// <summary>
    /// Zero shows no number, small values become percentages, larger ones lose their fraction (5.9
    /// gives 5), and a huge one reads MAX.
    /// </summary>
    [Theory]
    [InlineData(0, "Attack +")]
    [InlineData(0.125f, "Attack +12.5%")]
    [InlineData(5.9f, "Attack +5")]
    [InlineData(1000000, "Attack +MAX")]
    [InlineData(-2, "Attack +-200%")]
    public void Values_float_as_shares_or_numbers(float value, string text)
    {
        Duel("{}");
        Avatar.FlowBuffText("attack", true, "", value);
        Assert.Contains(GlobalManager.hudRoot.GetComponentsInChildren<Label>(), label => label.Text == text);
    }

    [Fact]
    public void Whatever_flies_elsewhere_sticks_to_a_unit_until_it_is_taken_away()
    {
        Duel("{}");
        // An empty id adds nothing and gives an empty uid.
        Assert.Equal("", Avatar.AddFX(Enemy, ""));
        var arrow = Avatar.GetFx(Avatar.AddFX(Enemy, "F_arrow"))!;
        Assert.Equal("attach", arrow.fx_type);
        Assert.True(arrow.gameObject.Active);

        Avatar.RemoveAllFX();
        // The uid is forgotten at once, while the object itself is only switched off and can still
        // be asked.
        Assert.Null(Avatar.GetFx(arrow.uid));
        Assert.False(arrow.gameObject.Active);
    }

    [Fact]
    public void Bars_go_along_with_whoever_steps_up_to_strike()
    {
        Duel("{}");
        Run(60);
        var (apart, place) = (Apart(), Hero.Position);
        Hero.GetAnimationController().Play("Attack1");
        // The hero's position stays the same, so the bars can only come closer by following the
        // figure that the animation moves.
        RunUntil(() => Apart() < apart * 0.9f);
        Assert.Equal(place, Hero.Position);

        static float Apart() => Vector3.Distance(Hud(Hero).Position, Hud(Enemy).Position);
    }

    static GameObject Hud(GameObject unit) => GlobalManager.hudRoot.Find("hud-" + unit.Name)!;

    static GameObject Bar(GameObject unit) => Hud(unit).Find("HpBar")!;
}
