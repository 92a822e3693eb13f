namespace Crownmere;

/// <summary>What a page says while it has nothing to show, with the next step where there is one.</summary>
public sealed class EmptyState : Component
{
    /// <summary>The height that it wants, without and with a next step.</summary>
    public const int Room = 176, RoomWithStep = 236;

    /// <summary>Shows by itself while this object has no active children.</summary>
    public GameObject? Of;

    bool m_isShown;

    public void Show(bool isEmpty)
    {
        m_isShown = isEmpty;
        gameObject.Find("content")?.SetActive(isEmpty);
    }

    public void SetNext(Action next) => Elements.Find(gameObject, "Next").SetListener(_ => next());

    protected override void LateUpdate()
    {
        // What is still on its way may fill the list.
        if (Of.IsAlive())
            Show((m_isShown || !UINetworkLoading.IsVisible()) && !Of.Children.Any(static child => child.ActiveSelf));
    }
}
