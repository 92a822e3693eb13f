namespace Crownmere;

/// <summary>The pool of objects that are made from templates by path: effects, corpses, chests and the like.</summary>
public sealed class ResourceObjectPool : ObjectPool
{
    public static ResourceObjectPool instance { get; private set; } = null!;

    protected override GameObject pool_node => GlobalManager.pool_node.CheckCreateChildObject(m_name);

    protected override string m_name => "resource";

    protected override void Awake() => instance = this;
}
