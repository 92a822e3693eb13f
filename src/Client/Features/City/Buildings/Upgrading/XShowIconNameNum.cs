namespace Crownmere;

/// <summary>One thing that a level of a building gives: its name, its picture and how much.</summary>
public sealed class XShowIconNameNum : XUIBehaviour
{
    public void SetInfo(string name, string icon, string num)
    {
        xLabel("Name").SetTextKey(name);
        xWidget<Sprite>("ResIcon").SetSpriteName(icon);
        xLabel("ResNum").SetText(num);
    }
}
