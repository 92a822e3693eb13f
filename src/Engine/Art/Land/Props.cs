/*
 * Draws made objects as extension methods on a Kit, each returning the kit for further calls. Flat
 * pictures are painted inside Prop around a foot point at 0, 0, with negative y upwards; solid
 * parts come from Box and Tower, and a fence is drawn straight on the canvas of the kit. Within a
 * picture the later shape covers the earlier one, so hidden ends and joints depend on the order of
 * the calls. Where a size factor exists, it scales the canvas inside Prop, while values passed to
 * Shade or Light must be multiplied separately.
 */
namespace Crownmere.Engine;

/// <summary>Small made things that say what goes on in a yard: signs, lamps, fences, carts.</summary>
public static class Props
{
    /// <summary>A board on a post, with the emblem of the house.</summary>
    public static Kit Sign(this Kit kit, float x, float y, MaterialIconKind emblem) => kit.Prop(x, y, 0, canvas =>
    {
        canvas.Line(0, 0, 0, -36, Palette.Wood.Tone(-.3f), 3);
        canvas.Line(0, -34, 18, -34, Palette.Wood.Tone(-.3f), 2.5f);
        using var board = Brush.Cut(Brush.Box(3, -31, 17, 17), 3);
        canvas.Fill(board, Palette.Wood.Tone(.15f), Palette.Wood.Tone(-.2f));
        // The emblem keeps a margin of 2 on each side of the board, which runs from 3 to 20 across
        // and from -31 to -14 down. Move both boxes together.
        Icons.Glyph(canvas, emblem, Brush.Box(5, -29, 13, 13), Palette.BrassLight);
    });

    /// <summary>A thing from the icons that stands on the ground.</summary>
    public static Kit Pin(this Kit kit, float x, float y, float z, MaterialIconKind icon, float size, Finish finish) =>
        kit.Prop(x, y, z, canvas => Icons.Pin(canvas, icon, Brush.Box(-size / 2, -size, size, size), finish));

    public static Kit Lamp(this Kit kit, float x, float y) => kit.Shade(x, y, 3).Prop(x, y, 0, canvas =>
    {
        canvas.Line(0, 0, 0, -20, Palette.Brass.Tone(-.25f), 2.2f);
        canvas.Dot(0, -22, 3.4f, Palette.Glow);
        canvas.Line(-3, -26, 3, -26, Palette.Brass, 2);
    }).Light(x, y, 28, 13, Palette.Glow.Fade(.55f));

    /// <summary>Posts and two rails, along x or along y.</summary>
    public static Kit Fence(this Kit kit, float x, float y, float length, bool alongY = false)
    {
        // A fence is left out of the shadow pass. It draws straight on the canvas without Prop, so
        // it has to check this itself.
        if (kit.Shadow) return kit;
        var way = alongY ? Vector3.UnitY : Vector3.UnitX;
        // The point x, y is the middle of the fence, so it starts half a length before it.
        var start = new Vector3(x, y, 0) - way * length / 2;
        // The two directions get different tones, so that fences around a yard look lit from one
        // side.
        var wood = Palette.Wood.Tone(alongY ? -.05f : .22f);
        var (from, to) = (Iso.Project(start), Iso.Project(start + way * length));
        foreach (var height in new[] { 4f, 8f }) kit.Canvas.Line(from.X, from.Y - height, to.X, to.Y - height, wood, 1.8f);
        // Counts the gaps, not the posts: a length of 30 gives 2 gaps and 3 posts. A fence shorter
        // than 14 would give 0 and make the division below yield no valid point, so at least one
        // gap is kept, with a post at each end.
        var posts = Math.Max(1, (int)(length / 14));
        for (var i = 0; i <= posts; i++)
        {
            var post = Iso.Project(start + way * length * i / posts);
            kit.Canvas.Line(post.X, post.Y, post.X, post.Y - 10.5f, wood.Tone(-.15f), 2.6f);
        }
        return kit;
    }

    /// <summary>A clipped hedge, with blossoms if it has any.</summary>
    public static Kit Hedge(this Kit kit, float x, float y, float w, float d, float h = 9, SKColor? blossoms = null) =>
        kit.Box(x, y, 0, w, d, h, new(Palette.Forest.Mix(Palette.Leaf, .35f), Pattern.Thatch),
            wall => Blossoms(wall, blossoms), wall => Blossoms(wall, blossoms));

    /// <summary>
    /// Hedge passes this for two of its walls, in the coordinates of the wall. Without a colour the
    /// wall stays green.
    /// </summary>
    static void Blossoms(Wall wall, SKColor? color)
    {
        if (color is not { } bloom) return;
        // There is about one blossom for each 34 units of area, so a wall of 34 by 10 gets 10.
        // Fixed steps and a remainder scatter them the same way each time: with a width of 34,
        // number 4 lands at 3 + 30.8 % 29 = 4.8. The wall must be wider than 5 and higher than 3,
        // or the remainder no longer keeps the blossoms inside.
        for (var i = 0; i < wall.Width * wall.Height / 34; i++)
            wall.Canvas.Dot(3 + i * 7.7f % (wall.Width - 5), 2 + i * 5.3f % (wall.Height - 3), 1.7f,
                bloom.Tone(wall.Tone + (i % 2 == 0 ? .3f : 0)));
    }

    public static Kit Hay(this Kit kit, float x, float y, float size = 1) =>
        kit.Box(x, y, 0, 14 * size, 11 * size, 9 * size, Surface.Straw);

    /// <summary>A straw disc on three legs, to shoot at.</summary>
    public static Kit Target(this Kit kit, float x, float y, float size = 1) => kit.Shade(x, y, 8 * size).Prop(x, y, 0, canvas =>
    {
        canvas.Scale(size);
        canvas.Line(-6, 1, 0, -24, Palette.Wood.Tone(-.3f), 2.4f);
        canvas.Line(7, -1, 0, -24, Palette.Wood.Tone(-.4f), 2.4f);
        (float Size, SKColor Color)[] rings = [(10, Palette.Straw), (7.4f, Palette.Vellum), (4.8f, Palette.Crimson), (2, Palette.Glow)];
        // The rings go from large to small, so each leaves only a band of the one before it
        // visible. The narrower width makes the disc look turned a little.
        foreach (var (ring, color) in rings) canvas.Oval(-.5f, -14, ring * .9f, ring, color.Tone(.05f));
        canvas.Line(1, -15, 9, -20, Palette.Umber, 1.3f);
        canvas.Line(8, -21.5f, 10, -18.5f, Palette.Crimson, 1.6f);
    });

    /// <summary>A straw man with a helmet, for the first blows.</summary>
    public static Kit Dummy(this Kit kit, float x, float y) => kit.Shade(x, y, 6).Prop(x, y, 0, canvas =>
    {
        canvas.Line(0, 0, 0, -22, Palette.Wood.Tone(-.3f), 2.6f);
        canvas.Line(-9, -16, 9, -17, Palette.Wood.Tone(-.15f), 2.6f);
        using var body = Brush.Poly(new(-5, -19), new(5, -19), new(4, -7), new(-4, -7));
        canvas.Fill(body, Palette.Straw.Tone(.15f), Palette.Straw.Tone(-.25f));
        canvas.Dot(0, -23, 4, Palette.Straw.Tone(.1f));
        // The helmet ends at -23, the middle of the head, so the lower half of the straw head
        // stays visible. At 5 on each side it is wider than the head, whose radius is 4.
        using var helmet = Brush.Svg("M-5 -23 Q-5 -29 0 -29 Q5 -29 5 -23 Z");
        canvas.Fill(helmet, Palette.Iron.Tone(.3f), Palette.Iron.Tone(-.2f));
    });

    /// <summary>A stone that grew in facets and glows a little.</summary>
    public static Kit Crystal(this Kit kit, float x, float y, float z, float size, SKColor color) => kit.Prop(x, y, z, canvas =>
    {
        canvas.Scale(size);
        using var left = Brush.Poly(new(0, -20), new(-6, -13), new(-5, -2), new(0, 2));
        using var right = Brush.Poly(new(0, -20), new(6, -13), new(5, -2), new(0, 2));
        // Shares the upper left edge with the left half and lies on top of it, so it must be
        // filled after that half.
        using var facet = Brush.Poly(new(0, -20), new(-6, -13), new(0, -11));
        canvas.Fill(left, color.Tone(.35f), color.Tone(.1f));
        canvas.Fill(right, color.Tone(-.08f), color.Tone(-.3f));
        canvas.Fill(facet, color.Tone(.7f));
    }).Light(x, y, z + 9 * size, 17 * size, color.Tone(.3f).Fade(.5f));

    /// <summary>A cart with two wheels; its load shows in the colour.</summary>
    public static Kit Cart(this Kit kit, float x, float y, SKColor load, float size = 1) =>
        kit.Shade(x, y, 13 * size).Prop(x, y, 0, canvas =>
        {
            canvas.Scale(size);
            canvas.Line(12, -7, 26, -1, Palette.Wood.Tone(-.3f), 2);
            // The load is centred on the upper edge of the body at -13 and drawn before it, so the
            // body hides the lower half and the goods seem to lie inside.
            canvas.Oval(0, -13, 11, 6, load.Tone(.1f));
            canvas.Oval(-3, -15, 6, 3, load.Tone(.4f));
            using var body = Brush.Poly(new(-15, -13), new(15, -13), new(12, -4), new(-12, -4));
            canvas.Fill(body, Palette.Wood.Tone(.25f), Palette.Wood.Tone(-.2f));
            // The wheels follow the body, because they overlap its lower edge. Each is a stack of
            // discs from rim to hub, largest first.
            foreach (var wheel in new[] { -7, 8 })
            {
                canvas.Dot(wheel, -2, 5, Palette.Wood.Tone(-.45f));
                canvas.Dot(wheel, -2, 3, Palette.Wood.Tone(.1f));
                canvas.Dot(wheel, -2, 1.2f, Palette.Iron);
            }
        });

    /// <summary>A small boat with one sail.</summary>
    public static Kit Boat(this Kit kit, float x, float y, SKColor sail, float size = 1) => kit.Prop(x, y, 0, canvas =>
    {
        canvas.Scale(size);
        using var hull = Brush.Svg("M-22 -7 L22 -9 Q18 3 10 4 L-10 5 Q-19 3 -22 -7 Z");
        using var cloth = Brush.Svg("M2 -42 Q20 -28 17 -13 L2 -12 Z");
        using var jib = Brush.Svg("M-2 -38 Q-13 -26 -15 -12 L-2 -12 Z");
        // The mast comes before the hull, which covers its foot. The sails start 2 to either side
        // of it, so the mast stays visible between them.
        canvas.Line(0, -6, 0, -44, Palette.Wood.Tone(-.3f), 2.2f);
        canvas.Fill(cloth, sail.Tone(.25f), sail.Tone(-.2f), across: true);
        canvas.Fill(jib, sail.Tone(.45f), sail.Tone(.1f), across: true);
        canvas.Fill(hull, Palette.Wood.Tone(.22f), Palette.Wood.Tone(-.35f));
        canvas.Line(-21, -6.5f, 21, -8.5f, Palette.Wood.Tone(.45f), 1.8f);
    });

    /// <summary>A market stall: a striped roof over a table full of goods.</summary>
    public static Kit Stall(this Kit kit, float x, float y, SKColor cloth, SKColor goods) => kit.Shade(x, y, 14).Prop(x, y, 0, canvas =>
    {
        foreach (var post in new[] { -15, 15 }) canvas.Line(post, 2, post, -26, Palette.Wood.Tone(-.3f), 2.4f);
        using var table = Brush.Poly(new(-17, -10), new(17, -10), new(17, 2), new(-17, 2));
        canvas.Fill(table, Palette.Wood.Tone(.2f), Palette.Wood.Tone(-.25f));
        // Seven goods lie from -13.5 to 13.5 along the table edge. Every second one sits 1 higher,
        // and the tones run through -.1, .1 and .3, so that the row looks less even.
        for (var i = 0; i < 7; i++) canvas.Dot(-13.5f + i * 4.5f, -11.5f - i % 2, 2.8f, goods.Tone(i % 3 * .2f - .1f));
        for (var i = 0; i < 6; i++)
        {
            // A stripe is 4.7 wide above and 6.7 below, which spreads the roof towards the front.
            // Its right edge is the left edge of the next: -9.3 above and -13 below for the first.
            // A new width has to change in both the step and the corners, or gaps appear.
            using var stripe = Brush.Poly(new(-14 + i * 4.7f, -35), new(-9.3f + i * 4.7f, -35), new(-13 + i * 6.7f, -22),
                new(-19.7f + i * 6.7f, -22));
            canvas.Fill(stripe, (i % 2 == 0 ? cloth : Palette.Vellum).Tone(.12f), (i % 2 == 0 ? cloth : Palette.Vellum).Tone(-.18f));
        }
    });

    /// <summary>A round well under a small roof.</summary>
    public static Kit Well(this Kit kit, float x, float y) =>
        kit.Shade(x, y, 10).Tower(x, y, 0, 9, 8, Surface.Masonry, crown: false, windows: 0).Prop(x, y, 8, canvas =>
        {
            // The picture starts at height 8, the same number that is given to Tower, so the water
            // lies level with the top of the wall. Tower must come first, or it would cover the
            // water. Change both numbers together.
            canvas.Oval(0, 0, 6.6f, 3.8f, Palette.Water.Tone(-.5f));
            foreach (var post in new[] { -8, 8 }) canvas.Line(post, 1, post, -18, Palette.Wood.Tone(-.3f), 2.2f);
            using var roof = Brush.Poly(new(-13, -15), new(0, -27), new(13, -15));
            canvas.Fill(roof, Palette.Tile.Tone(.2f), Palette.Tile.Tone(-.3f), across: true);
        });

    /// <summary>Low planks on posts that run out over the water along y.</summary>
    public static Kit Jetty(this Kit kit, float x, float y, float length)
    {
        kit.Box(x, y, 0, 16, length, 5, Surface.Planks.In(Palette.Wood.Tone(.15f)));
        // Posts stand 20 apart, starting 4 from one end: a length of 50 around y = 0 gives -21, -1
        // and 19. They start 4 below the foot of the deck and are 13 high, so they end at 9, above
        // the deck at 5.
        for (var post = y - length / 2 + 4; post < y + length / 2; post += 20) kit.Box(x + 9, post, -4, 3, 3, 13, Surface.Planks);
        return kit;
    }

    /// <summary>A steel blade with teeth, as tall as a man.</summary>
    public static Kit SawBlade(this Kit kit, float x, float y) => kit.Shade(x, y, 8).Prop(x, y, 0, canvas =>
    {
        using var teeth = new SKPath();
        // The corners alternate between radius 14 and 11, so 28 corners give 14 teeth. The count
        // must stay even, or two outer corners would meet where the path closes.
        for (var i = 0; i < 28; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 28);
            var radius = i % 2 == 0 ? 14 : 11;
            if (i == 0) teeth.MoveTo(cos * radius, -11 + sin * radius);
            else teeth.LineTo(cos * radius, -11 + sin * radius);
        }
        teeth.Close();
        canvas.Fill(teeth, Palette.Iron.Tone(.7f), Palette.Iron.Tone(0));
        canvas.Oval(0, -11, 7.5f, 7.5f, Palette.Iron.Tone(.35f));
        canvas.Dot(0, -11, 2.6f, Palette.Wood.Tone(-.3f));
    });

    public static Kit Anvil(this Kit kit, float x, float y) =>
        kit.Shade(x, y, 9).Tower(x, y, 0, 8, 9, Surface.Planks, crown: false, windows: 0).Prop(x, y, 9, canvas =>
        {
            // The block below is 9 high and the picture starts at height 9, so the iron rests on
            // the wood; both numbers must agree. The foot of the iron reaches down to 1, a little
            // over the edge of the block.
            using var body = Brush.Svg("M-17 -12 L12 -12 Q12 -7 5 -6 Q4 -3 7 1 L-7 1 Q-4 -3 -6 -6 Q-14 -7 -17 -12 Z");
            canvas.Fill(body, Palette.Iron.Tone(.25f), Palette.Iron.Tone(-.4f));
            canvas.Line(-16, -12, 11, -12, Palette.Iron.Tone(.75f), 2);
        });

    /// <summary>A horse that looks to the left, with a saddle in the colour of its rider.</summary>
    public static Kit Horse(this Kit kit, float x, float y, SKColor coat, SKColor saddle) => kit.Shade(x, y, 13).Prop(x, y, 0, canvas =>
    {
        // The legs come first, so the body covers their upper ends at -12. Those at -9 and 8 are
        // lighter and read as the near pair, the other two as the far pair. Each leans outwards by
        // half a unit.
        foreach (var leg in new[] { -9f, -5, 8, 12 })
            canvas.Line(leg, -12, leg + (leg < 0 ? -.5f : .5f), 0, coat.Tone(leg is -9 or 8 ? -.1f : -.4f), 3.4f);
        using var tail = Brush.Svg("M13 -21 Q21 -20 19 -6 Q15 -10 13 -15 Z");
        using var body = Brush.Svg("M-11 -21 Q0 -24 12 -22 Q17 -18 14 -11 Q2 -8 -11 -11 Q-14 -16 -11 -21 Z");
        using var neck = Brush.Svg("M-4 -21 Q-11 -27 -12 -36 L-9 -40 L-7 -36 Q-1 -32 2 -22 Q-2 -14 -11 -14 Z");
        using var head = Brush.Svg("M-8 -38 L-22 -31 Q-24 -26 -19 -26 L-8 -30 Z");
        using var mane = Brush.Svg("M-10 -39 Q-1 -37 4 -23 L0 -24 Q-4 -33 -10 -36 Z");
        // The order hides the joints: the body covers the root of the tail, the neck covers the
        // body, and the mane lies over neck and head. The saddle cloth follows once the body is
        // done.
        canvas.Fill(tail, coat.Tone(-.5f));
        canvas.Fill(body, coat.Tone(.2f), coat.Tone(-.25f));
        canvas.Fill(neck, coat.Tone(.22f), coat.Tone(-.1f));
        canvas.Fill(head, coat.Tone(.28f), coat.Tone(0));
        canvas.Fill(mane, coat.Tone(-.5f));
        using var cloth = Brush.Poly(new(-2, -23), new(9, -23.5f), new(9, -14), new(-1, -13.5f));
        canvas.Fill(cloth, saddle.Tone(.15f), saddle.Tone(-.2f));
        canvas.Dot(-15, -32, 1.1f, Palette.Ink);
    });
}
