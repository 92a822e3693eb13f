namespace Crownmere;

/// <summary>Asks a player who has come far to tell others of the game, where the server's settings name a page for it.</summary>
public sealed class UIPingFen : XUI // sic
{
    const string Name = "PingFenUI";

    public UIPingFen() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static string Page => ResourceManager.serverConfig.GetString("store_page_url");

    /// <summary>Comes after whatever else pops up.</summary>
    public static void Show()
    {
        if (Page != "")
            UIShowQueueMgr.instance!.ShowUI(Name);
    }

    public override void OnStart()
    {
        base.OnStart();
        xButton("rate").SetListener(_ =>
        {
            CloseUI();
            WebPages.Open(Page);
        });
        xButton("later").SetListener(_ => CloseUI());
    }
}
