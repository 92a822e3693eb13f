/*
 * Adds an amount to a value tree inside the effect's own record when it starts, and takes the same
 * amount out when it stops.
 */
namespace Crownmere;

/// <summary>Changes the values that a unit fights with while it uses one skill. That skill holds it, not the unit.</summary>
public sealed class SkillNumericEffect(JsonTree prop) : XEffect(prop)
{
    readonly string m_type = prop.GetString("numeric_type");
    readonly JsonTree? m_values = prop.GetSubJsonTree(ObjectNumericEffect.IsPercent(prop) ? "prop.e_cp_p" : "prop.e_cp");
    float m_addValue;

    protected override void OnStart()
    {
        if (m_values is null)
        {
            GlobalManager.LogException(new InvalidOperationException("skill effect e_cp or e_cp_p error."));
            return;
        }
        // Only a flat amount grows with the sender's own value: 10 with a share of 0.2 of 500
        // gives 110. A percentage, or a sender that is gone, leaves the row's amount alone.
        var share = ObjectNumericEffect.IsPercent(prop) ? 0 : prop.GetFloat("base_percent_added");
        var amount = GetAddValue(prop, effectLevel);
        if (share > 0 && sender.Alive()?.GetCombatController().GetNakedCp() is { } own)
            amount += share * own.GetFloat(prop.GetString("base_percent_property", m_type));
        // Kept with its sign, so that OnStop can undo exactly this.
        m_addValue = prop.GetInt("buff_type") == 2 ? -amount : amount;
        m_values.AddFloat(m_type, m_addValue);
    }

    protected override void OnStop() => m_values?.AddFloat(m_type, -m_addValue);
}
