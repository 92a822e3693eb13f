/*
 * Opens four places, the lovers, the children, the grown ones and the street, and says in a few
 * counts how each stands. OnStart ties the places to their windows, while Refresh writes the
 * counts and ends with CheckRed for the red points; it runs at OnShow and when ladyInfo changes.
 * UILover shares VisitChildren and AreChildrenLocked, so the lock is judged alike in both windows.
 */
namespace Crownmere;

/// <summary>The home of the lord's family: his lovers, his children, those who are grown, and the way into the street.</summary>
public sealed class UILoverHome : XUI
{
    /// <summary>
    /// Compared with unlock_child for the message alone: at 99 a locked nursery says word_funnOpen,
    /// at another level family_child_unlock.
    /// </summary>
    const int NotBuilt = 99;

    static int ChildrenFrom => ConfigManager.rules.GetInt("unlock_child");

    public static void Show() => UIMgr.instance.ShowUI("LoverHomeUI");

    public override void OnStart()
    {
        xSubObject("Lover").SetListener(static _ => UILover.Show());
        xSubObject("Child").SetListener(static _ => VisitChildren());
        xSubObject("Married").SetListener(static _ =>
        {
            // The zeros ask for knighted children of either gender, married or not.
            if (Lovers.GetKnightChilds(0, 0).Count > 0)
                UILoverChildMarriage.Show();
            else
                UIMgr.instance.ShowMessage("family_marriage_unlock");
        });
        xSubObject("Street").SetListener(static _ => UISearchLover.Show());
        GuideActionManager.ForceAddClickRect("btn_child", xSubObject("Child"));
        RefreshOn("ladyInfo");
    }

    public override void OnShow(XEvent e)
    {
        Refresh();
        GuideManager.Tell("EnterView", "LoverHomeUI");
    }

    /// <summary>Leads to the children, or says when there will be some.</summary>
    public static void VisitChildren()
    {
        if (AreChildrenLocked())
            UIMgr.instance.ShowMessage(ChildrenFrom == NotBuilt ? "word_funnOpen" : "family_child_unlock");
        else
            UILoverChild.Show();
    }

    /// <summary>
    /// The level itself is enough: with unlock_child 5, castle 4 is locked and castle 5 is open.
    /// </summary>
    public static bool AreChildrenLocked() => City.GetBuildLv(EnumBuildName.Castle) < ChildrenFrom;

    public void CheckRed()
    {
        xSubObject("Lover/point").SetActive(Lovers.LoverRed());
        xSubObject("Child/point").SetActive(Lovers.ChildRed());
        // Lit by a sign from the knights or by a marriage offer in the mail.
        xSubObject("Married/point").SetActive(Lovers.KnightRed(0) || Mails.GetMailRedNumByType(MAIL_RED_TYPE.MARRIAGE_OFFER) > 0);
        xSubObject("Street/point").SetActive(Lovers.GetCurFind() > 0);
    }

    protected override void Refresh()
    {
        var all = Lovers.GetAllGirlsId();
        var won = all.Count(Lovers.IsMarried);
        xLabel("Lover/info").SetText(Count("lover_5", won) + "\n" + Count("lover_6", all.Count - won));
        xLabel("Child/info").SetText(AreChildrenLocked() ? Localization.Get("family_noChild") : Count("lover_7", Lovers.GetChilds().Count));
        xSubObject("Child").SetPossible(!AreChildrenLocked());
        var isAnybodyGrown = Lovers.GetKnightChilds(0, 0).Count > 0;
        // The first argument picks the unmarried with 1 and the married with 2.
        xLabel("Married/info").SetText(!isAnybodyGrown ? Localization.Get("family_noAdult")
            : Count("lover_8", Lovers.GetKnightChilds(1, 0).Count) + "\n" + Count("lover_9", Lovers.GetKnightChilds(2, 0).Count));
        xSubObject("Married").SetPossible(isAnybodyGrown);
        xLabel("Street/info").SetText(Count("visit_2", Lovers.GetCurFind()) + "\n" + Count("visit_3", Lovers.GetCurLuck()));
        CheckRed();
    }

    static string Count(string key, int count) => $"{Localization.Get(key)}: {Tints.Strong}{count}[-]";
}
