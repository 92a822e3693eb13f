namespace Crownmere.Engine.Figures;

/// <summary>What figures and their magic need beyond <see cref="Palette"/>: skins, and dyes bright enough to read at 95 pixels.</summary>
public static class Dyes
{
    public static readonly SKColor
        Fair = Hex(0xF8CBA4), Tan = Hex(0xDFA073), Brown = Hex(0x9C6242), Deep = Hex(0x704333), Olive = Hex(0x86AA5C), Ash = Hex(0xA4A9C0),
        Gold = Hex(0xF5B83D), Orange = Hex(0xF58B2A), Ember = Hex(0xE5522E), Rose = Hex(0xEB7A9E), Mulberry = Hex(0x84428F),
        Indigo = Hex(0x6F5AD0), Royal = Hex(0x3A5FC4), Azure = Hex(0x3FA2E0), Frost = Hex(0xA9E6F5), Jade = Hex(0x3FB06A),
        Steel = Hex(0x9DB0CC);

    static SKColor Hex(uint rgb) => new(0xFF000000 | rgb);
}
