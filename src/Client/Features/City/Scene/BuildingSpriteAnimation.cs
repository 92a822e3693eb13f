namespace Crownmere;

/// <summary>Plays numbered pictures on a sprite: again and again, or once with a callback at the end.</summary>
public class BuildingSpriteAnimation : XSmartBehaviour
{
    const float Interval = 0.125f;

    string m_spriteName = "";
    string[] m_pictures = [];
    int m_startIndex;
    bool mLoop;
    XCallbackFunc? m_completeCB, m_insertCB;
    int m_insertIndex;
    State m_state = State.End;
    int index;
    float mDelta;

    public enum State { Start, End }

    /// <summary>Seconds between two pictures.</summary>
    public float interval { get; set; } = Interval;

    Sprite m_sprite => GetComponent<Sprite>()!;

    /// <param name="spriteName">What all names of the pictures begin with; numbers follow.</param>
    /// <param name="fitSize">Gives the sprite the size of its picture.</param>
    /// <param name="cb">Called at the end of an animation that plays once; without it the object hides.</param>
    public void StartAnim(string spriteName, int startIndex, int frameCount, bool loop, bool fitSize,
        XCallbackFunc? cb = null, float inter = Interval)
    {
        var isSame = m_state == State.Start && m_spriteName == spriteName;
        (m_spriteName, m_startIndex, mLoop, m_completeCB, interval) = (spriteName, startIndex, loop, cb, inter);
        m_pictures = [.. Enumerable.Range(startIndex, frameCount).Select(number => $"{spriteName}{number}")];
        m_state = State.Start;
        if (isSame)
            return;
        (index, mDelta) = (startIndex, 0);
        Show();
        if (fitSize)
            m_sprite.MakePixelPerfect();
    }

    /// <summary>Calls back when an animation that plays once reaches a picture.</summary>
    public void InsertCallBack(int insert_index, XCallbackFunc? cb) => (m_insertIndex, m_insertCB) = (insert_index, cb);

    protected override void Update()
    {
        base.Update();
        if (m_state == State.Start)
            mDelta += Time.UnscaledDelta;
        for (; m_state == State.Start && mDelta >= interval; mDelta -= interval)
            Next();
    }

    void Next()
    {
        var isOver = ++index >= m_startIndex + m_pictures.Length;
        if (isOver)
            index = m_startIndex;
        Show();
        if (mLoop)
            return;
        if (index == m_insertIndex)
            m_insertCB?.Invoke(JsonTree.Empty);
        if (!isOver)
            return;
        m_state = State.End;
        if (m_completeCB is { } done)
            done(JsonTree.Empty);
        else
            gameObject.SetActive(false);
    }

    void Show() => m_sprite.SpriteName = m_pictures[index - m_startIndex];
}
