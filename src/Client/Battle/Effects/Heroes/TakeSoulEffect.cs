/*
 * Sends one soul per corpse to the sender when it starts, adds the first attached effect to its
 * unit as each arrives, and stops when the named skill ends its attack.
 */
namespace Crownmere;

/// <summary>Takes the souls from the graves around its unit. Each that reaches the sender strengthens the unit for one skill.</summary>
public sealed class TakeSoulEffect(JsonTree prop) : XObjectEffect(prop)
{
    const int MostSouls = 100;

    readonly List<string> m_flyFxUIDs = [];

    protected override void OnStart()
    {
        if (prop.GetStringList("attach_effect_id") is [var effect, ..])
            foreach (var corpse in FindAround(master.Position, TARGET_CAMP.CORPSE, MostSouls))
                TakeSoul(corpse, effect);
        Listen(master, "attack_end", UseSkill);
    }

    /// <summary>
    /// Souls still in flight when the effect ends lose their visuals, which is why their uids are
    /// kept.
    /// </summary>
    protected override void OnStop() => m_flyFxUIDs.ForEach(ObjectBuilder.DestroyFxEffect);

    void TakeSoul(GameObject corpse, string effect)
    {
        ShowAt(corpse.Position, "start_fx_id", sender);
        m_flyFxUIDs.Add(Send("complete_fx_id", sender, corpse.Position, sender, _ => Strengthen(effect)));
        GlobalManager.currentBattleState?.DestroyCorpse(corpse);
    }

    /// <summary>
    /// Runs on arrival, so the unit may have died during the flight and is checked again. An empty
    /// uid means that it refused the effect.
    /// </summary>
    void Strengthen(string effect)
    {
        if (!master.IsNullOrDead() && AddObjectEffectTo(master, effect) == "")
            GlobalManager.LogError("fail to add effect " + effect);
    }

    void UseSkill(XEvent e)
    {
        if (e.ps.GetString("skill_id") == prop.GetString("skill_id"))
            Stop();
    }
}
