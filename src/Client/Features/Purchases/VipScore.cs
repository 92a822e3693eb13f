namespace Crownmere;

/// <summary>The VIP points that a pack brings.</summary>
public sealed class VipScore : XUIBehaviour
{
    public int score { get; set; }

    public void UpdateScore() => xLabel("label_score").SetText("+" + XUtil.ToFormatString(score, 1));
}
