using Crownmere.Engine.Figures;

namespace Crownmere.Engine;

/// <summary>
/// Faces: "portrait_sylwen" for those drawn up here, "portrait_captain" for those who fight as figures (with "_skin_2" in other clothes),
/// and for any other name a face that is always the same.
/// "@" and a quality or a button colour choose the backdrop: "portrait_sylwen@5", "portrait_raider@crimson".
/// </summary>
sealed class PortraitRecipes : IRecipes
{
    static readonly Dictionary<string, Portrait> Known = new()
    {
        ["aldric"] = new(Race.Human, Haircut.Swept, Beard.Short, Helm.Crown, Clothes.Plate, Portrait.Skins[0], Palette.Umber,
            Palette.Teal, Palette.Teal, Arms.Sword),
        ["sylwen"] = new(Race.Elf, Haircut.Long, Beard.None, Helm.Circlet, Clothes.Robe, Portrait.Skins[0], Palette.Straw.Tone(.3f),
            Palette.Leaf.Tone(-.2f), Palette.Leaf, Arms.Bow, Woman: true),
        ["borrim"] = new(Race.Dwarf, Haircut.Braids, Beard.Braided, Helm.Horned, Clothes.Fur, Portrait.Skins[1], Palette.Tile,
            Palette.Slate, Palette.Sky, Arms.Axe),
        ["gorrash"] = new(Race.Orc, Haircut.Mohawk, Beard.None, Helm.None, Clothes.Leather, Portrait.OrcSkin, Palette.Umber.Tone(-.3f),
            Palette.Wood, Palette.Amber, Arms.Axe, Scar: true),
        ["vesper"] = new(Race.Undead, Haircut.None, Beard.None, Helm.Hood, Clothes.Robe, Portrait.BoneSkin, Palette.Heather,
            Palette.Violet.Tone(-.45f), Palette.Teal, Arms.Staff),
        ["amara"] = new(Race.Human, Haircut.Bun, Beard.None, Helm.None, Clothes.Plate, Portrait.Skins[2], Palette.Umber.Tone(-.4f),
            Palette.Crimson, Palette.Umber, Arms.Sword, Woman: true),
        ["osgar"] = new(Race.Human, Haircut.Short, Beard.Full, Helm.Nasal, Clothes.Plate, Portrait.Skins[1], Palette.Iron.Tone(.4f),
            Palette.Sky, Palette.Sky),
        ["runa"] = new(Race.Human, Haircut.Braids, Beard.None, Helm.Winged, Clothes.Plate, Portrait.Skins[0], Palette.Tile.Tone(.05f),
            Palette.Violet, Palette.Leaf, Arms.Sword, Woman: true),
        ["ithil"] = new(Race.Elf, Haircut.Long, Beard.None, Helm.Hood, Clothes.Leather, Portrait.Skins[3], Palette.Snow, Palette.Forest,
            Palette.Amber, Arms.Bow),
        ["cassio"] = new(Race.Human, Haircut.None, Beard.Moustache, Helm.None, Clothes.Robe, Portrait.Skins[3], Palette.Ink,
            Palette.Amber.Tone(-.2f), Palette.Umber),
        ["hild"] = new(Race.Dwarf, Haircut.Swept, Beard.Full, Helm.None, Clothes.Leather, Portrait.Skins[0],
            Palette.Amber.Mix(Palette.Tile, .5f), Palette.Umber, Palette.Sky, Arms.Axe),
        ["mokk"] = new(Race.Orc, Haircut.None, Beard.None, Helm.Nasal, Clothes.Fur, Portrait.OrcSkin.Mix(Palette.Slate, .3f),
            Palette.Umber, Palette.Crimson, Palette.Crimson),
    };

    public void Add(SpriteBook.Writer book)
    {
        foreach (var (name, who) in Known) book.Add("portrait_" + name, Recipe(who, Palette.Teal));
        book.AddPattern(@"portrait_(.+?)(?:@(\w+))?", match =>
        {
            var (name, backdrop) = (match.Groups[1].Value, Backdrop(match.Groups[2].Value));
            return FigureTable.Find(name.Replace("_skin_", "_")) is { } figure ? FigureBust.Portrait(figure, backdrop)
                : Recipe(Known.GetValueOrDefault(name) ?? Portrait.Of(name), backdrop);
        });
    }

    static SpriteRecipe Recipe(Portrait who, SKColor backdrop) => new(100, 112, (canvas, box) =>
    {
        using var clip = Brush.Cut(box, 7);
        canvas.Inside(clip, () => Portraits.Draw(canvas, box, who, backdrop));
    }) { Margin = 0 };

    static SKColor Backdrop(string name) => name switch
    {
        "crimson" => Palette.Crimson, "amber" => Palette.Amber, "iron" => Palette.Iron, "leaf" => Palette.Leaf, "sky" => Palette.Sky,
        "violet" => Palette.Violet,
        [>= '1' and <= '6'] => Palette.Quality(name[0] - '0'), _ => Palette.Teal,
    };
}
