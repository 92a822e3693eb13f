namespace Crownmere;

/// <summary>The bar of a stage's three boxes, which glides from one score to another and then goes.</summary>
public sealed class XArmsRaceProcessChange : XUIBehaviour
{
    const float keepTime = 3, Rest = 1;

    /// <summary>Where the boxes stand along the bar.</summary>
    static readonly float[] step = [0, 0.29f, 0.65f, 1];

    public void Show(int oldScore, int newScore)
    {
        var targets = ActivityController.StageBoxes.GetTree("target");
        var (from, to) = (PlaceOf(targets, oldScore), PlaceOf(targets, newScore));
        for (var i = 1; i < step.Length; i++)
        {
            var target = targets.GetInt64($"{i}");
            var isReached = newScore >= target;
            gameObject.GetWidget<Label>($"RewardScore_{i}/TargetRewardScore")
                .SetText($"{(isReached ? Tints.Better : Tints.Plain)}{XUtil.ToFormatString(target, 1)}[-]");
        }
        var bar = gameObject.GetWidget<XSmoothSlideBar>("RewardProcess");
        bar.speed = (from == to ? 1 : to - from) / keepTime;
        bar.SetTargetValue(from);
        bar.SetTargetValue(to, true, new(this, _ => DelayCall(from == to ? keepTime : Rest, _ => gameObject.SetActive(false))));
    }

    /// <summary>How much of the bar a score fills.</summary>
    public static float PlaceOf(JsonTree targets, int score)
    {
        for (var i = 1; i < step.Length; i++)
            if (targets.GetInt64($"{i}") > score)
                return XUtil.RangeMap(targets.GetInt64($"{i - 1}"), targets.GetInt64($"{i}"), step[i - 1], step[i], score);
        return 1;
    }
}
