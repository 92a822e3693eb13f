/*
 * Gives ObjectPool a node and a log name, both from "empty", and is reachable through instance
 * after Awake.
 */
namespace Crownmere;

/// <summary>The pool of effect objects.</summary>
public sealed class EmptyObjectPool : ObjectPool
{
    public static EmptyObjectPool instance { get; private set; } = null!;

    protected override GameObject pool_node => GlobalManager.pool_node.CheckCreateChildObject(m_name);

    protected override string m_name => "empty";

    protected override void Awake() => instance = this;
}
