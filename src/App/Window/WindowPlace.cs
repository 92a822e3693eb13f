namespace Crownmere.App;

/// <summary>Where the player left the window, and how large. Counted as the system counts, not always in pixels.</summary>
sealed record WindowPlace(int X, int Y, int Width, int Height, bool IsFull = false)
{
    const int LeastInSight = 80;

    /// <summary>None when nothing was kept, or when no monitor would show the window: the player may have unplugged one.</summary>
    public static WindowPlace? Read(string? file, IEnumerable<SKRectI> monitors)
    {
        if (!File.Exists(file) || JsonTree.Parse(File.ReadAllText(file)) is not { } tree) return null;
        var place = new WindowPlace(tree.GetInt("x"), tree.GetInt("y"), tree.GetInt("width"), tree.GetInt("height"), tree.GetBool("full"));
        return monitors.Any(place.IsInSight) ? place : null;
    }

    /// <summary>
    /// Upright on a monitor, with room for the window's title above it and for the bar of programs below. No system has a bar so high, so none
    /// need be asked.
    /// </summary>
    public static WindowPlace On(SKRectI monitor)
    {
        var height = monitor.Height * 85 / 100;
        var width = height * 9 / 16;
        return new(monitor.MidX - width / 2, monitor.Top + monitor.Height * 6 / 100, width, height);
    }

    public void Write(string file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, JsonTree.Create("x", X, "y", Y, "width", Width, "height", Height, "full", IsFull).ToString());
    }

    /// <summary>As much of its upper edge as a hand needs to move it.</summary>
    bool IsInSight(SKRectI monitor) =>
        Height >= LeastInSight && Math.Min(X + Width, monitor.Right) - Math.Max(X, monitor.Left) >= LeastInSight
        && Y >= monitor.Top && Y <= monitor.Bottom - LeastInSight;
}
