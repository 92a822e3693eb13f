namespace Crownmere;

/// <summary>Lets two rings spread, one after the other, where an arrow has struck.</summary>
public sealed class ArrowAnimationUtil : XUIBehaviour
{
    const float SecondRing = 0.3f;

    /// <summary>Called at the end of each of the arrow's strokes.</summary>
    public void AnimationComplete()
    {
        Spread("effect");
        DelayCall(SecondRing, _ =>
        {
            if (gameObject.Active && Enabled)
                Spread("effect/effect2");
        }, "Error From ArrowAnimationUtil.AnimationComplete, ");
    }

    void Spread(string name) => gameObject.Parent?.Find(name)?.GetComponent<Particles>()?.Emit(1);
}
