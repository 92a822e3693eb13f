using ZemPb3;

namespace Crownmere.Server;

/// <summary>
/// A kind of place to which armies go: who may come, what that costs, and what happens there. Whoever puts such places on the map names it
/// in <see cref="IMapCells.Target"/>. Saves know it by the name of its class.
/// </summary>
public interface ITarget
{
    /// <summary>Whether armies go there. Whoever only needs help needs no soldiers.</summary>
    bool TakesSoldiers => true;

    /// <summary>
    /// Refuses a march that has no business there, before anybody leaves the city, and takes what it costs. It can note in the march what
    /// it needs to know later.
    /// </summary>
    /// <param name="owner">Whose army it is.</param>
    /// <param name="march">The army.</param>
    /// <param name="cell">What stands there.</param>
    /// <param name="order">What else was asked for, to be read with care.</param>
    void Check(Player owner, March march, MapCellData cell, JsonTree order);

    /// <summary>The army is there. What doesn't stay turns back.</summary>
    /// <param name="owner">Whose army it is.</param>
    /// <param name="march">The army.</param>
    /// <param name="cell">What stands there now: much may have changed since it left.</param>
    void Arrive(Player owner, March march, MapCellData cell);

    /// <summary>The time to stay is over, or the army is called back. It turns back when this is done.</summary>
    void Leave(Player owner, March march) { }

    /// <summary>The army turns back on its way there. Whoever waits for it hears of that when this turn is done.</summary>
    void GiveUp(March march) { }

    /// <summary>What the screens of rallies show of it in place of a lord.</summary>
    JsonTree Describe(March rally) => new();

    /// <summary>What the notice of a rally calls it: a kind of word and its value, as <see cref="NoticeActions"/> knows them.</summary>
    object[] NameOf(March rally) => ["str", rally.State.GetString("dstName")];
}
