namespace Crownmere;

/// <summary>The languages that the game may have: the folder of their texts, and the code that clients and servers use.</summary>
public static class GameLanguages
{
    public static IReadOnlyList<(string Name, string Code)> All { get; } =
    [
        ("Chinese-S", "zh"), ("Chinese-T", "zh_tw"), ("English", "en"), ("German", "de"), ("French", "fr"), ("Italian", "it"),
        ("Spanish", "es"), ("Portuguese", "pt"), ("Russian", "ru"), ("Turkish", "tr"), ("Arabic", "ar"), ("Japanese", "ja"),
        ("Korean", "ko"), ("Vietnamese", "vi"), ("Thai", "th"), ("Indonesian", "id"), ("Polish", "pl"), ("Persian", "fa"),
    ];
}
