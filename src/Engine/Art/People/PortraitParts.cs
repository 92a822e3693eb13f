/*
 * Holds the shapes that portraits are put together from, as path strings in one shared coordinate
 * space, so that a face, hair, beard, helm and clothes fit without being moved. Each choice is an
 * enum value that looks up an array of pieces, and each piece names a role and a tone instead of a
 * colour. Within an array, broad shapes come before the trims and highlights that lie on them, so
 * the order must be kept when drawing. Hair is split into a part for behind the head and a part
 * for in front of it.
 */
namespace Crownmere.Engine;

public enum Race { Human, Elf, Dwarf, Orc, Undead }
/// <summary>
/// Long, Braids and Bun have pieces in both HairBack and HairFront; Short, Swept and Mohawk have
/// front pieces only, and None has neither. Look values up with TryGetValue, since the indexer
/// throws on a missing key.
/// </summary>
public enum Haircut { None, Short, Swept, Long, Braids, Mohawk, Bun }
/// <summary>
/// None has no entry in Beards, so a plain index with it throws.
/// </summary>
public enum Beard { None, Moustache, Short, Full, Braided }
/// <summary>
/// None has no entry in Helms. The shapes differ in how much they hide: a circlet stays on the
/// brow, while the hood runs from above the head down to the chest.
/// </summary>
public enum Helm { None, Crown, Circlet, Nasal, Horned, Winged, Hood }
/// <summary>
/// The one choice of pieces without a None: Wear has an entry for all four values.
/// </summary>
public enum Clothes { Plate, Robe, Fur, Leather }
/// <summary>
/// None has no entry in Weapons. Grips and shafts there use the Hair role with a darker tone, so
/// they follow whatever colour a recipe gives to hair.
/// </summary>
public enum Arms { None, Sword, Bow, Staff, Axe }

/// <summary>What a piece is coloured with; a recipe gives each role its colour. Gloss is light on hair, without a seam.</summary>
public enum PieceRole { Skin, Hair, Gloss, Cloth, Metal, Trim, Bone }

/// <summary>One coloured outline. Mirrored pieces are drawn on both sides of the middle line x = 50.</summary>
public readonly record struct PortraitPiece(PieceRole PieceRole, float Tone, string Data, bool Mirrored = false);

/// <summary>The vector data of all portraits: 100 units wide, 112 high, eyes at y = 50, chin near y = 77.</summary>
public static class PortraitParts
{
    /// <summary>
    /// The paths use absolute coordinates with y growing downward. This face is 35 wide at the
    /// temples, from 32.5 to 67.5, and the opening of the hood has the same width. Its chin curve
    /// has its control point at y = 79 but only reaches 76.75, halfway between that and the ends at
    /// 74.5.
    /// </summary>
    public const string Face = "M32.5 44 Q32 24 50 24 Q68 24 67.5 44 L66.5 58 Q65 67 57 74.5 Q50 79 43 74.5 Q35 67 33.5 58 Z";
    /// <summary>
    /// Slightly narrower at the temples, 34, and tapering sooner to a smaller chin at the same
    /// depth, so beards meet it at the same height.
    /// </summary>
    public const string SoftFace = "M33 44 Q32 24 50 24 Q68 24 67 44 L66 55 Q64 66 55 75 Q50 78.5 45 75 Q36 66 34 55 Z";
    /// <summary>
    /// Widens downward, from 38 at the temples to 42 at y = 62, and its chin reaches y = 79. A
    /// beard has to go lower than that to cover it; the short one ends at 81.5.
    /// </summary>
    public const string HeavyFace = "M31 44 Q31 25 50 25 Q69 25 69 44 L71 62 Q69 74 59 78 Q50 80 41 78 Q31 74 29 62 Z";

    /// <summary>
    /// The long and braided shapes are closed right across the face, so they have to be painted
    /// before the head or they would hide it. The bun ends at y = 21 while its front hair begins at
    /// y = 17, and this overlap leaves no gap between them.
    /// </summary>
    public static readonly Dictionary<Haircut, PortraitPiece[]> HairBack = new()
    {
        [Haircut.Long] = [new(PieceRole.Hair, -.25f,
            "M29 46 Q24 14 50 14 Q76 14 71 46 Q72 70 80 88 Q68 96 58 88 L42 88 Q32 96 20 88 Q28 70 29 46 Z")],
        [Haircut.Braids] = [new(PieceRole.Hair, -.2f, "M30 50 Q26 15 50 15 Q74 15 70 50 L66 70 L34 70 Z")],
        [Haircut.Bun] = [new(PieceRole.Hair, -.05f, "M40 16 Q38 4 50 4 Q62 4 60 16 Q56 21 50 21 Q44 21 40 16 Z")],
    };

    /// <summary>
    /// These leave the face open: the inner edge of the short cut ends at x = 33.5 and 66.5, one
    /// unit inside the temples of Face, so no gap shows at the side. Gloss pieces follow the hair
    /// they lie on and sit mainly on the left, so they must not be mirrored.
    /// </summary>
    public static readonly Dictionary<Haircut, PortraitPiece[]> HairFront = new()
    {
        [Haircut.Short] = [new(PieceRole.Hair, 0, "M31 50 Q26 17 50 17 Q74 17 69 50 L66.5 44 Q67 35 60 32 Q50 35 40 31 Q33 36 33.5 44 Z")],
        [Haircut.Swept] =
        [
            new(PieceRole.Hair, 0, "M31 52 Q25 27 38 18 Q54 8 68 20 Q76 30 69 52 L66.5 43 Q66 34 56 30 Q44 33 34 43 Z"),
            new(PieceRole.Gloss, .34f, "M34 38 Q36 22 56 17 Q44 24 40 34 Z"),
        ],
        [Haircut.Long] =
        [
            new(PieceRole.Hair, .02f,
                "M50 25 Q38 28 34 44 Q35 58 29 74 Q24 58 28 40 Q30 14 50 14 Q70 14 72 40 Q76 58 71 74 Q65 58 66 44 Q62 28 50 25 Z"),
            new(PieceRole.Gloss, .34f, "M32 40 Q33 20 48 17 Q38 24 35 38 Z"),
        ],
        [Haircut.Braids] =
        [
            new(PieceRole.Hair, .02f, "M50 26 Q38 28 33 46 Q28 20 50 15 Q72 20 67 46 Q62 28 50 26 Z"),
            new(PieceRole.Hair, .08f,
                "M29 46 Q24 54 29 60 Q23 66 28 73 Q22 79 27 86 Q25 92 29 97 Q35 92 33 86 Q37 79 33 73 Q37 66 33 60 Q37 52 34 46 Z", true),
            new(PieceRole.Trim, 0, "M26 84 L34 84 L34 88 L26 88 Z", true),
        ],
        [Haircut.Mohawk] =
        [
            new(PieceRole.Hair, 0, "M42 33 Q40 6 52 3 Q62 8 58 33 Q50 29 42 33 Z"),
            new(PieceRole.Gloss, .34f, "M44 28 Q43 12 50 7 Q47 18 48 28 Z"),
        ],
        [Haircut.Bun] =
        [
            new(PieceRole.Hair, .02f, "M32 48 Q27 17 50 17 Q73 17 68 48 Q66 34 50 27 Q36 33 32 48 Z"),
            new(PieceRole.Gloss, .34f, "M34 36 Q37 22 50 20 Q41 26 38 34 Z"),
        ],
    };

    /// <summary>
    /// The left half of a moustache, with its straight edge on x = 50 from y = 64 to 68. It needs
    /// Mirrored to be whole: the tip at x = 33 then has its partner at 67.
    /// </summary>
    const string Lip = "M50 64 Q44 61 38 66 Q36 69 33 68 Q38 74 46 70 L50 68 Z";

    /// <summary>
    /// Where a moustache lies on a beard it is toned .14 against -.04, or the two would run
    /// together in one colour. In the braided beard the side clasp is mirrored to sit on the tails
    /// at x = 38 and 62, while the middle one already spans x = 50 and is drawn once.
    /// </summary>
    public static readonly Dictionary<Beard, PortraitPiece[]> Beards = new()
    {
        [Beard.Moustache] = [new(PieceRole.Hair, .06f, Lip, true)],
        [Beard.Short] = [new(PieceRole.Hair, -.06f,
            "M33 52 Q36 64 42 65 Q50 61 58 65 Q64 64 67 52 Q68 70 58 79 Q50 84 42 79 Q32 70 33 52 Z")],
        [Beard.Full] =
        [
            new(PieceRole.Hair, -.04f,
                "M32 50 Q35 64 42 64 Q50 60 58 64 Q65 64 68 50 Q73 74 64 88 Q56 99 50 102 Q44 99 36 88 Q27 74 32 50 Z"),
            new(PieceRole.Hair, .14f, Lip, true),
        ],
        [Beard.Braided] =
        [
            new(PieceRole.Hair, -.04f,
                "M31 50 Q35 64 42 64 Q50 60 58 64 Q65 64 69 50 Q76 76 67 90 L62 106 L57 92 L50 110 L43 92 L38 106 L33 90 Q24 76 31 50 Z"),
            new(PieceRole.Hair, .14f, Lip, true),
            new(PieceRole.Trim, 0, "M35 93 L41 93 L40.5 98 L35.5 98 Z", true),
            new(PieceRole.Trim, 0, "M47 97 L53 97 L52.5 102 L47.5 102 Z"),
        ],
    };

    /// <summary>
    /// Horns and wings come before the metal, which covers their roots: a horn ends at x = 33,
    /// inside a helmet edge near 30. Gems use the Cloth role and so match the clothes.
    /// </summary>
    public static readonly Dictionary<Helm, PortraitPiece[]> Helms = new()
    {
        [Helm.Crown] =
        [
            new(PieceRole.Trim, .05f, "M30 34 L27 14 L37 22 L42 8 L50 20 L58 8 L63 22 L73 14 L70 34 Q50 28 30 34 Z"),
            new(PieceRole.Trim, -.25f, "M30 34 L29.4 29 Q50 23 70.6 29 L70 34 Q50 28 30 34 Z"),
            new(PieceRole.Cloth, .2f, "M50 23 L53 26.5 L50 30 L47 26.5 Z"),
        ],
        [Helm.Circlet] =
        [
            new(PieceRole.Trim, .1f, "M32 37 Q50 30 68 37 L68 33.5 Q58 30 50 25 Q42 30 32 33.5 Z"),
            new(PieceRole.Cloth, .3f, "M50 26 L53 31 L50 36 L47 31 Z"),
        ],
        [Helm.Nasal] =
        [
            new(PieceRole.Metal, .05f, "M30 48 Q26 10 50 8 Q74 10 70 48 L67 43 Q60 40 54 41 L53 59 L50 62 L47 59 L46 41 Q40 40 33 43 Z"),
            new(PieceRole.Trim, 0, "M30 47 Q30 38 50 36 Q70 38 70 47 L67 43 Q50 37 33 43 Z"),
            new(PieceRole.Trim, .1f, "M48 8 L52 8 L52 37 L48 37 Z"),
        ],
        [Helm.Horned] =
        [
            new(PieceRole.Bone, .1f, "M31 34 Q12 34 10 10 Q18 22 33 22 Z", true),
            new(PieceRole.Metal, 0, "M30 47 Q27 13 50 12 Q73 13 70 47 Q62 36 50 37 Q38 36 30 47 Z"),
            new(PieceRole.Trim, -.05f, "M30 47 Q30 36 50 31 Q70 36 70 47 Q62 37 50 37 Q38 37 30 47 Z"),
        ],
        [Helm.Winged] =
        [
            new(PieceRole.Bone, .3f, "M32 38 Q18 36 12 8 Q20 16 24 15 Q22 8 24 4 Q32 14 37 28 Z", true),
            new(PieceRole.Metal, .1f, "M30 46 Q26 14 50 10 Q74 14 70 46 L66 40 Q58 38 50 46 Q42 38 34 40 Z"),
            new(PieceRole.Trim, .1f, "M50 22 L55 32 L50 46 L45 32 Z"),
        ],
        [Helm.Hood] =
        [
            new(PieceRole.Cloth, -.05f,
                "M50 8 Q24 12 24 48 Q24 74 14 92 Q34 100 42 88 Q32 72 32.5 46 Q34 26 50 23 "
                + "Q66 26 67.5 46 Q68 72 58 88 Q66 100 86 92 Q76 74 76 48 Q76 12 50 8 Z"),
            new(PieceRole.Trim, 0,
                "M42 88 Q30 72 31 46 Q32 24 50 21 Q68 24 69 46 Q70 72 58 88 Q66 72 66 46 Q65 28 50 25 Q35 28 34 46 Q34 72 42 88 Z"),
        ],
    };

    /// <summary>What shows behind the shoulder.</summary>
    public static readonly Dictionary<Arms, PortraitPiece[]> Weapons = new()
    {
        [Arms.Sword] =
        [
            new(PieceRole.Hair, -.3f, "M76 78 L85 52 L90 54 L81 80 Z"),
            new(PieceRole.Trim, 0, "M68 68 L93 77 L91 83 L66 74 Z"),
            new(PieceRole.Trim, .15f, "M88 44 L94 51 L87 57 L82 50 Z"),
        ],
        [Arms.Bow] =
        [
            new(PieceRole.Hair, -.1f, "M70 112 Q108 66 78 14 L73 17 Q98 66 65 112 Z"),
            new(PieceRole.Bone, .2f, "M75 16 L76 16 L69 112 L67.5 112 Z"),
            new(PieceRole.Trim, 0, "M88 56 L94 56 L93 72 L87 71 Z"),
        ],
        [Arms.Staff] =
        [
            new(PieceRole.Hair, -.2f, "M83 34 L87 34 L87 112 L83 112 Z"),
            new(PieceRole.Trim, 0, "M74 18 Q74 36 85 38 Q96 36 96 18 Q92 30 85 31 Q78 30 74 18 Z"),
            new(PieceRole.Cloth, .45f, "M85 10 L92 19 L85 28 L78 19 Z"),
        ],
        [Arms.Axe] =
        [
            new(PieceRole.Hair, -.2f, "M82 24 L87 24 L84 112 L79 112 Z"),
            new(PieceRole.Metal, .1f, "M84 28 Q94 20 100 16 Q106 36 98 54 Q92 46 83 44 Z"),
            new(PieceRole.Metal, -.1f, "M84 28 L72 34 L83 44 Z"),
        ],
    };

    /// <summary>
    /// The lowest cloth runs to y = 112, the bottom of the picture, so no gap shows under the
    /// shoulders. The robe's two trims cross the middle and are written out as a pair, each x being
    /// 100 minus the other's, so change both together. The leather strap runs from one shoulder to
    /// the other side and is therefore not mirrored; its buckle covers it at x = 50, where the
    /// strap lies between about y = 95 and 102.
    /// </summary>
    public static readonly Dictionary<Clothes, PortraitPiece[]> Wear = new()
    {
        [Clothes.Plate] =
        [
            new(PieceRole.Cloth, -.1f, "M10 112 Q14 92 36 86 L64 86 Q86 92 90 112 Z"),
            new(PieceRole.Metal, -.08f, "M28 92 Q50 102 72 92 L76 112 L24 112 Z"),
            new(PieceRole.Metal, .14f, "M2 112 Q0 92 16 86 Q32 82 38 94 L33 112 Z", true),
            new(PieceRole.Trim, 0, "M4 98 Q18 88 37 97 L38 94 Q32 82 16 86 Q6 90 4 98 Z", true),
            new(PieceRole.Metal, .02f, "M35 80 Q50 91 65 80 L68 91 Q50 102 32 91 Z"),
            new(PieceRole.Trim, .1f, "M50 95 L55 101 L50 107 L45 101 Z"),
        ],
        [Clothes.Robe] =
        [
            new(PieceRole.Cloth, 0, "M6 112 Q10 92 34 83 L50 96 L66 83 Q90 92 94 112 Z"),
            new(PieceRole.Bone, .1f, "M38 84 L50 108 L62 84 L56 82 L50 90 L44 82 Z"),
            new(PieceRole.Trim, 0, "M33 82 L39 80 L53 106 L50 112 Z"),
            new(PieceRole.Trim, 0, "M67 82 L61 80 L47 106 L50 112 Z"),
            new(PieceRole.Metal, .3f, "M50 98 L54 103 L50 108 L46 103 Z"),
        ],
        [Clothes.Fur] =
        [
            new(PieceRole.Cloth, -.1f, "M8 112 Q14 94 36 88 L64 88 Q86 94 92 112 Z"),
            new(PieceRole.Bone, -.3f,
                "M2 106 L6 94 L12 96 L16 86 L23 89 L29 81 L35 85 L40 80 L50 90 L60 80 L65 85 L71 81 L77 89 L84 86 L88 96 L94 94 L98 106 "
                + "L88 104 L82 109 L74 101 L68 106 L60 98 L50 108 L40 98 L32 106 L26 101 L18 109 L12 104 Z"),
            new(PieceRole.Trim, 0, "M50 96 L55 101 L50 106 L45 101 Z"),
        ],
        [Clothes.Leather] =
        [
            new(PieceRole.Cloth, 0, "M10 112 Q14 92 36 85 L50 92 L64 85 Q86 92 90 112 Z"),
            new(PieceRole.Hair, -.3f, "M6 112 Q8 93 24 88 L36 92 L32 112 Z", true),
            new(PieceRole.Hair, -.4f, "M28 88 L34 85 L76 112 L66 112 Z"), new(PieceRole.Trim, .1f, "M46 94 L54 98 L52 104 L44 100 Z"),
        ],
    };
}
