namespace Crownmere;

/// <remarks>Becoming a member.</remarks>
public sealed partial class ZemUnionController
{
    public string gid => Player.GetString("group.gid");

    public void JoinUnion(string id, UIEventCallback? cb) =>
        ZemBridge.instance.Request("GroupAction.join", JsonTree.Create("gid", id), (_, _, _, info) => cb?.Invoke(info));
}
