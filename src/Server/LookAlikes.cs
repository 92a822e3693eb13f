using System.Text;

namespace Crownmere.Server;

/// <summary>
/// Signs that look like plain letters and digits: of other alphabets, in circles, small or raised, or with marks that are easily overlooked.
/// </summary>
static class LookAlikes
{
    /// <summary>Whole alphabets that stand apart, each by its first sign, the plain one, and how many there are.</summary>
    static readonly (int First, char Plain, int Count)[] s_alphabets =
    [
        (0xFF21, 'A', 26), (0xFF41, 'a', 26), (0xFF10, '0', 10), (0x249C, 'a', 26), (0x24B6, 'A', 26), (0x24D0, 'a', 26),
        (0x2460, '1', 9), (0x2080, '0', 10), (0x2074, '4', 6),
        .. Enumerable.Range(0, 26).Select(static i => (0x1D400 + 26 * i, i % 2 == 0 ? 'A' : 'a', 26)),
        .. Enumerable.Range(0, 5).Select(static i => (0x1D7CE + 10 * i, '0', 10)),
    ];

    /// <summary>All others. What doesn't look Latin in an editor stands here by its number.</summary>
    static readonly (char Plain, string Signs)[] s_others =
    [
        ('0', "\u2070\u24EA"), ('1', "\u00B9"), ('2', "\u00B2"), ('3', "\u00B3"),
        ('A', "\u00AAĀĂĄȀȂȦ\u1D2C\u1D43ḀẠẢₐ\u0410\u0391\u1D00ɑ\u13AA"), ('B', "\u1D2E\u1D47ḂḄḆ\u212C\u0412\u0392\u0299\u13F4"),
        ('C', "Ċ\u1D9C\u2102\u212D\u216D\u0421\u1D04\u13DF"), ('D', "\u1D30\u1D48ḊḌḎḐḒ\u2145\u2146\u216E\u0500\u1D05\u13A0Đ"),
        ('E', "ĒĔĖĘȄȆ\u1D31\u1D49ḘḚẸẺₑ\u212F\u2130\u2147\u0415\u0395\u1D07\u13AC"), ('F', "\u1DA0Ḟ\u2131\uA730"),
        ('G', "ĞĠ\u1D33\u1D4DḠ\u210A\u050C\u0262ɡ\u13C0"),
        ('H', "\u02B0\u1D34ḢḤḪẖₕ\u210B\u210C\u210D\u210E\u041D\u0397\u04BA\u029C\u13BBĦ"),
        ('I', "ĪĬĮİȈȊ\u1D35ḬỈỊ\u2110\u2111\u2160\u0406\u0399\u04C0\u026Aı|\u01C0"), ('i', "ᵢ\u2071\u2139\u2148"),
        ('J', "ǰ\u02B2\u1D36\u2149ⱼ\u0408\u1D0A\u13AB"), ('K', "\u1D37\u1D4FḲḴₖ\u212A\u041A\u039A\u1D0B\u13E6"),
        ('L', "\u1D38ḶḺḼ\u2112\u216C\u029F\u13DEŁ"), ('l', "\u02E1ₗ\u2113\u04CF"),
        ('M', "\u1D39\u1D50ṀṂₘ\u2133\u216F\u041C\u039C\u1D0D\u13B7"), ('N', "\u1D3AṄṆṈṊ\u207Fₙ\u2115\u039D\u0274"),
        ('O', "\u00BAŌŎŐƠǪȌȎȮ\u1D3C\u1D52ỌỎₒ\u2134\u041E\u039F\u0555\u1D0F"), ('P', "\u1D3E\u1D56Ṗₚ\u2119\u0420\u03A1\u1D18\u13E2"),
        ('Q', "\u211A\u051A"), ('R', "ȐȒ\u02B3\u1D3FᵣṘṚṞ\u211B\u211C\u211D\u0280\u13A1"), ('S', "Ș\u02E2ṠṢₛ\u0405\uA731\u13DA"),
        ('T', "Ț\u1D40\u1D57ṪṬṮṰẗₜ\u0422\u03A4\u1D1B\u13A2"), ('U', "ŪŬŰŲƯȔȖ\u1D41\u1D58ᵤṲṴṶỤỦ\u1D1C"),
        ('V', "\u1D5BᵥṾ\u2164\u2C7D\u1D20\u13D9"), ('W', "\u02B7\u1D42ẆẈẘ\u051C\u1D21\u13B3"), ('X', "\u02E3Ẋₓ\u2169\u0425\u03A7"),
        ('Y', "Ȳ\u02B8ẎẙỴỶ\u0423\u03A5\u04AE\u028F\u13A9"), ('Z', "Ż\u1DBBẒẔ\u2124\u2128\u0396\u1D22\u13C3"),
    ];

    static readonly Dictionary<Rune, char> s_plain = [];

    static LookAlikes()
    {
        foreach (var (first, plain, count) in s_alphabets)
            for (var i = 0; i < count; i++)
                s_plain[new(first + i)] = (char)(plain + i);
        foreach (var (plain, signs) in s_others)
            foreach (var sign in signs.EnumerateRunes())
            {
                s_plain[sign] = plain;
                s_plain.TryAdd(Rune.ToLowerInvariant(sign), char.ToLowerInvariant(plain));
            }
    }

    /// <summary>The sign as a keyboard has it.</summary>
    public static Rune Plain(Rune sign) => s_plain.TryGetValue(sign, out var plain) ? new(plain) : sign;
}
