namespace Crownmere;

/// <remarks>Prices, times and limits follow from boons, so open pages are shown anew when one begins or ends.</remarks>
public sealed partial class ZemBuffController
{
    const string Visitors = "login_buff", NextEnd = "the next boon ends";

    /// <summary>What each boon was worth when the open pages were shown.</summary>
    Dictionary<string, float>? m_shown;

    void OnBoons(XEvent? e) => NextFrameOnce(nameof(FollowBoons), _ => FollowBoons());

    void FollowBoons()
    {
        var (timed, visitors) = (Player.GetTree(Timed), Player.GetTree(Visitors));
        var worth = timed.GetKeys().Select(key => (Key: key, Worth: GetTimeBuffValue(key)))
            .Concat(visitors.GetKeys().Select(key => (Key: $"{Visitors}.{key}", Worth: GetLoginBuff(key))))
            .Where(static boon => boon.Worth != 0).ToDictionary(static boon => boon.Key, static boon => boon.Worth);
        var isNews = m_shown is not null && !(m_shown.Count == worth.Count
            && worth.All(boon => m_shown.GetValueOrDefault(boon.Key) == boon.Value));
        m_shown = worth;
        if (isNews)
            UIMgr.instance.ShowAllAnew();

        var next = timed.GetKeys().SelectMany(key => Entries(timed, key)).Select(static entry => entry.GetInt("endTime"))
            .Concat(visitors.Values.OfType<JsonTree>().Select(static boon => boon.GetInt("end_time")))
            .Where(static end => end > Now).DefaultIfEmpty().Min();
        TimerMgr.instance.SetEndTimeTimer(this, NextEnd, next, FollowBoons);
    }
}
