namespace Crownmere;

/// <remarks>Shows sprites by name. All sets come with the game, so a sprite is there at once wherever its set is said to lie.</remarks>
public static partial class WidgetEx
{
    public static void SetSpriteName(this Sprite? sprite, string? name)
    {
        if (!sprite.IsAlive())
            return;
        sprite.Atlas = XStyleMgr.GetAtlas(name) ?? sprite.Atlas;
        sprite.SpriteName = name ?? "";
    }

    public static void SetSpriteName(this Sprite? sprite, Atlas atlas, string name)
    {
        if (!sprite.IsAlive())
            return;
        (sprite.Atlas, sprite.SpriteName) = (atlas, name);
        if (!atlas.Has(name))
            GlobalManager.LogError($"Atlas:{atlas.Name} not has {name} Sprite");
    }

    /// <summary>Shows a sprite, or another one when it doesn't exist. A button then keeps it as its normal face.</summary>
    public static void SetSpriteName(this Sprite? sprite, string? name, string? defaultSpriteName, Button? button = null,
        bool makePixelPerfect = false)
    {
        var shown = XStyleMgr.CheckSpriteName(name) ? name : defaultSpriteName;
        sprite.SetSpriteName(shown);
        if (button.IsAlive())
            button.NormalSprite = shown ?? "";
        if (makePixelPerfect)
            sprite.Alive()?.MakePixelPerfect();
    }

    /// <summary>Shows a sprite of a set that used to be fetched; tells when the wanted one is shown.</summary>
    public static void SetBundleSpriteName(this Sprite? sprite, string? name, string? atlasName, string? defaultSpriteName = null,
        Button? button = null, Action? cb = null, bool makePixelPerfect = false)
    {
        sprite.SetSpriteName(name, defaultSpriteName, button, makePixelPerfect);
        if (sprite.IsAlive() && XStyleMgr.CheckSpriteName(name))
            cb?.Invoke();
    }

    /// <summary>Shows a sprite whose set a list says, such as those of marches.</summary>
    public static void SetMarchBundleSpriteName(this Sprite? sprite, string? name, string configName, string? defaultSpriteName = null,
        Button? button = null, Action? cb = null) =>
        sprite.SetBundleSpriteName(name, configName, defaultSpriteName, button, cb);

    /// <summary>Shows a sprite as large as fits into a box without changing its proportions.</summary>
    public static void SetSpriteName(this Sprite? sprite, string? name, int orginWidth, int orginHeight, bool adjust_size = true)
    {
        sprite.SetSpriteName(name);
        if (!adjust_size || !sprite.IsAlive() || sprite.NaturalSize is not { } size)
            return;
        var (shape, room) = (size.X / size.Y, (float)orginWidth / orginHeight);
        sprite.Width = shape < room ? (int)(shape * orginHeight) : orginWidth;
        sprite.Height = shape > room ? (int)(orginWidth / shape) : orginHeight;
    }

    public static void SetSpriteNameAndAdjust(this Sprite? sprite, string? name)
    {
        sprite.SetSpriteName(name);
        sprite.Alive()?.MakePixelPerfect();
    }

    public static void SetButtonSpriteName(this Button? button, string? name)
    {
        if (button.IsAlive())
            button.NormalSprite = name ?? "";
    }

    /// <summary>Lets a button look as if it goes on, or leads back. Either way it undoes what it did last, so it must be seen first.</summary>
    public static void SetBack(this Button button, bool leadsBack)
    {
        button.SetButtonSpriteName(leadsBack ? "button_menu" : "button_teal");
        button.MustBeSeen = true;
    }
}
