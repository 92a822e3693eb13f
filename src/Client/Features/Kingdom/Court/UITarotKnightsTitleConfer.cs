/*
 * Gives a title to one lord, who is fixed when the screen opens, or takes one back. Show fetches
 * the titles before it opens the screen and passes them on with the lord and the callback, which
 * OnShow keeps for later. Giving and removing both end in Finish, which reports the outcome.
 */
namespace Crownmere;

/// <summary>Makes an ally a knight, or takes a title back.</summary>
public sealed class UITarotKnightsTitleConfer : KnightTitles
{
    string fuidk = "", playerName = "";
    Action<string>? m_cb;

    protected override bool IsRuler => true;

    /// <param name="cb">Hears the new title, or "" when one was taken back.</param>
    public static void Show(string fuidk, string playerName, Action<string>? cb) => ZemActivityController.TarotKnightsTitleView(view =>
        UIMgr.instance.ShowUI("TarotKnightsTitleConferUI",
            JsonTree.Create("data", view, "fuidk", fuidk, "playerName", playerName, "cb", cb)));

    public override void OnShow(XEvent e)
    {
        fuidk = e.ps.GetString("fuidk");
        playerName = e.ps.GetString("playerName");
        m_cb = e.ps["cb"] as Action<string>;
        xLabel("PlayerName").SetText($"{Localization.Get("word_chosen")}: {Markup.Escape(playerName)}");
        ShowTitles(e.ps.GetSubJsonTree("data") ?? new());
    }

    protected override void Appoint(string title)
    {
        // A lord who is a knight already gets no second title: no request goes out and the screen
        // stays open.
        if (!IsKnight(fuidk))
            Activities.SetTarotKnightsTitle(fuidk, title, WhileOpen(_ =>
            {
                UIMgr.instance.ShowMessage(Localization.Get("nominate_tips5", Markup.Escape(playerName), NameOf(title)));
                Finish(title);
            }));
    }

    protected override void OnRemoved() => Finish("");

    void Finish(string title)
    {
        // Closes first, so that whatever the callback opens or redraws comes after this screen.
        CloseUI();
        m_cb?.Invoke(title);
    }
}
