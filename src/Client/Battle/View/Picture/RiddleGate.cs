using Crownmere.Engine.Figures;

namespace Crownmere;

/// <summary>The gate to a riddle. It lies hidden below its field until somebody has won there.</summary>
static class RiddleGate
{
    const float Size = 1.5f;

    static readonly Paint s_paint = new(Palette.Plaster, Palette.Umber, Palette.Wood, Palette.Crimson, Palette.Iron, Palette.Sky);

    public static void Build()
    {
        var gate = new GameObject("JieMiPortal");
        Add(gate, "portal", Arm.Staff);
        Add(new("JieMiBlackHole", gate), "loutidonghua", Arm.Claws);
        var smoke = new GameObject("upyanwu2", gate).AddComponent<FxPicture>();
        smoke.gameObject.SetActive(false);
        (smoke.Recipe, smoke.Color, smoke.Size, smoke.Seconds) = (Recipe.Dust, Palette.Sand, 3, 2);
    }

    static void Add(GameObject parent, string name, Arm kind)
    {
        var part = new GameObject(name, parent) { LocalScale = new(Size) };
        part.SetActive(false);
        part.AddComponent<FigureModel>().Row = new(name, Body.Object, s_paint, Right: kind);
    }
}
