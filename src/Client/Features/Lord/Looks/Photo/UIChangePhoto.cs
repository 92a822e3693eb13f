using SkiaSharp;

namespace Crownmere;

/// <summary>Cuts a square out of a picture. The player moves the frame, pulls its corners, pinches or turns the wheel.</summary>
public sealed class UIChangePhoto : XUI
{
    const float minSize = 76;

    /// <summary>The corners, as the directions in which they lie.</summary>
    static readonly (string Name, int X, int Y)[] s_corners = [("L_T", -1, 1), ("L_D", -1, -1), ("R_D", 1, -1), ("R_T", 1, 1)];

    /// <summary>The frame's middle in the picture as it is shown, and its side.</summary>
    Vector2 m_middle;

    float m_side, maxSize;

    /// <summary>How much smaller the picture is shown than it is.</summary>
    float imgScale = 1;

    public UIChangePhoto() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    Texture m_img => (Texture)viewData!["tex"]!;

    PictureBox photo => xWidget<PictureBox>("photo");

    GameObject cropRect => xSubObject("cropRect");

    /// <param name="cb">Gets the square.</param>
    public static void Show(Texture tex, Action<SKImage> cb) =>
        UIMgr.instance.ShowUI("ChangePhotoUI", JsonTree.Create("tex", tex, "cb", cb));

    public override void OnStart()
    {
        Listener.Get(cropRect).Drag = (_, way) => Place(m_middle + way, m_side);
        foreach (var (name, x, y) in s_corners)
            Listener.Get(cropRect.GetElement(name)).Drag = (_, way) => Pull(x, y, way);
        xWidget<XTouchScale>("cropRect").SetCb(new(this, change => Place(m_middle, change.GetFloat("scale") * minSize)));
        xButton("okBtn").SetListener(_ =>
        {
            var then = viewData!["cb"] as Action<SKImage>;
            var square = CropImg();
            CloseUI();
            then?.Invoke(square);
        });
    }

    /// <summary>Fits the picture into its room without enlarging it; the frame takes as much as it can.</summary>
    public override void OnShow(XEvent e)
    {
        var room = xWidget<Widget>("bg2");
        imgScale = Math.Min(1, Math.Min((room.Width - 2f) / m_img.Width, (room.Height - 2f) / m_img.Height));
        (photo.Width, photo.Height, photo.Texture) = ((int)MathF.Round(m_img.Width * imgScale),
            (int)MathF.Round(m_img.Height * imgScale), m_img);
        maxSize = Math.Max(1, Math.Min(photo.Width, photo.Height));
        xWidget<XTouchScale>("cropRect").maxScale = Math.Max(1, maxSize / minSize);
        Place(Vector2.Zero, maxSize);
    }

    /// <summary>The opposite corner stays where it is.</summary>
    void Pull(int x, int y, Vector2 way)
    {
        var side = Limit(m_side + (way.X * x + way.Y * y) / 2);
        Place(m_middle + new Vector2(x, y) * (side - m_side) / 2, side);
    }

    float Limit(float side) => Math.Clamp(side, Math.Min(minSize, maxSize), maxSize);

    /// <summary>Keeps the frame inside the picture.</summary>
    void Place(Vector2 middle, float side)
    {
        m_side = MathF.Round(Limit(side));
        var room = new Vector2(Math.Max(0, photo.Width - m_side), Math.Max(0, photo.Height - m_side)) / 2;
        m_middle = Vector2.Clamp(middle, -room, room);
        cropRect.LocalPosition = new(m_middle, cropRect.LocalPosition.Z);
        var frame = cropRect.GetComponent<Widget>()!;
        frame.Width = frame.Height = (int)m_side;
        foreach (var (name, x, y) in s_corners)
            cropRect.GetElement(name).LocalPosition = new(new Vector2(x, y) * m_side / 2, 0);
        xWidget<XTouchScale>("cropRect").CurScale(m_side / minSize);
    }

    /// <summary>As many pixels as the frame is wide, whatever the picture's own size.</summary>
    SKImage CropImg()
    {
        var size = (int)m_side;
        using var surface = SKSurface.Create(new SKImageInfo(size, size));
        surface.Canvas.Clear(SKColors.White);
        surface.Canvas.Translate(-(photo.Width / 2f + m_middle.X - m_side / 2), -(photo.Height / 2f - m_middle.Y - m_side / 2));
        surface.Canvas.Scale(imgScale);
        m_img.Picture.Paint(surface.Canvas);
        return surface.Snapshot();
    }
}
