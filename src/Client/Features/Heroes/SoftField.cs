using Crownmere.Engine.Figures;

namespace Crownmere;

/// <summary>A battlefield out of focus, behind a hero who has the stage.</summary>
public sealed class SoftField : SpecialBox
{
    readonly SceneView m_scene = new()
    {
        Camera = new(new(0.3f, 0.8f, 5), new(0, 1.3f, 0)), SoftBackground = true, Theme = Theme.Meadow, Scenery = Scenery.Arena(Theme.Meadow),
    };

    protected override void Awake() => Make = box =>
    {
        (m_scene.Box, m_scene.Alpha) = (box, FinalAlpha);
        return m_scene;
    };
}
