namespace Crownmere.Engine;

/// <summary>The engine's clocks. They move only in <see cref="World.Step"/>, so tests drive them by hand.</summary>
public static class Time
{
    /// <summary>Motion that was designed in rendered frames counts each frame as this long.</summary>
    public const float DesignFrame = 1 / 30f;

    /// <summary>Seconds of game time since the start; stands still while <see cref="Scale"/> is 0.</summary>
    public static double Now { get; private set; }

    public static float Delta { get; private set; }

    public static float UnscaledDelta { get; private set; }

    /// <summary>Seconds since the start, whatever the time scale.</summary>
    public static double RealNow { get; private set; }

    /// <summary>Whether a moment of game time has come. Ten frames of a tenth make a second, whatever their sum is.</summary>
    internal static bool HasCome(double moment) => HasCome(moment, Now);

    internal static bool HasCome(double moment, double now) => now > moment - 1e-5;

    public static int Frame { get; private set; }

    public static float Scale { get; set; } = 1;

    public static float FixedStep { get; set; } = 0.03f;

    /// <summary>The frames per second that the window aims at.</summary>
    public static int TargetRate { get; set; } = 60;

    /// <summary>Game seconds that fixed steps have not yet caught up with.</summary>
    internal static float Pending { get; set; }

    /// <summary>Lets real time go by without a frame, as while the window is minimised. Nothing in the game moves on.</summary>
    public static void Rest(double seconds) => RealNow += seconds;

    internal static void Advance(float real)
    {
        Frame++;
        UnscaledDelta = real;
        Delta = real * Scale;
        RealNow += real;
        Now += Delta;
        Pending += Delta;
    }

    internal static void Reset()
    {
        (Now, RealNow, Delta, UnscaledDelta, Frame, Scale, FixedStep, TargetRate, Pending) = (0, 0, 0, 0, 0, 1, 0.03f, 60, 0);
    }
}
