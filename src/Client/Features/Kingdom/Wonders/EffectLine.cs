using System.Globalization;

namespace Crownmere;

/// <summary>A bonus as it stands in a line: its name, its picture and how much it gives.</summary>
/// <param name="Key">Whom it reaches and what it is, such as "10_spd_build".</param>
/// <param name="Value">A share such as 0.05, or a text that says it already, such as "5%".</param>
public readonly record struct EffectLine(string Key, object? Value)
{
    /// <summary>Pictures of those that have none of their own; the first word that fits counts.</summary>
    static readonly (string Word, string Icon)[] s_icons =
    [
        ("hp", "icon_hp"), ("atk_m", "icon_mofagongji"), ("def_m", "icon_mofafangyuli"), ("atk_p", "icon_gongji"),
        ("def_p", "icon_fangyuli"), ("technology", "icon_yanfasudu"), ("atk_a", "icon_juntuangongjili"), ("spd_build", "icon_Hammer"),
    ];

    public string Name => Localization.Get("buff_name_" + Key);

    public string Amount => Value is string text && text.Contains('%') ? text
        : XUtil.ToPercent(Convert.ToDouble(Value, CultureInfo.InvariantCulture));

    public string Icon
    {
        get
        {
            var key = Key;
            return ConfigManager.GetConfig("tolvar_buff_type", key)?.GetString("pic_key") is { Length: > 0 } own ? own
                : Array.Find(s_icons, icon => key.Contains(icon.Word, StringComparison.Ordinal)).Icon ?? "";
        }
    }

    /// <summary>All bonuses of an entry that has "target_f" and "effect_show".</summary>
    public static IEnumerable<EffectLine> Of(JsonTree? entry) => entry?.GetSubJsonTree("effect_show") is not { } effects ? []
        : effects.Select(effect => new EffectLine($"{entry.GetString("target_f")}_{effect.Key}", effect.Value));

    /// <summary>The bonuses of a temple's blessings, by their numbers.</summary>
    public static IEnumerable<EffectLine> OfBlessings(IEnumerable<int> ids) =>
        ids.SelectMany(static id => Of(WorldController.GetTempleBuff(ConfigManager.GetConfig("temple_buff"), $"{id}")));
}
