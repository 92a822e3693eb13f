/*
 * Draws simple solids in the fixed view of Iso and lets calls be chained, as nearly every part
 * returns the kit. Solids first hand their outline points to Cast: in the shadow pass it fills
 * their thrown hull and the method stops, otherwise it paints. Flat-sided solids go through Face
 * and Shape, which lay a sheet on a plane in space, while round ones are drawn in screen points by
 * Drum and Rounded. There is no depth test, so later calls cover earlier ones. Smoke and Light
 * only queue actions in Air, which the owner of the kit has to run once the outline is done.
 */
namespace Crownmere.Engine;

/// <summary>
/// The construction kit. A building is a list of calls, back to front. The same calls run twice:
/// first with <see cref="Shadow"/> set they only draw the shadow on the ground, then they draw the things.
/// </summary>
public sealed class Kit(SKCanvas canvas, bool shadow = false)
{
    /// <summary>
    /// For art that the parts here don't cover. Who draws on it directly must check Shadow first.
    /// </summary>
    public SKCanvas Canvas => canvas;
    public bool Shadow => shadow;

    /// <summary>Smoke and light: drawn after the building has got its ink outline.</summary>
    public List<Action> Air { get; } = [];

    /// <summary>Set by who lets the smoke rise himself: takes down where from, and nothing is painted.</summary>
    public List<Chimney>? Chimneys { get; set; }

    /// <summary>
    /// The sun stands at the upper left, so tops are lightest, left walls a little lighter than the
    /// surface colour and right walls clearly darker.
    /// </summary>
    const float LeftTone = .1f, RightTone = -.36f, TopTone = .28f;

    /// <summary>A block that stands on (x, y, z); the two visible walls can be painted as flat sheets.</summary>
    public Kit Box(float x, float y, float z, float w, float d, float h, Surface surface,
        Action<Wall>? left = null, Action<Wall>? right = null)
    {
        // The box is centred on x and y but stands on z: only the height grows in one direction.
        var x0 = x - w / 2;
        var x1 = x + w / 2;
        var y0 = y - d / 2;
        var y1 = y + d / 2;
        if (Cast([.. Corners(x, y, z, w, d), .. Corners(x, y, z + h, w, d)])) return this;
        // Wall sheets start at their upper left corner as seen on screen, with u to the right and
        // v down, so windows and doors are placed from the top. For the left wall that corner is
        // the far left one.
        Face(new(x0, y1, z + h), Vector3.UnitX, -Vector3.UnitZ, w, h, surface, LeftTone, left);
        // Here u runs along -y, so zero lies at the front corner and grows away from the viewer.
        Face(new(x1, y1, z + h), -Vector3.UnitY, -Vector3.UnitZ, d, h, surface, RightTone, right);
        Face(new(x0, y0, z + h), Vector3.UnitX, Vector3.UnitY, w, d, surface with { Pattern = Pattern.Plain }, TopTone, null);
        return this;
    }

    /// <summary>A saddle roof over a block of the same size. The ridge runs along x, or along y.</summary>
    public Kit Gable(float x, float y, float z, float w, float d, float h, Surface roof, Surface wall, bool alongY = false, float eave = 5)
    {
        // From here on a is the length of the ridge and b the span across it, whichever way the
        // roof is turned.
        var (a, b) = alongY ? (d, w) : (w, d);
        // Turned along y, the ridge is counted from the front end to the back; along x it goes
        // from back to front. That is why the visible gable end is picked separately below.
        Vector3 along = alongY ? -Vector3.UnitY : Vector3.UnitX, side = alongY ? Vector3.UnitX : Vector3.UnitY;
        var start = new Vector3(x, y, z) - along * a / 2;
        var ridge = start + new Vector3(0, 0, h);
        if (Cast([.. Corners(x, y, z, w, d), ridge, ridge + along * a])) return this;
        // From the ridge down to the wall's edge on the visible side. For the castle's keep, with
        // span 66 and height 44, that is 33 across and 44 down, so 55 long, and the eave of 5
        // makes 60.
        var slope = side * (b / 2) - new Vector3(0, 0, h);
        var (down, length) = (slope / slope.Length(), slope.Length() + eave);
        var back = (side * -(b / 2) - new Vector3(0, 0, h)) / slope.Length();
        // The far slope goes first, so that the gable end and the near slope cover what should be
        // hidden of it.
        Face(ridge - along * eave, along, back, a + 2 * eave, length, roof, alongY ? .3f : .05f, null);
        var end = alongY ? start : start + along * a;
        using var triangle = Brush.Poly(new(b / 2, 0), new(b, h), new(0, h));
        // Picks the lower corner that is on the left on screen, so that the triangle's u runs to
        // the right like any other wall sheet.
        var (corner, across) = alongY ? (end - side * (b / 2), side) : (end + side * (b / 2), -side);
        Shape(triangle, corner + new Vector3(0, 0, h), across, -Vector3.UnitZ, b, h, wall, alongY ? LeftTone : RightTone, null);
        // Comes after the triangle because its eave hangs over the gable wall.
        Face(ridge - along * eave, along, down, a + 2 * eave, length, roof, alongY ? RightTone + .04f : .14f, null);
        var (p, q) = (Iso.Project(ridge - along * eave), Iso.Project(ridge + along * (a + eave)));
        canvas.Line(p.X, p.Y, q.X, q.Y, roof.Color.Tone(.42f), 2.4f);
        return this;
    }

    /// <summary>A four-sided pointed roof.</summary>
    public Kit Hip(float x, float y, float z, float w, float d, float h, Surface roof, float eave = 4)
    {
        (w, d) = (w + 2 * eave, d + 2 * eave);
        var top = new Vector3(x, y, z + h);
        // The sizes already include the eave here, so the shadow is that of the overhanging roof.
        if (Cast([.. Corners(x, y, z, w, d), top])) return this;
        // The lower edge hangs 2 units below z and so hides the seam with the walls.
        Slope(new(x - w / 2, y + d / 2, z - 2), Vector3.UnitX, w, .16f);
        Slope(new(x + w / 2, y + d / 2, z - 2), -Vector3.UnitY, d, RightTone + .03f);
        return this;

        void Slope(Vector3 corner, Vector3 u, float width, float tone)
        {
            // From the tip to the middle of the lower edge. The watchtower's roof, 32 wide with
            // its eaves and 22 high, gives 16 out and 24 down, a sheet about 28.8 high.
            var fall = corner + u * width / 2 - top;
            using var triangle = Brush.Poly(new(width / 2, 0), new(width, fall.Length()), new(0, fall.Length()));
            Shape(triangle, top - u * width / 2, u, fall / fall.Length(), width, fall.Length(), roof, tone, null);
        }
    }

    /// <summary>A round tower with an optional crown of battlements.</summary>
    public Kit Tower(float x, float y, float z, float radius, float h, Surface wall, bool crown = true, int windows = 1)
    {
        if (Cast([.. Ring(x, y, z, radius), .. Ring(x, y, z + h, radius)])) return this;
        var (foot, (rx, ry)) = (Iso.Project(new(x, y, z)), Iso.Circle(radius));
        var top = Iso.Project(new(x, y, z + h)).Y;
        Drum(foot.X, top, foot.Y, rx, ry, wall);
        // The windows use a Wall without a plane, so these are screen points. They sit left of the
        // middle, 11 below the rim and then every 22; nothing checks that the tower is tall enough
        // for their number.
        for (var i = 0; i < windows; i++)
            new Wall(canvas, 0, 0, -.05f).Window(foot.X - rx * .25f, top + ry + 11 + i * 22, 5, 9);
        if (!crown) return this;
        // The crown is a second drum, 7 high and slightly wider than the shaft. The dark oval
        // after it covers its light lid, so the top looks hollow.
        Drum(foot.X, top - 3, top + 4, rx + 2.5f, ry + 1.5f, wall);
        canvas.Oval(foot.X, top - 3, rx, ry, wall.Color.Tone(-.45f));
        for (var i = 0; i < 12; i++)
        {
            // The half step puts merlons at 15, 45, 75 degrees and so on. Since y grows downwards,
            // the first six are on the front rim and the last six on the back.
            var angle = MathF.Tau * (i + .5f) / 12;
            var mx = foot.X + MathF.Cos(angle) * (rx + .5f);
            var my = top - 3 + MathF.Sin(angle) * ry;
            using var merlon = Brush.Round(Brush.Box(mx - 2.6f, my - 7, 5.2f, 8), 1);
            // Tone falls from about .54 at the left to about -.06 at the right, and merlons on the
            // back rim are .2 darker still.
            canvas.Fill(merlon, wall.Color.Tone(.24f - (mx - foot.X) / rx * .3f - (my < top - 3 ? .2f : 0)));
        }
        return this;
    }

    /// <summary>A round pointed roof, for towers and tents.</summary>
    public Kit Cone(float x, float y, float z, float radius, float h, Surface roof)
    {
        if (Cast([.. Ring(x, y, z, radius), new(x, y, z + h)])) return this;
        var (foot, (rx, ry)) = (Iso.Project(new(x, y, z)), Iso.Circle(radius));
        var tip = Iso.Project(new(x, y, z + h)).Y;
        using var shape = new SKPath();
        shape.MoveTo(foot.X, tip);
        // On a straight side a point 62 % down would be 62 % out; pulling it in to 42 % makes the
        // roof flare towards its foot.
        shape.QuadTo(foot.X + rx * .42f, tip + (foot.Y - tip) * .62f, foot.X + rx, foot.Y);
        shape.ArcTo(Brush.Box(foot.X - rx, foot.Y - ry, rx * 2, ry * 2), 0, 180, false);
        shape.QuadTo(foot.X - rx * .42f, tip + (foot.Y - tip) * .62f, foot.X, tip);
        Rounded(shape, roof.Color);
        canvas.Inside(shape, () =>
        {
            // The step shrinks with the height, so rows stay about equally far apart on any roof.
            // A height of 40 gives steps of .1375 and six rows.
            for (var t = .2f; t < 1; t += 5.5f / h)
            {
                using var row = new SKPath();
                // Each arc has the full width of the foot and relies on Inside to keep it within
                // the narrowing roof; only its sag shrinks towards the tip.
                row.AddArc(Brush.Box(foot.X - rx, tip + (foot.Y - tip) * t - ry * t, rx * 2, ry * 2 * t), 10, 160);
                canvas.Line(row, roof.Color.Tone(-.3f).Fade(.6f), 1.1f);
            }
        });
        canvas.Dot(foot.X, tip, 2, Palette.BrassLight);
        return this;
    }

    /// <summary>A round cap: domes, haystacks, mushrooms.</summary>
    public Kit Dome(float x, float y, float z, float radius, float h, Surface roof)
    {
        // Two rings stand in for the curve: the foot, and one of 60 % radius at 80 % of the
        // height.
        if (Cast([.. Ring(x, y, z, radius), .. Ring(x, y, z + h * .8f, radius * .6f)])) return this;
        var (foot, (rx, ry)) = (Iso.Project(new(x, y, z)), Iso.Circle(radius));
        var rise = h * .8f;
        using var shape = new SKPath();
        shape.AddArc(Brush.Box(foot.X - rx, foot.Y - rise, rx * 2, rise * 2), 180, 180);
        shape.ArcTo(Brush.Box(foot.X - rx, foot.Y - ry, rx * 2, ry * 2), 0, 180, false);
        shape.Close();
        Rounded(shape, roof.Color);
        if (roof.Pattern != Pattern.Plain)
            canvas.Inside(shape, () =>
            {
                for (var i = 1; i < 6; i++)
                {
                    // The five ribs fan out evenly from the top, the middle one straight. The
                    // outer ones end at about .96 of the radius, just inside the edge.
                    var bend = (i - 3) * rx / 2.6f;
                    using var rib = new SKPath();
                    rib.MoveTo(foot.X, foot.Y - rise);
                    rib.QuadTo(foot.X + bend, foot.Y - rise * .75f, foot.X + bend * 1.25f, foot.Y + ry);
                    canvas.Line(rib, roof.Color.Tone(-.3f).Fade(.6f), 1.1f);
                }
            });
        return this;
    }

    /// <summary>A pole with a pennant that streams away from the sun.</summary>
    public Kit Flag(float x, float y, float z, float h, SKColor color)
    {
        if (shadow) return this;
        var foot = Iso.Project(new(x, y, z));
        canvas.Line(foot.X, foot.Y, foot.X, foot.Y - h, Palette.Wood.Tone(-.3f), 1.6f);
        using var cloth = Brush.Svg("M0 0 Q7 -3 12 0 T24 1 L18 6 L24 11 Q17 13 12 10 T0 10 Z");
        // The cloth is drawn for a pole of 30, so a longer pole carries a larger pennant.
        cloth.Transform(SKMatrix.CreateScaleTranslation(h / 30, h / 30, foot.X, foot.Y - h));
        canvas.Fill(cloth, color.Tone(.2f), color.Tone(-.25f), across: true);
        canvas.Dot(foot.X, foot.Y - h, 1.6f, Palette.BrassLight);
        return this;
    }

    /// <summary>Puffs that grow, rise and thin out.</summary>
    public Kit Smoke(float x, float y, float z, float size = 1, SKColor? color = null)
    {
        var (foot, smoke) = (Iso.Project(new(x, y, z)), color ?? Palette.Vellum);
        // Recorded before the shadow test, so a kit with a list set takes down its chimneys in
        // either pass.
        Chimneys?.Add(new(foot, size, smoke));
        if (shadow || Chimneys is not null) return this;
        Air.Add(() =>
        {
            // Runs from the oldest puff to the youngest, so that the small dense one at the foot
            // lies on top. At size 1 the last is 32.4 to the right, 42 up, 21.6 in radius and .18
            // strong.
            for (var i = 6; i >= 0; i--)
                canvas.Glow(foot.X + i * i * .9f * size, foot.Y - i * 7 * size, (6 + i * 2.6f) * size, smoke.Fade(.9f - i * .12f));
        });
        return this;
    }

    /// <summary>A halo of light in the air.</summary>
    public Kit Light(float x, float y, float z, float radius, SKColor color)
    {
        if (shadow) return this;
        var at = Iso.Project(new(x, y, z));
        // The point is worked out now but painted later, so the canvas must still have the same
        // transform when Air is run.
        Air.Add(() => canvas.Glow(at.X, at.Y, radius, color));
        return this;
    }

    /// <summary>Any flat art that stands upright in the scene, drawn around its foot point.</summary>
    public Kit Prop(float x, float y, float z, Action<SKCanvas> draw)
    {
        if (shadow) return this;
        var foot = Iso.Project(new(x, y, z));
        canvas.Save();
        canvas.Translate(foot.X, foot.Y);
        draw(canvas);
        canvas.Restore();
        return this;
    }

    /// <summary>
    /// Unlike the solids it has no shadow pass of its own: call it after Cast has returned false,
    /// or test Shadow.
    /// </summary>
    public void Face(Vector3 corner, Vector3 u, Vector3 v, float width, float height, Surface surface, float tone, Action<Wall>? details)
    {
        using var shape = Brush.Rect(Brush.Box(0, 0, width, height));
        Shape(shape, corner, u, v, width, height, surface, tone, details);
    }

    void Shape(SKPath shape, Vector3 corner, Vector3 u, Vector3 v, float width, float height, Surface surface, float tone,
        Action<Wall>? details)
    {
        canvas.Save();
        // After this, one unit on the sheet is one design unit along u or v, provided both are
        // unit vectors. Surface and details share these coordinates, and the details come second
        // to lie on top.
        canvas.Concat(Iso.Plane(corner, u, v));
        surface.Paint(canvas, shape, width, height, tone);
        details?.Invoke(new Wall(canvas, width, height, tone));
        canvas.Restore();
    }

    void Drum(float x, float top, float bottom, float rx, float ry, Surface wall)
    {
        using var body = new SKPath();
        body.MoveTo(x - rx, top);
        body.LineTo(x - rx, bottom);
        // The negative sweep goes from the left through the bottom to the right, which gives the
        // drum its rounded front foot.
        body.ArcTo(Brush.Box(x - rx, bottom - ry, rx * 2, ry * 2), 180, -180, false);
        body.LineTo(x + rx, top);
        body.Close();
        Rounded(body, wall.Color);
        // Seeded from the drum's own size, so the bricks stay where they are each time the same
        // tower is drawn.
        var random = new Random((int)(rx * 31 + bottom - top));
        canvas.Inside(body, () =>
        {
            // The number follows the visible area: a radius of 18 and a height of 60, which is 48
            // on screen, gives 19.2 and so 20 bricks.
            for (var i = (bottom - top) * rx / 45; i > 0; i--)
            {
                var sx = (random.NextSingle() * 2 - 1) * rx;
                var row = random.Next((int)((bottom - top) / 5) + 2);
                // Lowers a brick by the curve of the front rim, fully in the middle and not at all
                // at the sides. Max keeps rounding from putting a negative number under the root.
                var sag = ry * MathF.Sqrt(Math.Max(0, 1 - sx * sx / rx / rx));
                using var brick = Brush.Round(Brush.Box(x + sx, top + row * 5 + sag, 6, 3.6f), 1);
                canvas.Fill(brick, wall.Color.Tone(random.Next(3) == 0 ? .3f : -.32f).Fade(.4f));
            }
        });
        // The lid comes last and covers the straight upper edge of the body.
        canvas.Oval(x, top, rx, ry, wall.Color.Tone(TopTone));
    }

    /// <summary>Light from the left edge to the violet shade at the right one, for everything round.</summary>
    void Rounded(SKPath shape, SKColor color)
    {
        var box = shape.Bounds;
        // The lightest stop is at a quarter of the width and not at the edge, which makes the
        // shape look round.
        using var shader = SKShader.CreateLinearGradient(new(box.Left, 0), new(box.Right, 0),
            [color.Tone(.05f), color.Tone(.26f), color.Tone(-.12f), color.Tone(-.46f)], [0, .25f, .6f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        canvas.Draw(shape, paint);
    }

    static Vector3[] Corners(float x, float y, float z, float w, float d) =>
        [new(x - w / 2, y - d / 2, z), new(x + w / 2, y - d / 2, z), new(x + w / 2, y + d / 2, z), new(x - w / 2, y + d / 2, z)];

    /// <summary>
    /// Twelve points are enough for a shadow's outline. Their order doesn't matter, as Hull sorts
    /// them.
    /// </summary>
    static Vector3[] Ring(float x, float y, float z, float radius) => [.. Enumerable.Range(0, 12)
        .Select(i => new Vector3(x + MathF.Cos(i * MathF.Tau / 12) * radius, y + MathF.Sin(i * MathF.Tau / 12) * radius, z))];

    /// <summary>In the shadow pass: fills the hull of these points, thrown on the ground, and tells the caller to stop.</summary>
    bool Cast(params ReadOnlySpan<Vector3> points)
    {
        if (!shadow) return false;
        var thrown = new List<SKPoint>();
        // Height turns into a shift along the ground: a point 100 up moves by 66 in x and -22 in
        // y, which is about 62 right and 18 down on screen. Points at z = 0 stay, so the shadow is
        // joined to the foot.
        foreach (var p in points) thrown.Add(Iso.Project(new Vector3(p.X, p.Y, 0) + Iso.Shade * p.Z));
        using var hull = Iso.Hull(thrown);
        canvas.Fill(hull, Palette.Ink);
        return true;
    }
}

/// <summary>Where smoke rises, from the foot of the building.</summary>
public readonly record struct Chimney(SKPoint At, float Size, SKColor Smoke);
