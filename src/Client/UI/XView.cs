namespace Crownmere;

/// <summary>The base of content panels that a screen keeps inside its layout and fills from a data tree.</summary>
public abstract class XView : Component
{
    protected JsonTree? m_data;

    readonly ElementCache m_objectCache = new();

    protected override void Awake() => OnStart();

    /// <summary>Runs as soon as the panel is there, before the screen's own start.</summary>
    public virtual void OnStart() { }

    public virtual void UpdateUI(JsonTree data) => m_data = data;

    /// <summary>A part by its name, or by a path of names with slashes.</summary>
    public GameObject xSubObject(string name) => Elements.Expect(gameObject, name, m_objectCache.Find(gameObject, name));

    /// <summary>The first component of a kind on a part or below it; one that shows comes before one that is switched off.</summary>
    public T xWidget<T>(string name) where T : Component => Elements.Expect<T>(gameObject, name, m_objectCache.Find(gameObject, name));

    public Label xLabel(string name) => xWidget<Label>(name);

    public Button xButton(string name) => xWidget<Button>(name);

    public IEnumerable<GameObject> xSubOjects(GameObject p, string prefix = "") => Elements.Children(p, prefix); // sic

    public IEnumerable<T> xChildren<T>(GameObject p, string prefix = "") where T : class =>
        Elements.Children(p, prefix).Select(child => child.GetComponent<T>()).OfType<T>();
}
