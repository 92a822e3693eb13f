using System.Globalization;

namespace Crownmere;

/// <summary>
/// A player's key has two forms: the plain "GU_1_1001" with his kingdom and his account, and the one that is shown, with both in
/// one number.
/// </summary>
public static class PlayerKey
{
    /// <summary>An account's length is written as what it lacks to this, so that the number begins with two digits.</summary>
    const int LengthBase = 100;

    /// <summary>The form to show; what is no plain key stays as it is.</summary>
    public static string Mask(string key) =>
        key.Split('_') is [_, var kingdom, { Length: > 0 } account, ..]
        && $"{LengthBase - account.Length}{account}{kingdom}".ToInt64() is { } number
            ? key.Replace($"{kingdom}_{account}", $"#{number:x}") : key;

    /// <summary>The plain form; what isn't in the form to show stays as it is.</summary>
    public static string Unmask(string key)
    {
        if (NumberOf(key) is not { } shown
            || !long.TryParse(shown, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var number)
            || number.ToString() is not [not '-', _, _, ..] digits)
            return key;
        var length = LengthBase - int.Parse(digits[..2]);
        return length < 1 || length >= digits.Length - 2 ? key
            : key.Replace("#" + shown, $"{digits[(2 + length)..]}_{digits.Substring(2, length)}");
    }

    public static bool IsMasked(string key) => NumberOf(key) is not null;

    static string? NumberOf(string key) =>
        key.Split("_#") is [_, var end] && end.Split('_')[0] is { Length: > 0 } number && number.All(char.IsAsciiHexDigit) ? number : null;
}
