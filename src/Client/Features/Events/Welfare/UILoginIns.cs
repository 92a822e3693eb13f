namespace Crownmere;

/// <summary>The gifts for many days on which a player was here, in a window of their own.</summary>
public sealed class UILoginIns : XUI
{
    public UILoginIns() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("LoginInsUI");

    public override void OnStart() => RefreshOn("login_days");

    /// <summary>Begins with the first gift that can be taken.</summary>
    protected override void Refresh() =>
        xWidget<LoginGifts>("gifts").Show(LoginGifts.First(static state => state == RewardState.Ready, 1), CloseUI);
}
