namespace Crownmere;

/// <summary>The base of screens and of the widgets on them. Finds its parts by the names that the layout gives them.</summary>
public abstract class XUIBehaviour : XSmartBehaviour
{
    public delegate void BoolDelegate(bool value);

    protected int m_initDepth;

    readonly ElementCache m_objectCache = new();

    /// <summary>The typed fields of this object's parts, for the few screens that have such a class.</summary>
    public BaseSkin? mSkin { get; private set; }

    /// <summary>The depth that a screen had when it started and takes again when it closes.</summary>
    public int initDepth => m_initDepth;

    public override void OnStart()
    {
        if (BaseSkin.Create(gameObject.Name) is { } skin)
            (mSkin = skin).OnStart(this);
    }

    public void InitSkin<T>() where T : BaseSkin, new()
    {
        if (mSkin is null)
            (mSkin = new T()).OnStart(this);
    }

    /// <summary>A part by its name, or by a path of names with slashes.</summary>
    public GameObject? xSubObject(string name) => Elements.Expect(gameObject, name, m_objectCache.Find(gameObject, name));

    /// <summary>The first component of a kind on a part or below it; switched-off objects don't count.</summary>
    public T? xWidget<T>(string name) where T : class => Elements.Expect<T>(gameObject, name, m_objectCache.Find(gameObject, name));

    public Label? xLabel(string name) => xWidget<Label>(name);

    public Button? xButton(string name) => xWidget<Button>(name);

    /// <summary>The children of an object whose names begin alike.</summary>
    public IEnumerable<GameObject> xSubOjects(GameObject p, string prefix = "") => Elements.Children(p, prefix); // sic

    public IEnumerable<T> xChildren<T>(GameObject p, string prefix = "") where T : class =>
        Elements.Children(p, prefix).Select(child => child.GetComponent<T>()).OfType<T>();

    /// <summary>Like <see cref="xWidget"/> for a part that only some layouts have.</summary>
    protected T? Optional<T>(string name) where T : class => m_objectCache.Find(gameObject, name)?.GetComponentInChildren<T>();
}
