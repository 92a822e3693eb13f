/*
 * Switches a widget's Bright by real time since the first Apply, whatever the share: off for 25
 * design frames, then on for 25.
 */
namespace Crownmere;

/// <summary>Lets a widget flash while it runs.</summary>
public sealed class TweenBright : Tween
{
    const float Beat = 25 * Time.DesignFrame;

    double m_began = -1;

    protected override void Apply(float share)
    {
        if (m_began < 0)
            m_began = Time.RealNow;
        if (GetComponent<Widget>() is { } widget)
            widget.Bright = (int)((Time.RealNow - m_began) / Beat) % 2 == 1;
    }
}
