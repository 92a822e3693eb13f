namespace Crownmere.Tests;

/// <summary>The borders on the mini map.</summary>
public sealed class MiniTerritoryTests
{
    static readonly (int, int)[] s_around = [(18, 20), (20, 22), (22, 20), (20, 18)];

    [Fact]
    public void A_building_is_surrounded_by_four_lines_that_meet()
    {
        var lines = Trace([Flag(20, 20, 1)]);
        Assert.Equal(s_around, lines.Select(static line => line.From));
        Assert.Equal([.. s_around[1..], s_around[0]], lines.Select(static line => line.To));

        // A wonder without land has no border.
        Assert.Empty(Trace([Flag(20, 20, 0)]));
    }

    [Fact]
    public void The_oldest_building_keeps_what_others_claim_too()
    {
        // The two touch: only one of them can have the cells between.
        var lines = Trace([Flag(20, 20, 1, gid: 1, time: 9), Flag(24, 20, 1, gid: 2, time: 5)]);
        Assert.Contains(lines, static line => line.From == (22, 20) || line.To == (22, 20));
        Assert.Equal(4, lines.Count(static line => line.Color == ColorOf(2)));

        // Land in force and other land of the same alliance have borders of their own, and so do pieces that lie apart.
        Assert.Equal(2, new MiniTerritory([Flag(20, 20, 1), Flag(22, 22, 1, isActivity: true)], static (_, _) => 0).Borders.Count);
        Assert.Equal(8, Trace([Flag(20, 20, 1), Flag(80, 20, 1)]).Count);
    }

    [Theory]
    [InlineData(false, 18)]
    [InlineData(true, 16)]
    public void Land_ends_at_rivers_but_for_that_of_wonders(bool isWonder, int left)
    {
        var land = new MiniTerritory([Flag(20, 20, 2, isWonder: isWonder)],
            static (x, _) => x < 18 ? EnumKingdom.TITLE_WATER : EnumKingdom.TITLE_normal);
        Assert.Equal(left, Assert.Single(land.Borders).Min(static cell => cell.X));
    }

    static MiniTerritory.Flag Flag(int x, int y, int size, int gid = 1, int time = 0, bool isActivity = false, bool isWonder = false) =>
        new(x, y, size, time, gid, isActivity, isWonder, ColorOf(gid));

    static Color ColorOf(int gid) => new(gid / 10f, 0, 0, 1);

    static List<MiniTerritory.Line> Trace(MiniTerritory.Flag[] flags) =>
        [.. new MiniTerritory(flags, static (_, _) => EnumKingdom.TITLE_normal).Borders.SelectMany(MiniTerritory.Trace)];
}
