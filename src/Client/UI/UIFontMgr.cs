namespace Crownmere;

/// <summary>Chooses the typefaces for the signs that Chinese, Japanese and Korean share but write differently.</summary>
public static class UIFontMgr
{
    static readonly Dictionary<string, string[]> uiFontFileMap = new()
    {
        ["Chinese-S"] = ["Noto Sans CJK SC", "Microsoft YaHei", "PingFang SC"],
        ["Chinese-T"] = ["Noto Sans CJK TC", "Microsoft JhengHei", "PingFang TC"],
        ["Japanese"] = ["Noto Sans CJK JP", "Yu Gothic", "Hiragino Sans"],
        ["Korean"] = ["Noto Sans CJK KR", "Malgun Gothic", "Apple SD Gothic Neo"],
    };

    /// <summary>To be called when the game starts and when its language changes.</summary>
    public static void SelectUIFont() => Typefaces.Prefer(uiFontFileMap.GetValueOrDefault(LocalizationMgr.language, []));
}
