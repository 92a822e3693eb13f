using SkiaSharp;

namespace Crownmere;

/// <summary>Who makes room for whom: the first ones stay where they are.</summary>
public enum PlateRank { OwnCastle, Army, Castle, Building, Wild, Stranger, Flag, Motto }

/// <summary>
/// A name with its level, or other signs that hang together above or below a thing on the world map. They keep their size while the player
/// steps back, and <see cref="MapPlates"/> sees to it that they don't cover each other.
/// </summary>
public sealed class MapPlate : Component
{
    const float FadeSeconds = .2f;

    static int s_count;

    float m_scale = 1, m_parentScale = 1;
    bool m_isNew = true, m_isShown = true;

    /// <summary>For signs that matter less than their thing.</summary>
    public PlateRank Least { get; set; }

    /// <summary>For marks that nobody may miss.</summary>
    public bool Stays { get; set; }

    internal PlateRank Rank { get; private set; }

    /// <summary>Tells it from all others.</summary>
    internal int Number { get; } = s_count++;

    /// <summary>The room that it takes on the map when nothing is in its way, with y up; empty when it has nothing to show.</summary>
    internal SKRect Home { get; private set; }

    internal SKRect Place => MapPlates.Move(Home, Shift);

    /// <summary>How far it has made way.</summary>
    internal Vector2 Shift { get; private set; }

    /// <summary>Whether it has room among all that doesn't walk.</summary>
    internal bool HasRoom { get; private set; } = true;

    /// <summary>Whether something passes that matters more.</summary>
    internal bool IsPassed { get; private set; }

    internal bool IsShown => HasRoom && !IsPassed;

    /// <summary>Design units of the screen in those of the map.</summary>
    internal float Unit => m_scale * m_parentScale;

    /// <summary>Where it stands on its thing when nothing is in its way. Signs grow away from the one that is nearest to the thing.</summary>
    Vector2 Root
    {
        get
        {
            var nearest = float.MaxValue;
            foreach (var sign in gameObject.Children)
                if (MathF.Abs(sign.LocalPosition.Y) < MathF.Abs(nearest))
                    nearest = sign.LocalPosition.Y;
            return new(0, nearest * (1 - m_scale));
        }
    }

    protected override void OnEnable() => Forget();

    /// <summary>Its thing stands somewhere else now.</summary>
    internal void Forget()
    {
        (m_isNew, HasRoom, IsPassed) = (true, true, false);
        MoveBy(Vector2.Zero);
        Show();
    }

    /// <summary>A tap on its signs means the thing, and not the land beneath them. Signs with a button of their own keep it.</summary>
    internal void LeadTo(Action open)
    {
        foreach (var sign in gameObject.GetComponentsInChildren<Sprite>(inactiveToo: true))
            if (sign.gameObject.GetComponentInParent<Collider>() is null)
            {
                sign.SetListener(_ => open());
                sign.HitTest = _ => IsShown;
            }
    }

    internal void Scale(float scale)
    {
        if (m_scale == scale)
            return;
        m_scale = scale;
        gameObject.LocalScale = new(scale, scale, 1);
        MoveBy(Shift);
    }

    /// <summary>Looks how much room it wants.</summary>
    /// <param name="map">What all things stand on.</param>
    /// <param name="thing">How much its thing matters.</param>
    internal void Measure(GameObject map, PlateRank thing)
    {
        Rank = thing > Least ? thing : Least;
        Home = default;
        if (!gameObject.Active)
            return;
        (var at, m_parentScale) = (Root, 1);
        for (var part = gameObject.Parent!; part != map; part = part.Parent!)
        {
            at = Flat(part.LocalPosition) + at * part.LocalScale.X;
            m_parentScale *= part.LocalScale.X;
        }
        var box = SKRect.Empty;
        Surround(gameObject, at, Unit, ref box);
        Home = box;
    }

    internal void Settle(Vector2? shift)
    {
        HasRoom = shift is not null;
        MoveBy(shift ?? Vector2.Zero);
        Show();
    }

    internal void Pass(bool isPassed)
    {
        IsPassed = isPassed;
        Show();
        m_isNew = false;
    }

    void MoveBy(Vector2 shift)
    {
        Shift = shift;
        gameObject.LocalPosition = new(Root + shift / m_parentScale, 0);
    }

    /// <summary>What the player has seen fades. What has just come is there, or isn't.</summary>
    void Show()
    {
        if (m_isShown == IsShown)
            return;
        m_isShown = IsShown;
        TweenAlpha.Begin(gameObject, m_isNew ? 0 : FadeSeconds, m_isShown ? 1 : 0);
    }

    /// <summary>The box around all signs that show. Frames without a picture don't count.</summary>
    static void Surround(GameObject group, Vector2 at, float scale, ref SKRect box)
    {
        foreach (var sign in group.Children)
        {
            if (!sign.ActiveSelf)
                continue;
            var (place, size) = (at + Flat(sign.LocalPosition) * scale, scale * sign.LocalScale.X);
            if (sign.GetComponent<Sprite>() is not { } plate)
            {
                Surround(sign, place, size, ref box);
                continue;
            }
            var (left, bottom, right, top) = plate.Sides;
            var own = new SKRect(place.X + left * size, place.Y + bottom * size, place.X + right * size, place.Y + top * size);
            box = box.IsEmpty ? own : SKRect.Union(box, own);
        }
    }

    static Vector2 Flat(Vector3 place) => new(place.X, place.Y);
}
