/*
 * Follows the cloud screen from closing to parting, and the battle picture that outlives its
 * scene. The clouds part on NoticeProcessFinish when Show gets false, or once the bakery has no
 * holes left when it gets true. Time moves only through Step, so each wait is chosen to land
 * before or after a change.
 */
using Crownmere.Engine.Figures;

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
        // Parting must not call the callback a second time.
        Assert.Equal((1, false), (covered, Screens.IsUIActive("CloudLoadingUI")));
    }

    [Fact]
    public void Clouds_part_when_what_lies_behind_them_is_painted()
    {
        GlobalManager.root.AddComponent<LoadingMgr>();
        Bakery.Current = new PlainBakery { HasHoles = true };
        UICloudLoading.Show(true, null);
        Step(3);
        Assert.True(Screens.IsUIActive("CloudLoadingUI"));
        Bakery.Current.HasHoles = false;
        Step(1);
        Assert.False(Screens.IsUIActive("CloudLoadingUI"));
    }

    [Fact]
    public void What_is_said_under_the_clouds_can_be_read_when_they_part()
    {
        GlobalManager.root.AddComponent<LoadingMgr>();
        UICloudLoading.Show(false, null);
        Step(2);
        Screens.ShowMessage("raid_over");
        // The message stays up for all these seconds under the clouds, and is still there three
        // seconds after they begin to part; four more and it is gone.
        Step(8);
        UICloudLoading.NoticeProcessFinish();
        Step(3);
        Assert.True(IsRead());
        Step(4);
        Assert.False(IsRead());

        // Without the message screen the chain gives null, and the comparison turns that into
        // false.
        static bool IsRead() => Screens.GetUI("AutoHiddenMessageUI")?.GetComponentsInChildren<Label>()
            .Any(static label => label.Text.Contains("The raiders have fled")) == true;
    }

    [Fact]
    public void A_winner_stays_in_the_picture_when_his_field_is_cleared()
    {
        GlobalManager.sceneRoot = new("SceneRoot");
        new GameObject("winner", GlobalManager.sceneRoot).AddComponent<FigureModel>().Row = FigureTable.Row("wolf");
        new GameObject("field").AddComponent<BattlePicture>();
        // The picture needs a frame with the winner still alive before the scene is destroyed.
        Step();
        GlobalManager.sceneRoot.DestroyNow();
        Step();
        var picture = GlobalManager.uiRoot.GetElement("battlePicture").GetComponentInChildren<SpecialBox>()!;
        Assert.Single(((SceneView)picture.Make!(new(0, 0, 640, 1138))!).Figures);
    }

    public override void Dispose()
    {
        // The bakery is static, so one with holes would otherwise reach later tests.
        Bakery.Current = null;
        base.Dispose();
        GC.SuppressFinalize(this);
    }
}
