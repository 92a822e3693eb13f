/*
 * Adapts AggregatorBridge to yijie: Write encodes text byte by byte, so a space becomes %20 and a
 * line feed %a, and a logout leads back to the login state. ReportRole sends the lord once on
 * entering and then listens, so that creation and level-ups are sent through the same Send.
 */
using System.Text;

namespace Crownmere;

/// <summary>The service in the form that also hears how the lord gets on, and whose server reads encoded ids.</summary>
public sealed class YijieSdkBridge : AggregatorBridge
{
    public override string GetLoginPlatformName() => "yijie";

    /// <remarks>The server expects small letters and no leading zero.</remarks>
    protected override string Write(string text) => string.Concat(Encoding.UTF8.GetBytes(text)
        .Select(static letter => char.IsAsciiLetterOrDigit((char)letter) ? $"{(char)letter}" : $"%{letter:x}"));

    protected override string Pack(string excerpt) => XUtil.UrlEncode(excerpt);

    protected override void OnLoggedOut() => GlobalManager.GotoState(LogInState);

    protected override void ReportRole(string kingdom)
    {
        Call("setRoleData", Lord.id, Lord.name, $"{Lord.level}", kingdom, "S" + kingdom);
        Send("enterServer", -1);
        // Level-ups come through PlayerEvents, creation through the general event service, so each
        // needs its own registration.
        PlayerEvents.SetEventListener("role_level_up", this, OnLevelUp);
        GlobalManager.eventService.SetEventListener("role_create", this, OnCreate);
    }

    void OnCreate(XEvent e) => Send("createrole", -1);

    /// <summary>
    /// Only a level-up carries a real time; the other two reports send -1 as roleLevelMTime.
    /// </summary>
    void OnLevelUp(XEvent e) => Send("levelup", Now);

    static void Send(string what, int time)
    {
        // Lord and kingdom are read anew for each report. Kingdom 12 gives zoneId "12" and
        // zoneName "S12".
        var kingdom = Player.GetString("k");
        Call("setData", what, JsonTree.Create("roleId", Lord.id, "roleName", Lord.name, "roleLevel", $"{Lord.level}", "zoneId", kingdom,
            "zoneName", "S" + kingdom, "balance", Lord.diamond, "vip", $"{Lord.vip_level}", "partyName", "无帮派",
            "roleCTime", Player.GetString("reg_time"), "roleLevelMTime", $"{time}").ToString());
    }
}
