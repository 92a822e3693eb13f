/*
 * Checks how scenes are loaded, cached and replaced, using two small scenes that the constructor
 * registers. Load drives ResourceManager frame by frame until the scene is there. The class is its
 * own load callback, so StartLoad can note the progress halfway. The overtaking test goes through
 * LoadingMgr instead.
 */
using System.Collections;

namespace Crownmere.Tests;

public sealed class LevelTests : ResourceTest, ILoadLevelCallback
{
    readonly List<float> m_progress = [];
    WaitForLoadLevel? m_load;

    public LevelTests()
    {
        GlobalManager.currentScene = new();
        BuiltIn.Add<Scene>("field", () => new(() => _ = new GameObject("Static")));
        BuiltIn.Add<Scene>("ruin", () => new(() => { }));
    }

    public override void Dispose()
    {
        // The cache outlives a test, so it is emptied before the scenes it came from are removed.
        ResourceManager.UnloadUnUsedLevelCache(immediately: true);
        foreach (var name in (string[])["field", "ruin"])
            BuiltIn.Remove<Scene>(name);
        base.Dispose();
    }

    [Fact]
    public void A_scene_that_was_left_comes_back_as_it_was()
    {
        Load("field");
        // The new name marks this very instance: a scene built afresh would have an object called
        // Static again.
        World.Find("/Static")!.Name = "Fx";
        Load("ruin");
        Assert.Null(World.Find("/Fx"));
        Assert.True(ResourceManager.IsLevelCache("field"));

        Load("field", this);
        Assert.Equal((true, false), (World.Find("/Fx")!.Active, ResourceManager.IsLevelCache("field")));
        Assert.Equal([0.45f], m_progress);
    }

    [Theory]
    [InlineData("field", 181, false)]
    [InlineData("field", 179, true)]
    [InlineData("zhucheng", 0, false)]
    public void Only_some_scenes_are_kept_and_not_for_ever(string scene, float seconds, bool isKept)
    {
        // With a limit of 180 seconds, a field left 179 seconds ago stays and one left 181 seconds
        // ago goes. The third scene isn't kept even for 0 seconds.
        GlobalManager.defaultCacheClearInterval = 180;
        Load(scene);
        Load("ruin");
        World.Step(seconds);
        ResourceManager.UnloadUnUsedLevelCache(immediately: false);
        Assert.Equal(isKept, ResourceManager.IsLevelCache(scene));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void A_change_that_another_one_overtakes_is_never_finished(int frames)
    {
        var loading = Root.AddComponent<LoadingMgr>();
        List<string> ready = [];
        foreach (var scene in (string[])["field", "ruin"])
        {
            loading.LoadScene(scene, null, (_, _) => Note(scene));
            // With 0 frames the second change comes before the first has run at all, with 2 it
            // comes in the middle.
            Run(frames);
        }
        Run(20);
        Assert.Equal(["ruin"], ready);
        Assert.Equal(("ruin", 1), (GlobalManager.currentScene.GetString("scene_name"), loading.GetLoadProgress()));

        // As an iterator it adds the name only once the loader runs it, not when it is created.
        IEnumerator Note(string scene)
        {
            ready.Add(scene);
            yield break;
        }
    }

    void Load(string scene, ILoadLevelCallback? fill = null)
    {
        m_load = ResourceManager.LoadLevelAsync(scene, fill, null, JsonTree.Empty);
        // The limit of 100 frames makes a stuck load fail at the check below instead of hanging
        // the test.
        for (var i = 0; i < 100 && !m_load.isLoadOver; i++)
            Run(1);
        Assert.Equal(1, m_load.progress);
    }

    public IEnumerator StartLoad(string name, JsonTree ps)
    {
        // m_load is set only when LoadLevelAsync has returned, so a frame has to pass before it is
        // read.
        yield return null;
        m_progress.Add(MathF.Round(m_load!.progress, 3));
    }

    public float GetLoadProgress() => 0.5f;
}
