namespace Crownmere;

/// <remarks>The feast of roses. The log-in tells when it is, and with what lords charm each other.</remarks>
public sealed partial class ZemActivityController
{
    internal const string Charmer = "charmerView";

    public void CharmerView(UIEventCallback? cb) => Ask("TaskAction.charmerView", null, cb);

    /// <param name="uidk">Who gets them, by his key in either form.</param>
    public void SendRose(string uidk, int num, UIEventCallback? cb)
    {
        if (uidk != "" && num > 0)
            Gain("TaskAction.sendRose", JsonTree.Create("fid", uidk, "num", num), info =>
            {
                cb?.Invoke(info);
                Tasks.Count(Deed.GiveRoses, num);
            });
    }

    /// <summary>Tells a screen that is still open then that nobody gives roses any more.</summary>
    internal static void WhenFeastEnds(XUI screen, Action then) =>
        TimerMgr.instance.SetEndTimeTimer(screen, screen.uiName + " goes", Player.GetInt(Charmer + ".times.end_time"), then);

    /// <summary>Whether the item can be given away. While the prizes of the feast wait, nobody counts it any more.</summary>
    public static bool CheckPresentItem(ref string id) => CheckGlamourItem(ref id);

    /// <summary>Whether the feast goes on and the player may join it, and with which item.</summary>
    public static bool CheckGlamourItem(ref string id)
    {
        if (ActivityController.GetActivityCalendarData("GLAMOUR") is not { } entry || !ActivityController.CheckUnlock(entry, out _)
            || Player.GetSubJsonTree(Charmer + ".times") is not { Count: > 0 } times
            || Now < times.GetInt("start_time") || Now >= times.GetInt("end_time"))
            return false;
        id = Player.GetString(Charmer + ".glamor_item");
        return id != "";
    }
}
