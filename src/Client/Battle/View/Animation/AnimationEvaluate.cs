namespace Crownmere;

/// <summary>One animation of a model as numbers: all that a battle without pictures needs of it.</summary>
public sealed record AnimationFrameInfo(string name, float clipLength, int animationFrameLength, bool isLoop);

/// <summary>Carries the animation lengths of a model that has no picture.</summary>
public class AnimationEvaluate : Component
{
    /// <summary>The model's animations by name, the same for all its units.</summary>
    public virtual IReadOnlyDictionary<string, AnimationFrameInfo>? GetTransformNodes() => null;
}
