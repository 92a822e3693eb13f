namespace Crownmere;

/// <summary>A background picture that covers the whole screen and keeps its proportions.</summary>
public sealed class AutoFillScreenTexture : PictureBox
{
    /// <summary>On screens that are wider than this, by their height, a picture of their own shape is shown if there is one.</summary>
    const float PadShape = 1.4f;

    protected override void Awake()
    {
        Desktop.Resized += Adjust;
        Adjust();
    }

    protected override void OnDestroy() => Desktop.Resized -= Adjust;

    public void SetTexture(Texture? t)
    {
        Texture = t;
        Adjust();
    }

    public void Adjust()
    {
        if (Texture is null || !GlobalManager.uiRoot.IsAlive())
            return;
        var screen = UIMgr.desktopFullSize;
        var (shape, own) = (screen.X / screen.Y, (float)Texture.Width / Texture.Height);
        if (shape > own)
        {
            (Width, Height) = ((int)screen.X, (int)MathF.Round(screen.X / own));
        }
        else if (shape < PadShape && BuiltIn.Find<Texture>($"prefab/{Texture.Name}_pad") is { } pad)
        {
            Texture = pad;
            (Width, Height) = ((int)screen.X, (int)screen.Y);
        }
        else
        {
            (Width, Height) = ((int)MathF.Round(own * screen.Y), (int)screen.Y);
        }
    }
}
