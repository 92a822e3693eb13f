using Crownmere.Engine.Figures;

namespace Crownmere.App;

/// <summary>How light and distance colour one scene. Rim is the light from behind, Sky what lies beyond everything.</summary>
readonly record struct SceneLight(Vector3 Eye, Vector4 Haze, Vector2 HazeFrom, Vector4 Rim, SKColor Sky)
{
    public static SceneLight Of(SceneView scene)
    {
        var eye = scene.Camera.Position;
        var far = Vector3.Distance(eye, scene.Camera.Target);
        if (scene.Theme is not { Haze: var haze }) return new(eye, default, new(1, 2), new(0.9f, 0.85f, 1, 0.5f), SKColor.Empty);
        return scene.SoftBackground
            ? new(eye, new(0.36f, 0.45f, 0.78f, 0.8f), new(6, 26), new(1, 0.86f, 0.55f, 0.9f), Dyes.Azure.Mix(Dyes.Indigo, 0.5f))
            : new(eye, new(haze.Red / 255f, haze.Green / 255f, haze.Blue / 255f, 0.6f), new(far * 1.12f, far * 2),
                new(1, 0.9f, 0.7f, 0.45f), haze);
    }

    public void Apply(ShaderProgram program)
    {
        program.Set("light", SceneView.Light);
        program.Set("eye", Eye);
        program.Set("haze", Haze);
        program.Set("hazeFrom", HazeFrom);
    }
}
