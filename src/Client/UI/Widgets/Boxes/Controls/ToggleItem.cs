/*
 * Wraps the objects of one tab: Init looks up the children by name, then Toggle and ShowPoint
 * switch them on and off. Init has to come first, since the properties are null until then.
 */
namespace Crownmere;

/// <summary>One tab of a scrolling strip of tabs, with its mark, icon, name and red dot.</summary>
public class ToggleItem
{
    /// <summary>
    /// The f keeps this from being integer division, which would give 0; 183 / 255f is about 0.72.
    /// </summary>
    public static readonly Color UnselectColor = new(183 / 255f, 163 / 255f, 123 / 255f);

    public GameObject? Root { get; protected set; }

    public GameObject? Select { get; protected set; }

    public Label? NameLabel { get; private set; }

    public string Name { get; protected set; } = "";

    public GameObject? Point { get; protected set; }

    public Sprite? Icon { get; private set; }

    public virtual void Init(GameObject root, string name)
    {
        Take(root, name, "Select");
        NameLabel = Elements.Find<Label>(root, "name");
        Icon = Elements.Find<Sprite>(root, "Icon");
    }

    public void SetName(string toggleName) => NameLabel.SetText(toggleName);

    public void SetIconSprite(string spriteName) => Icon.SetSpriteName(spriteName);

    public void ShowPoint(bool active) => Point.Alive()?.SetActive(active);

    public virtual void Toggle(bool isOn)
    {
        Select.Alive()?.SetActive(isOn);
        if (Icon.IsAlive())
            Icon.Color = isOn ? Color.White : UnselectColor;
    }

    /// <summary>
    /// Renames the root object too, so it can be found by the tab's name.
    /// </summary>
    protected void Take(GameObject root, string name, string mark)
    {
        (Root, Name, root.Name) = (root, name, name);
        Select = root.Find(mark);
        Point = root.Find("Point");
        // Hides the mark without Toggle, so the icon keeps its layout colour until the first
        // Toggle.
        Select?.SetActive(false);
        Point?.SetActive(false);
    }
}

/// <summary>A tab that only has a mark and a red dot.</summary>
public sealed class ImprintToggleItem : ToggleItem
{
    /// <summary>
    /// Looks up neither label nor icon, so both stay null and Toggle skips the tint.
    /// </summary>
    public override void Init(GameObject root, string name) => Take(root, name, "selected");
}
