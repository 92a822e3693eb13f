using System.Collections.Concurrent;
using System.Diagnostics;

namespace Crownmere.App;

/// <summary>
/// Paints pictures on worker threads and gathers them on texture pages. All but the painting happens on the window's thread.
/// </summary>
sealed class PictureBakery : Bakery, IDisposable
{
    const int PageSide = 1024, SharedSide = PageSide / 2, CityPages = 5;
    const int FramesUntilForgotten = 30;

    /// <summary>For pictures of one pixel a unit; finer ones take more. The city and a few screens find room.</summary>
    const long MostBytes = 96L << 20;

    static readonly TimeSpan s_uploadTime = TimeSpan.FromMilliseconds(4), s_urgentTime = TimeSpan.FromMilliseconds(4),
        s_worthKeeping = TimeSpan.FromMilliseconds(.5);

    static readonly Picture[] s_first = [new SpritePicture("dot", 9, 9),
        new TextPicture(new TextSettings("9", Voice.Sans, 9, SKColors.White))];

    readonly Dictionary<Picture, Entry> m_entries = [];
    readonly List<AtlasPage?> m_pages = [];
    readonly BlockingCollection<Job> m_jobs = [];
    readonly ConcurrentQueue<Result> m_results = new();
    readonly PictureCache? m_cache;

    float m_scale = 1;
    int m_version, m_frame, m_round, m_filled, m_filledVersion, m_waiting, m_blank, m_late;
    TimeSpan m_urgent;

    public PictureBakery(PictureCache? cache)
    {
        m_cache = cache;
        for (var i = Math.Clamp(Environment.ProcessorCount - 2, 1, 6); i > 0; i--)
            new Thread(Work) { IsBackground = true, Name = "Painter", Priority = ThreadPriority.BelowNormal }.Start();
        if (cache is not null) Task.Run(cache.Trim);
        // The first picture of a kind takes long. These are painted while the window still opens, and shown nowhere.
        foreach (var picture in s_first) Ask(picture);
    }

    /// <summary>Old bakes stay in sight, stretched, until the new ones are ready.</summary>
    public override float Scale
    {
        get => m_scale;
        set
        {
            if (m_scale == value) return;
            m_scale = value;
            if (m_entries.Count == 0) return;
            foreach (var page in m_pages)
                if (page is not null) page.Retired = true;
            m_version++;
        }
    }

    public override int Version => m_version;

    /// <summary>True while pictures that were asked for are still being painted.</summary>
    public bool IsBusy => m_waiting > 0;

    /// <summary>How many pictures have never been seen and leave a hole until they are painted.</summary>
    public int BlankCount => m_blank;

    /// <summary>Whether an urgent picture is among them. No frame should show without it.</summary>
    public bool IsLate => m_late > 0;

    public long ByteCount => m_pages.Sum(page => page?.ByteCount ?? 0);

    public override Region? Find(Picture picture, bool urgent = false)
    {
        if (m_entries.TryGetValue(picture, out var entry))
        {
            entry.Asked = m_round;
            if (entry.Page is { Retired: false } || entry.Failed || entry.Waiting && (!urgent || entry.Late))
                return entry.Region;
        }
        else
        {
            m_entries.Add(picture, entry = new Entry { Asked = m_round });
        }
        // The workers are quicker with all that a new screen wants at once.
        if (urgent && m_urgent < s_urgentTime)
        {
            var start = Stopwatch.GetTimestamp();
            using (var bake = Fetch(picture, m_scale)) Place(picture, entry, bake);
            m_urgent += Stopwatch.GetElapsedTime(start);
        }
        else if (!entry.Waiting)
        {
            entry.Waiting = true;
            if (urgent && entry.Region is null)
            {
                entry.Late = true;
                m_late++;
            }
            if (entry.Region is null && !entry.Blank) m_blank++;
            entry.Blank |= entry.Region is null;
            Ask(picture);
        }
        return entry.Region;
    }

    /// <summary>
    /// Makes a page of those that the city needs. That takes a while on machines without a graphics card, so it is done while the game
    /// has to wait.
    /// </summary>
    public void Prepare()
    {
        if (m_pages.Count < CityPages) NewPage(PageSide, PageSide);
    }

    /// <summary>Takes over what the workers have painted. Called once before each frame.</summary>
    public void Update()
    {
        // After a change everything that is open has asked anew for what it shows.
        if (m_filledVersion != m_version) (m_filledVersion, m_filled) = (m_version, m_round);
        m_round++;
        m_urgent = default;
        var start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start) < s_uploadTime && m_results.TryDequeue(out var result))
        {
            m_waiting--;
            using var bake = result.Bake;
            if (!m_entries.TryGetValue(result.Picture, out var entry)) continue;
            if (entry.Blank) m_blank--;
            if (entry.Late) m_late--;
            entry.Waiting = entry.Blank = entry.Late = false;
            if (result.Scale == m_scale && entry.Page is not { Retired: false }) Place(result.Picture, entry, bake);
            m_version++;
        }
        if (m_pages.Exists(page => page is { Retired: true })) Sweep();
    }

    /// <summary>The texture of a page that is about to be drawn.</summary>
    public AtlasPage? Page(int number)
    {
        if (number < 0 || number >= m_pages.Count || m_pages[number] is not { } page) return null;
        page.LastDrawn = m_frame;
        return page;
    }

    public void FrameDrawn() => m_frame++;

    public void Dispose()
    {
        m_jobs.CompleteAdding();
        foreach (var page in m_pages) page?.Dispose();
    }

    void Ask(Picture picture)
    {
        m_waiting++;
        m_jobs.Add(new Job(picture, m_scale));
    }

    void Place(Picture picture, Entry entry, Bake? bake)
    {
        entry.Failed = bake is null;
        if (bake is null) return;
        entry.ByteCount = bake.Pixels.Length;
        var shared = bake.Width <= SharedSide && bake.Height <= SharedSide;
        for (var i = m_pages.Count - 1; i >= 0 && shared; i--)
            if (m_pages[i] is { Retired: false, Width: PageSide, Height: PageSide } page && page.Add(bake, picture.Margin) is { } region)
            {
                (entry.Page, entry.Region) = (page, region);
                return;
            }
        entry.Page = shared ? NewPage(PageSide, PageSide) : NewPage(bake.Width, bake.Height);
        entry.Region = entry.Page.Add(bake, picture.Margin);
    }

    AtlasPage NewPage(int width, int height)
    {
        MakeRoom(width * height * 4L);
        // No number is given twice: what was hidden for long may still know a page that is gone, and would show a picture of others.
        var page = new AtlasPage(m_pages.Count, width, height) { LastDrawn = m_frame };
        m_pages.Add(page);
        return page;
    }

    /// <summary>
    /// Retires the pages of which least is in use. Those that are half full of it stay, however many they are: the city alone may want more
    /// than there is room for, and would be painted for ever, each page in the place of another.
    /// </summary>
    void MakeRoom(long bytes)
    {
        var pages = m_pages.OfType<AtlasPage>().Where(static page => !page.Retired).ToList();
        var room = MostBytes * Math.Max(m_scale * m_scale, 1) - bytes - pages.Sum(static page => page.ByteCount);
        if (room >= 0) return;
        var used = m_entries.Values.Where(entry => entry.Page is not null && entry.Asked >= m_filled)
            .GroupBy(static entry => entry.Page!).ToDictionary(static page => page.Key, static page => page.Sum(entry => entry.ByteCount));
        foreach (var page in pages.OrderBy(used.GetValueOrDefault).ThenBy(static page => page.LastDrawn))
        {
            if (room >= 0 || used.GetValueOrDefault(page) > page.ByteCount / 2) return;
            room += page.ByteCount;
            page.Retired = true;
            m_version++;
        }
    }

    /// <summary>Drops retired pages that nothing has shown for a while, and all that lies on them.</summary>
    void Sweep()
    {
        for (var i = 0; i < m_pages.Count; i++)
        {
            if (m_pages[i] is not { Retired: true } page || m_frame - page.LastDrawn < FramesUntilForgotten) continue;
            foreach (var (picture, entry) in m_entries)
                if (entry.Page == page && !entry.Waiting) m_entries.Remove(picture);
                else if (entry.Page == page) (entry.Page, entry.Region) = (null, null);
            page.Dispose();
            m_pages[i] = null;
        }
    }

    void Work()
    {
        foreach (var (picture, scale) in m_jobs.GetConsumingEnumerable())
        {
            var bake = Fetch(picture, scale);
            bake?.FindSolid();
            bake?.FindInk();
            m_results.Enqueue(new Result(picture, scale, bake));
        }
    }

    Bake? Fetch(Picture picture, float scale)
    {
        // A line of text is painted sooner than it is found on disk.
        var key = m_cache is null || picture is TextPicture ? null : PictureKey.Of(picture, scale);
        if (key is null) return Paint(picture, scale);
        var stored = Bake.For(picture, scale);
        if (m_cache!.TryLoad(key, stored)) return stored;
        stored.Dispose();
        var start = Stopwatch.GetTimestamp();
        var bake = Paint(picture, scale);
        if (bake is not null && Stopwatch.GetElapsedTime(start) > s_worthKeeping) m_cache.Save(key, bake);
        return bake;
    }

    static Bake? Paint(Picture picture, float scale)
    {
        Bake? bake = null;
        try
        {
            bake = Bake.For(picture, scale);
            bake.Paint(picture);
            return bake;
        }
        catch (Exception e)
        {
            // One picture that can't be painted must not take the game with it.
            Console.Error.WriteLine($"Can't paint {picture}: {e.Message}");
            bake?.Dispose();
            return null;
        }
    }

    sealed class Entry
    {
        public Region? Region;
        public AtlasPage? Page;
        public bool Waiting, Failed, Blank, Late;
        public int ByteCount;

        /// <summary>The last round in which something wanted it.</summary>
        public int Asked;
    }

    readonly record struct Job(Picture Picture, float Scale);

    readonly record struct Result(Picture Picture, float Scale, Bake? Bake);
}
