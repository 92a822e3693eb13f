namespace Crownmere;

/// <summary>A callback for the screen that asked: a result that comes while the screen is hidden is dropped.</summary>
public sealed class XUIEventCallback(Component? ui, UIEventCallback cb)
{
    public void Callback(JsonTree? ud = null)
    {
        if (!ui.IsAlive() || ui.gameObject.Active)
            cb(ud ?? JsonTree.Empty);
    }
}
