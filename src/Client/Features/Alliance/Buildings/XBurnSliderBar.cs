namespace Crownmere;

/// <summary>The durability of an alliance's building. While it burns, the bar runs down and tells of each second.</summary>
public sealed class XBurnSliderBar : XUIBehaviour
{
    int m_perBurnHp, m_totalHp, m_lastSecond;

    /// <summary>By the clock, like the countdown beside it; 0 when nothing burns.</summary>
    double m_end;

    Action<int>? m_perSecond;

    /// <summary>A bar that stands still.</summary>
    /// <param name="foreSpriteName">Its colour; "" for the present one.</param>
    public void SetProgress(int hp, int buildHp, string foreSpriteName)
    {
        StopBurn();
        SetProgressValue(hp, buildHp);
        ShowBurnEffect(false);
        SetForeSprite(foreSpriteName);
        SetValue(XUtil.OutOf(hp, buildHp));
    }

    /// <param name="perBurnHp">What it loses in a second.</param>
    /// <param name="hp">How much is left.</param>
    /// <param name="buildHp">How much there was.</param>
    /// <param name="perSecond">Gets what is left, every second.</param>
    public void StartBurn(int perBurnHp, int hp, int buildHp, Action<int>? perSecond)
    {
        hp = Math.Max(0, hp);
        (m_perBurnHp, m_totalHp, m_perSecond, m_lastSecond) = (perBurnHp, buildHp, perSecond, -1);
        m_end = perBurnHp > 0 && hp > 0 ? Time.RealNow + (double)hp / perBurnHp : 0;
        SetProgressValue(hp, buildHp);
        SetValue(XUtil.OutOf(hp, buildHp));
        ShowBurnEffect(true);
    }

    public void StopBurn() => m_end = 0;

    public void SetProgressValue(float curHp, float totalHp) =>
        gameObject.GetComponent<Slider>()!.Value = curHp <= 0 ? 0 : totalHp <= 0 ? 1 : Math.Min(1, curHp / totalHp);

    public void SetForeSprite(string spriteName)
    {
        if (spriteName != "")
            xWidget<Sprite>("fore").SetSpriteName(spriteName);
    }

    public void SetValue(string text) => xLabel("value").SetText(text);

    public void ShowBurnEffect(bool show) => xSubObject("burnFx").SetActive(show);

    protected override void Update()
    {
        if (m_end == 0)
            return;
        var left = (float)Math.Max(0, m_end - Time.RealNow);
        if (left == 0)
            StopBurn();
        SetProgressValue(left * m_perBurnHp, m_totalHp);
        var second = (int)MathF.Ceiling(left);
        if (second == m_lastSecond)
            return;
        m_lastSecond = second;
        var hp = Math.Min(m_totalHp, second * m_perBurnHp);
        SetValue(XUtil.OutOf(hp, m_totalHp));
        m_perSecond?.Invoke(hp);
    }
}
