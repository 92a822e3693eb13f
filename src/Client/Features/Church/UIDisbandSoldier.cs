/*
 * Dismisses soldiers from one group of the emergency room, whose key Show puts into the view data.
 * The window closes and the callback runs only once the request has been answered.
 */
namespace Crownmere;

/// <summary>Lets soldiers of the emergency room go for good.</summary>
public sealed class UIDisbandSoldier : Dismissal
{
    string Group => viewData!.GetString("soldier_key");

    protected override string Place => $"icuSoliderView.icu_list.{Group}.num";

    /// <param name="soldierKey">Their group in the emergency room.</param>
    public static void Show(string soldierKey, UIEventCallback? cb) => UIMgr.instance.ShowUI("DisbandSoldierUI",
        JsonTree.Create("soldier_key", soldierKey, "cb", cb));

    public override void OnStart()
    {
        base.OnStart();
        Wire("DeleteBtn", "Maincity_136", "soldier_dismissal_tips1", count => Church.DisbandICU(Group, count, _ =>
        {
            CloseUI();
            viewData!.GetUIEventCallback("cb")?.Invoke(JsonTree.Empty);
        }));
    }

    /// <summary>
    /// The key names a group, not a soldier, so the soldier's id is looked up in the group's
    /// record.
    /// </summary>
    public override void OnShow(XEvent e) => Begin(Church.soliderReviveList.GetString(Group + ".id"));
}
