using Crownmere.Engine.Figures;

namespace Crownmere;

/// <summary>
/// What the camera of a battle is about: all who fight, also while it swings round to a winner, then his face alone, or somebody's
/// entrance, for which it is led by hand.
/// </summary>
enum BattleSight { Fight, Victory, Face, Show }

/// <summary>
/// Keeps all who fight in the part of the screen that no buttons cover, in its middle and as large as there is room. The camera stays
/// where it is: only what shows of its view is chosen.
/// </summary>
sealed class BattleFrame
{
    /// <summary>What the sides' heads above and the buttons below cover, and a margin, in units of the interface.</summary>
    const float Head = 112, Foot = 206, Edge = 12;

    /// <summary>How much of the camera's view shows at least and at most.</summary>
    const float Nearest = 0.42f, Farthest = 1.6f;

    /// <summary>So much too wide a fight still shows from its middle; only weapons are cut off then.</summary>
    const float Squeeze = 1.2f;

    /// <summary>Whom the camera almost touches it doesn't see.</summary>
    const float Near = 6;

    /// <summary>Whoever would be cut off is in sight again soon, and it comes closer slowly.</summary>
    const float BackRate = 5, FollowRate = 1.2f, MoveRate = 2.5f;

    /// <summary>So many times as fast while the camera swings round to a winner, or the beaten would be left behind.</summary>
    const float Swing = 4;

    /// <summary>
    /// How far weapons, wings and long bodies reach to the sides, and hats and staffs above the feet, as shares of the height.
    /// </summary>
    const float Weapon = 0.55f, Wing = 1.15f, Long = 0.8f, Top = 1.15f;

    bool m_isPlaced;

    /// <summary>Follows those who fight, or shows the view as it is.</summary>
    /// <param name="camera">What shows of its view is chosen.</param>
    /// <param name="picture">The scene that it sees.</param>
    /// <param name="sight">What the camera is about.</param>
    public void Follow(Camera camera, SceneView picture, BattleSight sight)
    {
        var isFight = sight is BattleSight.Fight or BattleSight.Victory;
        var fight = isFight ? PlaceOf(picture, true) : null;
        // Where there is no room for all, the fallen may lie outside.
        if (fight is var (left, right) && Need(left, right, camera) > Farthest * Squeeze)
            fight = PlaceOf(picture, false) ?? fight;
        var (span, shift) = fight is var (low, high) ? Fit(low, high, camera) : (1, Vector2.Zero);
        // Nobody sees how it begins, and a show is cut in and out.
        var isShow = sight is BattleSight.Show;
        var isAtOnce = isShow || !m_isPlaced && fight is not null;
        m_isPlaced = !isShow && (m_isPlaced || isAtOnce);
        var haste = sight is BattleSight.Victory ? Swing : 1;
        camera.Span = Maths.Lerp(camera.Span, span, isAtOnce ? 1 : Step(haste * (span > camera.Span ? BackRate : FollowRate)));
        camera.Shift = Vector2.Lerp(camera.Shift, shift, isAtOnce ? 1 : Step(haste * MoveRate));
    }

    /// <summary>The lowest and the highest corner of all who fight, as slopes from the middle of the view.</summary>
    static (Vector2 Low, Vector2 High)? PlaceOf(SceneView picture, bool withFallen)
    {
        Vector2 low = new(float.PositiveInfinity), high = -low;
        var camera = picture.Camera;
        foreach (var figure in picture.Figures)
        {
            var far = Vector3.Dot(figure.Position - camera.Position, camera.Ahead);
            if (figure is not { Ring.Alpha: > 0, Fade: >= 1 } || !(far > Near) || !withFallen && figure.Clip is Clip.Death)
                continue;
            var tall = figure.Row.Height * figure.Scale;
            var aside = tall / far * figure.Row switch
            {
                { Back: Back.FeatherWings or Back.SkinWings } => Wing,
                { Body: Body.Beast or Body.Dragon } => Long,
                _ => Weapon,
            };
            var (feet, head) = (Slope(figure.Position), Slope(figure.Position + new Vector3(0, tall * Top, 0)));
            low = Vector2.Min(low, feet with { X = feet.X - aside });
            high = Vector2.Max(high, new(feet.X + aside, head.Y));
        }
        return low.X < high.X ? (low, high) : null;

        Vector2 Slope(Vector3 point)
        {
            var way = point - camera.Position;
            return new Vector2(Vector3.Dot(way, camera.Right), Vector3.Dot(way, camera.Up)) / Vector3.Dot(way, camera.Ahead);
        }
    }

    /// <summary>How much of the view must show, and where its middle, for a part of it to lie in the free part of the screen.</summary>
    static (float Span, Vector2 Shift) Fit(Vector2 low, Vector2 high, Camera camera)
    {
        var span = Math.Clamp(Need(low, high, camera), Nearest, Farthest);
        return (span, (new Vector2(0, (Foot - Head) / 2) - (low + high) / 2 * ScaleOf(camera) / span) / Desktop.Size);
    }

    /// <summary>How much of the view a part of it takes.</summary>
    static float Need(Vector2 low, Vector2 high, Camera camera)
    {
        var size = (high - low) * ScaleOf(camera) / (Desktop.Size - new Vector2(2 * Edge, Head + Foot));
        return Math.Max(size.X, size.Y);
    }

    /// <summary>Units of the interface for a slope of 1 when all of the view shows.</summary>
    static float ScaleOf(Camera camera) => Desktop.Size.Y / 2 / MathF.Tan(camera.Lens * MathF.PI / 360) * camera.Span;

    static float Step(float rate) => 1 - MathF.Exp(-rate * Time.Delta);
}
