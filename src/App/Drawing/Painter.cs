/*
 * Turns a draw list into graphics calls, in the order of its batches. Draw uploads the list's
 * corners if they are new, sets the state with Begin, then walks the batches, switching clip,
 * texture and shader only where they differ from the last drawn batch. Quads go out as runs
 * through DrawSeen and DrawQuads, which share one fixed index buffer and a movable start, m_start.
 * Batches with a special thing go to the drawer registered for its type, between End and Begin. It
 * needs a current graphics context, so the window must be open before construction and until
 * Dispose.
 */
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Crownmere.App;

/// <summary>Draws what the engine lists: one buffer with all quads, one call for each batch.</summary>
sealed unsafe class Painter : IDisposable
{
    /// <summary>As many corners as 16-bit indices can name.</summary>
    const int Reach = 65536;

    readonly PictureBakery m_bakery;
    readonly QuadShader m_plain = new(rich: false), m_rich = new(rich: true);
    readonly Dictionary<Type, ISpecialDrawer> m_drawers = [];
    readonly uint m_array, m_indices;

    uint m_buffer;
    /// <summary>
    /// Room and start are counted in corners, not bytes or quads. m_start is the corner that the
    /// vertex array currently takes for index 0.
    /// </summary>
    int m_room, m_start, m_shownVersion;
    DrawList? m_shown;

    public Painter(PictureBakery bakery)
    {
        m_bakery = bakery;
        m_array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(m_array);
        // Six indices for every four corners make two triangles: 65536 corners are 16384 quads and
        // 98304 indices. The last quad begins at 65532, so its highest index, 65535, still fits a
        // ushort.
        var indices = new ushort[Reach / 4 * 6];
        for (int i = 0, corner = 0; i < indices.Length; i += 6, corner += 4)
            (indices[i], indices[i + 1], indices[i + 2], indices[i + 3], indices[i + 4], indices[i + 5]) =
                ((ushort)corner, (ushort)(corner + 3), (ushort)(corner + 2), (ushort)corner, (ushort)(corner + 2), (ushort)(corner + 1));
        // Loaded while the vertex array is bound, because the array remembers its index buffer.
        // Begin therefore only has to bind the array.
        fixed (ushort* data = indices) m_indices = Rlgl.LoadVertexBufferElement(data, indices.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
    }

    /// <summary>
    /// How often quads were drawn since the start, and how often that took another texture: what graphics cards wait for.
    /// </summary>
    public (int Calls, int Textures) Work { get; private set; }

    public void Register<T>(ISpecialDrawer drawer) => m_drawers[typeof(T)] = drawer;

    public void Draw(DrawList list, View view) => Draw(list, view, DrawList.NoClip);

    /// <summary>Draws only what touches an area, in design units, and isn't hidden by something in front of it.</summary>
    public void Draw(DrawList list, View view, SKRect area)
    {
        area.Intersect(view.Area);
        Upload(list);
        Begin();
        // The last batch tells which settings already hold; the first one sets all.
        Batch? last = null;
        foreach (ref readonly var batch in CollectionsMarshal.AsSpan(list.Batches))
        {
            var clip = SKRect.Intersect(batch.Clip, area);
            if (batch.Special is { } thing)
            {
                if (!list.Shows(batch, area)) continue;
                // The drawer expects Raylib's usual state, and End has undone the shader and
                // texture, so last is cleared to make the next batch set everything again.
                End();
                DrawSpecial(thing, view, clip);
                Begin();
                last = null;
                continue;
            }
            // Most batches have nothing in a small area, and then need no settings.
            var first = FindSeen(list, batch, batch.First, clip);
            // The quads are tested first because Page marks a page as drawn, which keeps a retired
            // one from being swept. A hidden batch shouldn't do that. A page that is gone yields
            // null and its batch is left out.
            if (first == batch.First + batch.Count || m_bakery.Page(batch.Page) is not { } page) continue;
            // Comparing the batches' own clips is enough, since area stays the same throughout the
            // call.
            if (last is not { } before || before.Clip != batch.Clip) Clip(clip, view);
            if (last?.Page != batch.Page)
            {
                Rlgl.EnableTexture(page.Texture);
                Work = Work with { Textures = Work.Textures + 1 };
            }
            // The clip matters to the shader only with softness; otherwise the scissor alone
            // handles it.
            if (last is not { } same || same.Blend != batch.Blend || same.Softness != batch.Softness
                || batch.Softness > 0 && same.Clip != batch.Clip)
                (batch.Softness > 0 || batch.Blend is Blend.Grey or Blend.Bright ? m_rich : m_plain).Use(Placing(view), batch);
            DrawSeen(list, batch, first, clip);
            last = batch;
        }
        End();
    }

    public static void Clear(View view, SKRect area)
    {
        // The scissor test also limits clearing, so the rest of the window keeps its picture.
        Rlgl.EnableScissorTest();
        Clip(area, view);
        Raylib.ClearBackground(new Raylib_cs.Color(Palette.Ink.Red, Palette.Ink.Green, Palette.Ink.Blue));
        Rlgl.DisableScissorTest();
    }

    /// <summary>
    /// The bakery and the registered drawers are not released here.
    /// </summary>
    public void Dispose()
    {
        m_plain.Dispose();
        m_rich.Dispose();
        Rlgl.UnloadVertexArray(m_array);
        Rlgl.UnloadVertexBuffer(m_indices);
        Rlgl.UnloadVertexBuffer(m_buffer);
    }

    /// <summary>
    /// Scale in the first two numbers, offset in the last two, from design units to the range -1 to
    /// 1. With a window 1000 wide, Left 100 and Scale 2, x = 0 gives -0.8 and x = 400 gives 0.8. Y
    /// is negated because design units run downwards.
    /// </summary>
    static Vector4 Placing(View view) => new(
        2 * view.Scale / view.WindowWidth, -2 * view.Scale / view.Height, 2f * view.Left / view.WindowWidth - 1, 1);

    static void Clip(SKRect clip, View view)
    {
        var box = view.ToPixels(clip);
        // The scissor box counts from the bottom: in a view 600 high, a box from 100 to 250 starts
        // at 350. A negative size would be an error and leave the former box in force.
        Rlgl.Scissor(box.Left, view.Height - box.Bottom, Math.Max(box.Width, 0), Math.Max(box.Height, 0));
    }

    void Begin()
    {
        Rlgl.DisableDepthTest();
        Rlgl.DisableBackfaceCulling();
        // Colours must already be multiplied by their alpha. With the depth test off, later quads
        // lie over earlier ones.
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.EnableScissorTest();
        Rlgl.EnableVertexArray(m_array);
        Rlgl.ActiveTextureSlot(0);
    }

    static void End()
    {
        Rlgl.DisableTexture();
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        Rlgl.DisableScissorTest();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.EnableBackfaceCulling();
    }

    void DrawSpecial(object thing, View view, SKRect clip)
    {
        // The lookup takes the exact runtime type, so a drawer registered for a base type isn't
        // found, and the thing is not drawn.
        if (!m_drawers.TryGetValue(thing.GetType(), out var drawer)) return;
        Clip(clip, view);
        Rlgl.EnableScissorTest();
        drawer.Draw(thing, view, view.ToPixels(clip));
        // Raylib may still hold shapes back in its own batch; they must go out while this clip
        // applies.
        Rlgl.DrawRenderBatchActive();
        Rlgl.DisableScissorTest();
    }

    /// <summary>Draws the runs of quads that can be seen.</summary>
    /// <param name="list">All that there is.</param>
    /// <param name="batch">Its quads.</param>
    /// <param name="start">The first corner that can be seen.</param>
    /// <param name="clip">The area that is drawn.</param>
    void DrawSeen(DrawList list, Batch batch, int start, SKRect clip)
    {
        for (var end = batch.First + batch.Count; start < end;)
        {
            // With quads at 0, 4, 8 and 12 and only the one at 8 hidden, this draws 8 corners from
            // 0, then 4 from 12.
            var stop = start + 4;
            while (stop < end && IsSeen(list, stop, clip)) stop += 4;
            DrawQuads(start, stop - start);
            start = FindSeen(list, batch, stop, clip);
        }
    }

    /// <summary>The next corner of a batch that can be seen, or its end.</summary>
    static int FindSeen(DrawList list, Batch batch, int corner, SKRect clip)
    {
        while (corner < batch.First + batch.Count && !IsSeen(list, corner, clip)) corner += 4;
        return corner;
    }

    static bool IsSeen(DrawList list, int corner, SKRect clip) =>
        list.Covers.Leave(corner, SKRect.Intersect(Vertex.Around(list.Vertices.Slice(corner, 4)), clip));

    void DrawQuads(int first, int count)
    {
        for (int done = 0, more; done < count; done += more)
        {
            var corner = first + done;
            more = Math.Min(count - done, Reach);
            // Moves the start when the run begins before it, as in a new pass, or ends beyond the
            // indices: from start 0, 8 corners at 65532 would reach 65540.
            if (corner < m_start || corner + more - m_start > Reach) StartAt(corner);
            Rlgl.DrawVertexArrayElements((corner - m_start) / 4 * 6, more / 4 * 6, null);
            Work = Work with { Calls = Work.Calls + 1 };
        }
    }

    void Upload(DrawList list)
    {
        if (m_shown == list && m_shownVersion == list.Version) return;
        (m_shown, m_shownVersion) = (list, list.Version);
        var corners = list.Vertices;
        fixed (Vertex* data = corners)
        {
            // The buffer stays the same, so the vertex array and m_start remain valid.
            if (corners.Length <= m_room)
            {
                Rlgl.UpdateVertexBuffer(m_buffer, data, corners.Length * sizeof(Vertex), 0);
                return;
            }
            if (m_buffer != 0) Rlgl.UnloadVertexBuffer(m_buffer);
            m_room = Math.Max(corners.Length * 3 / 2, 4096);
            m_buffer = Rlgl.LoadVertexBuffer(null, m_room * sizeof(Vertex), true);
            Rlgl.UpdateVertexBuffer(m_buffer, data, corners.Length * sizeof(Vertex), 0);
        }
        // The array still refers to the former buffer. StartAt records the new one in whichever
        // array is bound, so this must come first.
        Rlgl.EnableVertexArray(m_array);
        StartAt(0);
    }

    /// <summary>Lets index 0 stand for this corner.</summary>
    void StartAt(int corner)
    {
        const uint place = 0, texture = 1, color = 3;
        m_start = corner;
        Rlgl.EnableVertexBuffer(m_buffer);
        Attribute(place, 2, Rlgl.FLOAT, false, 0);
        Attribute(texture, 2, Rlgl.FLOAT, false, 8);
        // Normalized, so bytes from 0 to 255 reach the shader as 0 to 1.
        Attribute(color, 4, Rlgl.UNSIGNED_BYTE, true, 16);

        void Attribute(uint index, int parts, int type, bool normalized, int offset)
        {
            Rlgl.SetVertexAttribute(index, parts, type, normalized, sizeof(Vertex), corner * sizeof(Vertex) + offset);
            Rlgl.EnableVertexAttribute(index);
        }
    }
}
