namespace Crownmere;

/// <summary>Lets an army walk: repeats a few pictures of a sheet, and from a certain moment on those that show it fighting.</summary>
public sealed class UIArmyLineAnimation : XSmartBehaviour
{
    /// <summary>The pictures of each sheet in their order.</summary>
    static readonly Dictionary<string, string[]> m_cacheName = [];

    Loop m_present, m_special;
    State mState;
    double m_begun;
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
        if (!HasPictures(sheet))
            return;
        (m_changeStateTime, atkCb) = (long.MaxValue, null);
        Begin(State.normal, new(sheet, start, count));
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
        if (!HasPictures(sheet) || !HasPictures(fightSheet))
            return;
        m_special = new(fightSheet, fightStart, fightCount);
        var isFighting = Now >= change;
        (m_changeStateTime, atkCb) = (isFighting ? long.MaxValue : change, cb);
        if (isFighting)
            Begin(State.special, m_special);
        else
            Begin(State.normal, new(sheet, start, count));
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
            Begin(State.special, m_special);
            atkCb?.Invoke();
        }
        Show();
    }

    void Begin(State state, Loop loop)
    {
        // Whoever is told again what he does already stays in step.
        if ((mState, m_present) != (state, loop))
            m_begun = Time.RealNow;
        (mState, m_present) = (state, loop);
        // A worker paints the others while the first one shows.
        for (var i = 1; i < loop.Count; i++)
            if (SpriteBook.Find(Picture(loop, i)) is { } recipe)
                Bakery.Current?.Find(new SpritePicture(Picture(loop, i), recipe.Width, recipe.Height));
        Show();
    }

    void Show() =>
        GetComponent<Sprite>().SetSpriteName(Picture(m_present, (int)((Time.RealNow - m_begun) * m_present.Count) % m_present.Count));

    static bool HasPictures(string sheet) => NamesOf(sheet).Length > 0;

    static string Picture(Loop loop, int index)
    {
        var names = NamesOf(loop.Sheet);
        return names[(loop.Start + index) % names.Length];
    }

    static string[] NamesOf(string sheet)
    {
        if (!m_cacheName.TryGetValue(sheet, out var names))
            m_cacheName[sheet] = names = [.. SpriteBook.Names(sheet + "/")];
        return names;
    }
}
