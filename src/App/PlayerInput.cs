/*
 * Turns what Raylib noticed at the last poll into calls on Touches and Keys. GameWindow calls Read
 * after each poll unless the window is minimised, with the view that turns pixels into units. A
 * read goes through the mouse, key presses, key releases and typed text, in that order. Between
 * reads only the last mouse position is remembered.
 */
using System.Text;
using Raylib_cs;

namespace Crownmere.App;

/// <summary>Hands the engine what the player does with mouse and keyboard. The left mouse button is touch 0.</summary>
sealed class PlayerInput
{
    static readonly (KeyboardKey Pressed, Key Key)[] s_keys =
    [
        (KeyboardKey.Escape, Key.Escape), (KeyboardKey.Back, Key.Escape), (KeyboardKey.Enter, Key.Enter), (KeyboardKey.KpEnter, Key.Enter),
        (KeyboardKey.Tab, Key.Tab), (KeyboardKey.Backspace, Key.Backspace), (KeyboardKey.Delete, Key.Delete),
        (KeyboardKey.Left, Key.Left), (KeyboardKey.Right, Key.Right), (KeyboardKey.Up, Key.Up), (KeyboardKey.Down, Key.Down),
        (KeyboardKey.Home, Key.Home), (KeyboardKey.End, Key.End), (KeyboardKey.PageUp, Key.PageUp), (KeyboardKey.PageDown, Key.PageDown),
        (KeyboardKey.Space, Key.Space), (KeyboardKey.LeftShift, Key.Shift), (KeyboardKey.RightShift, Key.Shift), (KeyboardKey.X, Key.X),
    ];

    /// <summary>With Control or, on a Mac, Command.</summary>
    static readonly (KeyboardKey Pressed, Key Key)[] s_commands =
    [
        (KeyboardKey.A, Key.SelectAll), (KeyboardKey.C, Key.Copy), (KeyboardKey.X, Key.Cut), (KeyboardKey.V, Key.Paste),
        (KeyboardKey.Left, Key.WordLeft), (KeyboardKey.Right, Key.WordRight),
    ];

    readonly StringBuilder m_typed = new();
    /// <summary>
    /// In drawn pixels, not units. It starts at -1, -1, so a first look that finds the mouse at 0,
    /// 0 still counts as a move.
    /// </summary>
    Vector2 m_mouse = new(-1);

    public PlayerInput()
    {
        Keys.ReadClipboard = Raylib.GetClipboardText_;
        Keys.WriteClipboard = Raylib.SetClipboardText;
    }

    public void Read(View view)
    {
        ReadMouse(view);
        var command = Raylib.IsKeyDown(KeyboardKey.LeftControl) || Raylib.IsKeyDown(KeyboardKey.RightControl)
            || Raylib.IsKeyDown(KeyboardKey.LeftSuper) || Raylib.IsKeyDown(KeyboardKey.RightSuper);
        // Only one table is asked for presses, so Control and X give Cut without X. A held key
        // comes again with true.
        foreach (var (pressed, key) in command ? s_commands : s_keys)
            if (Raylib.IsKeyPressed(pressed)) Keys.Press(key);
            else if (Raylib.IsKeyPressedRepeat(pressed)) Keys.Press(key, true);
        // Control may be let go before the other key, so both tables are asked.
        foreach (var (pressed, key) in s_keys)
            if (Raylib.IsKeyReleased(pressed)) Keys.Release(key);
        // Letting X go therefore releases both X and Cut, whichever of them was pressed.
        foreach (var (pressed, key) in s_commands)
            if (Raylib.IsKeyReleased(pressed)) Keys.Release(key);
        ReadText();
    }

    void ReadMouse(View view)
    {
        // The system may count the window in larger steps than pixels.
        var mouse = Raylib.GetMousePosition() * new Vector2((float)Raylib.GetRenderWidth() / Raylib.GetScreenWidth(),
            (float)Raylib.GetRenderHeight() / Raylib.GetScreenHeight());
        // With 1440 pixels drawn across a window 720 wide, a mouse at 100 becomes 200 before the
        // view converts it.
        var at = view.ToUnits(mouse);
        if (mouse != m_mouse) Touches.Move(0, at.X, at.Y);
        m_mouse = mouse;
        if (Raylib.IsMouseButtonPressed(MouseButton.Left)) Touches.Down(0, at.X, at.Y);
        if (Raylib.IsMouseButtonReleased(MouseButton.Left)) Touches.Up(0, at.X, at.Y);
        if (Raylib.GetMouseWheelMove() is not 0 and var notches) Touches.Wheel(notches);
    }

    void ReadText()
    {
        // Each call takes one letter off Raylib's queue and 0 means it is empty. A number that is
        // no valid Unicode scalar is left out.
        for (int letter; (letter = Raylib.GetCharPressed()) != 0;)
            if (Rune.TryCreate(letter, out var rune)) m_typed.Append(rune);
        if (m_typed.Length == 0) return;
        Keys.Type(m_typed.ToString());
        m_typed.Clear();
    }
}
