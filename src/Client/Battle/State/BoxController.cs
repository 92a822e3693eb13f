namespace Crownmere;

/// <summary>A small box on the battlefield that gives what it holds when it opens.</summary>
public abstract class BoxController : XBattleSmartBehaviour
{
    public virtual void OpenBox() { }
}

/// <summary>A chest with an item.</summary>
public sealed class ItemBoxController : BoxController
{
    public void Init(JsonTree item, StdCallbackFunc? cb) => throw new NotImplementedException();
}

/// <summary>A box of coins.</summary>
public sealed class MoneyBoxController : BoxController
{
    public void Init(int count, StdCallbackFunc? cb) => throw new NotImplementedException();
}

/// <summary>A chest that flies to the place where the player's finds gather.</summary>
public sealed class ExploreBoxController : BoxController
{
    public void Init(bool isAutoOpen, CsCallbackFunc? cb) => throw new NotImplementedException();
}
