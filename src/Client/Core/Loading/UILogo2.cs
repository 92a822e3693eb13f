namespace Crownmere;

/// <summary>The logo of the publisher, who brings a picture for it. It follows the game's own.</summary>
public sealed class UILogo2 : UILogo
{
    const string Picture = "prefab/logo_show_2";

    public static bool HasPicture => BuiltIn.Find<Texture>(Picture) is not null;

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        xWidget<AutoFillScreenTexture>("logo_show").SetTexture(BuiltIn.Find<Texture>(Picture));
    }
}
