namespace Crownmere.Tests;

public sealed class CloudTests : ScreenTest
{
    [Fact]
    public void Clouds_cover_the_view_until_the_load_is_over()
    {
        GlobalManager.root.AddComponent<LoadingMgr>();
        var covered = 0;
        UICloudLoading.Show(false, _ => covered++);
        Step(0.4f);
        Assert.Equal(0, covered);
        Step(3);
        Assert.Equal((1, true), (covered, Screens.IsUIActive("CloudLoadingUI")));
        UICloudLoading.NoticeProcessFinish();
        Step(1);
        Assert.Equal((1, false), (covered, Screens.IsUIActive("CloudLoadingUI")));
    }
}
