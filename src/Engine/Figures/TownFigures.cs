/*
 * Keeps a fixed list of figures, each with body, colours, face, hair and whatever gear or build
 * sets it apart, and looks them up by Id. The rows are made once and Find hands out the row
 * itself, so its callers share it. A name without a row gives null, unlike Strangers.Of, which
 * makes somebody up.
 */
using static Crownmere.Engine.Figures.Dyes;
using static Crownmere.Engine.Palette;

namespace Crownmere.Engine.Figures;

/// <summary>People whom one meets in the street, and the lords who begin there.</summary>
static class TownFigures
{
    /// <summary>
    /// Arguments left out take the defaults of FigureRow, so those after a gap must be named.
    /// Height works through SceneFigure.Size: at equal Scale, 1.6 stands about 97 percent as tall
    /// as 1.65. The Ids are the keys for Find, so keep them unique, or the later row is never
    /// found.
    /// </summary>
    static readonly FigureRow[] s_people =
    [
        new("goalkeeper", Body.Fighter, new(Tan, Umber, Leaf, Straw, Steel, Azure), Face.Keen, Hair.Short),
        new("model_TP1", Body.Caster, new(Fair, Umber, Grape, Gold, Gold, Azure), Face.Keen, Hair.Spikes, Outfit: Outfit.Robe,
            Left: Arm.Tome,
            Back: Back.Cape),
        new("model_TP2", Body.Fighter, new(Tan, Snow, Forest, Straw, Steel, Jade), Face.Old, Hair.Braids, Outfit: Outfit.Gown,
            Height: 1.6f, Bulk: 1.05f),
        new("model_TP3", Body.Fighter, new(Tan, Slate, Azure, Straw, Steel, Azure), Face.Old, Hair.Beard, Hat.Hood, Outfit.Leather,
            Right: Arm.Staff),
        new("model_TP4", Body.Fighter, new(Fair, Ember, Tile, Vellum, Steel, Azure), Face.Calm, Hair.Tail, Outfit: Outfit.Gown,
            Bulk: 1.15f),
        new("model_TP5", Body.Fighter, new(Brown, Plum, Wood, Orange, Steel, Azure), Face.Calm, Hair.Short, Right: Arm.Mace, Height: 1.65f,
            HeadSize: 1.08f),
        new("model_TP6", Body.Caster, new(Fair, Snow, Indigo, Gold, Gold, Azure), Face.Old, Hair.Beard, Outfit: Outfit.Robe,
            Left: Arm.Tome),
        new("model_TP7", Body.Caster, new(Deep, Plum, Snow, Slate, Gold, Azure), Face.Calm, Hair.None, Hat.Hood, Outfit.Robe),
        new("model_TP8", Body.Fighter, new(Tan, Ink, Crimson, Gold, Gold, Azure), Face.Calm, Hair.Beard, Hat.Hood, Outfit.Robe,
            Back: Back.Cape, Bulk: 1.25f),
        new("model_TP9", Body.Fighter, new(Fair, Orange, Leaf, Straw, Steel, Azure), Face.Keen, Hair.Spikes, Back: Back.Cape,
            Height: 1.65f, Bulk: 0.9f),
        // The two whom a new lord may become.
        new("nanzhujue", Body.Fighter, new(Fair, Umber, Royal, Gold, Steel, Azure), Face.Keen, Hair.Short, Outfit: Outfit.Plate,
            Right: Arm.Sword, Left: Arm.Shield, Back: Back.Cape),
        new("nvzhujue", Body.Fighter, new(Fair, Orange, Crimson, Gold, Gold, Azure), Face.Keen, Hair.Long, Outfit: Outfit.Plate,
            Right: Arm.Sword, Back: Back.Cape, Bulk: 0.85f),
    ];

    /// <summary>
    /// Compares exactly, capitals included: "Model_TP1" matches no row and gives null, which the
    /// caller must expect.
    /// </summary>
    public static FigureRow? Find(string name) => Array.Find(s_people, row => row.Id == name);
}
