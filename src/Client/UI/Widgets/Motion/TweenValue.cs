namespace Crownmere;

/// <summary>Hands a number that runs from one value to another to whoever wants to move something by it.</summary>
public sealed class TweenValue : Tween
{
    float m_from, m_to;
    Action<float> m_show = static _ => { };

    public static TweenValue Begin(GameObject target, float duration, float from, float to, Action<float> show)
    {
        var tween = Begin<TweenValue>(target, duration);
        (tween.m_from, tween.m_to, tween.m_show) = (from, to, show);
        tween.ApplyNowIfInstant();
        return tween;
    }

    protected override void Apply(float share) => m_show(Maths.Lerp(m_from, m_to, share));
}
