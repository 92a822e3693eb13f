namespace Crownmere;

/// <summary>What the server says of a name that a player chooses.</summary>
public static class NameRules
{
    public const int Free = 0, Bad = 1, Taken = 2;

    /// <summary>Which name of an alliance it is asked about.</summary>
    public const int ShortName = 1, FullName = 2;

    /// <summary>So many letters a name has at least.</summary>
    public const int Shortest = 3;

    /// <summary>So many digits a phone's number has at least.</summary>
    const int ShortestNumber = 5;

    /// <summary>A phone's number as it is compared: everybody divides its digits in his own way.</summary>
    public static string NumberOf(string phone) => string.Concat(phone.Where(static sign => !" -()/.+".Contains(sign)));

    /// <summary>Whether a text can be a phone's number: enough digits, and no letters.</summary>
    public static bool IsNumber(string phone) => NumberOf(phone) is { Length: >= ShortestNumber } number && number.All(char.IsAsciiDigit);
}
