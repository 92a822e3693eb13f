/*
 * Checks figures and scenery by the numbers of their meshes and poses, without drawing. Meshes
 * come from FigureMesh.Of or Scenery.MakeMesh and are examined vertex by vertex. Poses come from
 * SceneFigure, whose Clip and Time are set before Skin or PointOn is read. Rows hands the id of
 * each figure in the table to the tests that must hold for all of them.
 */
using Crownmere.Engine.Figures;

namespace Crownmere.Tests.Engine.Figures;

public sealed class FigureTests
{
    public static TheoryData<string> Rows => [.. FigureTable.Rows.Select(row => row.Id)];

    [Theory, MemberData(nameof(Rows))]
    public void Every_figure_builds_the_same_sound_mesh_each_time(string id)
    {
        var row = FigureTable.Row(id);
        var mesh = FigureMesh.Of(row, 2);

        Assert.Equal(mesh.Vertices, FigureMesh.Of(row, 2).Vertices);
        Assert.True(FigureMesh.Of(row, 0.6f).Indices.Length <= mesh.Indices.Length);
        Assert.True(mesh.Indices.Max() < mesh.Vertices.Length);
        // The comparisons are turned round with ! so that a length that is not a number fails too.
        Assert.DoesNotContain(mesh.Vertices, vertex => !IsUnit(vertex.Normal) || !IsUnit(vertex.Line) || !(vertex.At.Length() < 4));

        static bool IsUnit(Vector3 way) => MathF.Abs(way.Length() - 1) < 0.01f;
    }

    [Fact]
    public void A_mesh_that_grows_too_large_says_so()
    {
        var forest = new Scenery(Palette.Forest);
        // The trees can all be added; only making the mesh has to throw.
        for (var i = 0; i < 400; i++) forest.Add(Prop.Tree, i, 0);

        Assert.Throws<InvalidOperationException>(forest.MakeMesh);
    }

    /// <summary>From there a player looks at his team before a fight.</summary>
    [Fact]
    public void Nothing_high_stands_before_the_last_row_of_a_field() =>
        Assert.DoesNotContain(Scenery.Arena(Theme.Glade).MakeMesh().Vertices, static corner =>
            corner.At is { Z: > 7 and < 11, X: > -1 and < 1, Y: > 2 });

    /// <summary>Movement must be the same on every run, never jump, and never tear a figure apart.</summary>
    [Theory, MemberData(nameof(Rows))]
    public void Clips_move_smoothly_and_equally(string id)
    {
        const int steps = 60;
        SceneFigure figure = new(FigureTable.Row(id)), again = new(FigureTable.Row(id));
        foreach (var clip in Enum.GetValues<Clip>())
        {
            Vector3? last = null;
            for (var i = 0; i <= steps; i++)
            {
                (figure.Clip, figure.Time) = (clip, i / (float)steps);
                (again.Clip, again.Time) = (Clip.Idle, 0.3f);
                // Reading Skin in another pose first shows whether anything of it lingers: the
                // next one must equal that of a figure which moved straight on.
                _ = again.Skin;
                (again.Clip, again.Time) = (clip, i / (float)steps);
                var head = figure.PointOn(Bone.Head);

                Assert.True(figure.Skin.SequenceEqual(again.Skin));
                Assert.InRange(head.Length(), 0, 3.5f);
                if (last is { } before) Assert.InRange(Vector3.Distance(head, before), 0, 0.45f);
                last = head;
            }
            // These three clips must close on themselves: the head at time 1 has to be where it is
            // at time 0. Figures with Body.Object are let off.
            if (clip is not (Clip.Idle or Clip.Run or Clip.Stun) || figure.Row.Body == Body.Object) continue;
            figure.Time = 0;
            Assert.InRange(Vector3.Distance(figure.PointOn(Bone.Head), last!.Value), 0, 0.001f);
        }
    }

    [Fact]
    public void A_great_sword_is_held_with_both_hands_when_it_hits()
    {
        var duelist = new SceneFigure(FigureTable.Row("duelist")) { Clip = Clip.Attack, Time = 0.5f };

        Assert.InRange(Vector3.Distance(duelist.PointOn(Bone.HandL), duelist.PointOn(Bone.HandR)), 0, 0.25f);
    }
}
