namespace Crownmere;

/// <summary>Lets the picture on its object run on for ever, such as the dashes of a march line.</summary>
public sealed class XUvScroller : Component
{
    /// <summary>Widths and heights of the picture in a second.</summary>
    public float scrollSpeedX = 0.1f, scrollSpeedY = 0.1f;

    protected override void Update()
    {
        if (GetComponent<XSpriteTexture>() is { } picture)
            picture.Scrolled += new Vector2(scrollSpeedX, scrollSpeedY) * Time.Delta;
    }
}
