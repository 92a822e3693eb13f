using System.Text.RegularExpressions;

namespace Crownmere;

/// <summary>Fills the values of effects into the descriptions of skills.</summary>
public static partial class TagParser
{
    const string Damage = "dmg_";

    /// <summary>"{dmg_12}" becomes the value of effect 12 at the skill's level; other marks are dropped.</summary>
    public static string ParseSkillDesc(JsonTree skill, string desc) => Tag().Replace(desc, tag =>
    {
        var word = tag.Groups[1].Value;
        if (!word.Contains(Damage))
            return "";
        var id = word.Replace(Damage, "");
        var effect = ConfigManager.GetRow("effect", id);
        var isShare = effect.GetInt("unit") == 2 || effect.GetFloat("base_value_added") < 1;
        return PropertyFormatMgr.FormatPropValue(SkillController.GetSkillEffectValue(skill, id), isShare ? "percent" : "int");
    });

    [GeneratedRegex(@"[{%](\w+)[%}]")]
    private static partial Regex Tag();
}
