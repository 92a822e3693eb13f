namespace Crownmere;

/// <summary>Stretches a background beyond the edges of what it belongs to, so that it also fills screens of another shape.</summary>
public abstract class FixedBackground(int left, int bottom, int right, int top) : XUIBehaviour
{
    public override void OnStart()
    {
        if (GetComponent<Sprite>() is { } sprite && gameObject.Parent is { } parent)
            sprite.SetAnchor(parent, left, bottom, right, top);
    }
}

/// <summary>For the bar with the closing button at the foot of a page.</summary>
public sealed class XFixedButtomCloseGroupBgHeight() : FixedBackground(0, -100, 0, 0); // sic

/// <summary>For the frame of a page.</summary>
public sealed class XFixedFrameBgHeight() : FixedBackground(-1, -100, 1, 100);

/// <summary>For the title of a page.</summary>
public sealed class XFixedTitleBgHeight() : FixedBackground(0, 0, 0, 100);

/// <summary>Makes a picture as wide as the screen, and higher by as much, if it is narrower.</summary>
public sealed class XFixedWidth : XUIBehaviour
{
    public override void OnStart()
    {
        var width = UIMgr.desktopFullSize.X;
        if (GetComponent<Widget>() is { } picture && width > picture.Width)
            (picture.Width, picture.Height) = ((int)width, (int)(width / picture.Width * picture.Height));
    }
}
