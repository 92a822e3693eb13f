namespace Crownmere;

/// <summary>Runs described motions of its object one after another; see <see cref="UITweenMonitor"/>.</summary>
public sealed class UITweenSequence : Component
{
    readonly List<JsonTree> m_tweeners = [];
    readonly UITweenMonitor m_currentTweenMonitor = new();
    int m_current;

    /// <summary>Called once at the end.</summary>
    public List<Action> onFinished { get; } = [];

    protected override void OnDisable() => Clear();

    public void AddTweener(JsonTree tweener) => m_tweeners.Add(tweener);

    public void SetOnFinished(Action cb)
    {
        onFinished.Clear();
        onFinished.Add(cb);
    }

    public void Begin()
    {
        Enabled = true;
        m_current = 0;
        if (m_tweeners.Count > 0)
            m_currentTweenMonitor.Start(gameObject, m_tweeners[0], OnTweenFinished);
    }

    public void Clear()
    {
        m_currentTweenMonitor.Clear();
        m_tweeners.Clear();
        m_current = 0;
    }

    void OnTweenFinished()
    {
        if (++m_current < m_tweeners.Count)
        {
            m_currentTweenMonitor.Start(gameObject, m_tweeners[m_current], OnTweenFinished);
            return;
        }
        // The callbacks may fill and begin the sequence anew.
        Enabled = false;
        foreach (var callback in onFinished.ToArray())
            callback();
    }
}
