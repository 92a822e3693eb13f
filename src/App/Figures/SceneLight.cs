using Crownmere.Engine.Figures;

namespace Crownmere.App;

/// <summary>
/// How light and distance colour one scene. Rim is the light from behind, Sky what lies beyond everything: the haze ends in it, so that
/// nobody sees where the ground does.
/// </summary>
readonly record struct SceneLight(Vector3 Eye, Vector4 Haze, Vector3 HazeFrom, Vector4 Rim, SKColor Sky)
{
    /// <summary>At this distance from the eye all is haze.</summary>
    public const float Horizon = 100;

    public static SceneLight Of(SceneView scene)
    {
        var eye = scene.Camera.Position;
        var far = Vector3.Distance(eye, scene.Camera.Target);
        if (scene.Theme is not { Haze: var haze })
            return new(eye, default, new(1000, 2000, 3000), new(0.9f, 0.85f, 1, 0.5f), SKColor.Empty);
        if (!scene.SoftBackground) return Hazy(haze, 0.6f, far * 1.12f, far * 2, new(1, 0.9f, 0.7f, 0.45f));
        return Hazy(Dyes.Azure.Mix(Dyes.Indigo, 0.5f), 0.8f, 6, 26, new(1, 0.86f, 0.55f, 0.9f));

        SceneLight Hazy(SKColor sky, float strength, float from, float to, Vector4 rim) =>
            new(eye, new(sky.Red / 255f, sky.Green / 255f, sky.Blue / 255f, strength), new(from, to, Horizon), rim, sky);
    }

    public void Apply(ShaderProgram program)
    {
        program.Set("light", SceneView.Light);
        program.Set("eye", Eye);
        program.Set("haze", Haze);
        program.Set("hazeFrom", HazeFrom);
    }
}
