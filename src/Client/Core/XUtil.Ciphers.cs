/*
 * Converts text to and from Base64, URL escapes and DES or AES ciphertext, and hashes bytes with
 * MD5. Each cipher method creates an algorithm object for one call and hands it to Encrypt or
 * Decrypt, which use CBC mode with the default PKCS7 padding. A text comes back whole only with
 * the algorithm, key and start vector that enciphered it.
 */
using System.Security.Cryptography;
using System.Text;

namespace Crownmere;

// Binary data travels as Base64 text; keys and start vectors are the UTF-8 bytes of their texts.
public static partial class XUtil
{
    public static string Base64Encode(string plainText) => Convert.ToBase64String(Encoding.UTF8.GetBytes(plainText));

    public static string Base64Decode(string base64EncodedData) => Encoding.UTF8.GetString(Convert.FromBase64String(base64EncodedData));

    public static string UrlEncode(string str) => Uri.EscapeDataString(str);

    public static string UrlDecode(string str) => Uri.UnescapeDataString(str);

    public static string CalMD5(byte[] data) => Convert.ToHexStringLower(MD5.HashData(data));

    /// <summary>
    /// Key and iv must each be 8 bytes long; other lengths throw.
    /// </summary>
    public static string DesCipher(string str, string key, string iv)
    {
        using var des = DES.Create();
        return Encrypt(des, str, key, iv);
    }

    public static string DesDecipher(string str, string key, string iv)
    {
        using var des = DES.Create();
        return Decrypt(des, str, key, iv);
    }

    /// <summary>
    /// The key needs 16, 24 or 32 bytes and iv 16, counted in UTF-8, where "é" takes two.
    /// </summary>
    public static string AesCipher(string str, string key, string iv)
    {
        using var aes = Aes.Create();
        return Encrypt(aes, str, key, iv);
    }

    public static string AesDecipher(string str, string key, string iv)
    {
        using var aes = Aes.Create();
        return Decrypt(aes, str, key, iv);
    }

    static string Encrypt(SymmetricAlgorithm cipher, string text, string key, string iv)
    {
        cipher.Key = Encoding.UTF8.GetBytes(key);
        // Padding is added even to full blocks: with AES, 16 bytes of text become 32, which is 44
        // Base64 characters.
        return Convert.ToBase64String(cipher.EncryptCbc(Encoding.UTF8.GetBytes(text), Encoding.UTF8.GetBytes(iv)));
    }

    static string Decrypt(SymmetricAlgorithm cipher, string text, string key, string iv)
    {
        cipher.Key = Encoding.UTF8.GetBytes(key);
        return Encoding.UTF8.GetString(cipher.DecryptCbc(Convert.FromBase64String(text), Encoding.UTF8.GetBytes(iv)));
    }
}
