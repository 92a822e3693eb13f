namespace Crownmere.Engine;

/// <summary>How a sprite is painted: its natural size, and a painter that fills whatever box it is given.</summary>
public sealed record SpriteRecipe(float Width, float Height, Action<SKCanvas, SKRect> Paint)
{
    public SpriteRecipe(float width, float height, float margin, Action<SKCanvas, SKRect> paint) : this(width, height, paint) =>
        Margin = margin;

    /// <summary>Room around the box for shadows and outlines.</summary>
    public float Margin { get; init; } = 3;

    /// <summary>The margin grows and shrinks with the box, for what reaches beyond it.</summary>
    public bool ScalesMargin { get; init; }

    /// <summary>
    /// When above 0, only this much at the left end has a shape of its own and the middle may be stretched sideways:
    /// a wide plate then needs only a narrow baked picture.
    /// </summary>
    public float StretchLeft { get; init; }

    public float StretchRight { get; init; }

    /// <summary>When above 0, only an edge of this width is painted, and only that is drawn: clear pixels cost as much as others.</summary>
    public float Edge { get; init; }

    /// <summary>
    /// In pictures of a place: how far down its ground begins, as a share of the height. Whoever shows before it stands there.
    /// </summary>
    public float Floor { get; init; }

    /// <summary>Too bright for light letters: those that stand on it turn dark.</summary>
    public bool IsBright { get; init; }

    /// <summary>Both ends keep their shape, the middle stretches.</summary>
    public SpriteRecipe Stretching(float ends) => this with { StretchLeft = ends, StretchRight = ends };
}

/// <summary>A class that adds recipes to the sprite book. Every such class is found by itself.</summary>
public interface IRecipes
{
    void Add(SpriteBook.Writer book);
}

/// <summary>A sprite in the size in which it is shown, as a picture that can be baked.</summary>
public sealed record SpritePicture(string Name, float Width, float Height) : Picture
{
    static readonly Dictionary<string, SpritePicture> s_latest = [];

    SpriteRecipe Recipe => SpriteBook.Find(Name) ?? SpriteBook.Placeholder(Name);

    public override SKSize Size => new(Width, Height);

    public override float Margin
    {
        get
        {
            var recipe = Recipe;
            return recipe.ScalesMargin ? recipe.Margin * Height / recipe.Height : recipe.Margin;
        }
    }

    /// <summary>The one that showed last under this name, if its size fits: who walks shows the same few again and again.</summary>
    public static SpritePicture Of(string name, float width, float height) =>
        s_latest.TryGetValue(name, out var latest) && latest.Width == width && latest.Height == height
            ? latest
            : s_latest[name] = new(name, width, height);

    public override void Paint(SKCanvas canvas) => Recipe.Paint(canvas, new(0, 0, Width, Height));
}
