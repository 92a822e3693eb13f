/*
 * Draws the pictures of three suits from shared tables of shapes and finishes. Add registers two
 * name patterns, whose digits become indexes into s_suits and s_pieces. Part makes a single piece,
 * and Suit paints a banner and then sets the same pieces on it at the spots of s_stand, so a
 * change to a piece or finish shows in both kinds of picture.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>The lord's suits: each part by itself, and the whole suit before its banner.</summary>
sealed class SuitArt : IRecipes
{
    const float Width = 176, Height = 156;
    /// <summary>
    /// These are indexes into s_pieces, so both must keep the same order. The ring at index 5 has
    /// no name here, as it is drawn only by itself and not on the stand.
    /// </summary>
    const int Helmet = 0, Weapon = 1, Gloves = 2, Armour = 3, Boots = 4;

    static readonly EquipmentArt.Gear[] s_pieces = [EquipmentArt.Gear.Helm, EquipmentArt.Gear.Lance, EquipmentArt.Gear.Gloves,
        EquipmentArt.Gear.Coat, EquipmentArt.Gear.Boots, EquipmentArt.Gear.Ring];

    static readonly (Finish Body, Finish Trim, Finish Jewel, SKColor Banner)[] s_suits =
    [
        (Finish.Leaf, Finish.Gold, Finish.Cream, Palette.Forest), (Finish.Steel, Finish.Blood, Finish.Gold, Palette.Crimson),
        (Finish.Magic, Finish.Gold, Finish.Blood, Palette.Heather),
    ];

    /// <summary>Where the parts hang, from the back to the front.</summary>
    static readonly (int Place, float X, float Y, float Size)[] s_stand =
        [(Weapon, 108, 22, 62), (Boots, 106, 92, 46), (Gloves, 24, 92, 44), (Armour, 44, 46, 84), (Helmet, 60, 0, 54)];

    public void Add(SpriteBook.Writer book)
    {
        // Digits count from 1 and the tables from 0: SP2_4 is suit 1, place 3, a coat in steel
        // with blood trim. The ranges in the patterns must fit the lengths of the tables.
        book.AddPattern("SP([1-3])_([1-6])",
            static match => Part(match.Groups[1].Value[0] - '1', match.Groups[2].Value[0] - '1'));
        book.AddPattern("suit_([1-3])", static match => Suit(match.Groups[1].Value[0] - '1'));
    }

    static SpriteRecipe Part(int suit, int place) =>
        EquipmentArt.Piece(s_pieces[place], s_suits[suit].Body, s_suits[suit].Trim, s_suits[suit].Jewel);

    static SpriteRecipe Suit(int suit) => new(Width, Height, (canvas, box) =>
    {
        canvas.Save();
        canvas.Translate(box.Left, box.Top);
        canvas.Scale(box.Width / Width, box.Height / Height);
        using var banner = Brush.Svg("M22 6 L154 6 L154 128 L88 152 L22 128 Z");
        canvas.Fill(banner, s_suits[suit].Banner.Tone(.1f), s_suits[suit].Banner.Tone(-.5f));
        canvas.Glow(88, 70, 84, Palette.Glow.Fade(.35f));
        canvas.Line(banner, Palette.Ink, 5);
        canvas.Line(banner, Palette.Brass, 2.5f);
        foreach (var (place, x, y, size) in s_stand)
            Part(suit, place).Paint(canvas, Brush.Box(x, y, size, size));
        canvas.Restore();
    });
}
