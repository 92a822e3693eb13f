namespace Crownmere;

/// <summary>A box on the battlefield. A tap opens it, some open by themselves; soon after that it is gone.</summary>
public abstract class BoxController : XBattleSmartBehaviour
{
    const float Gone = 3;

    protected const float m_keepTime = 1.5f;

    bool m_isOpen;

    public void OpenBox()
    {
        if (m_isOpen)
            return;
        m_isOpen = true;
        OnOpen();
        ResourceObjectPool.instance.Free(gameObject, Gone);
    }

    protected abstract void OnOpen();

    /// <summary>False when the box has no chest, or one that is open already.</summary>
    protected bool OpenChest()
    {
        if (GetComponent<Chest>() is not { IsClosed: true } chest)
            return false;
        chest.Open();
        return true;
    }

    /// <summary>Begins anew, since boxes come from a pool.</summary>
    protected void Close()
    {
        CancelCalls();
        m_isOpen = false;
    }
}

/// <summary>A chest that is closed until somebody opens it; then it shines.</summary>
public sealed class Chest : Component
{
    internal const string Glow = "glow";

    public bool IsClosed => !gameObject.Find(Glow)!.ActiveSelf;

    protected override void Awake() => Close();

    public void Open() => gameObject.Find(Glow)!.SetActive(true);

    public void Close() => gameObject.Find(Glow)!.SetActive(false);

    /// <summary>The pool takes it back.</summary>
    void OnDestroyObject() => Close();
}

/// <summary>A chest with an item.</summary>
public sealed class ItemBoxController : BoxController
{
    StdCallbackFunc? m_cb;

    public JsonTree? m_item { get; private set; }

    public void Init(JsonTree item, StdCallbackFunc? cb)
    {
        Close();
        (m_item, m_cb) = (item, cb);
        CallLater(m_keepTime, OpenBox);
    }

    public void SetOpenBoxCB(StdCallbackFunc? cb) => m_cb = cb;

    protected override void OnOpen()
    {
        if (OpenChest())
            m_cb?.Invoke();
    }
}

/// <summary>A box of coins. Its model has three parts: falling, lying and open.</summary>
public sealed class MoneyBoxController : BoxController
{
    StdCallbackFunc? m_cb;

    public int m_count { get; private set; }

    public void Init(int count, StdCallbackFunc? cb)
    {
        Close();
        (m_count, m_cb) = (count, cb);
        Show(born: true, ground: true, open: false);
        CallLater(m_keepTime, OpenBox);
    }

    protected override void OnOpen()
    {
        Show(born: true, ground: false, open: true);
        m_cb?.Invoke();
    }

    void Show(bool born, bool ground, bool open)
    {
        gameObject.Find("money_box_1")?.SetActive(born);
        gameObject.Find("money_box_2")?.SetActive(ground);
        gameObject.Find("money_box_3")?.SetActive(open);
    }
}

/// <summary>A chest that flies to the place where the player's finds gather.</summary>
public sealed class ExploreBoxController : BoxController
{
    const float Speed = 20, Spread = 4;

    CsCallbackFunc? m_cb;

    public void Init(bool isAutoOpen, CsCallbackFunc? cb)
    {
        Close();
        m_cb = cb;
        var place = World.Find("BoxSpawnPointEnd")?.Position ?? gameObject.Position;
        var end = place + new Vector3(0, 0, GlobalManager.GetRandomRange(-Spread, Spread));
        var seconds = Vector3.Distance(gameObject.Position, end) / Speed;
        PathMotion.Start(gameObject, [end], seconds, inScene: true, onEnd: isAutoOpen ? OpenBox : null);
    }

    protected override void OnOpen()
    {
        if (OpenChest())
            m_cb?.Invoke(XEvent.Create("exploreBox", "box", gameObject));
    }
}
