namespace Crownmere;

/// <summary>A score on its way from one aim to the next. The layout is the part "score_steps".</summary>
public sealed class ScoreSteps : XUIBehaviour
{
    /// <summary>Writes over what an aim brings how many points it takes.</summary>
    internal static void NameAim(GameObject row, int points) =>
        row.GetWidget<Label>("label_score").SetText($"{Localization.Get("word_integral")}: {XUtil.ToFormatString(points, 1)}");

    /// <param name="aims">Points by the number of the aim, from 1.</param>
    public void Show(int score, JsonTree? aims)
    {
        BoxItem[] steps = [.. (aims?.GetKeys() ?? []).Select(step => new BoxItem { id = step, score = aims!.GetInt(step) })];
        var next = steps.Select(static step => step.score).Where(aim => aim > score).DefaultIfEmpty(score).Min();
        xLabel("label_score_cur").SetText(Localization.Get("personal_activity_7") + XUtil.ToFormatString(score, 1));
        xLabel("label_to_next_score").SetText(Localization.Get("personal_activity_8") + XUtil.ToFormatString(next - score, 1));
        var bar = xWidget<XBoxProgressBar2>("scoreArea");
        bar.NeedInit = true;
        bar.InitBox(steps, static (mark, step) =>
        {
            mark.GetWidget<Label>("aim").SetText(XUtil.ToFormatString(step.score, 1));
            mark.GetElement("gift").SetTip(static () => UITip.ShowTextTip(Localization.Get("war_gifts_when")));
        });
        bar.UpdateProgress(score, (mark, step) => mark.GetWidget<Sprite>("gift").SetGrey(score < step.score));
    }
}
