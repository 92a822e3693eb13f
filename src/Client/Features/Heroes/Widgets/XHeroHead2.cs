namespace Crownmere;

/// <summary>A hero's head in a place that may be empty.</summary>
public sealed class XHeroHead2 : XHeroHead
{
    public void SetHead(JsonTree? hero, bool isUnlock, bool show_lord, string lord_hid, bool show_lord_state, bool show_march)
    {
        if (hero is null)
            Clear(true);
        else
            SetHead(hero, isUnlock, show_lord, lord_hid, show_lord_state, show_march, false);
    }
}
