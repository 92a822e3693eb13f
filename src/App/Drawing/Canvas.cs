using Raylib_cs;

namespace Crownmere.App;

/// <summary>
/// Keeps the picture that the window shows, and draws only what has changed in it. When all has, as in a battle, that goes into the
/// window directly: a copy would be out of date with the next frame.
/// </summary>
sealed class Canvas(PictureBakery bakery, Painter painter, Backdrop backdrop) : IDisposable
{
    /// <summary>Smooth edges reach a little beyond what was asked for.</summary>
    const float Rim = 1.5f;

    readonly Changes m_changes = new();
    RenderTexture2D m_picture;
    View m_view;
    int m_version = -1;
    bool m_isWhole, m_isDirect;

    /// <summary>Draws what differs from the last picture; false when nothing does.</summary>
    /// <param name="restless">Something in it changes without the list saying so.</param>
    public bool Update(DrawList list, View view, bool restless)
    {
        if (view != m_view) Fit(view);
        var whole = restless || !m_isWhole;
        if (!whole && m_version == list.Version && !list.ShowsSpecial(view.Area)) return false;
        m_version = list.Version;
        var areas = m_changes.Find(list, view.Area);
        m_isDirect = areas is [var all] && all.Contains(view.Area);
        whole |= m_isDirect;
        if (whole) areas = [new SKRect(-view.Left / view.Scale, 0, (view.WindowWidth - view.Left) / view.Scale, view.Height / view.Scale)];
        if (areas.Count == 0) return false;

        if (!m_isDirect) Raylib.BeginTextureMode(m_picture);
        if (whole) m_isWhole = Begin() && !m_isDirect;
        foreach (var area in areas)
        {
            var room = SKRect.Inflate(area, Rim / view.Scale, Rim / view.Scale);
            if (!whole) Painter.Clear(view, room);
            painter.Draw(list, view, room);
        }
        if (!m_isDirect) Raylib.EndTextureMode();
        // A page that shows must not count as forgotten because nothing on it changes.
        foreach (var batch in list.Batches) bakery.Page(batch.Page);
        bakery.FrameDrawn();
        return true;
    }

    /// <summary>
    /// How many pixels differ from the same picture drawn at once, with all that is hidden. Any are a fault in what counts as changed or
    /// as covered.
    /// </summary>
    public unsafe int CountFaults(DrawList list)
    {
        if (m_isDirect) return 0;
        var covers = new Covers();
        covers.Take(list.Covers);
        list.Covers.Clear();
        var atOnce = Textures.LoadTarget(m_view.WindowWidth, m_view.Height);
        Raylib.BeginTextureMode(atOnce);
        Begin();
        painter.Draw(list, m_view);
        Raylib.EndTextureMode();
        list.Covers.Take(covers);

        var (grown, whole) = (Raylib.LoadImageFromTexture(m_picture.Texture), Raylib.LoadImageFromTexture(atOnce.Texture));
        uint* pixels = (uint*)grown.Data, expected = (uint*)whole.Data;
        var faults = 0;
        for (var i = 0; i < grown.Width * grown.Height; i++)
            if (((pixels[i] ^ expected[i]) & 0xFFFFFF) != 0) faults++;
        Raylib.UnloadImage(grown);
        Raylib.UnloadImage(whole);
        Raylib.UnloadRenderTexture(atOnce);
        return faults;
    }

    /// <summary>Copies the picture into the window, unless it was drawn there.</summary>
    public void Show()
    {
        if (!m_isDirect) Screenshot.Copy(m_picture.Id, 0, m_view.WindowWidth, m_view.Height);
    }

    public void Dispose() => Raylib.UnloadRenderTexture(m_picture);

    /// <summary>What lies behind the game; false while that is still being painted.</summary>
    bool Begin()
    {
        Raylib.ClearBackground(new Raylib_cs.Color(Palette.Ink.Red, Palette.Ink.Green, Palette.Ink.Blue));
        return backdrop.Draw(m_view);
    }

    void Fit(View view)
    {
        if (m_picture.Id != 0) Raylib.UnloadRenderTexture(m_picture);
        (m_picture, m_view, m_isWhole) = (Textures.LoadTarget(view.WindowWidth, view.Height), view, false);
    }
}
