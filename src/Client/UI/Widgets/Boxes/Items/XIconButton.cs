/*
 * Fills the parts of an icon button, which it looks up by child name on each access instead of
 * keeping them. SetData passes its three texts to SetIcon, SetLabel and SetBg, and SetGray passes
 * its flag to the icon and the background; all are virtual, so an override also takes effect
 * through these two. XIconCount writes an icon and a prefixed value in the same way.
 */
namespace Crownmere;

/// <summary>A button with an icon and a name.</summary>
public class XIconButton : XUIBehaviour
{
    public Sprite? bg => GetComponent<Sprite>();

    public Button? button => GetComponent<Button>();

    public Sprite? icon => gameObject.FindDeep("icon")?.GetComponent<Sprite>();

    public Label? label => gameObject.FindDeep("name")?.GetComponent<Label>();

    /// <summary>The red dot; screens show it.</summary>
    public Sprite? point => gameObject.FindDeep("point")?.GetComponent<Sprite>();

    public virtual void SetData(string icon_name, string label_name, string bg_name)
    {
        SetIcon(icon_name);
        SetLabel(label_name);
        SetBg(bg_name);
    }

    public virtual void SetIcon(string? icon_name)
    {
        // An empty name hides the icon, and a later name shows it again.
        icon?.gameObject.SetActive(!string.IsNullOrEmpty(icon_name));
        if (!string.IsNullOrEmpty(icon_name))
            icon.SetSpriteName(icon_name);
    }

    public virtual void SetLabel(string text) => label.SetText(text);

    public virtual void SetBg(string? bg_name)
    {
        // Unlike the icon, the background keeps its present sprite when the name is empty.
        if (!string.IsNullOrEmpty(bg_name))
            bg.SetSpriteName(bg_name);
    }

    public virtual void SetGray(bool isGray)
    {
        SetIconGray(isGray);
        SetBgGray(isGray);
    }

    public virtual void SetIconGray(bool isGray) => icon.SetGrey(isGray);

    public virtual void SetBgGray(bool isGray) => bg.SetGrey(isGray);
}

/// <summary>An icon with a value behind it.</summary>
public sealed class XIconCount : XUIBehaviour
{
    Label? Value => gameObject.GetWidget<Label>("Value");

    /// <summary>
    /// The count is written in full: 30 with the prefix " X " gives " X 30".
    /// </summary>
    public void SetIconCount(string spriteName, long count, string? preStr = null) =>
        SetIconValue(spriteName, count.ToString(), preStr);

    public void SetIconValue(string spriteName, string value, string? preStr = null)
    {
        gameObject.GetWidget<Sprite>("Icon").SetSpriteName(spriteName);
        Value.SetText(preStr + value);
    }

    public void Clear() => Value.SetText("");
}
