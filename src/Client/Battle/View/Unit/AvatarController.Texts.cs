namespace Crownmere;

/// <remarks>The texts that rise from a unit.</remarks>
public sealed partial class AvatarController
{
    public void FlowText(string text, string template, string color, int font_size, float delay = 0) => throw new NotImplementedException();

    public void FlowObjectEffectText(string name, string color, float delay = 0) => throw new NotImplementedException();

    /// <summary>Tells of a value that went up or down, by a row of "effect_flow_tip".</summary>
    public void FlowBuffText(string flow_id, bool positive, string prefix_text, float value, float delay = 0) =>
        throw new NotImplementedException();

    /// <summary>Shows a text, such as an amount of damage, the way a row of "effect_flow_tip" says.</summary>
    public void FlowTextByID(string flow_id, string text, float delay = 0) => throw new NotImplementedException();
}
