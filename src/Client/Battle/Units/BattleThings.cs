/*
 * Registers code-built templates under the resource paths that battles load for graves, chests,
 * money boxes and mines. Each template pairs a path with a fill method, which hangs figures,
 * bursts and a tap target on a new root object.
 */
using Crownmere.Engine.Figures;

namespace Crownmere;

/// <summary>The models of graves, chests and mines.</summary>
sealed class BattleThings : IBuiltIns
{
    static readonly Paint s_paint = new(Palette.Plaster, Palette.Umber, Palette.Wood, Palette.Crimson, Palette.Iron, Palette.Amber);

    /// <summary>
    /// The paths must match the constants in ObjectBuilder, and CreateCorpse looks for the child
    /// "mubei_body" to tilt it. The server grave stays an empty object, since battles without
    /// graphics only need something to place.
    /// </summary>
    public void Add()
    {
        Add("mubei", static thing => AddFigure(thing, "mubei_body", Arm.Shield));
        Add("chest", static thing => FillChest(thing, 1));
        Add("chest_big", static thing => FillChest(thing, 1.4f));
        Add("money/money_box", FillMoneyBox);
        Add("landmine/landmine", static thing => AddFigure(thing, "body", Arm.Mace));
        Add("mubei_server", static _ => { });
    }

    static void FillChest(GameObject thing, float size)
    {
        AddFigure(thing, "body", Arm.Tome, size);
        AddBurst(thing, Chest.Glow, Recipe.Impact, size);
        thing.AddComponent<Chest>();
        MakeTappable(thing, size);
    }

    /// <summary>It raises dust where it falls.</summary>
    static void FillMoneyBox(GameObject thing)
    {
        AddBurst(thing, "money_box_1", Recipe.Dust, 1);
        AddFigure(thing, "money_box_2", Arm.Tome, 0.7f);
        AddBurst(thing, "money_box_3", Recipe.Impact, 1);
        MakeTappable(thing, 1);
    }

    /// <summary>
    /// The fill method runs within the build function, so each copy gets children of its own.
    /// </summary>
    static void Add(string path, Action<GameObject> fill) => BuiltIn.Add(path, () => Template.From(path, 0, 0, parent =>
    {
        var thing = new GameObject(path, parent);
        fill(thing);
        return thing;
    }));

    /// <summary>
    /// Only the child is scaled; the root keeps its size, which is why bursts and tap targets are
    /// given the size separately.
    /// </summary>
    static void AddFigure(GameObject thing, string name, Arm kind, float size = 1) =>
        new GameObject(name, thing) { LocalScale = new(size) }.AddComponent<FigureModel>().Row =
            new FigureRow(thing.Name, Body.Object, s_paint, Right: kind);

    static void AddBurst(GameObject thing, string name, Recipe recipe, float size)
    {
        var burst = new GameObject(name, thing).AddComponent<FxPicture>();
        (burst.Recipe, burst.Color, burst.Size) = (recipe, Dyes.Gold, size);
    }

    /// <summary>
    /// A big chest of size 1.4 gets a radius of 1.4 and a height of 0.7.
    /// </summary>
    static void MakeTappable(GameObject thing, float size)
    {
        var target = thing.AddComponent<RayTarget>();
        (target.Radius, target.Height) = (size, size / 2);
    }
}
