/*
 * Checks what CommandLine.Parse makes of typed words: the options, the steps, the plan built from
 * both, and what it refuses. Further tests give parsed lines to Home, to see where the saves go,
 * and check how View maps a window's pixels to units.
 */
using Crownmere.App;

namespace Crownmere.Tests.App;

public sealed class CommandLineTests
{
    [Fact]
    public void Options_and_steps_are_read_in_their_order()
    {
        var line = CommandLine.Parse(["--screen", "WellUI", "--size", "720x1280", "--do", "tap Panel/Wish; drag 1 2 3.5 4; wait 1;",
            "--shot", "a.png"]);

        Assert.Equal(("WellUI", (720, 1280)), (line.Screen, line.Size!.Value));
        // The plan puts a wait for the screen before the typed steps and a short wait before the
        // shot. The semicolon at the end adds no empty step.
        Assert.Equal(["wait WellUI", "tap Panel/Wish", "drag 1 2 3.5 4", "wait 1", "wait 0.4", "shot a.png"],
            line.Plan.Select(step => step.ToString()));
        // Steps holds only what was typed, so the drag is number 1 here but number 2 in the plan.
        Assert.Equal([1, 2, 3.5f, 4], line.Steps[1].Numbers);
    }

    [Fact]
    public void A_tour_begins_at_home_and_may_be_of_some_screens_only()
    {
        var line = CommandLine.Parse(["--tour", "/pictures", "Hero", "--fps", "60"]);

        Assert.Equal(("Hero", 60), (line.Tour!.Pattern, line.Rate!.Value));
        Assert.Equal(["wait MainCityUI", "tour /pictures"], line.Plan.Select(step => step.ToString()));
        // The word after the folder is the pattern only if it isn't an option itself; without one
        // the pattern is empty.
        Assert.Equal("", CommandLine.Parse(["--tour", "/pictures", "--fps", "60"]).Tour!.Pattern);
    }

    /// <summary>
    /// A value is missing even when another option follows, as in --home --server, and one unknown
    /// step spoils the whole line, as dance does after a good wait.
    /// </summary>
    [Theory]
    [InlineData("--nonsense")]
    [InlineData("--shot")]
    [InlineData("--home", "--server", "localhost:8080")]
    [InlineData("--server", "ftp://localhost")]
    [InlineData("--server", "http://")]
    [InlineData("--size", "720")]
    [InlineData("--fps", "0")]
    [InlineData("--as", "emperor")]
    [InlineData("--as", "veteran", "--server", "http://127.0.0.1:1")]
    [InlineData("--do", "tap")]
    [InlineData("--do", "drag 1 2 3")]
    [InlineData("--do", "key Hyper")]
    [InlineData("--do", "wait 1; dance")]
    public void What_can_not_be_understood_is_refused(params string[] words) =>
        Assert.Throws<FormatException>(() => CommandLine.Parse(words));

    [Theory]
    [InlineData("localhost:8080", "http://localhost:8080")]
    [InlineData("https://example.org/", "https://example.org/")]
    public void A_server_needs_no_http_before_its_name(string typed, string address) =>
        Assert.Equal(address, CommandLine.Parse(["--server", typed]).Server);

    /// <summary>
    /// A folder named with --home wins over --shot, which alone would lead to a temporary folder.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(false, "--home", "x", "--shot", "a.png")]
    [InlineData(true, "--shot", "a.png")]
    [InlineData(true, "--gallery")]
    [InlineData(true, "--do", "wait 1")]
    public void Whoever_only_tries_something_leaves_the_players_city_alone(bool isVisit, params string[] words)
    {
        using var home = new Home(CommandLine.Parse(words));

        Assert.Equal(isVisit, home.Saves.StartsWith(Path.Combine(Path.GetTempPath(), "crownmere-")));
    }

    /// <summary>
    /// The view is 640 units wide. At 1600 by 1138 it takes 640 pixels and leaves (1600 - 640) / 2
    /// = 480 at each side.
    /// </summary>
    [Theory]
    [InlineData(720, 1280, 0, 720)]
    [InlineData(640, 1600, 0, 640)]
    [InlineData(1600, 1138, 480, 640)]
    public void A_wide_window_keeps_bars_at_both_sides(int width, int height, int left, int shown)
    {
        var view = View.For(width, height);

        Assert.Equal((left, shown), (view.Left, view.Width));
        Assert.Equal(new(640, height / view.Scale), view.ToUnits(new(left + shown, height)));
        // The left edge belongs to the view and the right one doesn't: with 480 and 640, pixels
        // 480 to 1119 are shown.
        Assert.Equal((false, true, true, false),
            (view.Shows(new(left - 1, 9)), view.Shows(new(left, 9)), view.Shows(new(left + shown - 1, 9)),
                view.Shows(new(left + shown, 9))));
    }

    /// <summary>
    /// One scale serves both directions and leaves no bars: 1600 / 1280 and 800 / 640 are both
    /// 1.25, and the second row has 0.5 twice.
    /// </summary>
    [Theory]
    [InlineData(1600, 800, 1280, 640)]
    [InlineData(512, 900, 1024, 1800)]
    public void What_lies_on_its_side_fills_the_window(int width, int height, float unitWidth, float unitHeight) =>
        Assert.Equal(new(unitWidth, unitHeight), View.For(width, height, isWide: true).ToUnits(new(width, height)));
}
