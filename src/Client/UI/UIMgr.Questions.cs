namespace Crownmere;

/// <remarks>
/// What waits while the player is asked about a page. News mustn't redraw it under his hand: what he agrees to is what he has read there.
/// </remarks>
public sealed partial class UIMgr
{
    readonly Dictionary<(XUIBehaviour At, string Name), Action> m_waiting = [];

    /// <summary>Shows news at once, or as soon as the player has answered what he is asked about the page; of each name the last ones.</summary>
    internal void ShowNews(XUIBehaviour at, string name, Action show)
    {
        if (IsAsked(at))
            m_waiting[(at, name)] = show;
        else
            show();
    }

    /// <summary>A page that opens shows all as it is.</summary>
    internal void ForgetNews(XUI page)
    {
        foreach (var waiting in m_waiting.Keys.Where(waiting => waiting.At == page).ToList())
            m_waiting.Remove(waiting);
    }

    /// <summary>Whether a window lies over a page, or over that of a part, whose opener waits for an answer.</summary>
    bool IsAsked(XUIBehaviour at) => m_curShowUIList.Exists(static ui => ui.GetComponent<XUI>() is { IsAsking: true })
        && at.gameObject.GetComponentInParent<XUI>() is { } page
        && OpenScreens.Exists(over => over is { IsAsking: true } && over != page && over.depth > page.depth);

    void ShowWaitingNews()
    {
        if (m_waiting.Count == 0)
            return;
        foreach (var ((at, name), show) in m_waiting.ToArray())
        {
            if (at.IsAlive() && at.gameObject.Active && IsAsked(at))
                continue;
            m_waiting.Remove((at, name));
            if (at.IsAlive() && at.gameObject.Active)
                GlobalManager.Guard(() => ZemBridge.Quietly(show));
        }
    }
}
