namespace Crownmere.Tests;

/// <summary>
/// Opens screens and plays them without a window: <c>var screen = Open("WellUI"); Tap(screen, "Wish");</c>
/// A test fails on every error that was reported and on every element, sprite or text that was missed, unless it expects it.
/// </summary>
public abstract class ScreenTest : CoreTest
{
    /// <summary>How far a middle must be from the edge of its list.</summary>
    const int Finger = 10;

    protected ScreenTest()
    {
        Desktop.Resize(640, 1138);
        Misses.Clear();
        Misses.Log = Errors.Add;
        World.Report = e => Errors.Add(e.ToString());
        UIOpenRecordMgr.instance.ClearUIRecord();
        StartScene.Build();
        if (!LocalizationMgr.Exists("word_ok"))
            LocalizationMgr.LoadDictionary(LocalizationMgr.DEFAULT_LANGUAGE);
        BringToLife();
        Run(1);
    }

    /// <summary>The player's data.</summary>
    protected static PropController Player => GlobalManager.main_actor.GetPropController();

    protected static UIMgr Screens => UIMgr.instance;

    public override void Dispose()
    {
        base.Dispose();
        Misses.Log = null;
        GC.SuppressFinalize(this);
        Assert.True(Errors.Count == 0, string.Join('\n', Errors));
    }

    /// <summary>Adds what screens need, and a player without any data.</summary>
    protected virtual void BringToLife()
    {
        GlobalManager.root.AddComponent<AssetBundleManager>();
        GlobalManager.root.AddComponent<ResourceManager>();
        GlobalManager.root.AddComponent<UIShowQueueMgr>();
        GlobalManager.root.AddComponent<UIMgr>();
        GlobalManager.main_actor = new GameObject("main_actor");
        GlobalManager.main_actor.AddComponent<EventController>();
        GlobalManager.main_actor.AddComponent<PropController>();
    }

    /// <summary>Lets time pass, frame by frame; one frame unless told.</summary>
    protected void Step(float seconds = Frame) => Run(Math.Max(1, (int)MathF.Ceiling(seconds / Frame - 0.01f)));

    /// <summary>Opens a screen, with alternating keys and values as its data, and waits for its animation.</summary>
    protected GameObject Open(string name, params ReadOnlySpan<object?> args)
    {
        var screen = Screens.ShowUI(name, JsonTree.Create(args));
        Assert.True(screen is not null, $"{name} did not open");
        Step(0.3f);
        return screen;
    }

    /// <summary>Puts a finger on an element and takes it off again. Fails when something else lies under the finger.</summary>
    protected void Tap(GameObject screen, string name)
    {
        var target = Elements.Find(screen, name);
        Assert.True(target is { Active: true }, $"{screen.Name} shows no {name}");
        Tap(target);
    }

    protected void Tap(GameObject target)
    {
        var (at, under) = Reach(target);
        Assert.True(under is not null && (under.IsInside(target) || target.GetComponent<Label>() is not null && target.IsInside(under)),
            $"{under?.Name ?? "nothing"} lies under the finger, not {target.Name}");
        // Nobody means a thing at which he hasn't looked.
        while (LastClick.Covers(at))
            Step();
        Touches.Down(0, at.X, at.Y);
        Touches.Up(0, at.X, at.Y);
        Step();
        Settle();
    }

    /// <summary>Lets what a tap has begun come to its end, where there is anything to wait for.</summary>
    protected virtual void Settle() { }

    /// <summary>Where a finger goes to tap an element, and what it hits there. Lists are scrolled until the element can be seen.</summary>
    protected static (Vector2 At, GameObject? Under) Reach(GameObject target)
    {
        ScrollTo(target);
        var middle = target.GetComponent<Collider>()?.Area is { } area ? target.ToWorld(new(area.Middle, 0))
            : (target.GetComponent<Widget>() ?? target.GetComponentInChildren<Widget>()!).WorldCenter;
        var at = Desktop.ToWindow(middle);
        return (at, Touches.Under(at));
    }

    /// <summary>Moves the lists that hold an element until a finger can reach its middle.</summary>
    static void ScrollTo(GameObject target)
    {
        for (var view =
            target.GetComponentInParent<ScrollView>(); view is not null; view = view.gameObject.Parent?.GetComponentInParent<ScrollView>())
        {
            var clip = view.Panel.FinalClipRegion;
            var place = Widget.Surround(view.gameObject, target);
            if (place.IsEmpty || Sees(place.Min.X, place.Max.X, clip.X, clip.Z) && Sees(place.Min.Y, place.Max.Y, clip.Y, clip.W))
                continue;
            var by = new Vector3(clip.X, clip.Y, 0) - (place.Min + place.Max) / 2;
            view.MoveRelative(new(view.CanMoveHorizontally ? by.X : 0, view.CanMoveVertically ? by.Y : 0, 0));
            view.RestrictWithinBounds(instant: true);
        }

        static bool Sees(float min, float max, float middle, float size) => Math.Abs((min + max) / 2 - middle) < size / 2 - Finger;
    }

    protected void PressBack()
    {
        Keys.Press(Key.Escape);
        Step();
        Keys.Release(Key.Escape);
    }

    /// <summary>Scrolls on all lists of a screen, as whoever reads them does. Later it tells which of them have moved since.</summary>
    protected static Func<IEnumerable<string>> Browse(GameObject screen)
    {
        var lists = screen.GetComponentsInChildren<ScrollView>().FindAll(static list => list.CanScroll && list.CanMoveVertically);
        lists.ForEach(static list => list.ScrollBy(Key.PageDown));
        var places = lists.ConvertAll(static list => (List: list, list.gameObject.LocalPosition));
        return () => places.Where(static one => one.List.IsActive && (one.List.gameObject.LocalPosition - one.LocalPosition).Length() > 1)
            .Select(static one => one.List.gameObject.Name);
    }

    /// <summary>What a label says that shows.</summary>
    protected static string Text(GameObject screen, string name) =>
        Elements.Find(screen, name)?.GetComponentInChildren<Label>()?.Text ?? "";

    /// <summary>Takes an error or miss that the test wants off the list of those that fail it.</summary>
    protected void Expect(string part)
    {
        Assert.Contains(Errors, line => line.Contains(part));
        Errors.RemoveAll(line => line.Contains(part));
    }
}
