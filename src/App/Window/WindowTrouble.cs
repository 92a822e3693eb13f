using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Crownmere.App;

/// <summary>
/// Tells the player why no window can open, and ends the program. Raylib only notes the reason and then calls what isn't there, so this must
/// happen at once, while it is still opening the window.
/// </summary>
static unsafe class WindowTrouble
{
    const int CantStart = 2;

    /// <summary>What Raylib notes, and what the player reads.</summary>
    static readonly (string Note, string Text)[] s_ends =
    [
        ("Failed to initialize GLFW", "start_no_display"), ("Error: 65550", "start_no_display"),
        ("Error: 65542", "start_no_opengl"), ("Error: 65543", "start_no_opengl"), ("Error: 65545", "start_no_opengl"),
    ];

    static Task s_game = Task.CompletedTask;

    /// <param name="game">Prepares the game, and knows the player's language when it is done.</param>
    public static void Watch(Task game)
    {
        s_game = game;
        Raylib.SetTraceLogCallback(&Hear);
    }

    /// <summary>The window is open. What is noted from now on ends nothing.</summary>
    public static void Unwatch() => Raylib.SetTraceLogCallback(null);

    /// <summary>A text in the player's language, while nothing of the game runs.</summary>
    public static string Explain(string text)
    {
        LocalizationMgr.Start();
        return Localization.Get(text);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Hear(int level, sbyte* form, sbyte* values)
    {
        var note = Logging.GetLogMessage((nint)form, (nint)values);
        GlobalManager.Log(note);
        if (Array.Find(s_ends, end => note.Contains(end.Note)).Text is { } text) End(text);
    }

    static void End(string text)
    {
        Task.WaitAny(s_game);
        var reason = Explain(text);
        GlobalManager.LogError(reason);
        PlainWords.Show(reason);
        Environment.Exit(CantStart);
    }
}
