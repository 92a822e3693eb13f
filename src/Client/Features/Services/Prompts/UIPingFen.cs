namespace Crownmere;

/// <summary>Asks a player who has come far to tell others of the game, where there is a store or a page for that.</summary>
public sealed class UIPingFen : XUI // sic
{
    const string Name = "PingFenUI";

    public UIPingFen() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>Comes after whatever else pops up.</summary>
    public static void Show()
    {
        if (AccountMgr.HasMarket)
            UIShowQueueMgr.instance!.ShowUI(Name);
    }

    public override void OnStart()
    {
        xButton("rate").SetListener(_ =>
        {
            CloseUI();
            AccountMgr.instance.GoToMarketDetail();
        });
        xButton("later").SetListener(_ => CloseUI());
    }
}
