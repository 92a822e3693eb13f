namespace Crownmere.Engine;

/// <summary>A finger on the surface, or the mouse (touch 0).</summary>
public sealed class Touch
{
    public int Id { get; internal init; }

    /// <summary>Place in design units from the upper left corner of the window.</summary>
    public Vector2 Window { get; internal set; }

    /// <summary>Place in pixels from the lower left corner of the window.</summary>
    public Vector2 Position => new(Window.X / Desktop.Size.X * Desktop.Pixels.X, (1 - Window.Y / Desktop.Size.Y) * Desktop.Pixels.Y);

    public Vector3 World => Desktop.ToWorld(Window);

    /// <summary>The last move in design units, y up.</summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>All moves since the press.</summary>
    public Vector2 TotalDelta { get; internal set; }

    /// <summary>What lay under the finger when it came down. Stays readable in click and release handlers.</summary>
    public GameObject? Pressed { get => field.Alive(); internal set; }

    /// <summary>What lies under the finger now.</summary>
    public GameObject? Hovered { get => field.Alive(); internal set; }

    /// <summary>What the mouse rests on, while that is told.</summary>
    public GameObject? Rested { get => field.Alive(); internal set; }

    public bool IsDown { get; internal set; }

    /// <summary>The frame in which the finger came down last.</summary>
    public int DownFrame { get; internal set; }

    public bool IsDragging { get; internal set; }

    /// <summary>Whether the release will count as a click; handlers may take it back.</summary>
    public bool MayClick { get; set; }

    /// <summary>When it will have rested long enough; never after a press, until it moves again.</summary>
    internal double RestsAt { get; set; } = double.PositiveInfinity;

    /// <summary>Has heard that the mouse rests on it.</summary>
    internal GameObject? Told { get; set; }

    /// <summary>
    /// What the finger lies on while that may be the rest of a double click. Whoever stays there presses it after that: he can hold and
    /// drag it, but letting go is no click.
    /// </summary>
    internal GameObject? Awaited { get => field.Alive(); set; }

    internal GameObject? LastClicked { get; set; }

    internal double LastClickTime { get; set; } = -10;

    internal Vector2 LastClickPlace { get; set; }
}
