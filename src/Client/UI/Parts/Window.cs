namespace Crownmere;

/// <summary>
/// The frame of a window. It makes itself as high as what scrolls in it wants, but not higher than it was drawn, unless its layout
/// declines or its screen fits it to something else.
/// </summary>
public sealed class Window : Component
{
    readonly List<FitsWindow> m_pages = [];

    /// <summary>No for a window that keeps the height that it was drawn with.</summary>
    public bool FitsList = true;

    /// <summary>Several lists at once share the room that was drawn for them.</summary>
    internal bool HasOneList
    {
        get
        {
            var shown = 0;
            foreach (var page in m_pages)
                shown += page.IsActive ? 1 : 0;
            return shown == 1;
        }
    }

    protected override void Start()
    {
        if (!FitsList)
            return;
        foreach (var page in gameObject.GetComponentsInChildren<FitsWindow>(true))
        {
            // Its layout knows how this window fits its lists.
            if (page.Room == 0)
                return;
            Add(page);
        }
        foreach (var view in gameObject.GetComponentsInChildren<ScrollView>(true))
        {
            // What scrolls in a row of a list is no page of the window, and who writes needs room.
            if (view.Movement != ScrollMovement.Vertical || view.gameObject.GetComponentInParent<XList>() is not null
                || view.gameObject.GetComponentInParent<TextInput>() is not null)
                continue;
            Add(view.gameObject.AddComponent<FitsWindow>());
        }
    }

    protected override void LateUpdate()
    {
        // A page without a list needs the height that it was drawn with, too.
        if (FitsList && m_pages.Count > 0 && !HasOneList)
            gameObject.FitDrawn();
    }

    void Add(FitsWindow page)
    {
        page.Frame = this;
        m_pages.Add(page);
    }
}
