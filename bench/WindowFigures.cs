/*
 * Fills a window with sprites and labels and measures the engine's step, the game's painter and
 * plain Raylib calls. Step moves some sprites and refills m_list; Frame then paints that list with
 * the painter. DrawPlainly paints the same list quad by quad without a step of its own, so it
 * needs a Frame before it.
 */
using System.Diagnostics;
using Crownmere.App;
using Raylib_cs;

namespace Crownmere.Bench;

/// <summary>
/// What drawing costs: a full screen by the game's own way against the same quads by plain Raylib calls. Wants a display.
/// </summary>
sealed class WindowFigures : IFigures
{
    const int Sprites = 2000, Labels = 300, Changing = 20, Rounds = 12, FramesInRound = 25;

    static readonly string[] s_names = ["dot", "star_on", "star_off", "slider_grip", "check_on", "button_teal", "item_speedup",
        "quality_3"];

    readonly DrawList m_list = new();
    readonly List<Widget> m_widgets = [];
    /// <summary>
    /// Kept in a field because a lambda written at the call would make a new delegate for each
    /// step, which the figure with a goal of 0 bytes would count.
    /// </summary>
    readonly Action m_draw;

    public WindowFigures() => m_draw = () => Panel.DrawAll(m_list);

    public IEnumerable<Figure> Measure()
    {
        if (!GameWindow.HasDisplay)
        {
            Console.WriteLine("no display: the window's figures are left out");
            yield break;
        }
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        Raylib.InitWindow(720, 1280, "Bench");
        using var bakery = new PictureBakery(null);
        using var painter = new Painter(bakery);
        var view = View.For(720, 1280);
        bakery.Scale = view.Scale;
        Bakery.Current = bakery;
        BuildScene();
        // The first frame asks for the pictures; updates and frames then alternate until the
        // bakery is idle, so that painting them stays out of the figures.
        for (Frame(painter, view, 0); bakery.IsBusy; Frame(painter, view, 0)) bakery.Update();

        var number = 0;
        yield return new("the engine's part of a frame in which 20 of 2300 things move",
            Meter.Milliseconds(() => Step(++number))[0], 0.5, "ms");
        var (own, bare) = (double.MaxValue, double.MaxValue);
        for (var round = 0; round < Rounds; round++)
        {
            // Both ways take turns, so a busy spell of the machine hits both, and the best round
            // counts for each. The bare time sets the goal: 4 ms would allow 6.
            own = Math.Min(own, Processor(i => Frame(painter, view, i + 1)));
            bare = Math.Min(bare, Processor(_ => Show(() => DrawPlainly(bakery))));
        }
        yield return new("full screen, 20 things move (goal: Raylib calls x 1.5)", own, bare * 1.5, "ms");
        yield return new("full screen where nothing moves", Meter.AllocatedBytes(() => Still(painter, view)), 0, "bytes");
        // The bakery is disposed when this method ends, so Current must let go of it.
        Bakery.Current = null;
        World.Reset();
    }

    /// <summary>Milliseconds of processor time for a frame, on all threads: a machine without a graphics card paints with many.</summary>
    static double Processor(Action<int> frame)
    {
        using var process = Process.GetCurrentProcess();
        var before = process.TotalProcessorTime;
        for (var i = 0; i < FramesInRound; i++) frame(i);
        // Drops what Process may have cached, so that the second reading is a new one.
        process.Refresh();
        return (process.TotalProcessorTime - before).TotalMilliseconds / FramesInRound;
    }

    static void Show(Action draw)
    {
        Raylib.BeginDrawing();
        Raylib.ClearBackground(Raylib_cs.Color.Black);
        draw();
        // EndDrawing isn't called, so what Raylib has batched must be sent by hand before the
        // swap.
        Rlgl.DrawRenderBatchActive();
        Raylib.SwapScreenBuffer();
    }

    void BuildScene()
    {
        World.Reset();
        Desktop.Resize(720, 1280);
        var root = new GameObject("Desktop");
        root.AddComponent<RootScaler>();
        root.AddComponent<Panel>();
        for (var i = 0; i < Sprites + Labels; i++)
        {
            // Scatters things over x from -300 to 299 and y from -550 to 549: number 20 lands at
            // -160, 510. The pattern repeats only after 6600, so no two share a spot.
            var at = new GameObject("", root) { LocalPosition = new(i * 37 % 600 - 300, i * 53 % 1100 - 550, 0) };
            if (i < Sprites)
            {
                var sprite = at.AddComponent<Sprite>();
                sprite.SpriteName = s_names[i % s_names.Length];
                (sprite.Width, sprite.Height) = (40, 40);
                m_widgets.Add(sprite);
            }
            else
            {
                at.AddComponent<Label>().Text = "Label " + i;
            }
        }
    }

    void Frame(Painter painter, View view, int number)
    {
        Step(number);
        Show(() => painter.Draw(m_list, view));
    }

    void Step(int number)
    {
        // An odd number moves the sprites one unit right, an even one left. The highest index is
        // 19 x 97 = 1843, which must stay below Sprites.
        for (var i = 0; i < Changing; i++)
            m_widgets[i * 97].gameObject.LocalPosition += new Vector3(number % 2 * 2 - 1, 0, 0);
        World.Step(1 / 60f, m_draw);
    }

    void Still(Painter painter, View view)
    {
        World.Step(1 / 60f, m_draw);
        painter.Draw(m_list, view);
    }

    void DrawPlainly(PictureBakery bakery)
    {
        foreach (var batch in m_list.Batches)
        {
            var page = bakery.Page(batch.Page)!;
            var texture = new Texture2D { Id = page.Texture, Width = page.Width, Height = page.Height, Mipmaps = 1 };
            var corners = m_list.Vertices.Slice(batch.First, batch.Count);
            for (var i = 0; i < corners.Length; i += 4)
            {
                // Corners 0 and 2 lie opposite each other, which is enough for an upright
                // rectangle. The factor 1.125 turns x 640 into 720, the window's width.
                var (a, c) = (corners[i], corners[i + 2]);
                Raylib.DrawTexturePro(texture,
                    new(a.U * page.Width, a.V * page.Height, (c.U - a.U) * page.Width, (c.V - a.V) * page.Height),
                    new(a.X * 1.125f, a.Y * 1.125f, (c.X - a.X) * 1.125f, (c.Y - a.Y) * 1.125f), default, 0, Raylib_cs.Color.White);
            }
        }
    }
}
