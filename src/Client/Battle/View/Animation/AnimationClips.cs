namespace Crownmere;

/// <summary>One animation that a model can show.</summary>
public sealed record AnimationClip(string name, float length, float frameRate, bool isLooping);

/// <summary>Lists the animations of a model with a figure.</summary>
public sealed class AnimationClips : Component
{
    public List<AnimationClip> animationClips { get; set; } = [];
}
