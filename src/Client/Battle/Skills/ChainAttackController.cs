/*
 * Lets the skill's visual effects decide whom the attack strikes: StartAttack hands
 * on_fx_hit_target to PlayFx, and each hit event passes its target to DoExecute, which applies the
 * blows.
 */
namespace Crownmere;

/// <summary>Strikes its targets one after the other, as a chain reaches them.</summary>
public sealed class ChainAttackController() : AttackController("chain")
{
    protected override void StartAttack()
    {
        // With nothing queued or awaited, the next logic update ends the attack.
        if (IsAttackerDead())
            return;
        base.StartAttack();
        PlayFx(on_fx_hit_target, null);
    }

    protected override void PlayFx(CsCallbackFunc? on_hit, CsCallbackFunc? on_over)
    {
        if (attackCxt.targets.Count == 0)
            return;
        // A flying or chain effect is created once with the whole target list; other known kinds
        // go to PlaceFx.
        foreach (var entry in Skill.GetEntries("execute_fx"))
        {
            var id = entry.GetString("id");
            var type = FxType(id);
            if (type is null)
                GlobalManager.LogError("unknown fx ,id:" + id);
            else if (FxHelper.IsFlyFx(type) || FxHelper.IsChainFx(type))
                CreateAwaitedFx(JsonTree.Create("fx_id", id, "sender", attackCxt.attacker, "src_object", attackCxt.attacker,
                    "targets", attackCxt.targets), "on_over", on_hit, on_over);
            else
                PlaceFx(entry, on_hit, on_over, 0, 0);
        }
    }

    void on_fx_hit_target(XEvent e) => DoExecute(e.ps.GetGameObject("target"));
}
