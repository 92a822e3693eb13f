namespace Crownmere;

/// <remarks>Sprites with writing on them, which come in several languages.</remarks>
public static partial class WidgetEx
{
    public static void SetButtonLangSpriteName(this Button? button, string name) => button.SetButtonSpriteName(GetLangSpriteKey(name));

    /// <summary>The name of a sprite with writing on it in the player's language, else in English; null when there is none.</summary>
    public static string? GetLangSpriteKey(string name) =>
        new[] { LocalizationMgr.language, LocalizationMgr.languageShortCode, "English", "en" }
            .Select(language => $"{name}_{language}").FirstOrDefault(XStyleMgr.CheckSpriteName);

    /// <summary>Shows the variant of a sprite for the player's language; false when there is none.</summary>
    public static bool SetLangSprite(this Sprite? sprite, string name, bool keep_sclae = true, bool LogException = true) // sic
    {
        if (!sprite.IsAlive())
            return false;
        if (GetLangSpriteKey(name) is not { } key)
        {
            if (LogException)
                GlobalManager.LogError($"setlangsprite null:{name},lang:{LocalizationMgr.language},{sprite.gameObject.Name}");
            return false;
        }
        sprite.SetSpriteNameAndAdjust(key);
        if (!keep_sclae)
            sprite.gameObject.LocalScale = Vector3.One;
        return true;
    }

    public static void SetBundleLangSprite(this Sprite? sprite, string name, string atlasName, string? defaultName = null,
        bool keep_sclae = true, bool LogException = true)
    {
        if (!sprite.SetLangSprite(name, keep_sclae, LogException) && !string.IsNullOrEmpty(defaultName))
            sprite.SetLangSprite(defaultName, keep_sclae, LogException);
    }
}
