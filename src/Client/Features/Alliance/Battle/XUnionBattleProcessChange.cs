namespace Crownmere;

/// <summary>The bar of today's boxes in the alliance battle, which glides from one score to another, page by page, and then goes.</summary>
public sealed class XUnionBattleProcessChange : XUIBehaviour
{
    const float keepTime = 3, Rest = 1;

    /// <summary>Where the boxes stand along the bar.</summary>
    static readonly float[] step = [0.29f, 0.65f, 1];

    XSmoothSlideBar Bar => gameObject.GetWidget<XSmoothSlideBar>("RewardProcess");

    public override void OnStart() =>
        gameObject.GetElement("ProcessBarClickArea").SetListener(static _ => UIUnionBattleMain.Show("TodayTheme"));

    public void Show(long oldScore, long newScore) => SetProcess(oldScore, newScore, Player.GetInt("UnionBattle.times.weekNumber"));

    void SetProcess(long oldScore, long newScore, int day)
    {
        var rows = ConfigManager.GetRow("union_battle_reward", day);
        var (oldPage, newPage) = (PageOf(rows, oldScore), PageOf(rows, newScore));
        if (oldPage < 0)
        {
            gameObject.SetActive(false);
            return;
        }
        ShowTargets(rows, oldPage, newScore);
        var from = UIUnionBattleMain.GetRewardProcess(oldPage, oldScore, rows, step);
        if (oldPage >= newPage)
        {
            from = Math.Min(from, 1);
            var to = Math.Min(UIUnionBattleMain.GetRewardProcess(oldPage, newScore, rows, step), 1);
            Glide(from, to, from == to ? 1 : (to - from) / keepTime,
                () => DelayCall(from == to ? keepTime : Rest, _ => gameObject.SetActive(false)));
        }
        else
        {
            // The next page begins where this one ends.
            var next = UIUnionBattleMain.PointsOf(rows, (oldPage + 1) * BattleRules.BoxesOnPage) + 1;
            Glide(from, 1, 1 / keepTime, () => SetProcess(next, newScore, day));
        }
    }

    /// <summary>The page with the first box that a score hasn't passed; the last one when it has passed all.</summary>
    static int PageOf(JsonTree rows, long score) => Math.Min(rows.Count / BattleRules.BoxesOnPage - 1,
        Enumerable.Range(1, rows.Count).LastOrDefault(box => UIUnionBattleMain.PointsOf(rows, box) < score) / BattleRules.BoxesOnPage);

    void ShowTargets(JsonTree rows, int page, long score)
    {
        for (var place = 1; place <= BattleRules.BoxesOnPage; place++)
        {
            var target = UIUnionBattleMain.PointsOf(rows, page * BattleRules.BoxesOnPage + place);
            var color = score >= target ? Tints.Better : Tints.Plain;
            gameObject.GetWidget<Label>($"RewardScore_{place}/TargetRewardScore").SetText($"{color}{XUtil.ToFormatString(target, 1)}[-]");
        }
    }

    void Glide(float from, float to, float speed, Action then)
    {
        Bar.speed = speed;
        Bar.SetTargetValue(from);
        Bar.SetTargetValue(to, true, new(this, _ => then()));
    }
}
