using System.Collections;

namespace Crownmere;

/// <remarks>Changes the language while the game runs.</remarks>
public sealed partial class LocalizationMgr
{
    /// <summary>Steps that fetch the texts of another language and let the player log in again with them.</summary>
    public static IEnumerator SwitchLanguage(string lang)
    {
        if (lang == m_curLang)
            yield break;
        UIMain.m_show_JoinUnion = true;
        language = lang;
        UIMgr.instance.ResetAllUI();
        UIFontMgr.SelectUIFont();
        yield return ResourceManager.instance.StartCoroutine<string>(ResourceManager.DownloadLocalizationAssetBundle(lang)).coroutine;
        LoadDictionary(language);
        GlobalManager.GotoState(GlobalManager.SN_PLATFORM_LOGIN, JsonTree.Create("switch_lang", true), restartSame: true);
    }
}
