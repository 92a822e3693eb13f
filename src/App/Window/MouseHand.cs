namespace Crownmere.App;

/// <summary>Hands the engine what the mouse does. Its left button is touch 0.</summary>
sealed class MouseHand
{
    Vector2 m_place = new(-1);
    bool m_holding;

    /// <summary>The system may count the window in larger steps than pixels.</summary>
    public Vector2 Pixels { get; set; } = Vector2.One;

    /// <summary>Call it after each look.</summary>
    /// <param name="view">Where the game lies in the window.</param>
    /// <param name="steps">What is known of the way from the last look to this one.</param>
    /// <param name="now">How things stand now.</param>
    /// <param name="isNew">The button is down since this look.</param>
    public void Follow(View view, IReadOnlyList<MouseStep> steps, MouseStep now, bool isNew)
    {
        var notches = 0f;
        foreach (var step in steps)
        {
            notches += step.Notches;
            if (step.Notches != 0) continue;
            Move(view, step.At);
            Press(view, step.IsDown);
        }
        Move(view, now.At);
        // Where no steps are known, or one came last of all.
        if (isNew || !now.IsDown) Press(view, now.IsDown);
        if (notches == 0) notches = now.Notches;
        if (notches != 0 && view.Shows(m_place)) Touches.Wheel(notches);
    }

    void Move(View view, Vector2 place)
    {
        place *= Pixels;
        var at = view.ToUnits(place);
        if (place != m_place && (view.Shows(place) || m_holding || view.Shows(m_place))) Touches.Move(0, at.X, at.Y);
        m_place = place;
    }

    void Press(View view, bool isDown)
    {
        if (isDown == m_holding || isDown && !view.Shows(m_place)) return;
        m_holding = isDown;
        var at = view.ToUnits(m_place);
        if (isDown) Touches.Down(0, at.X, at.Y);
        else Touches.Up(0, at.X, at.Y);
    }
}
