namespace Crownmere.Engine;

/// <summary>
/// The surface on which the interface lies. Screens are designed 640 units wide and at least 1024 high; a taller window
/// shows more height. In world space the interface is 2 high and its centre lies at the origin.
/// </summary>
public static class Desktop
{
    static Vector2 s_window = new(640, 1138);

    /// <summary>Told after the surface changed its size.</summary>
    public static event Action? Resized;

    public static int ManualWidth { get; set; } = 640;

    public static int ManualHeight { get; set; } = 1024;

    /// <summary>The design lies on its side, for a wide window.</summary>
    public static bool IsWide => ManualWidth > ManualHeight;

    /// <summary>The visible surface in design units.</summary>
    public static Vector2 Size { get; private set; } = new(640, 1138);

    /// <summary>The window's size in pixels.</summary>
    public static Vector2 Pixels => s_window;

    /// <summary>World units for one design unit.</summary>
    public static float WorldScale => 2 / Size.Y;

    internal static Matrix4x4 WorldToWindow { get; private set; } = Matrix4x4.Identity;

    /// <summary>Tells the surface how many pixels it covers; it keeps its design width or, in a wide window, its design height.</summary>
    public static void Resize(float pixelWidth, float pixelHeight)
    {
        s_window = new(Math.Max(1, pixelWidth), Math.Max(1, pixelHeight));
        var aspect = s_window.Y / s_window.X;
        Size = aspect * ManualWidth >= ManualHeight
            ? new(ManualWidth, MathF.Round(ManualWidth * aspect))
            : new(MathF.Round(ManualHeight / aspect), ManualHeight);
        Update();
        Resized?.Invoke();
    }

    public static Vector2 ToWindow(Vector3 world)
    {
        var place = Vector3.Transform(world, WorldToWindow);
        return new(place.X, place.Y);
    }

    public static Vector3 ToWorld(Vector2 window) =>
        new((window.X - Size.X / 2) * WorldScale, (Size.Y / 2 - window.Y) * WorldScale, 0);

    static Desktop() => Update();

    static void Update() =>
        WorldToWindow = Matrix4x4.CreateScale(Size.Y / 2, -Size.Y / 2, 1) * Matrix4x4.CreateTranslation(Size.X / 2, Size.Y / 2, 0);
}

/// <summary>Keeps an object's scale so that one of its units is one design unit. Sits on the root of the interface.</summary>
public sealed class RootScaler : Component
{
    protected internal override void OnEnable()
    {
        Desktop.Resized += Fit;
        Fit();
    }

    protected internal override void OnDisable() => Desktop.Resized -= Fit;

    void Fit() => gameObject.LocalScale = new(Desktop.WorldScale, Desktop.WorldScale, 1);
}
