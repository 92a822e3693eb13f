namespace Crownmere;

/// <summary>One animation of a model as numbers: all that a battle without pictures needs of it.</summary>
public sealed record AnimationFrameInfo(string name, float clipLength, int animationFrameLength, bool isLoop);

/// <summary>Carries the animation lengths of a model that has no picture.</summary>
public class AnimationEvaluate : Component
{
    /// <summary>The model's animations by name, the same for all its units.</summary>
    public virtual IReadOnlyDictionary<string, AnimationFrameInfo>? GetTransformNodes() => null;
}

/// <summary>The lengths of a family of figures, out of <see cref="ClipTable"/>.</summary>
public sealed class AnimationClipsInfo : AnimationEvaluate
{
    /// <summary>A row of the figure table.</summary>
    public string model { get; set; } = "";

    public override IReadOnlyDictionary<string, AnimationFrameInfo>? GetTransformNodes() => ClipTable.Of(model);
}
