namespace Crownmere;

/// <summary>A buff as a configuration table describes it: values by the names of their effects.</summary>
public readonly struct ZemBuffData
{
    public ZemBuffData(JsonTree row)
    {
        Judge = row.GetInt("judge");
        type_num = row.GetInt("type_num");
        target_f = row.GetInt("target_f");
        Effect = row.GetSubJsonTree("effect");
        if (Effect is null)
            GlobalManager.LogException(new InvalidDataException("Effect == null"), row);
    }

    /// <summary>Above 0 the buff raises values, below 0 it lowers them.</summary>
    public int Judge { get; }

    public int type_num { get; }

    /// <summary>Whom it concerns; the first part of its keys.</summary>
    public int target_f { get; }

    public JsonTree? Effect { get; }

    /// <summary>All effects, each written with a format such as "{0}:{1}" for its name and value.</summary>
    public string GetLocalizationFormat(string format)
    {
        var text = "";
        foreach (var (name, _) in Effect ?? JsonTree.Empty)
            text += GetLocalizationEffectStr(format, name, Effect!.GetFloat(name), Judge, type_num, target_f, true);
        return text;
    }

    public static string GetLocalizationEffectStr(string format, string key, float value, int judge, int type_num, int target_f,
        bool with_symbol) =>
            Write(format, Localization.Get($"buff_name_{target_f}_{key}"),
                PropertyFormatMgr.FormatPropValue(key, value, true, false), with_symbol ? judge : 0);

    internal static string Write(string format, string name, string value, float sign) =>
        string.Format(format, name, sign > 0 ? "+" + value : sign < 0 ? "-" + value : value);
}
