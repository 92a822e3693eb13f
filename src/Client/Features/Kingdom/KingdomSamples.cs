namespace Crownmere;

/// <summary>The kingdoms, and what their kings decide.</summary>
sealed class KingdomSamples : ISamples
{
    const string Word = """
        People of the north! The harvest is in and the granaries are full. From tomorrow on the roads to the middle are open again.

        Help your neighbours, keep your walls mended, and come to the great hall when the bells ring.
        """;

    public Dictionary<string, Action> Screens => new()
    {
        ["EditMessageUI"] = static () => UIEditMessage.Show("", Word, static _ => { }, 0, 2, "word_Release"),
        ["EditMessageUI waiting"] = static () => UIEditMessage.Show("", Word, static _ => { }, Now + 5400, 0, "word_Release"),
    };
}
