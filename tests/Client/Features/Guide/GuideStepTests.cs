namespace Crownmere.Tests;

/// <summary>Steps of the guide that look where the player is, and go on from there.</summary>
public sealed class GuideStepTests : GameTest
{
    [Theory]
    // The newcomer's first task, and one that isn't his turn.
    [InlineData("GD_1", "RecordId_7", true)]
    [InlineData("GD_5", "RecordId_3", false)]
    public void The_present_task_tells_which_step_comes_next(string task, string record, bool speaks)
    {
        GoHome();
        GuideActionManager.Run(new("G900",
            JsonTree.Create("action", "checkTaskId", "recordId", "RecordId_3", "actionParam", JsonTree.Create(task, "G29"))));
        Step(1);
        Assert.Equal((record, speaks), (GuideManager.instance.closeID, Screens.IsUIActive("GuideDlgUI")));
    }

    /// <summary>Above the one button are the dancer's words, above the other one the screen ends.</summary>
    [Theory]
    [InlineData("danceBtn")]
    [InlineData("Close")]
    public void The_arrow_hides_neither_words_nor_itself(string button)
    {
        GoHome();
        UILoverDance.Show();
        Settle();
        Step(1);
        var page = Screens.GetUI("LoverDanceUI")!;
        ArrowManager.ShowArrowAtObj(page.FindDeep(button));
        Step();
        var (arrow, words) = (Middle(GlobalManager.uiRoot.GetComponentInChildren<ArrowGuidePre>()!.gameObject, "arrow"), Middle(page, "talkLab"));
        Assert.True(MathF.Abs(arrow.Y - words.Y) > 30 && arrow.Y > 0, $"{arrow} {words}");

        static Vector2 Middle(GameObject at, string name) => Desktop.ToWindow(at.FindDeep(name)!.GetComponent<Widget>()!.WorldCenter);
    }

    /// <summary>German takes two lines for it.</summary>
    [Fact]
    public void What_the_arrow_says_is_read_to_its_end()
    {
        LocalizationMgr.LoadDictionary("German");
        ArrowManager.ShowArrowAtObj(GlobalManager.uiRoot, txt: Localization.Get("levelup_tips1"));
        LocalizationMgr.LoadDictionary(LocalizationMgr.DEFAULT_LANGUAGE);
        Assert.False(GlobalManager.uiRoot.GetComponentInChildren<ArrowGuidePre>()!.gameObject.GetWidget<Label>("msg").Block.IsCut);
    }

    /// <summary>On the left the screen ends, above are the prices, and on the right is the button that costs diamonds.</summary>
    [Fact]
    public void The_arrow_points_at_a_wide_button_from_outside_and_not_from_another_one()
    {
        GoHome();
        Screens.ShowUI("CastleBuildingInfoUI", JsonTree.Create("build_idu", "1"));
        Settle();
        var page = Screens.GetUI("CastleBuildingInfoUI")!;
        ArrowManager.ShowArrowAtObj(page.FindDeep("UpgradeBtn"), ArrowDirection.RIGHT);
        Step();
        var arrow = GlobalManager.uiRoot.GetComponentInChildren<ArrowGuidePre>()!.gameObject.FindDeep("arrow")!.GetComponent<Widget>()!;
        Assert.DoesNotContain(page.GetComponentsInChildren<Button>().Select(static button => button.GetComponent<Widget>()!),
            button => button.WorldCorners[0].X < arrow.WorldCenter.X && arrow.WorldCenter.X < button.WorldCorners[2].X
                && button.WorldCorners[0].Y < arrow.WorldCenter.Y && arrow.WorldCenter.Y < button.WorldCorners[2].Y);
    }
}
