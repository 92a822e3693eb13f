namespace Crownmere;

/// <summary>Lets an army walk: repeats a few pictures of a sheet, and from a certain moment on those that show it fighting.</summary>
public sealed class UIArmyLineAnimation : XSmartBehaviour
{
    /// <summary>The pictures of each sheet in their order.</summary>
    static readonly Dictionary<string, string[]> m_cacheName = [];

    Loop m_normal = new("", 0, 0), m_special = new("", 0, 0);
    State mState;
    long m_changeStateTime = long.MaxValue;
    Action? atkCb;

    public enum State { stop, normal, special }

    /// <summary>Pictures that repeat, each round in a second.</summary>
    readonly record struct Loop(string Sheet, int Start, int Count);

    /// <param name="sheet">The sheet.</param>
    /// <param name="count">Pictures of the loop.</param>
    /// <param name="start">The first one.</param>
    public void PlayNormal(string sheet, int count, int start)
    {
        (m_normal, m_changeStateTime, atkCb) = (new(sheet, start, count), long.MaxValue, null);
        Begin(State.normal);
    }

    /// <summary>Plays one loop and, from a time on, another one.</summary>
    /// <param name="change">When that is, in seconds of the server.</param>
    /// <param name="sheet">The first loop's sheet.</param>
    /// <param name="count">Its pictures.</param>
    /// <param name="start">Its first one.</param>
    /// <param name="fightSheet">The second loop's sheet.</param>
    /// <param name="fightCount">Its pictures.</param>
    /// <param name="fightStart">Its first one.</param>
    /// <param name="cb">Called at that moment; not when it has passed already.</param>
    public void PlaySpecial(long change, string sheet, int count, int start, string fightSheet, int fightCount, int fightStart, Action? cb)
    {
        (m_normal, m_special) = (new(sheet, start, count), new(fightSheet, fightStart, fightCount));
        var isFighting = Now >= change;
        (m_changeStateTime, atkCb) = (isFighting ? long.MaxValue : change, cb);
        Begin(isFighting ? State.special : State.normal);
    }

    /// <summary>The last picture stays.</summary>
    public void Stop() => mState = State.stop;

    public override void OnRenderFrameUpdate()
    {
        if (mState == State.stop)
            return;
        if (Now >= m_changeStateTime)
        {
            m_changeStateTime = long.MaxValue;
            Begin(State.special);
            atkCb?.Invoke();
        }
        Show();
    }

    void Begin(State state)
    {
        mState = state;
        var loop = state == State.special ? m_special : m_normal;
        // A worker paints the others while the first one shows.
        for (var i = 1; i < loop.Count; i++)
            if (SpriteBook.Find(Picture(loop, i)) is { } recipe)
                Bakery.Current?.Find(new SpritePicture(Picture(loop, i), recipe.Width, recipe.Height));
        Show();
    }

    void Show()
    {
        var loop = mState == State.special ? m_special : m_normal;
        var sprite = GetComponent<Sprite>();
        sprite.SetSpriteName(Picture(loop, (int)(Time.RealNow * loop.Count) % loop.Count));
    }

    static string Picture(Loop loop, int index)
    {
        if (!m_cacheName.TryGetValue(loop.Sheet, out var names))
            m_cacheName[loop.Sheet] = names = [.. SpriteBook.Names(loop.Sheet + "/")];
        return names[(loop.Start + index) % names.Length];
    }
}
