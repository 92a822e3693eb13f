namespace Crownmere;

/// <summary>Names units, effects and visuals of a battle by its clock, so that a repeated battle gives the same names.</summary>
public static class BattleLocalUIDGenerator
{
    static int s_second_sn;
    static int s_last_second;

    public static void Init() => (s_second_sn, s_last_second) = (0, 0);

    public static string NextUID()
    {
        var tick = GlobalManager.battleTimeMgr.m_frameCount;
        (s_second_sn, s_last_second) = tick == s_last_second ? (s_second_sn + 1, tick) : (0, tick);
        return $"c-{s_last_second}-{s_second_sn}";
    }
}
