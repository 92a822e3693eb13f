namespace Crownmere;

/// <remarks>The texts that rise from a unit, most of them in the way that a row of "effect_flow_tip" says.</remarks>
public sealed partial class AvatarController
{
    const string Words = "flow_buf";
    const float Countless = 1000000;

    /// <summary>Words, other than numbers, that come again within these seconds tell nothing new.</summary>
    const float WordSeconds = 1.2f;

    /// <summary>When each of the words was last seen.</summary>
    readonly Dictionary<string, double> m_words = [];

    public void FlowText(string text, string template, string color, int font_size, float delay = 0)
    {
        // The small battle in the city has a camera of its own, so that texts would rise beside it.
        var isInCity = GlobalManager.currentBattleState?.name == GlobalManager.SN_CITY;
        if (!BattleMgr.isNoGraphics && SettingMgr.showBattleFlowText && !isInCity)
            m_hud.Alive()?.flowCtrl?.AddText(text, template, color, font_size, delay);
    }

    public void FlowObjectEffectText(string name, string color, float delay = 0)
    {
        GlobalManager.playbackRecorder.RecordFlowObjectEffectText(gameObject, name, color, delay);
        FlowText(Localization.Get(name), Words, color, 24, delay);
    }

    /// <summary>Tells of a value that went up or down. Below 1 it is a share.</summary>
    public void FlowBuffText(string flow_id, bool positive, string prefix_text, float value, float delay = 0)
    {
        if (ConfigManager.GetConfig("effect_flow_tip", flow_id) is not { } row)
            return;
        GlobalManager.playbackRecorder.RecordFlowBuffText(gameObject, flow_id, positive, prefix_text, value, delay);
        if (BattleMgr.isNoGraphics)
            return;
        var amount = value switch
        {
            0 => "",
            < 1 => XUtil.ToPercent(value),
            >= Countless => "MAX",
            _ => ((int)value).ToString(),
        };
        var kind = positive ? "buf" : "debuf";
        var prefix = prefix_text == "" ? "" : Localization.Get(prefix_text);
        FlowText(prefix + Localization.Get(row.GetString(kind + "_text")) + amount, row.GetString("template"),
            row.GetString(kind + "_color"), row.GetInt("font_size"), delay);
    }

    /// <summary>Shows a text, such as an amount of damage.</summary>
    public void FlowTextByID(string flow_id, string text, float delay = 0)
    {
        if (ConfigManager.GetConfig("effect_flow_tip", flow_id) is not { } row)
            return;
        GlobalManager.playbackRecorder.RecordFlowTextByID(gameObject, flow_id, text, delay);
        if (BattleMgr.isNoGraphics)
            return;
        if (row.GetString("template") == Words && (text == "0"
            || Time.Now - m_words.GetValueOrDefault(flow_id, double.NegativeInfinity) < WordSeconds))
            return;
        m_words[flow_id] = Time.Now;
        if (row.GetString("buf_text") is { Length: > 0 } words)
            text = row.GetInt("flow_type") != 0 ? Localization.Get(words, text) : Localization.Get(words) + text;
        FlowText(text, row.GetString("template"), row.GetString("buf_color"), row.GetInt("font_size"), delay);
    }
}
