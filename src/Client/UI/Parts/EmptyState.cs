namespace Crownmere;

/// <summary>What a page says while it has nothing to show, with the next step where there is one.</summary>
public sealed class EmptyState : Component
{
    /// <summary>The height that it wants, without and with a next step.</summary>
    public const int Room = 176, RoomWithStep = 236;

    /// <summary>Shows by itself while this list, or the one in this frame, has no rows.</summary>
    public GameObject? Of;

    bool m_isTold, m_isShown;

    /// <param name="isEmpty">Null as long as the server hasn't answered: its wheel turns, and nothing is said yet.</param>
    public void Show(bool? isEmpty)
    {
        m_isTold = true;
        Set(isEmpty == true);
    }

    public void SetNext(Action next) => Elements.Find(gameObject, "Next").SetListener(_ => next());

    protected override void LateUpdate()
    {
        // What is still on its way may fill the list.
        var isKnown = m_isShown || !UINetworkLoading.IsVisible();
        if (Of.IsAlive())
            Set(isKnown && !(Of.Find("view/rows") ?? Of).Children.Any(static child => child.ActiveSelf));
        else if (!m_isTold)
            Set(isKnown);
    }

    void Set(bool isShown)
    {
        m_isShown = isShown;
        gameObject.Find("content")?.SetActive(isShown);
    }
}
