namespace Crownmere;

/// <summary>A picture that is cut to the outline of another, such as a portrait in a round frame.</summary>
public class XTextureWithMask : XSpriteTexture
{
    Texture? m_maskTex;

    /// <summary>The outline by its resource path; without one all of the picture shows.</summary>
    public void SetMaskTexture(string? name)
    {
        if (string.IsNullOrEmpty(name))
            m_maskTex = null;
        else if (ResourceManager.LoadTexture(name) is { } mask)
            m_maskTex = mask;
        MarkChanged();
    }

    public void SetGray(bool b) => Grey = b;

    protected override Picture Dress(Picture picture) => m_maskTex is null ? picture : new MaskedPicture(picture, m_maskTex.Picture);
}

/// <summary>A picture with an outline, under the name that older layouts use.</summary>
public sealed class XTextureWithMaterial : XTextureWithMask;
