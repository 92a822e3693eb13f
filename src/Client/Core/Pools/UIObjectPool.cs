namespace Crownmere;

/// <summary>The pool of screen widgets, which are made from templates.</summary>
public sealed class UIObjectPool : ObjectPool
{
    public static UIObjectPool instance { get; private set; } = null!;

    protected override GameObject pool_node => GlobalManager.uiRoot.CheckCreateChildObject(m_name);

    protected override string m_name => "uiObjectPool";

    protected override void Awake() => instance = this;
}
