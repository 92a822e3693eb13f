/*
 * Lets the player dismiss part of one stock, which the view data pick: healthy soldiers, wounded
 * ones or souls. Place turns that pick into a data path, from which the base class reads the count
 * it shows and limits the choice to. Once the player has confirmed, Dismiss sends the order to
 * Church or City, and End closes the window and tells the caller.
 */
namespace Crownmere;

/// <summary>Dismisses soldiers for good: healthy ones or wounded ones, or the souls of fallen ones.</summary>
public sealed class UIDeleteSoldier : Dismissal
{
    const int Soldiers = 1, Souls = 2;

    string SoldierId => viewData!.GetString("soldier_id");

    bool AreSouls => viewData!.GetInt("type") == Souls;

    /// <summary>
    /// Here hurtNum only tells wounded from healthy; the number on screen comes from Place.
    /// </summary>
    bool AreWounded => !AreSouls && viewData!.GetInt("hurtNum") != 0;

    protected override string Place => AreSouls ? "churchView.soul_list." + SoldierId
        : $"soldier_list.{SoldierId}.{(AreWounded ? "hurt" : "curnum")}";

    /// <param name="hurtNum">How many wounded soldiers or souls there are; 0 for healthy soldiers.</param>
    /// <param name="type">1 for soldiers, 2 for souls.</param>
    public static void Show(string soldier_id, int hurtNum, Action? callBack, int type = Soldiers) =>
        UIMgr.instance.ShowUI("DeleteSoldierUI",
            JsonTree.Create("soldier_id", soldier_id, "hurtNum", hurtNum, "type", type, "callBack", callBack));

    public override void OnStart()
    {
        // The base registers the data whose changes call Refresh, so the count stays current while
        // the window is open.
        base.OnStart();
        Wire("DeleteBtn", "Maincity_136", "soldier_dismissal_tips1", Dismiss);
    }

    public override void OnShow(XEvent e)
    {
        var text = AreSouls ? "word_Dismiss" : "castle_fire";
        xLabel("title").SetTextKey(text);
        xButton("DeleteBtn").SetTextKey(text);
        xSubObject("DeathIcon").SetActive(AreSouls);
        Begin(SoldierId);
        // The window stays open even then, and the button answers with its own message as long as
        // none is chosen.
        if (Count == 0)
            UIMgr.instance.ShowMessage("formation_tips5");
    }

    /// <summary>
    /// Runs on cancelling too, so the hospital's list is updated either way.
    /// </summary>
    public override void OnClose(XEvent e) => UIMgr.instance.OnEvent("HospitalCureSoldierUI", "UpdateList");

    void Dismiss(int count)
    {
        // Both orders reach End only through their callback, so the window stays open until then.
        if (AreSouls)
            Church.DisbandSoulSoldier(SoldierId, count, _ => End());
        else
            City.DeleteSoldier(SoldierId, count, AreWounded ? 1 : 0, _ =>
            {
                UIMgr.instance.ShowMessage(Localization.Get("barracks_tips2", count, Localization.Get("arms_name_" + SoldierId)));
                End();
            });
    }

    /// <summary>
    /// Closes this window before the caller acts, as the caller may close its own: UISoldierDetail
    /// passes its CloseUI.
    /// </summary>
    void End()
    {
        CloseUI();
        (viewData!["callBack"] as Action)?.Invoke();
    }
}
