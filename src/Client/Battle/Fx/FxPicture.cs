using Crownmere.Engine.Figures;
using SkiaSharp;

namespace Crownmere;

/// <summary>
/// Draws one recipe of the engine where its object is. An effect names what it shows by a path such as "fx/Impact Amber 1.2, Dust Sand":
/// recipe, colour and size, several at once if wished.
/// </summary>
public sealed class FxPicture : SceneRenderer
{
    const float UsualSeconds = 0.6f, RoundSeconds = 1.6f;

    /// <summary>What lasts longer goes round and round.</summary>
    const float LongSeconds = 2;

    const float TrailPace = 18, LongestTrail = 2.4f;

    float m_age;

    public Recipe Recipe { get; set; }

    public SKColor Color { get; set; }

    public float Size { get; set; } = 1;

    /// <summary>How long the effect lasts; 0 leaves it to the recipe.</summary>
    public float Seconds { get; set; }

    /// <summary>From where to where a beam reaches; it doesn't show without.</summary>
    public (Vector3 From, Vector3 To)? Ends { get; set; }

    public bool IsBeam => Recipe == Recipe.Beam;

    /// <summary>Cleared while the effect stands still.</summary>
    public bool Playing { get; set; }

    /// <summary>Recipes whose end meets their beginning.</summary>
    bool IsRound => Recipe is Recipe.Aura or Recipe.Heal or Recipe.Shield or Recipe.BuffUp or Recipe.BuffDown or Recipe.Stun or Recipe.Fire
        or Recipe.Beam;

    /// <summary>Travels with its object instead of running its course at one place.</summary>
    bool IsFlying => Recipe is Recipe.Arrow or Recipe.Orb || Recipe == Recipe.Meteor && gameObject.Forward.Y < -0.2f;

    protected override void OnEnable()
    {
        base.OnEnable();
        // Taken out of the pool again, it begins anew.
        (m_age, Playing, Overlay, Ends) = (0, true, false, null);
    }

    protected override void Update()
    {
        if (Playing)
            m_age += Time.Delta;
    }

    /// <summary>The pool hands the object out; its last unit may have hidden it.</summary>
    void OnCreateObject() => Enabled = true;

    public override void AddTo(SceneView scene)
    {
        var t = IsRound && Seconds is <= 0 or >= LongSeconds ? m_age / RoundSeconds % 1 : m_age / (Seconds > 0 ? Seconds : UsualSeconds);
        // A battle stands still as soon as it is won; nothing may hang in the air then.
        if (IsFlying || IsBeam ? GlobalManager.isBattleEnd : t > 1)
            return;
        var at = gameObject.Position + (gameObject.GetComponentInParent<FigureModel>()?.Aside ?? default);
        var (from, to) = (at, at);
        switch (Recipe)
        {
            case Recipe.Beam when Ends is { } ends:
                (from, to) = ends;
                break;
            case Recipe.Beam:
                return;
            case Recipe.Arrow:
                // Its trail begins where it was shot.
                (from, t) = (at - gameObject.Forward * Math.Min(0.3f + m_age * TrailPace, LongestTrail), 1);
                break;
            case Recipe.Orb:
                // The recipe throws its orb in a low arc; here the object leads, and only the trail hangs down a little.
                var lift = Vector3.UnitY * 0.7f;
                from = at - lift - gameObject.Forward * 2.5f;
                to = at - lift + gameObject.Forward * 2.5f;
                t = 0.5f;
                break;
            case Recipe.Meteor when IsFlying:
                // Falls to the ground ahead of it, which it would reach at half its time.
                to = at - gameObject.Forward * (at.Y / gameObject.Forward.Y);
                t = 0.25f;
                from = at * 2 - to;
                break;
            case Recipe.Meteor:
                from = at + new Vector3(-3, 9, -3);
                break;
        }
        scene.Effects.Add(new(Recipe, Seen(from), Seen(to), Color, Size * gameObject.WorldScale.X * (Recipe == Recipe.Arrow ? 1 : Larger),
            Heading(gameObject.Forward), t));
    }
}

/// <summary>The beams below an object, stretched between two points.</summary>
readonly struct FxLines(GameObject go)
{
    readonly List<FxPicture>? m_lines = go.GetComponentsInChildren<FxPicture>().FindAll(static picture => picture.IsBeam);

    public void Stretch(Vector3 from, Vector3 to)
    {
        foreach (var line in m_lines ?? [])
            line.Ends = (from, to);
    }

    public void Hide()
    {
        foreach (var line in m_lines ?? [])
            line.Ends = null;
    }

    public void Paint(SKColor color)
    {
        foreach (var line in m_lines ?? [])
            line.Color = color;
    }
}
