/*
 * The base class times the pulses, each of which passes one amount through Move, and Move sums
 * them up so that OnStop can reverse the total in one go.
 */
namespace Crownmere;

/// <summary>Moves a combat value from its unit to the sender, piece by piece, and gives everything back at the end.</summary>
public sealed class StealNumericEffect(JsonTree prop) : PulseEffect(prop, prop.GetFloat("keep_time") / prop.GetInt("count"))
{
    readonly string m_type = prop.GetString("numeric_type");
    int m_count = prop.GetInt("count");
    float m_added;

    protected override void OnStart()
    {
        if (sender.IsNullOrDead())
            Stop();
    }

    protected override void Pulse()
    {
        // The base class was given no count, so this one ends the effect, one interval after the
        // last piece: 10 seconds and 5 pieces move something at about 0, 2, 4, 6 and 8, and stop
        // at 10.
        if (m_count-- < 1)
        {
            Stop();
            return;
        }
        var amount = LevelValue;
        // A share of what the unit has at this pulse, so pieces can differ in size.
        if (ObjectNumericEffect.IsPercent(prop))
            amount *= master.GetCombatController().GetCombatProps().GetFloat(m_type);
        Move(amount);
        if (prop.GetBool("not_flow_tip"))
            return;
        master.GetAvatarController().FlowBuffText(m_type, false, "", amount);
        sender.Alive()?.GetAvatarController().FlowBuffText(m_type, true, "", amount);
    }

    protected override void OnStop() => Move(-m_added);

    void Move(float amount)
    {
        m_added += amount;
        if (master.IsAlive())
            ObjectNumericEffect.Change(master, "e_cp", m_type, -amount);
        if (sender.IsAlive())
            ObjectNumericEffect.Change(sender, "e_cp", m_type, amount);
    }
}
