using System.Diagnostics;
using Crownmere.App;
using Crownmere.Engine.Figures;
using Raylib_cs;
using SkiaSharp;

namespace Crownmere.Bench;

/// <summary>A window as players have it, drawn without a graphics card where there is none.</summary>
sealed class Stage : IDisposable
{
    const int Width = 540, Height = 960;

    /// <summary>Of a drag.</summary>
    const int LastFrame = 19;

    readonly DrawList m_list = new();
    readonly View m_view = View.For(Width, Height);
    readonly SceneDrawer m_scenes = new();
    readonly Housekeeper m_housekeeper = new();
    readonly PictureBakery m_bakery;
    readonly Painter m_painter;
    readonly Canvas m_canvas;
    readonly Action m_draw;
    long m_stepTicks, m_stepBytes;

    /// <param name="cache">Keeps pictures for a later stage; without one all are painted.</param>
    public Stage(PictureCache? cache = null)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        Raylib.InitWindow(Width, Height, "Bench");
        m_draw = () => Panel.DrawAll(m_list);
        m_bakery = new(cache);
        m_painter = new(m_bakery);
        m_painter.Register<SceneView>(m_scenes);
        m_canvas = new(m_bakery, m_painter, new(m_bakery));
        m_bakery.Scale = m_view.Scale;
        Bakery.Current = m_bakery;
    }

    /// <summary>Drops all pictures, as if the game had just started; those that the cache has are read from there.</summary>
    public void ForgetPictures()
    {
        m_bakery.Scale *= 2;
        m_bakery.Scale = m_view.Scale;
    }

    /// <summary>Bytes of all that is in use, with the painted pictures.</summary>
    public long Memory => GC.GetTotalMemory(forceFullCollection: true) + m_bakery.ByteCount;

    public void Frame()
    {
        Pass();
        // As the game's window does: without asking, nobody waits for a fight's ground.
        m_scenes.AwaitsField(m_list, m_view.Area);
        if (!m_canvas.Update(m_list, m_view, m_scenes.IsBusy)) return;
        m_canvas.Show();
        Raylib.SwapScreenBuffer();
    }

    /// <summary>Only the game's and the engine's part of a frame: nothing is drawn.</summary>
    public void Pass()
    {
        m_bakery.Update();
        m_scenes.Update(m_list, m_view.Area);
        m_housekeeper.Update();
        var (start, bytes) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
        World.Step(1 / 30f, m_draw);
        m_stepTicks += Stopwatch.GetTimestamp() - start;
        m_stepBytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
    }

    /// <summary>Lets time pass until the game is there and all pictures are painted.</summary>
    public void Until(Func<bool> ready)
    {
        while (!ready() || m_bakery.IsBusy || m_scenes.IsBusy) Frame();
    }

    /// <summary>Waits for pictures without showing anything, except for figures: those are made when they are drawn.</summary>
    public void Settle()
    {
        while (m_bakery.IsBusy) Pass();
        if (SceneCount == 0) return;
        Frame();
        Until(static () => true);
    }

    /// <summary>Milliseconds for a frame in the quickest of some rounds: other programs only ever make it slower.</summary>
    /// <param name="before">Runs before each frame, with its number and that of its round.</param>
    /// <param name="withoutDrawing">Counts the game and the engine only.</param>
    public double Quickest(int rounds, int frames, Action<int, int>? before = null, bool withoutDrawing = false)
    {
        var best = double.MaxValue;
        for (var round = 0; round < rounds; round++)
        {
            var start = Stopwatch.GetTimestamp();
            m_stepTicks = 0;
            for (var i = 0; i < frames; i++)
            {
                before?.Invoke(round, i);
                Frame();
            }
            var elapsed = withoutDrawing ? Stopwatch.GetElapsedTime(0, m_stepTicks) : Stopwatch.GetElapsedTime(start);
            best = Math.Min(best, elapsed.TotalMilliseconds / frames);
        }
        return best;
    }

    /// <summary>What the game and the engine allocate in each of some frames, from the least to the most.</summary>
    /// <param name="frames">How many.</param>
    /// <param name="before">Runs before each frame, as in <see cref="Quickest"/>.</param>
    public long[] BytesOfFrames(int frames, Action<int, int>? before = null) => [.. Enumerable.Range(0, frames).Select(i =>
    {
        before?.Invoke(i / (LastFrame + 1), i % (LastFrame + 1));
        Frame();
        return m_stepBytes;
    }).Order()];

    /// <summary>How many pictures with figures, such as a battle, are painted: those that something hides are not.</summary>
    public int SceneCount => m_list.Batches.Count(batch => m_list.Shows(batch, m_view.Area));

    /// <summary>How many of them are painted for nothing: the window looks the same without them.</summary>
    public int CountUnseen()
    {
        var unseen = 0;
        foreach (var batch in m_list.Batches)
        {
            if (batch.Special is not SceneView { Alpha: > 0 } scene || !m_list.Shows(batch, m_view.Area)) continue;
            using var with = Take();
            var alpha = scene.Alpha;
            scene.Alpha = 0;
            using var without = Take();
            scene.Alpha = alpha;
            if (with.PeekPixels().GetPixelSpan().SequenceEqual(without.PeekPixels().GetPixelSpan())) unseen++;
        }
        return unseen;

        SKImage Take() => Screenshot.Take(m_painter, m_list, m_view, m_view.Area);
    }

    /// <summary>What it takes to draw at once all that shows now.</summary>
    /// <returns>Draw calls, changes of texture, and how often each pixel is painted.</returns>
    public (int Calls, int Textures, double Layers) Weigh()
    {
        var before = m_painter.Work;
        Screenshot.Take(m_painter, m_list, m_view, m_view.Area).Dispose();
        var painted = 0.0;
        foreach (var batch in m_list.Batches)
        {
            if (m_list.Shows(batch, m_view.Area)) painted += Size(SKRect.Intersect(batch.Place, m_view.Area));
            for (var corner = batch.First; corner < batch.First + batch.Count; corner += 4)
            {
                var place = SKRect.Intersect(Vertex.Around(m_list.Vertices.Slice(corner, 4)), SKRect.Intersect(batch.Clip, m_view.Area));
                if (m_list.Covers.Leave(corner, place)) painted += Size(place);
            }
        }
        return (m_painter.Work.Calls - before.Calls, m_painter.Work.Textures - before.Textures, painted / Size(m_view.Area));

        static double Size(SKRect area) => area.Width * area.Height;
    }

    /// <summary>Drags what lies below the middle of the window there and back again; for <see cref="Quickest"/>.</summary>
    public static void Drag(int round, int frame)
    {
        const int step = 9;
        var at = new Vector2(320, 600) + new Vector2(step, step / 2f) * frame * (round % 2 == 0 ? 1 : -1);
        if (frame == 0) Touches.Down(0, at.X, at.Y);
        Touches.Move(0, at.X, at.Y);
        if (frame == LastFrame) Touches.Up(0, at.X, at.Y);
    }

    public void Dispose()
    {
        Bakery.Current = null;
        m_canvas.Dispose();
        m_painter.Dispose();
        m_bakery.Dispose();
        Raylib.CloseWindow();
    }
}
