using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Crownmere.App;

/// <summary>The left button went down or up, or the wheel turned by some notches.</summary>
/// <param name="At">In the window, as Raylib counts it.</param>
readonly record struct MouseStep(Vector2 At, bool IsDown, float Notches = 0);

/// <summary>
/// Each step of the mouse, as the system tells it. Raylib only knows how things stand after its look: of a click that began and ended within
/// one slow frame nothing is left, and of a quick turn of the wheel one notch. On a Mac that has to do.
/// </summary>
static unsafe partial class MouseSteps
{
    /// <summary>Windows shows each message when it is taken.</summary>
    const int MessageTaken = 3;

    static readonly List<MouseStep> s_steps = [];

    /// <summary>The connection that Raylib opened to the X server; 0 elsewhere.</summary>
    static nint s_display;

    /// <summary>What came with the last look.</summary>
    public static IReadOnlyList<MouseStep> Latest => s_steps;

    /// <summary>Call it when the window is open.</summary>
    public static void Begin()
    {
        if (OperatingSystem.IsLinux()) s_display = FindDisplay();
        else if (OperatingSystem.IsWindows()) Hear(MessageTaken, &OnMessage, 0, GetThread());
    }

    /// <summary>Raylib's look, with all steps on the way to it.</summary>
    public static void Look()
    {
        s_steps.Clear();
        // Asks about each event that waits, and takes none.
        if (s_display != 0) Search(s_display, out _, &OnEvent, 0);
        Raylib.PollInputEvents();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int OnEvent(nint display, XEvent* e, nint nothing)
    {
        var at = new Vector2(e->X, e->Y);
        switch (e->Kind, e->Button)
        {
            case (XEvent.Pressed or XEvent.Released, 1):
                s_steps.Add(new(at, e->Kind == XEvent.Pressed));
                break;
            case (XEvent.Pressed, >= 4 and <= 7):
                s_steps.Add(new(at, false, e->Button % 2 == 0 ? 1 : -1));
                break;
        }
        return 0;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvStdcall)])]
    static nint OnMessage(int code, nint isTaken, Message* message)
    {
        var at = new Vector2((short)message->Place, (short)(message->Place >> 16));
        var notches = (short)(message->Details >> 16) / 120f;
        if (code == 0 && isTaken == 1)
            switch (message->Kind)
            {
                case Message.Pressed or Message.Released:
                    s_steps.Add(new(at, message->Kind == Message.Pressed));
                    break;
                case Message.Turned or Message.TurnedAside:
                    s_steps.Add(new(at, false, message->Kind == Message.Turned ? notches : -notches));
                    break;
            }
        return PassOn(0, code, isTaken, message);
    }

    static nint FindDisplay() =>
        NativeLibrary.TryLoad("libGL.so.1", out var library) && NativeLibrary.TryGetExport(library, "glXGetCurrentDisplay", out var find)
            ? ((delegate* unmanaged<nint>)find)() : 0;

    [LibraryImport("libX11.so.6", EntryPoint = "XCheckIfEvent")]
    private static partial int Search(nint display, out XEvent found, delegate* unmanaged[Cdecl]<nint, XEvent*, nint, int> isWanted, nint more);

    [LibraryImport("user32", EntryPoint = "SetWindowsHookExW")]
    private static partial nint Hear(int what, delegate* unmanaged[Stdcall]<int, nint, Message*, nint> listener, nint library, uint thread);

    [LibraryImport("user32", EntryPoint = "CallNextHookEx")]
    private static partial nint PassOn(nint hook, int code, nint isTaken, Message* message);

    [LibraryImport("kernel32", EntryPoint = "GetCurrentThreadId")]
    private static partial uint GetThread();

    /// <summary>A button of the mouse, as X tells it.</summary>
    [StructLayout(LayoutKind.Explicit, Size = 192)]
    struct XEvent
    {
        public const int Pressed = 4, Released = 5;

        [FieldOffset(0)] public int Kind;
        [FieldOffset(64)] public int X;
        [FieldOffset(68)] public int Y;
        [FieldOffset(84)] public uint Button;
    }

    /// <summary>A button of the mouse, as Windows tells it.</summary>
    [StructLayout(LayoutKind.Sequential)]
    struct Message
    {
        public const uint Pressed = 0x201, Released = 0x202, Turned = 0x20A, TurnedAside = 0x20E;

        public nint Window;
        public uint Kind;
        public nint Details;
        public nint Place;
        public uint Time;
        public int X, Y;
    }
}
