namespace Crownmere;

/// <summary>One star of a rating: a full star over its empty place.</summary>
public sealed class XStar : XUIBehaviour
{
    public void ShowStar(bool b) => Show("star", b);

    public void ShowStarSlot(bool b) => Show("star_slot", b);

    public void ShowStarAndHideSlot(bool b)
    {
        if (!b)
            return;
        ShowStar(true);
        ShowStarSlot(false);
    }

    public void SetStarSpriteName(string name) => xWidget<Sprite>("star").SetSpriteName(name);

    void Show(string name, bool b)
    {
        if (Optional<Sprite>(name) is { } sprite)
            sprite.Enabled = b;
    }
}
