namespace Crownmere;

/// <summary>Gives an object data of its own, and short ways to the label, button and bar on it or below.</summary>
public sealed class ObjectScriptEx : Component
{
    readonly JsonTree m_ps = [];

    public GameObject? FindSubObject(string name) => gameObject.FindSubObjectRecursive(name);

    public ObjectScriptEx? FindSubObjectEx(string name) => FindSubObject(name)?.CheckAddComponent<ObjectScriptEx>();

    public void SetActive(bool active) => gameObject.SetActive(active);

    public int GetSubObjectCount() => gameObject.Children.Count;

    public GameObject GetSubObject(int k) => gameObject.Children[k];

    public ObjectScriptEx GetSubObjectEx(int k) => GetSubObject(k).CheckAddComponent<ObjectScriptEx>();

    /// <summary>A part of the data that the object's own property bag holds.</summary>
    public JsonTree? GetSubJsonTree(string name) => GetComponent<PropController>()?.GetSubJsonTree(name);

    public void SetUserData(string name, object? value) => m_ps[name] = value;

    public object? GetUserData(string name) => m_ps[name];

    public ObjectScriptEx? FindButtonEx() => First<Button>()?.gameObject.CheckAddComponent<ObjectScriptEx>();

    public void SetButtonSprite(string name) => First<Button>().SetButtonSpriteName(name);

    public bool IsButtonEnabled() => First<Button>() is { IsEnabled: true };

    public void SetButtonEnable(bool enabled)
    {
        if (First<Button>() is { } button)
            button.IsEnabled = enabled;
    }

    public Label? FindLabel() => First<Label>();

    public string GetLabelText() => FindLabel()?.Text ?? "";

    public void SetLabelText(string text) => FindLabel().SetText(text);

    /// <summary>Writes onto the label called "Value".</summary>
    public void SetXLabelText(string text) => gameObject.GetWidget<Label>("Value").SetText(text);

    public void SetProccessBar(float currentValue, float maxValue) => SetProccessBar(currentValue / maxValue); // sic

    public void SetProccessBar(float share)
    {
        if (First<Slider>() is { } bar)
            bar.Value = share;
    }

    public void RemoveAllChildren() => UIMgr.instance.RemoveAllChildren(gameObject);

    T? First<T>() where T : Component => gameObject.FindComponent<T>();
}

/// <summary>Switches off everything beside its object when that begins to live.</summary>
public sealed class ChildStartMutex : Component
{
    protected override void Start()
    {
        foreach (var sibling in gameObject.Parent?.Children.Where(one => one != gameObject).ToArray() ?? [])
            sibling.SetActive(false);
    }
}
