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

    float m_age, m_since;
    bool m_playing;

    public Recipe Recipe { get; set; }

    public SKColor Color { get; set; }

    public float Size { get; set; } = 1;

    /// <summary>How long the effect lasts; 0 leaves it to the recipe.</summary>
    public float Seconds { get; set; }

    /// <summary>From where to where a beam reaches; it doesn't show without.</summary>
    public (Vector3 From, Vector3 To)? Ends { get; set; }

    public bool IsBeam => Recipe == Recipe.Beam;

    /// <summary>Moves on with the battle. One that doesn't play stands still.</summary>
    public bool Playing
    {
        get => m_playing;
        set => (m_age, m_since, m_playing) = (Age, Now, value);
    }

    /// <summary>Recipes whose end meets their beginning.</summary>
    bool IsRound => Recipe is Recipe.Aura or Recipe.Heal or Recipe.Shield or Recipe.BuffUp or Recipe.BuffDown or Recipe.Stun or Recipe.Fire
        or Recipe.Beam;

    float Age => m_playing ? m_age + MathF.Max(0, Now - m_since) : m_age;

    static float Now => GlobalManager.battleTimeMgr.m_currentTime;

    protected override void OnEnable()
    {
        base.OnEnable();
        // Taken out of the pool again, it begins anew.
        (m_age, m_since, m_playing) = (0, Now, true);
        (Overlay, Ends) = (false, null);
    }

    public override void AddTo(SceneView scene)
    {
        var t = IsRound ? Age / RoundSeconds % 1 : Age / (Seconds > 0 ? Seconds : UsualSeconds);
        if (t > 1 && !IsFlying)
            return;
        var at = gameObject.Position;
        var (from, to) = (at, at);
        switch (Recipe)
        {
            case Recipe.Beam when Ends is { } ends:
                (from, to) = ends;
                break;
            case Recipe.Beam:
                return;
            case Recipe.Arrow:
                from = at - gameObject.Forward;
                break;
            case Recipe.Orb:
                // The recipe throws its orb in a low arc; here the object leads, and only the trail hangs down a little.
                var lift = Vector3.UnitY * 0.7f;
                (from, to, t) = (at - lift - gameObject.Forward * 2.5f, at - lift + gameObject.Forward * 2.5f, 0.5f);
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
        scene.Effects.Add(new(Recipe, Seen(from), Seen(to), Color, Size * gameObject.WorldScale.X, Heading(gameObject.Forward), t));
    }

    /// <summary>Travels with its object instead of running its course at one place.</summary>
    bool IsFlying => Recipe is Recipe.Arrow or Recipe.Orb || Recipe == Recipe.Meteor && gameObject.Forward.Y < -0.2f;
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

/// <summary>Makes the templates of effects from their paths.</summary>
sealed class FxTemplates : IBuiltIns
{
    public void Add() => BuiltIn.AddPattern<Template>("fx/(.+)", static path => Make(path.Value, path.Groups[1].Value));

    static Template? Make(string path, string text)
    {
        var parts = text.Split(", ").Select(Part).ToArray();
        return parts.Contains(null) ? null : Template.From(path, 0, 0, parent =>
        {
            var go = new GameObject(path, parent);
            foreach (var part in parts)
                part!(go.AddComponent<FxPicture>());
            return go;
        });
    }

    static Action<FxPicture>? Part(string text)
    {
        var words = text.Split(' ');
        if (!Enum.TryParse<Recipe>(words[0], out var recipe) || words.Length < 2 || ColorOf(words[1]) is not { } color)
            return null;
        var size = words.Length > 2 ? float.Parse(words[2], System.Globalization.CultureInfo.InvariantCulture) : 1;
        return picture => (picture.Recipe, picture.Color, picture.Size) = (recipe, color, size);
    }

    static SKColor? ColorOf(string name) => (typeof(Dyes).GetField(name) ?? typeof(Palette).GetField(name))?.GetValue(null) as SKColor?;
}
