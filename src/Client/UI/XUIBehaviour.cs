namespace Crownmere;

/// <summary>The base of screens and of the widgets on them. Finds its parts by the names that the layout gives them.</summary>
public abstract class XUIBehaviour : XSmartBehaviour
{
    public delegate void BoolDelegate(bool value);

    /// <summary>
    /// News that can be named like parts of the player's data: a new day has begun, an army has done what tasks may ask for, an ally has
    /// brought something to what the alliance has in common or spent some of it. What all other lords do nobody tells the game, so
    /// that comes again and again.
    /// </summary>
    internal const string NewDay = "new_day", FarDeeds = "far_deeds", AlliesDeeds = "allies_deeds", OthersDeeds = "others_deeds";

    protected int m_initDepth;

    /// <summary>News came that isn't shown yet.</summary>
    private protected bool m_isStale;

    readonly ElementCache m_objectCache = new();

    BaseSkin? m_skin;

    /// <summary>The typed fields of this object's parts, for the few screens that have such a class.</summary>
    public BaseSkin? mSkin => m_skin ??= Fill(BaseSkin.Create(gameObject.Name));

    /// <summary>The depth that a screen had when it started and takes again when it closes.</summary>
    public int initDepth => m_initDepth;

    protected override void OnEnable()
    {
        if (m_isStale)
            NextFrameOnce(nameof(CatchUp), CatchUp);
    }

    public void InitSkin<T>() where T : BaseSkin, new() => m_skin = mSkin ?? Fill(new T());

    /// <summary>Shows the whole state anew.</summary>
    protected virtual void Refresh() { }

    /// <summary>
    /// Keeps this up to date: when a part of the player's data changes, <see cref="Refresh"/> runs in the next frame, once for
    /// all changes, and only while this is shown. While the player is asked about the page, it waits for his answer.
    /// </summary>
    protected void RefreshOn(params ReadOnlySpan<string> paths)
    {
        foreach (var path in paths)
            Player.SetPropertyChangeEventListener(path, this, RefreshSoon);
    }

    /// <summary>Shows the whole state anew in the next frame, for what changes without a word, such as a bonus that ends.</summary>
    internal void ShowAnew() => RefreshSoon(new());

    /// <summary>A clock that only redraws its page brings news like any other, and they wait for the player too.</summary>
    /// <returns>Whether that is all that it does when it has run out.</returns>
    internal static bool TakeAsNews(Delegate clock)
    {
        if (clock is not { Target: XUIBehaviour page, Method.Name: nameof(Refresh) })
            return false;
        page.ShowAnew();
        return true;
    }

    /// <summary>A part by its name, or by a path of names with slashes.</summary>
    public GameObject xSubObject(string name) => Elements.Expect(gameObject, name, m_objectCache.Find(gameObject, name));

    /// <summary>The first component of a kind on a part or below it; one that shows comes before one that is switched off.</summary>
    public T xWidget<T>(string name) where T : Component => Elements.Expect<T>(gameObject, name, m_objectCache.Find(gameObject, name));

    public Label xLabel(string name) => xWidget<Label>(name);

    public Button xButton(string name) => xWidget<Button>(name);

    /// <summary>The children of an object whose names begin alike.</summary>
    public IEnumerable<GameObject> xSubOjects(GameObject p, string prefix = "") => Elements.Children(p, prefix); // sic

    public IEnumerable<T> xChildren<T>(GameObject p, string prefix = "") where T : class =>
        Elements.Children(p, prefix).Select(child => child.GetComponent<T>()).OfType<T>();

    /// <summary>Like <see cref="xWidget"/> for a part that only some layouts have.</summary>
    protected T? Optional<T>(string name) where T : class => m_objectCache.Find(gameObject, name)?.FindComponent<T>();

    /// <summary>Runs <see cref="Refresh"/> in the next frame for news of other kinds, such as red dots.</summary>
    protected void RefreshSoon(XEvent e)
    {
        m_isStale = true;
        if (gameObject.Active)
            NextFrameOnce(nameof(CatchUp), CatchUp);
    }

    void CatchUp(XEvent e) => UIMgr.instance.ShowNews(this, nameof(CatchUp), () =>
    {
        if (!m_isStale || !gameObject.Active)
            return;
        m_isStale = false;
        ZemBridge.Quietly(Refresh);
    });

    BaseSkin? Fill(BaseSkin? skin)
    {
        skin?.OnStart(this);
        return skin;
    }
}
