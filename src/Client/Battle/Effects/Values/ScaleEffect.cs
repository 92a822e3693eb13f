/*
 * Asks the avatar for the row's "scale" times the unit's own, and at the end cancels that request
 * by its uid before scaling back.
 */
namespace Crownmere;

/// <summary>Makes its unit look larger or smaller for a while.</summary>
public sealed class ScaleEffect(JsonTree prop) : XObjectEffect(prop)
{
    readonly float m_speed = prop.GetFloat("scale_speed", 1);
    string m_uid = "";

    float BaseScale => master.GetPropController().GetFloat("scale", 1);

    protected override void OnStart() => m_uid = master.GetAvatarController().Scale(prop.GetFloat("scale") * BaseScale, m_speed, "");

    protected override void OnStop()
    {
        // A dead unit is scaled back too, only one that is gone isn't.
        if (master.Alive()?.GetAvatarController() is not { } avatar)
            return;
        avatar.CancelScale(m_uid);
        avatar.Scale(BaseScale, m_speed, "");
    }
}
