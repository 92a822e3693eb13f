using Raylib_cs;

namespace Crownmere.App;

/// <summary>Fills the room beside the game in a window that is wider than it.</summary>
sealed class Backdrop(PictureBakery bakery)
{
    /// <summary>A shade that lets the game stand out, and its brass edge, in pixels.</summary>
    const int Shade = 28, Edge = 2;

    (EveningLand Left, EveningLand Right)? m_land;

    /// <summary>Has the land painted for this window. Until it is called again, what is there is stretched.</summary>
    public void Fit(View view)
    {
        var end = view.Left + view.Width;
        m_land = view.Left == 0 ? null : (Land(0, view.Left), Land(end, view.WindowWidth - end));

        EveningLand Land(int left, int width) => new((left - view.Left) / view.Scale, width / view.Scale, view.Height / view.Scale);
    }

    /// <summary>False while its pictures are still being painted.</summary>
    public bool Draw(View view)
    {
        if (view.Left == 0) return true;
        if (m_land is not var (left, right)) return false;
        var end = view.Left + view.Width;
        var isThere = Piece(left, 0, view.Left, view.Height) & Piece(right, end, view.WindowWidth - end, view.Height);
        Raylib_cs.Color dark = new(0, 0, 0, 110), clear = new(0, 0, 0, 0),
            brass = new(Palette.Brass.Red, Palette.Brass.Green, Palette.Brass.Blue);
        Raylib.DrawRectangleGradientH(view.Left - Shade, 0, Shade, view.Height, clear, dark);
        Raylib.DrawRectangleGradientH(end, 0, Shade, view.Height, dark, clear);
        Raylib.DrawRectangle(view.Left - Edge, 0, Edge, view.Height, brass);
        Raylib.DrawRectangle(end, 0, Edge, view.Height, brass);
        Rlgl.DrawRenderBatchActive();
        return isThere;
    }

    bool Piece(EveningLand land, int left, int width, int height)
    {
        if (bakery.Find(land) is not { } place || bakery.Page(place.Page) is not { } page) return false;
        var texture = new Texture2D { Id = page.Texture, Width = page.Width, Height = page.Height, Mipmaps = 1 };
        var part = new Rectangle(place.Left * page.Width, place.Top * page.Height,
            (place.Right - place.Left) * page.Width, (place.Bottom - place.Top) * page.Height);
        Raylib.DrawTexturePro(texture, part, new(left, 0, width, height), default, 0, Raylib_cs.Color.White);
        return true;
    }
}
