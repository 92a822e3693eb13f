namespace Crownmere;

/// <summary>A title and a value behind it.</summary>
public sealed class XTitleLable : XUIBehaviour // sic
{
    Label? Title => gameObject.GetWidget<Label>("Title");

    Label? Value => gameObject.GetWidget<Label>("Value");

    public void SetTitle(string text) => Title.SetTextKey(text);

    public void SetTextKey(string text) => Value.SetTextKey(text);

    public void SetText(string text) => Value.SetText(text);

    public void SetTitleColor(Color c) => Paint(Title, c);

    public void SetValueColor(Color c) => Paint(Value, c);

    static void Paint(Label? label, Color color)
    {
        if (label is not null)
            label.Color = color;
    }
}

/// <summary>A name with a number, or with a number out of all.</summary>
public sealed class XNameAndNum : XUIBehaviour
{
    public void SetNameAndNumInfo(string names, string curNum, string? totalNum = null)
    {
        gameObject.GetWidget<Label>("name").SetText(Localization.Get(names));
        gameObject.GetWidget<Label>("num").SetText(totalNum is null ? curNum : $"{curNum}/{totalNum}");
    }
}
