using System.Collections;
using System.Text;

namespace Crownmere;

/// <summary>The service in the form that also hears how the lord gets on, and whose server reads encoded ids.</summary>
public sealed class YijieSdkBridge : AggregatorBridge
{
    /// <summary>What the service calls the player's kingdom. One edition of the game has a single zone there.</summary>
    static string Zone => ResourceManager.clientConfig.GetString("c_package") is { Length: > 0 } edition
        && edition == ResourceManager.clientConfig.GetString("single_zone_package") ? "1" : Player.GetString("k");

    public override string GetLoginPlatformName() => "yijie";

    /// <summary>The game's server checks in which edition the player has paid.</summary>
    public override IEnumerator StartPay(JsonTree req)
    {
        req["bundle_name"] = IHost.Current?.Call("getPackageName") ?? "";
        return base.StartPay(req);
    }

    /// <remarks>The server expects small letters and no leading zero.</remarks>
    protected override string Write(string text) => string.Concat(Encoding.UTF8.GetBytes(text)
        .Select(static letter => char.IsAsciiLetterOrDigit((char)letter) ? $"{(char)letter}" : $"%{letter:x}"));

    protected override string Pack(string excerpt) => XUtil.UrlEncode(excerpt);

    protected override void OnLoggedOut() => GlobalManager.GotoState(LogInState);

    protected override void ReportRole(string kingdom)
    {
        Call("setRoleData", Lord.id, Lord.name, $"{Lord.level}", Zone, "S" + kingdom);
        Send("enterServer", -1);
        PlayerEvents.SetEventListener("role_level_up", this, OnLevelUp);
        GlobalManager.eventService.SetEventListener("role_create", this, OnCreate);
    }

    void OnCreate(XEvent e) => Send("createrole", -1);

    void OnLevelUp(XEvent e) => Send("levelup", Now);

    static void Send(string what, int time)
    {
        var kingdom = Player.GetString("k");
        Call("setData", what, JsonTree.Create("roleId", Lord.id, "roleName", Lord.name, "roleLevel", $"{Lord.level}", "zoneId", Zone,
            "zoneName", "S" + kingdom, "balance", Lord.diamond, "vip", $"{Lord.vip_level}", "partyName", "无帮派",
            "roleCTime", Player.GetString("reg_time"), "roleLevelMTime", $"{time}").ToString());
    }
}
