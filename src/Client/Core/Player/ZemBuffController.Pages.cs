namespace Crownmere;

/// <remarks>Prices, times and limits follow from bonuses, so open pages are shown anew when one begins or ends.</remarks>
public sealed partial class ZemBuffController
{
    const string Visitors = "login_buff", NextEnd = "the next bonus ends";

    /// <summary>What each bonus was worth when the open pages were shown.</summary>
    Dictionary<string, float>? m_shown;

    void OnBonuses(XEvent? e) => NextFrameOnce(nameof(FollowBonuses), _ => FollowBonuses());

    void FollowBonuses()
    {
        var (timed, visitors) = (Player.GetTree(Timed), Player.GetTree(Visitors));
        var worth = Player.GetTree(Lasting).GetKeys().Union(timed.GetKeys()).Select(key => (Key: key, Worth: GetTotalBuffValue(key)))
            .Concat(visitors.GetKeys().Select(key => (Key: $"{Visitors}.{key}", Worth: GetLoginBuff(key))))
            .Where(static bonus => bonus.Worth != 0).ToDictionary(static bonus => bonus.Key, static bonus => bonus.Worth);
        var isNews = m_shown is not null && !(m_shown.Count == worth.Count
            && worth.All(bonus => m_shown.GetValueOrDefault(bonus.Key) == bonus.Value));
        m_shown = worth;
        if (isNews)
            UIMgr.instance.ShowAllAnew();

        var next = timed.GetKeys().SelectMany(key => Entries(timed, key)).Select(static entry => entry.GetInt("endTime"))
            .Concat(visitors.Values.OfType<JsonTree>().Select(static bonus => bonus.GetInt("end_time")))
            .Where(static end => end > Now).DefaultIfEmpty().Min();
        TimerMgr.instance.SetEndTimeTimer(this, NextEnd, next, FollowBonuses);
    }
}
