namespace Crownmere.Tests;

/// <summary>A lord who has spent his talent points otherwise isn't held up by the task for a talent.</summary>
public sealed class TalentTaskTests : GameTest
{
    [Theory]
    [InlineData(0, "GD_18")]
    [InlineData(1, "GD_111")]
    public void The_task_for_a_talent_stands_back_while_there_are_no_points(int points, string expected)
    {
        GrowTo(4);
        SetsByHand("task_data");
        SetsByHand("genius_point");
        Player.SetInt("genius_point", points, true);
        Player.SetSubJsonTree("task_data.grow_task", JsonTree.Create("GD_111", 1, "GD_18", 1), true);
        Assert.Equal(expected, Game.Tasks.m_curTask?.m_id);
    }
}
