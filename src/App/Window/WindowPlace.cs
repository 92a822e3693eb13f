namespace Crownmere.App;

/// <summary>Where the player left the window, and how large. Counted as the system counts, not always in pixels.</summary>
sealed record WindowPlace(int X, int Y, int Width, int Height, bool IsFull = false)
{
    const int LeastInSight = 80;

    /// <summary>A little of it may lie beyond the edge: so the player wants it, or the system counts its frame.</summary>
    const double MostlyInSight = 0.9;

    /// <summary>
    /// As the player left it, as far as it can be seen so: he may have unplugged a monitor since, or sit at a smaller one.
    /// </summary>
    /// <param name="file">What <see cref="Write"/> has kept. One that can't be read is none.</param>
    /// <param name="monitors">The first one has the window that has no place yet.</param>
    public static WindowPlace Find(string? file, IReadOnlyList<SKRectI> monitors) => Read(file) is not { } place ? On(monitors[0])
        : monitors.Any(place.IsInReach) && monitors.Sum(place.SeenOn) >= MostlyInSight * place.Width * place.Height ? place
        : place.MoveTo(monitors.MaxBy(place.SeenOn));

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

    /// <summary>A disk that takes nothing costs the player no more than this.</summary>
    public void Write(string file)
    {
        try
        {
            PrivateFiles.Write(file, JsonTree.Create("x", X, "y", Y, "width", Width, "height", Height, "full", IsFull).ToString());
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            GlobalManager.LogError($"The window's place can't be kept: {error.Message}");
        }
    }

    static WindowPlace? Read(string? file)
    {
        try
        {
            return File.Exists(file) && JsonTree.Parse(File.ReadAllText(file)) is { } tree
                && new WindowPlace(tree.GetInt("x"), tree.GetInt("y"), tree.GetInt("width"), tree.GetInt("height"), tree.GetBool("full"))
                    is { Width: >= LeastInSight, Height: >= LeastInSight } place ? place : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or FormatException or InvalidCastException)
        {
            GlobalManager.LogError($"The window's place can't be read: {error.Message}");
            return null;
        }
    }

    /// <summary>All of it is on that monitor then, and as large as before if there is room.</summary>
    WindowPlace MoveTo(SKRectI monitor)
    {
        var usual = On(monitor);
        return Width > monitor.Width || Height > usual.Height ? usual with { IsFull = IsFull } : this with
        {
            X = Math.Clamp(X, monitor.Left, monitor.Right - Width),
            Y = Math.Clamp(Y, usual.Y, usual.Y + usual.Height - Height),
        };
    }

    /// <summary>As much of its upper edge shows as a hand needs to move it.</summary>
    bool IsInReach(SKRectI monitor) =>
        Math.Min((long)X + Width, monitor.Right) - Math.Max(X, monitor.Left) >= LeastInSight
        && Y >= monitor.Top && Y <= monitor.Bottom - LeastInSight;

    /// <summary>How many of its points a monitor shows.</summary>
    double SeenOn(SKRectI monitor) =>
        Math.Max(0, Math.Min((double)X + Width, monitor.Right) - Math.Max(X, monitor.Left))
        * Math.Max(0, Math.Min((double)Y + Height, monitor.Bottom) - Math.Max(Y, monitor.Top));
}
