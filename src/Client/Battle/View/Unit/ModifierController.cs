namespace Crownmere;

/// <summary>Brings a unit to the size that the newest of its modifiers wants. When that is reached, the one before it goes on.</summary>
public sealed class ModifierController : XBattleSmartBehaviour
{
    readonly List<XModifierScale> m_modList = [];

    public XModifier? current => m_modList.LastOrDefault();

    public override void OnRenderFrameUpdate()
    {
        if (current?.state == XModifier.STATE.DONE)
        {
            m_modList.RemoveAt(m_modList.Count - 1);
            current?.ScheduleToWork();
        }
        if (current?.state == XModifier.STATE.WORKING)
            current.Update();
    }

    /// <summary>Answers the uid by which the modifier is cancelled; a new one for an empty uid.</summary>
    public string AddScaleModifier(float value, float speed, string uid)
    {
        var modifier = new XModifierScale(this, value, speed, uid);
        current?.ScheduleToIdle();
        m_modList.Add(modifier);
        return modifier.uid;
    }

    public void CancelScaleModifier(string uid) => m_modList.RemoveAll(modifier => modifier.uid == uid);
}
