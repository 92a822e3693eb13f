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
        BuildShaft();
        (smoke.Recipe, smoke.Color, smoke.Size, smoke.Seconds) = (Recipe.Dust, Palette.Sand, 3, 2);
    }

    /// <summary>Where the camera sees the winner fall: so high above the field that only the sky is behind him.</summary>
    static void BuildShaft()
    {
        const float Height = 60;
        var stage = new GameObject("JieMiCameraRefPos") { Position = new(0, Height, 0) };
        var light = new GameObject("light", new GameObject("HeroRefPos", stage)).AddComponent<FxPicture>();
        (light.Recipe, light.Color, light.Size, light.Seconds) = (Recipe.Aura, Palette.Sky, 1.5f, 4);
        // Figures show higher than they stand, cameras don't.
        var place = new GameObject("CameraRefPos", stage) { LocalPosition = new(0, Height * (SceneRenderer.Larger - 1), 0) };
        var camera = new GameObject("Camera", place);
        camera.SetActive(false);
        camera.AddComponent<TimelinePlayer>().Timeline = new(
            (0, new(2, 0.5f, 6), new(0, 2, 0)), (1, new(0, 2, 5), new(0, 1.6f, 0)), (1.9f, new(-1, 4, 6), new(0, 5, 0)));
    }

    static void Add(GameObject parent, string name, Arm kind)
    {
        var part = new GameObject(name, parent) { LocalScale = new(Size) };
        part.SetActive(false);
        part.AddComponent<FigureModel>().Row = new(name, Body.Object, s_paint, Right: kind);
    }
}
