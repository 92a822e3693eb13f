namespace Crownmere;

/// <summary>A store of the ancient realm. It sells while a season goes on, and some things only from a later season on.</summary>
public abstract class AncientCoinStore(string coin) : CoinStore(coin)
{
    /// <summary>The number of the season.</summary>
    int m_phase = 1;

    public override void OnStart()
    {
        base.OnStart();
        // The server may tell of the end before the clock does.
        RenewOn(Renew, "ancientView.end_time");
    }

    public override void OnShow(XEvent e)
    {
        m_phase = Player.GetInt("ancientView.activity_num", 1);
        base.OnShow(e);
    }

    protected override void ShowTime(GameObject line) =>
        AncientTimes.Tell(line, WorldMap.GetAncientStartTime(), WorldMap.GetAncientEndTime(), Renew);

    /// <summary>A season has begun or ended, and with it what counts as bought.</summary>
    protected virtual void Renew() => Refresh();

    protected override IEnumerable<string?> Obstacles(CoinGood good)
    {
        yield return good.IsLocked ? "ancient_store_item_tip" : null;
        yield return Now < WorldMap.GetAncientStartTime() || Now >= WorldMap.GetAncientEndTime() ? "world_boss_1002" : null;
        yield return Missing(good);
    }

    /// <summary>The goods of a table, whose "anc_num" is the first season in which they are sold.</summary>
    protected IEnumerable<CoinGood> GoodsOf(JsonTree? table, Func<string, int> boughtOf) => (table ?? JsonTree.Empty).Rows
        .Select(good => CoinGood.Of(good.Id, good.Row, boughtOf(good.Id)) with { IsLocked = m_phase < good.Row.GetInt("anc_num") });
}
