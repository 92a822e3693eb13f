using static System.FormattableString;

namespace Crownmere.Engine;

/// <summary>A person as a recipe. Any combination works, so thousands of faces need no new drawing.</summary>
public sealed record Portrait(Race Race, Haircut Hair, Beard Beard, Helm Helm, Clothes Clothes,
    SKColor Skin, SKColor HairColor, SKColor Cloth, SKColor Eyes, Arms Arms = Arms.None, bool Woman = false, bool Scar = false)
{
    public static readonly SKColor[] Skins =
        [Palette.Plaster.Mix(Palette.Tile, .12f), Palette.Dune.Mix(Palette.Tile, .25f), Palette.Wood.Tone(.25f), Palette.Wood.Tone(-.15f)];
}

/// <summary>Composes portraits. Every piece gets its light from the left and one hard violet shade on the right.</summary>
public static class Portraits
{
    public static void Draw(SKCanvas canvas, SKRect box, Portrait who, SKColor backdrop)
    {
        canvas.Save();
        canvas.ClipRect(box);
        Backdrop(canvas, box, backdrop);
        var scale = Math.Max(box.Width / 88, box.Height / 98);
        canvas.Translate(box.MidX - 50 * scale, box.Top - 6 * scale);
        canvas.Scale(scale);
        canvas.Outlined(1.5f / scale, new(-10, -10, 110, 116), () => Figure(canvas, who));
        canvas.Restore();
    }

    /// <summary>What lies behind a head.</summary>
    public static void Backdrop(SKCanvas canvas, SKRect box, SKColor color)
    {
        using var frame = Brush.Rect(box);
        canvas.Fill(frame, color.Tone(-.14f), color.Tone(-.62f));
        canvas.Glow(box.MidX - box.Width * .1f, box.Top + box.Height * .38f, box.Width * .62f, color.Tone(.3f).Fade(.6f));
        Rays(canvas, box.MidX, box.Top + box.Height * .45f, box.Height, color.Tone(.6f).Fade(.16f));
    }

    /// <summary>Light that spreads from behind a head or a reward.</summary>
    public static void Rays(SKCanvas canvas, float x, float y, float reach, SKColor color)
    {
        for (var i = 0; i < 12; i++)
        {
            var (a, b) = (MathF.Tau * i / 12 + .1f, MathF.Tau * (i + .45f) / 12 + .1f);
            using var ray = Brush.Poly(new(x, y), new(x + MathF.Cos(a) * reach, y + MathF.Sin(a) * reach),
                new(x + MathF.Cos(b) * reach, y + MathF.Sin(b) * reach));
            canvas.Fill(ray, color);
        }
    }

    static void Figure(SKCanvas canvas, Portrait who)
    {
        var hood = who.Helm == Helm.Hood;
        All(PortraitParts.Weapons.GetValueOrDefault(who.Arms));
        if (!hood) All(PortraitParts.HairBack.GetValueOrDefault(who.Hair));
        All(PortraitParts.Wear[who.Clothes]);
        One(new(PieceRole.Skin, -.3f, "M41 64 L40 84 Q50 94 60 84 L59 64 Z"));
        if (who.Race == Race.Elf) One(new(PieceRole.Skin, -.02f, "M34 54 Q28 52 15 34 Q30 36 35 44 Z", true));
        else if (who.Race == Race.Orc) One(new(PieceRole.Skin, -.02f, "M32 56 Q24 54 16 42 Q28 42 33 46 Z", true));
        else One(new(PieceRole.Skin, -.06f, "M34 46 Q28 44 29 51 Q30 58 35 58 Z", true));
        Face(canvas, who);
        All(PortraitParts.Beards.GetValueOrDefault(who.Beard));
        if (who.Race == Race.Orc) One(new(PieceRole.Bone, .3f, "M39 72 L41 61 L44.5 71 Z", true));
        if (who.Helm is Helm.None or Helm.Crown or Helm.Circlet) All(PortraitParts.HairFront.GetValueOrDefault(who.Hair));
        All(PortraitParts.Helms.GetValueOrDefault(who.Helm));

        void All(PortraitPiece[]? pieces)
        {
            foreach (var piece in pieces ?? []) One(piece);
        }

        void One(PortraitPiece piece)
        {
            using var path = Brush.Svg(piece.Data);
            Lit(canvas, path, Color(who, piece.PieceRole).Tone(piece.Tone), piece.PieceRole);
            if (!piece.Mirrored) return;
            path.Transform(SKMatrix.CreateScale(-1, 1, 50, 0));
            Lit(canvas, path, Color(who, piece.PieceRole).Tone(piece.Tone), piece.PieceRole);
        }
    }

    static SKColor Color(Portrait who, PieceRole role) => role switch
    {
        PieceRole.Skin => who.Skin, PieceRole.Hair or PieceRole.Gloss => who.HairColor, PieceRole.Cloth => who.Cloth,
        PieceRole.Metal => Palette.Iron.Tone(.16f),
        PieceRole.Trim => Palette.Brass.Tone(.15f), _ => Palette.Parchment,
    };

    /// <summary>Base colour, then the shade right of the line that divides the figure, then a thin seam. Metal also shines.</summary>
    static void Lit(SKCanvas canvas, SKPath path, SKColor color, PieceRole role)
    {
        if (role == PieceRole.Gloss)
        {
            canvas.Fill(path, color.Fade(.55f));
            return;
        }
        canvas.Fill(path, color.Tone(.1f), color.Tone(-.06f));
        using var shade = Brush.Poly(new(57, 0), new(53, 46), new(55, 78), new(50, 112), new(110, 112), new(110, 0));
        canvas.Inside(path, () =>
        {
            canvas.Fill(shade, color.Tone(-.27f));
            if (role is PieceRole.Metal or PieceRole.Trim) Shine(canvas, path.Bounds);
            if (role is PieceRole.Hair or PieceRole.Cloth) Strands(canvas, color, role == PieceRole.Hair ? 1.3f : 3.4f);
        });
        canvas.Line(path, color.Tone(-.55f).Fade(.8f), .7f);
    }

    static void Shine(SKCanvas canvas, SKRect box)
    {
        for (var x = box.Left + box.Width * .3f; x < box.Right; x += 26)
            canvas.Line(x + 6, box.Top - 4, x - 6, box.Bottom + 4, Palette.Snow.Fade(.38f), 4);
    }

    /// <summary>Hair and folds fall from the crown of the head.</summary>
    static void Strands(SKCanvas canvas, SKColor color, float gap)
    {
        for (var i = -14; i <= 14; i++)
        {
            using var strand = Brush.Svg(Invariant($"M{50 + i * gap * .5f} 6 Q{50 + i * gap * 1.9f} 40 {50 + i * gap * 1.7f} 112"));
            canvas.Line(strand, color.Tone(i % 3 == 0 ? .3f : -.3f).Fade(.4f), .7f);
        }
    }

    static void Face(SKCanvas canvas, Portrait who)
    {
        var skin = who.Skin;
        using var face = Brush.Svg(who.Race is Race.Orc or Race.Dwarf ? PortraitParts.HeavyFace
            : who.Woman || who.Race == Race.Elf ? PortraitParts.SoftFace : PortraitParts.Face);
        canvas.Fill(face, skin.Tone(.12f), skin.Tone(-.02f));
        canvas.Inside(face, () =>
        {
            using var side = Brush.Svg("M56 20 Q54 36 53 47 L56.5 59 L50.5 62.5 L53 68 L51 82 L90 82 L90 20 Z");
            using var cheek = Brush.Svg("M35 55 L44 57 L40 68 Q35 62 35 55 Z");
            canvas.Fill(side, skin.Tone(-.24f));
            canvas.Fill(cheek, skin.Mix(Palette.Crimson, .16f).Tone(.1f).Fade(.55f));
            canvas.Glow(50, 26, 26, skin.Tone(-.5f).Fade(.5f), .5f);
        });
        var dead = who.Race == Race.Undead;
        foreach (var (x, side) in new[] { (42.2f, -1), (58f, 1) })
        {
            canvas.Oval(x, 50, 5.6f, dead ? 5 : 3.8f, skin.Tone(dead ? -.75f : -.36f).Fade(dead ? 1 : .5f));
            if (dead) { canvas.Glow(x, 50, 5, who.Eyes.Fade(.9f)); canvas.Dot(x, 50, 1.9f, who.Eyes.Tone(.6f)); continue; }
            using var eye = Brush.Svg(Invariant($"M{x - 4.2f} 50.6 Q{x} 46.4 {x + 4.2f} 50 Q{x} 53.6 {x - 4.2f} 50.6 Z"));
            canvas.Fill(eye, Palette.Vellum.Tone(side > 0 ? -.12f : .3f));
            canvas.Inside(eye, () =>
            {
                canvas.Dot(x, 50, 2.4f, who.Eyes);
                canvas.Dot(x, 50, 1.2f, Palette.Ink);
                canvas.Dot(x - .8f, 49.2f, .7f, Palette.Vellum);
            });
            using var lid = Brush.Svg(Invariant($"M{x - 4.6f} 50.4 Q{x} 45.6 {x + 4.6f} 49.8"));
            canvas.Line(lid, Palette.Ink, who.Woman ? 1.7f : 1.2f);
            using var brow = Brush.Svg(who.Woman
                ? Invariant($"M{x - side * 4} 45.4 Q{x + side} 42.4 {x + side * 6} 44.6")
                : Invariant($"M{x - side * 4.6f} 46.2 L{x + side * 2} 43 L{x + side * 6.4f} 44.8"));
            canvas.Line(brow, who.HairColor.Tone(-.42f), who.Woman ? 1.5f : 2.6f);
        }
        if (!dead) canvas.Line(49.4f, 48, 48.8f, 57.5f, skin.Tone(.5f).Fade(.4f), 2);
        using var nose = Brush.Svg(dead ? "M49 57 L47 62 L50 61 L53 62 L51 57 Z" : "M47 60.6 Q50 64 53.6 60.8");
        if (dead) canvas.Fill(nose, Palette.Ink); else canvas.Line(nose, skin.Tone(-.5f), 1.3f);
        using var mouth = Brush.Svg(who.Woman ? "M44.8 67.8 Q48 65.8 50 66.8 Q52 65.8 55.2 67.4 Q50.5 71.8 44.8 67.8 Z"
            : "M44.6 68 Q50 69.8 56 67");
        if (who.Woman) canvas.Fill(mouth, Palette.Crimson.Mix(skin, .3f).Tone(-.08f));
        else canvas.Line(mouth, skin.Tone(-.58f), 1.6f);
        for (var x = 46; dead && x < 56; x += 3) canvas.Line(x, 66.6f, x, 70.6f, skin.Tone(-.6f), .9f);
        if (who.Scar) canvas.Line(38, 42, 43, 62, Palette.Crimson.Mix(skin, .5f).Tone(-.1f), 1.3f);
        canvas.Line(face, skin.Tone(-.6f).Fade(.8f), .8f);
    }
}
