namespace Crownmere;

/// <summary>Opens the link in a label that the player taps.</summary>
public sealed class XLableEx : XUIBehaviour, ITouched // sic
{
    public void OnClick()
    {
        if (GetComponent<Label>()?.LinkAt(Touches.Current.World) is { Length: > 0 } link)
            WebPages.Open(link);
    }
}
