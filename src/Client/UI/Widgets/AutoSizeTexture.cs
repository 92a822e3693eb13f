namespace Crownmere;

/// <summary>Always as large as the picture that it shows.</summary>
public sealed class AutoSizeTexture : PictureBox
{
    public override Texture? Texture
    {
        get => base.Texture;
        set
        {
            base.Texture = value;
            MakePixelPerfect();
        }
    }
}
