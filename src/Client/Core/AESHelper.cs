namespace Crownmere;

/// <summary>Hides a puzzle's answer on its way to the server. In spite of the name the cipher is DES, which the server expects.</summary>
public static class AESHelper
{
    const int KeyLength = 8;

    /// <summary>The enciphered text, or the text itself when that fails. Only the first eight characters of the key count.</summary>
    public static string Encrypt(string str, string key, string iv) => Try(() => XUtil.DesCipher(str, key[..KeyLength], iv), str);

    /// <summary>The plain text, or the text itself when that fails. The key must have eight characters.</summary>
    public static string Decrypt(string str, string key, string iv) => Try(() => XUtil.DesDecipher(str, key, iv), str);

    static string Try(Func<string> convert, string fallback)
    {
        try
        {
            return convert();
        }
        catch (Exception ex)
        {
            GlobalManager.LogError($"AESHelper: {ex.Message}");
            return fallback;
        }
    }
}
