namespace Crownmere;

/// <summary>Marks its unit. With enough hits of one skill the mark bursts, which hurts the unit and heals the sender.</summary>
public sealed class ZhouYinEffect(JsonTree prop) : XObjectEffect(prop)
{
    /// <summary>Seconds for which a burst mark can still be seen.</summary>
    const float BurstTime = 0.5f;

    const int MostMarks = 3;

    /// <summary>Putting the mark there counts as the first hit.</summary>
    int m_hitNum = 1;
    string m_markUID = "";

    protected override void OnStart()
    {
        if (sender.IsNullOrDead())
        {
            Stop();
            return;
        }
        m_markUID = master.GetAvatarController().AddFX(sender, "", prop.GetString("hit_fx_id"), belongSkillID, keep_time);
        Listen(sender, "attack_end", UseSkill);
        AdjustFx();
    }

    protected override void OnStop()
    {
        if (m_markUID != "" && master.IsAlive())
            master.GetAvatarController().RemoveFX(m_markUID);
    }

    /// <summary>Shows as many parts of the mark as there were hits.</summary>
    public void AdjustFx()
    {
        if (BattleMgr.isNoGraphics || FxBuilder.instance.GetFxObj(m_markUID) is not { } mark)
            return;
        for (var i = 1; i <= MostMarks; i++)
            mark.FindDeep($"ZhouYin_{i}")?.SetActive(m_hitNum >= i);
    }

    void UseSkill(XEvent e)
    {
        if (e.ps.GetString("skill_id") != prop.GetString("skill_id") || master.IsNullOrDead()
            || e.ps.GetObject("targets") is not List<GameObject> targets || !targets.Contains(master))
            return;
        m_hitNum++;
        AdjustFx();
        if (m_hitNum != prop.GetInt("count"))
            return;
        var damage = DoEffectDamage(master, prop.GetFloat("depth"), GetDamageType()).value;
        if (!sender.IsNullOrDead())
            Restore(sender, damage, "flow_zhou_yin_to_hp", $"{damage}");
        m_hitNum = 0;
        master.GetEffectController().DelayCall(BurstTime, _ => Stop());
    }
}
