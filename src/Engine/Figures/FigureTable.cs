/*
 * Holds the figures as data and turns a name into a row. Find splits a trailing number off the
 * name, looks for the rest in Rows, then in the two dragon tables, and hands names it does not
 * know to the lover, child and town figures. A number on a known figure selects clothes made for
 * exactly that name, or else a pair of colours from a short list that repeats. Variants are copies
 * made with "with", so the tables keep their values. Row is the strict way in, for plain ids of
 * Rows alone.
 */
using static Crownmere.Engine.Figures.Dyes;
using static Crownmere.Engine.Palette;

namespace Crownmere.Engine.Figures;

/// <summary>One row for each family of figures.</summary>
public static class FigureTable
{
    /// <summary>
    /// Ids must be unique across this table and the dragon tables, because Find takes the first
    /// match and a later twin would never be reached. An id must not end in an underscore and a
    /// positive number either, since Find would cut that off as a skin. The six colours of a Paint
    /// have the same type and go by position, so two swapped ones still compile. What a row leaves
    /// out falls back to the defaults of FigureRow: "wolf" names no height and gets 1.8, "ogre"
    /// sets 2.5.
    /// </summary>
    public static readonly FigureRow[] Rows =
    [
        // Paint: skin, hair, cloth, accent, metal, glow.
        new("captain", Body.Fighter, new(Fair, Umber, Royal, Crimson, Steel, Azure),
            Face.Stern, Hair.None, Hat.Plume, Outfit.Plate, Arm.Sword, Arm.Shield, Back.Cape),
        new("aldric", Body.Fighter, new(Fair, Umber, Teal, Gold, Steel, Azure),
            Face.Calm, Hair.Beard, Hat.Crown, Outfit.Plate, Arm.Sword, Arm.Shield, Back.Cape),
        new("duelist", Body.Fighter, new(Fair, Gold, Crimson, Snow, Snow, Jade),
            Face.Keen, Hair.Tail, Hat.Halo, Outfit.Plate, Arm.GreatSword, Arm.None, Back.Cape, Bulk: 0.85f),
        new("raider", Body.Fighter, new(Tan, Ember, Forest, Orange, Slate, Azure),
            Face.Brute, Hair.Beard, Hat.Horns, Outfit.Fur, Arm.Axe, Arm.Shield, Bulk: 1.25f),
        new("marrow", Body.Fighter, new(Plaster, Slate, Mulberry, Indigo, Slate, Jade),
            Face.Skull, Hair.None, Hat.Crown, Outfit.Bones, Arm.GreatSword, Arm.None, Back.Cape),
        new("ranger", Body.Archer, new(Tan, Ember, Jade, Gold, Steel, Jade),
            Face.Keen, Hair.Braids, Hat.None, Outfit.Leather, Arm.None, Arm.Bow, Back.Quiver, Bulk: 0.85f),
        new("hunter", Body.Archer, new(Brown, Plum, Grape, Ember, Slate, Orange),
            Face.Shade, Hair.None, Hat.Hood, Outfit.Leather, Arm.None, Arm.Bow, Back.Quiver),
        new("lancer", Body.Fighter, new(Deep, Plum, Teal, Gold, Gold, Orange),
            Face.Calm, Hair.Spikes, Hat.None, Outfit.Leather, Arm.Spear, Arm.None, Back.Cape),
        new("shade", Body.Fighter, new(Ash, Mulberry, Slate, Crimson, Steel, Rose),
            Face.Keen, Hair.None, Hat.Mask, Outfit.Leather, Arm.Daggers, Arm.Daggers, Bulk: 0.85f),
        new("sage", Body.Caster, new(Fair, Snow, Indigo, Azure, Steel, Frost),
            Face.Old, Hair.Beard, Hat.Wizard, Outfit.Robe, Arm.Staff, Arm.Tome),
        new("frost", Body.Caster, new(Ash, Frost, Azure, Snow, Snow, Frost),
            Face.Keen, Hair.Long, Hat.Crown, Outfit.Robe, Arm.Orb, Arm.None, Back.Cape, Bulk: 0.85f),
        new("druid", Body.Caster, new(Brown, Grass, Forest, Orange, Steel, Jade),
            Face.Calm, Hair.Long, Hat.Antlers, Outfit.Robe, Arm.Staff),
        new("witch", Body.Caster, new(Fair, Ember, Grape, Orange, Steel, Jade),
            Face.Keen, Hair.Long, Hat.Wizard, Outfit.Robe, Arm.Orb, Bulk: 0.85f),
        new("monk", Body.Fighter, new(Tan, Umber, Orange, Crimson, Steel, Azure),
            Face.Stern, Hair.Beard, Hat.None, Outfit.Bare, Bulk: 1.15f),
        new("squire", Body.Fighter, new(Fair, Straw, Leaf, Snow, Steel, Azure),
            Face.Calm, Hair.Short, Hat.Helm, Outfit.Leather, Arm.Sword, Arm.Shield, Bulk: 0.9f, HeadSize: 1.08f),
        new("poacher", Body.Archer, new(Tan, Umber, Wood, Leaf, Slate, Jade),
            Face.Calm, Hair.Short, Hat.Hood, Outfit.Leather, Arm.None, Arm.Bow, Back.Quiver, Bulk: 0.9f),
        new("acolyte", Body.Caster, new(Brown, Umber, Snow, Gold, Gold, Gold),
            Face.Calm, Hair.Braids, Hat.None, Outfit.Robe, Arm.Staff, Arm.Tome, Bulk: 0.85f),
        new("berserk", Body.Fighter, new(Fair, Orange, Crimson, Umber, Slate, Ember),
            Face.Brute, Hair.Braids, Hat.Horns, Outfit.Bare, Arm.Axe, Arm.Axe, Bulk: 1.15f),
        new("warden", Body.Fighter, new(Deep, Slate, Indigo, Gold, Steel, Azure),
            Face.Stern, Hair.None, Hat.Helm, Outfit.Plate, Arm.Spear, Arm.Shield, Back.Cape, Bulk: 1.25f),
        new("falconer", Body.Archer, new(Tan, Plum, Royal, Gold, Gold, Azure),
            Face.Keen, Hair.Tail, Hat.Plume, Outfit.Leather, Arm.None, Arm.Bow, Back.Cape),
        new("oracle", Body.Caster, new(Deep, Snow, Indigo, Gold, Gold, Frost),
            Face.Calm, Hair.Long, Hat.Halo, Outfit.Robe, Arm.Orb, Arm.Tome, Back.Cape, Bulk: 0.85f),
        new("reaper", Body.Fighter, new(Ash, Slate, Slate, Jade, Steel, Jade),
            Face.Shade, Hair.None, Hat.Hood, Outfit.Robe, Arm.GreatSword, Arm.None, Back.Cape),
        new("alchemist", Body.Caster, new(Olive, Wood, Wood, Jade, Steel, Jade),
            Face.Keen, Hair.Spikes, Hat.Mask, Outfit.Leather, Arm.Orb, Arm.None, Height: 1.5f, HeadSize: 1.15f),
        new("warlock", Body.Caster, new(Ash, Plum, Mulberry, Ember, Slate, Ember),
            Face.Stern, Hair.Beard, Hat.Horns, Outfit.Robe, Arm.Staff, Arm.Orb, Back.Cape),
        new("valkyrie", Body.Winged, new(Fair, Orange, Royal, Snow, Steel, Azure),
            Face.Keen, Hair.Braids, Hat.Plume, Outfit.Plate, Arm.Spear, Arm.Shield, Back.FeatherWings, Bulk: 0.95f),
        new("smith", Body.Fighter, new(Tan, Ember, Wood, Orange, Slate, Orange),
            Face.Stern, Hair.Beard, Hat.Helm, Outfit.Leather, Arm.Mace, Height: 1.45f, Bulk: 1.35f, HeadSize: 1.15f),
        new("dancer", Body.Fighter, new(Brown, Plum, Rose, Gold, Gold, Rose),
            Face.Keen, Hair.Long, Hat.Halo, Outfit.Bare, Arm.Daggers, Arm.Daggers, Bulk: 0.8f),
        new("trapper", Body.Archer, new(Fair, Slate, Umber, Snow, Slate, Frost),
            Face.Old, Hair.Beard, Hat.Hood, Outfit.Fur, Arm.None, Arm.Bow, Back.Quiver, Bulk: 1.15f),
        new("tempest", Body.Caster, new(Fair, Snow, Royal, Azure, Steel, Azure),
            Face.Keen, Hair.Spikes, Hat.None, Outfit.Robe, Arm.Staff, Arm.None, Back.Cape, Bulk: 0.9f),
        new("paladin", Body.Fighter, new(Brown, Umber, Snow, Crimson, Gold, Gold),
            Face.Calm, Hair.Long, Hat.None, Outfit.Plate, Arm.Mace, Arm.Shield, Back.Cape, Bulk: 1.1f),
        new("corsair", Body.Fighter, new(Tan, Slate, Crimson, Gold, Gold, Orange),
            Face.Keen, Hair.Braids, Hat.Plume, Outfit.Leather, Arm.Sword, Arm.Daggers, Back.Cape, Bulk: 0.85f),
        new("dragoon", Body.Winged, new(Tan, Slate, Crimson, Ember, Slate, Ember),
            Face.Stern, Hair.Spikes, Hat.Horns, Outfit.Plate, Arm.GreatSword, Arm.None, Back.SkinWings, Bulk: 1.1f),
        new("ogre", Body.Giant, new(Olive, Umber, Wood, Crimson, Slate, Orange),
            Face.Brute, Hair.None, Hat.None, Outfit.Fur, Arm.Mace, Height: 2.5f),
        new("golem", Body.Giant, new(Slate, Grass, Slate, Grass, Slate, Frost),
            Face.Stone, Hair.None, Hat.None, Outfit.Rock, Back: Back.Spikes, Height: 2.6f),
        new("lich", Body.Caster, new(Plaster, Slate, Slate, Mulberry, Gold, Jade),
            Face.Skull, Hair.None, Hat.Crown, Outfit.Robe, Arm.Staff, Arm.Tome, Back.Cape, Height: 2.2f),
        new("wolf", Body.Beast, new(Slate, Slate, Slate, Royal, Steel, Orange), Hair: Hair.Mane, Outfit: Outfit.Bare),
        new("boar", Body.Beast, new(Wood, Umber, Umber, Crimson, Steel, Gold), Face.Brute, Hair.Mane, Outfit: Outfit.Plate, Bulk: 1.2f),
        new("seraph", Body.Winged, new(Fair, Gold, Snow, Azure, Gold, Azure),
            Face.Calm, Hair.Long, Hat.Halo, Outfit.Plate, Arm.Spear, Arm.None, Back.FeatherWings, Bulk: 0.9f),
        new("fiend", Body.Winged, new(Ash, Plum, Mulberry, Crimson, Slate, Ember),
            Face.Stern, Hair.Spikes, Hat.None, Outfit.Bare, Arm.Claws, Arm.Claws, Back.SkinWings),
        new("drake", Body.Dragon, new(Ember, Umber, Ember, Orange, Steel, Gold), Back: Back.SkinWings, Height: 2.1f),
        new("wyrm", Body.Dragon, new(Azure, Umber, Azure, Frost, Steel, Frost), Back: Back.SkinWings, Height: 2.1f),
        new("runestone", Body.Object, new(Slate, Slate, Royal, Azure, Steel, Frost), Right: Arm.Orb),
        new("ballista", Body.Object, new(Slate, Slate, Royal, Crimson, Steel, Frost), Right: Arm.Bow),
        new("totem", Body.Object, new(Slate, Slate, Jade, Ember, Steel, Gold)),
    ];

    /// <summary>The forms that a lord's dragon takes as it gets nobler, from the hatchling on.</summary>
    static readonly FigureRow[] s_dragons =
    [
        new("lair_model1", Body.Dragon, new(Jade, Umber, Leaf, Amber, Steel, Gold), Back: Back.SkinWings, Height: 1.5f, Bulk: 1.05f,
            HeadSize: 1.5f),
        new("lair_model2", Body.Dragon, new(Azure, Umber, Azure, Frost, Steel, Frost), Hat: Hat.Plume, Back: Back.SkinWings, Height: 1.9f,
            Bulk: 0.85f),
        new("lair_model3", Body.Dragon, new(Indigo, Umber, Indigo, Rose, Steel, Rose), Hat: Hat.Antlers, Back: Back.SkinWings,
            Height: 2.1f),
        new("lair_model4", Body.Dragon, new(Gold, Umber, Gold, Crimson, Steel, Ember), Face.Brute, Hat: Hat.Plume, Outfit: Outfit.Plate,
            Back: Back.SkinWings, Height: 2.3f, Bulk: 1.2f),
        new("lair_model5", Body.Dragon, new(Slate, Umber, Slate, Ember, Steel, Orange), Face.Brute, Hat: Hat.Crown, Back: Back.SkinWings,
            Height: 2.5f, Bulk: 1.3f, HeadSize: 1.1f),
        new("lair_model6", Body.Dragon, new(Snow, Umber, Snow, Gold, Gold, Azure), Hat: Hat.Antlers, Back: Back.FeatherWings, Height: 2.6f,
            Bulk: 1.05f),
    ];

    /// <summary>The young dragons of festivals, which are all head.</summary>
    static readonly FigureRow[] s_youngDragons =
    [
        new("baby_dragon1", Body.Dragon, new(Grass, Umber, Grass, Amber, Steel, Gold), Back: Back.SkinWings, Height: 1.2f, Bulk: 1.15f,
            HeadSize: 1.75f),
        new("baby_dragon2", Body.Dragon, new(Frost, Umber, Azure, Snow, Steel, Frost), Hat: Hat.Plume, Back: Back.FeatherWings,
            Height: 1.2f, Bulk: 1.1f, HeadSize: 1.75f),
        new("baby_dragon3", Body.Dragon, new(Ember, Umber, Ember, Gold, Steel, Orange), Hat: Hat.Horns, Back: Back.SkinWings, Height: 1.2f,
            Bulk: 1.2f, HeadSize: 1.75f),
        new("baby_dragon4", Body.Dragon, new(Gold, Umber, Gold, Rose, Gold, Rose), Hat: Hat.Crown, Back: Back.FeatherWings, Height: 1.25f,
            Bulk: 1.1f, HeadSize: 1.75f),
    ];

    /// <summary>What heroes can wear besides their own clothes: velvet for feasts (1) and leather for the road (2).</summary>
    static readonly (string Name, Outfit Outfit, Hat Hat, Hair Hair, Back Back, SKColor Cloth, SKColor Accent)[] s_clothes =
    [
        ("captain_1", Outfit.Doublet, Hat.Beret, Hair.Short, Back.Cape, Crimson, Gold),
        ("captain_2", Outfit.Jerkin, Hat.Brim, Hair.Short, Back.Cape, Wood, Crimson),
        ("ranger_1", Outfit.Gown, Hat.Halo, Hair.Braids, Back.None, Mulberry, Rose),
        ("ranger_2", Outfit.Jerkin, Hat.Brim, Hair.Braids, Back.Quiver, Wood, Leaf),
        ("sage_1", Outfit.Court, Hat.Beret, Hair.Beard, Back.None, Mulberry, Gold),
        ("sage_2", Outfit.Coat, Hat.Brim, Hair.Beard, Back.Pack, Umber, Azure),
        ("lancer_1", Outfit.Gown, Hat.Halo, Hair.Spikes, Back.None, Violet, Gold),
        ("lancer_2", Outfit.Coat, Hat.None, Hair.Spikes, Back.None, Tile, Teal),
        ("seraph_1", Outfit.Gown, Hat.Crown, Hair.Long, Back.FeatherWings, Royal, Snow),
        ("seraph_2", Outfit.Jerkin, Hat.None, Hair.Tail, Back.FeatherWings, Wood, Snow),
        ("shade_1", Outfit.Doublet, Hat.Beret, Hair.Tail, Back.Cape, Grape, Crimson),
        ("shade_2", Outfit.Coat, Hat.Brim, Hair.Tail, Back.None, Plum, Crimson),
        ("frost_1", Outfit.Gown, Hat.Crown, Hair.Long, Back.None, Indigo, Frost),
        ("frost_2", Outfit.Coat, Hat.Halo, Hair.Long, Back.None, Umber, Azure),
        ("squire_1", Outfit.Doublet, Hat.Beret, Hair.Short, Back.None, Royal, Gold),
        ("squire_2", Outfit.Jerkin, Hat.None, Hair.Short, Back.Pack, Earth, Leaf),
        ("raider_1", Outfit.Court, Hat.Crown, Hair.Beard, Back.None, Crimson, Gold),
        ("raider_2", Outfit.Jerkin, Hat.None, Hair.Mane, Back.Cape, Umber, Orange),
        ("poacher_1", Outfit.Doublet, Hat.Beret, Hair.Short, Back.Quiver, Forest, Gold),
        ("poacher_2", Outfit.Coat, Hat.Brim, Hair.Short, Back.Quiver, Wood, Crimson),
    ];

    /// <summary>Cloth and accent of other skins, after a figure's own colours.</summary>
    static readonly (SKColor Cloth, SKColor Accent)[] s_skins =
        [(Crimson, Amber), (Teal, Snow), (Violet, Glow), (Plum, Leaf), (Snow, Sky), (Forest, Brass)];

    /// <summary>A figure, or one of its skins: "captain", "captain_2". Null for an unknown name.</summary>
    public static FigureRow? Find(string name)
    {
        // Gives -1 without an underscore. The test for more than 0 below rules that out, and also
        // a name that starts with its only underscore, which would leave an empty id. A null name
        // throws here.
        var ending = name.LastIndexOf('_');
        // Zero means no skin. "captain_2" has its underscore at 7 and gives skin 2 with the id
        // "captain". In "lair_model1" the ending is "model1", which is no number, so the skin
        // stays 0 and the name is kept whole; "lair_model1_2" is the first dragon in skin 2. An
        // ending too large for an int fails to parse and counts as 0 as well.
        var skin = ending > 0 && int.TryParse(name.AsSpan(ending + 1), out var number) ? number : 0;
        // The name is cut only for a positive skin; with 0 or a negative number the whole name
        // must equal an id, so "captain_0" finds nothing in these tables. The comparison is exact,
        // upper and lower case included. The tables are searched in the order in which they are
        // joined, the main one first.
        var row = Rows.Concat(s_dragons).Concat(s_youngDragons).FirstOrDefault(row => row.Id == (skin > 0 ? name[..ending] : name));
        // The full name goes on, not the cut one, because a number at the end can mean something
        // else there: for "model_MM3_2" the 2 was split off above as a skin, but LoverFigures
        // reads it as the second dress. The first of the three that knows the name wins, and if
        // none does, the caller gets null and has to deal with it.
        if (row is null) return LoverFigures.Find(name) ?? ChildFigures.Find(name) ?? TownFigures.Find(name);
        // The plain name returns the table's own row, not a copy. Below this line the skin is at
        // least 1, since a negative one passes the search only if an id ends that way, and none
        // does. The index into the skins relies on that.
        if (skin == 0) return row;
        // The entries are value tuples, so Array.Find returns one with a null Name when nothing
        // fits, never null itself; the pattern on Name is what tells a hit from a miss. Clothes
        // win over the colour list, so "captain_2" becomes a jerkin, a brimmed hat and short hair
        // in Wood and Crimson, while "witch_2", which has no entry, goes on to the skins below.
        // Face, weapons, build and the other four colours stay those of the figure.
        if (Array.Find(s_clothes, clothes => clothes.Name == name) is { Name: not null } worn)
            return row with
            {
                Outfit = worn.Outfit,
                Hat = worn.Hat,
                Hair = worn.Hair,
                Back = worn.Back,
                Paint = row.Paint with { Cloth = worn.Cloth, Accent = worn.Accent },
            };
        // Skins count from 1 and the list from 0, and the remainder lets any higher number start
        // over: with six pairs, 1 and 7 both give Crimson and Amber. "captain_3" has no clothes of
        // its own and gets the third pair, not the first, because the numbers used by clothes are
        // not skipped.
        var (cloth, accent) = s_skins[(skin - 1) % s_skins.Length];
        // The Id stays that of the plain figure, here and for clothes, so "captain" and
        // "captain_3" cannot be told apart by it. Whatever keeps results of Find for later should
        // go by the name that was asked for, or one skin would stand in for another.
        return row with { Paint = row.Paint with { Cloth = cloth, Accent = accent } };
    }

    /// <summary>
    /// Looks in Rows only and takes the id as it is, so dragons, lovers and names with a skin
    /// number are not found. An unknown id throws an InvalidOperationException where Find would
    /// return null; use this for ids that are fixed in code and Find for names that come from data.
    /// </summary>
    public static FigureRow Row(string id) => Rows.First(row => row.Id == id);
}
