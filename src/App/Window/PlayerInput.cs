using System.Text;
using Raylib_cs;

namespace Crownmere.App;

/// <summary>Hands the engine what the player does with mouse and keyboard.</summary>
sealed class PlayerInput
{
    static readonly Dictionary<KeyboardKey, Key> s_keys = new()
    {
        [KeyboardKey.Escape] = Key.Escape, [KeyboardKey.Back] = Key.Escape, [KeyboardKey.Enter] = Key.Enter,
        [KeyboardKey.KpEnter] = Key.Enter,
        [KeyboardKey.Tab] = Key.Tab, [KeyboardKey.Backspace] = Key.Backspace, [KeyboardKey.Delete] = Key.Delete,
        [KeyboardKey.Left] = Key.Left, [KeyboardKey.Right] = Key.Right, [KeyboardKey.Up] = Key.Up, [KeyboardKey.Down] = Key.Down,
        [KeyboardKey.Home] = Key.Home, [KeyboardKey.End] = Key.End, [KeyboardKey.PageUp] = Key.PageUp,
        [KeyboardKey.PageDown] = Key.PageDown,
        [KeyboardKey.Space] = Key.Space, [KeyboardKey.LeftShift] = Key.Shift, [KeyboardKey.RightShift] = Key.Shift, [KeyboardKey.X] = Key.X,
    };

    /// <summary>With Control or, on a Mac, Command.</summary>
    static readonly Dictionary<KeyboardKey, Key> s_commands = new()
    {
        [KeyboardKey.A] = Key.SelectAll, [KeyboardKey.C] = Key.Copy, [KeyboardKey.X] = Key.Cut, [KeyboardKey.V] = Key.Paste,
        [KeyboardKey.Left] = Key.WordLeft, [KeyboardKey.Right] = Key.WordRight,
        [KeyboardKey.Backspace] = Key.WordBackspace, [KeyboardKey.Delete] = Key.WordDelete,
    };

    /// <summary>What each key that is down was taken for: Control may be let go before it.</summary>
    readonly Dictionary<KeyboardKey, Key> m_down = [];

    readonly MouseHand m_mouse = new();

    public PlayerInput()
    {
        Keys.ReadClipboard = Raylib.GetClipboardText_;
        Keys.WriteClipboard = Raylib.SetClipboardText;
    }

    /// <summary>The player wants to change between window and full screen.</summary>
    public Action? FullScreen { get; set; }

    /// <summary>Call it after each look of Raylib, which remembers nothing from the one before.</summary>
    public void Read(View view)
    {
        ReadMouse(view);
        ReadKeys();
    }

    void ReadMouse(View view)
    {
        m_mouse.Pixels = new((float)Raylib.GetRenderWidth() / Raylib.GetScreenWidth(),
            (float)Raylib.GetRenderHeight() / Raylib.GetScreenHeight());
        m_mouse.Follow(view, MouseSteps.Latest,
            new(Raylib.GetMousePosition(), Raylib.IsMouseButtonDown(MouseButton.Left), Raylib.GetMouseWheelMove()),
            isNew: Raylib.IsMouseButtonPressed(MouseButton.Left));
    }

    /// <summary>
    /// Keys come from Raylib's queue, so that one which is up again already counts too, and letters keep their place among them.
    /// </summary>
    void ReadKeys()
    {
        var command = IsDown(KeyboardKey.LeftControl, KeyboardKey.RightControl, KeyboardKey.LeftSuper, KeyboardKey.RightSuper);
        var known = command ? s_commands : s_keys;
        for (KeyboardKey pressed; (pressed = (KeyboardKey)Raylib.GetKeyPressed()) != KeyboardKey.Null;)
        {
            if (pressed == KeyboardKey.F11) FullScreen?.Invoke();
            else if (!command && Writes(pressed)) TypeNext();
            if (!known.TryGetValue(pressed, out var key)) continue;
            m_down[pressed] = key;
            Keys.Press(key);
        }
        while (TypeNext()) { }
        foreach (var (held, key) in m_down)
            if (Raylib.IsKeyPressedRepeat(held)) Keys.Press(key, true);
            else if (!Raylib.IsKeyDown(held))
            {
                m_down.Remove(held);
                Keys.Release(key);
            }
    }

    static bool IsDown(params ReadOnlySpan<KeyboardKey> keys)
    {
        foreach (var key in keys)
            if (Raylib.IsKeyDown(key)) return true;
        return false;
    }

    static bool Writes(KeyboardKey key) =>
        key is >= KeyboardKey.Space and <= KeyboardKey.Grave or >= KeyboardKey.Kp0 and <= KeyboardKey.KpAdd;

    static bool TypeNext()
    {
        var letter = Raylib.GetCharPressed();
        if (letter == 0) return false;
        if (Rune.TryCreate(letter, out var rune)) Keys.Type(rune.ToString());
        return true;
    }
}
