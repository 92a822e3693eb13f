namespace Crownmere.Engine;

/// <summary>Something that scene objects can be made from, again and again.</summary>
public abstract class Template
{
    public abstract string Name { get; }

    public abstract int Width { get; }

    public abstract int Height { get; }

    public virtual Pivot Pivot => Pivot.Center;

    /// <summary>Whether copies start switched on.</summary>
    public virtual bool Active => true;

    public abstract GameObject Build(GameObject? parent);

    /// <summary>A template from code.</summary>
    public static Template From(string name, int width, int height, Func<GameObject?, GameObject> build) =>
        new CodeTemplate(name, width, height, build);

    sealed class CodeTemplate(string name, int width, int height, Func<GameObject?, GameObject> build) : Template
    {
        public override string Name => name;

        public override int Width => width;

        public override int Height => height;

        public override GameObject Build(GameObject? parent) => build(parent);
    }
}
