namespace Crownmere;

/// <summary>Says which sprites there are, and hands out the shared pieces of styled texts.</summary>
public static class XStyleMgr
{
    const string PieceFolder = "cssRoot/";

    public static bool CheckSpriteName(string? spriteName) => Atlas.All.Has(spriteName);

    /// <summary>The set that holds a sprite; empty when nobody drew it.</summary>
    public static string GetAtlasName(string? spriteName) => CheckSpriteName(spriteName) ? Atlas.All.Name : "";

    public static Atlas? GetAtlas(string? spriteName)
    {
        if (string.IsNullOrEmpty(spriteName))
            return null;
        if (CheckSpriteName(spriteName))
            return Atlas.All;
        GlobalManager.LogError("can not find atlas:" + spriteName);
        return null;
    }

    /// <summary>A set by its name. All sprites lie in one, whatever the game's data calls it.</summary>
    public static Atlas? GetWeakReferenceAtlas(string? atlasStr) => string.IsNullOrEmpty(atlasStr) ? null : Atlas.All;

    /// <summary>A named style of the table "css".</summary>
    public static JsonTree? GetCSS(string name) => ConfigManager.GetConfig("css", name);

    /// <summary>Puts a shared piece under an object: a new one, or one that went back with <see cref="DestroyWidget"/>.</summary>
    public static GameObject? AddWidget(GameObject parent, string template_name)
    {
        var path = template_name.StartsWith(PieceFolder, StringComparison.Ordinal) ? template_name : PieceFolder + template_name;
        return UIObjectPool.instance.Allocate(parent, path);
    }

    public static T? AddWidget<T>(GameObject parent, string template_name) where T : class =>
        AddWidget(parent, template_name)?.GetComponent<T>();

    public static void DestroyWidget(GameObject ui)
    {
        if (ui.GetComponent<Widget>() is { } widget)
            widget.Alpha = 1;
        UIObjectPool.instance.Free(ui);
    }
}
