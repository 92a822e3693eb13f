namespace Crownmere;

/// <summary>Says in which frames the logic hooks run: every third frame of a 30 Hz screen, and as often on any other.</summary>
static class LogicFrame
{
    const double Length = BattleTimeMgr.loginFrameRate * (double)Time.DesignFrame;

    // Keeps sums like 0.09999 from falling one frame behind.
    const double Slack = 0.001;

    public static bool IsNow => Count(Time.RealNow) != Count(Time.RealNow - Time.UnscaledDelta);

    static long Count(double seconds) => (long)((seconds + Slack) / Length);
}
