namespace Crownmere;

/// <summary>Sends something from its unit back to the sender, and hands over to the effects that follow when it arrives.</summary>
public sealed class CastFxToSender(JsonTree prop) : XObjectEffect(prop)
{
    protected override void OnStart()
    {
        if (prop.GetString("start_fx_id") != "" && !sender.IsNullOrDead())
            Send("start_fx_id", master, master.Position, sender, _ => Stop());
    }
}
