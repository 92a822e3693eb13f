namespace Crownmere;

/// <summary>Raises or lowers one combat value of its unit for a while, or its hp or rage at once.</summary>
/// <param name="prop">The effect's tree.</param>
/// <param name="ofSender">The amount is a share of the sender's own value.</param>
public sealed class ObjectNumericEffect(JsonTree prop, bool ofSender = false) : XObjectEffect(prop)
{
    readonly string m_type = prop.GetString("numeric_type");
    readonly string m_tree = IsPercent(prop) && !ofSender ? "e_cp_p" : "e_cp";
    readonly bool m_isDebuff = prop.GetInt("buff_type") == 2;
    float m_addValue;

    /// <summary>Whether a row's amount is a share of what it changes.</summary>
    public static bool IsPercent(JsonTree prop) => prop.GetInt("unit") == 2;

    /// <summary>
    /// Changes a value that effects add to a unit, which then reckons its values anew. The dead do so when they rise, so what ends
    /// meanwhile has to be undone on them, too.
    /// </summary>
    internal static void Change(GameObject unit, string tree, string type, float by)
    {
        unit.GetPropController().GetSubJsonTree(tree)?.AddFloat(type, by);
        unit.FireEvent($"{tree}.{type}");
    }

    protected override void OnStart()
    {
        var amount = GetAmount();
        if (!prop.GetBool("not_flow_tip"))
            master.GetAvatarController().FlowBuffText(
                m_type, !m_isDebuff, prop.GetString("prefix_text"), amount, prop.GetFloat("flow_effect_delay"));
        m_addValue = m_isDebuff ? -amount : amount;
        if (m_type is "hp" or "rage")
            ChangeAtOnce();
        else
            Change(master, m_tree, m_type, m_addValue);
    }

    protected override void OnStop()
    {
        if (m_type is not ("hp" or "rage") && !prop.GetBool("forever") && master.IsAlive())
            Change(master, m_tree, m_type, -m_addValue);
    }

    // The value of the unit shows its change itself.
    protected override void FlowTip() { }

    float GetAmount()
    {
        if (ofSender)
            return LevelValue * SenderValues.GetFloat(m_type);
        var share = m_tree == "e_cp" ? prop.GetFloat("base_percent_added") : 0;
        return share > 0 ? LevelValue + share * SenderValues.GetFloat(prop.GetString("base_percent_property", m_type)) : LevelValue;
    }

    void ChangeAtOnce()
    {
        var unit = master.GetPropController();
        var now = unit.GetFloat(m_type);
        var next = Math.Max(now + m_addValue * (m_tree == "e_cp_p" ? now : 1), 0);
        if (m_type == "rage")
        {
            unit.SetFloat(m_type, next, true);
            return;
        }
        var hp = Math.Min((int)MathF.Round(next), master.GetCombatController().GetMaxHP());
        unit.SetInt(m_type, hp, true);
        if (hp == 0)
            master.GetBehaviorController().OnDeath(sender);
    }
}
