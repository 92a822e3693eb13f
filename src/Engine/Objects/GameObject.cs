namespace Crownmere.Engine;

/// <summary>A named node of the scene with a place in space, children and components.</summary>
public sealed partial class GameObject : IAlive
{
    readonly List<GameObject> m_children = [];
    readonly List<Component> m_components = [];
    bool m_activeSelf = true;

    public GameObject(string name = "", GameObject? parent = null)
    {
        Name = name;
        if (parent is null) World.AddRoot(this);
        else SetParent(parent);
        Active = parent?.Active ?? true;
    }

    public string Name { get; set; }

    public string Tag { get; set; } = "";

    /// <summary>Who sees and who touches this object; a number with a name in <see cref="Layers"/>.</summary>
    public int Layer { get; set; }

    public bool Destroyed { get; private set; }

    /// <summary>Set for objects that stay when another scene is loaded.</summary>
    public bool Persistent { get; set; }

    public GameObject? Parent { get; private set; }

    public IReadOnlyList<GameObject> Children => m_children;

    public IReadOnlyList<Component> Components => m_components;

    /// <summary>The object's own switch.</summary>
    public bool ActiveSelf => m_activeSelf;

    /// <summary>This object and all above it are switched on.</summary>
    public bool Active { get; private set; }

    List<GameObject> Siblings => Parent?.m_children ?? World.RootList;

    public void SetActive(bool on)
    {
        if (Destroyed || m_activeSelf == on) return;
        m_activeSelf = on;
        Spread(on && (Parent?.Active ?? true));
    }

    /// <summary>
    /// Puts the object under another one. Its place in space stays when <paramref name="keepPlace"/> is set, else its place in the parent.
    /// </summary>
    public void SetParent(GameObject? parent, bool keepPlace = false)
    {
        if (parent is not null && parent.IsInside(this)) throw new ArgumentException($"{Name} can't be put below itself");
        var (position, rotation, scale) = keepPlace ? (Position, Rotation, WorldScale) : default;
        Siblings.Remove(this);
        Parent = parent;
        Siblings.Add(this);
        Moved();
        if (keepPlace)
        {
            (Position, Rotation) = (position, rotation);
            var above = parent?.WorldScale ?? Vector3.One;
            LocalScale = new(Ratio(scale.X, above.X), Ratio(scale.Y, above.Y), Ratio(scale.Z, above.Z));
        }
        Spread(m_activeSelf && (parent?.Active ?? true));
        TellParentChanged();

        static float Ratio(float a, float b) => b == 0 ? a : a / b;
    }

    public bool IsInside(GameObject other)
    {
        for (var at = this; at is not null; at = at.Parent)
            if (at == other) return true;
        return false;
    }

    public T AddComponent<T>() where T : Component, new() => (T)Add(new T());

    public Component AddComponent(Type type) => Add((Component)Activator.CreateInstance(type)!);

    public T GetOrAdd<T>() where T : Component, new() => GetComponent<T>() ?? AddComponent<T>();

    public void SetLayerDeep(int layer)
    {
        Layer = layer;
        foreach (var child in m_children) child.SetLayerDeep(layer);
    }

    /// <summary>Destroys the object at the end of the frame; until then it stays a child.</summary>
    public void Destroy() => World.Doom(this);

    public void Destroy(float seconds) => World.CallLater(this, seconds, DestroyNow);

    /// <summary>Takes the object out of its parent at once and destroys it at the end of the frame.</summary>
    public void Discard()
    {
        if (Destroyed) return;
        SetParent(World.Limbo);
        World.Doom(this);
    }

    public void DiscardChildren()
    {
        foreach (var child in m_children.ToArray()) child.Discard();
    }

    public void DestroyNow()
    {
        if (Destroyed) return;
        // All of the tree is still there for those that tidy up when they are switched off.
        Spread(false);
        foreach (var child in m_children.ToArray()) child.DestroyNow();
        foreach (var component in m_components.ToArray()) component.DestroyNow();
        Siblings.Remove(this);
        Active = m_activeSelf = false;
        Destroyed = true;
        World.CancelCalls(this);
    }

    public override string ToString() => Name;

    internal Component Add(Component component)
    {
        component.gameObject = this;
        m_components.Add(component);
        m_firsts = null;
        if (component is Box box) OwnBox ??= box;
        if (Active) component.Activate();
        return component;
    }

    internal void Forget(Component component)
    {
        m_components.Remove(component);
        m_firsts = null;
        if (OwnBox == component) OwnBox = GetComponent<Box>();
    }

    /// <summary>Carries a change of activity down the tree, parents first when switching on.</summary>
    void Spread(bool active)
    {
        if (Active == active) return;
        Active = active;
        foreach (var component in m_components.ToArray())
        {
            if (Active != active) return;
            if (active) component.Activate();
            else
            {
                component.Switch(false);
                component.StopAllRoutines();
            }
        }
        foreach (var child in m_children.ToArray())
        {
            if (Active != active) return;
            child.Spread(active && child.m_activeSelf);
        }
    }

    void TellParentChanged()
    {
        foreach (var component in m_components.ToArray()) component.OnParentChanged();
        foreach (var child in m_children.ToArray()) child.TellParentChanged();
    }
}
