using System.Collections;

namespace Crownmere;

/// <summary>A shop that wants to know its own id of whoever pays.</summary>
public sealed class PellowSdkBridge() : MarloSdkBridge("pellow", hasExit: true)
{
    /// <summary>Logs out also whom the game doesn't know as logged in.</summary>
    public override IEnumerator StartLogout()
    {
        Call("logout", "{}");
        yield break;
    }

    /// <summary>Says what its players may do at the log-in.</summary>
    public void getConfig(string msg)
    {
        if (JsonTree.Parse(msg) is not { } may || may.GetBool("switch_account") || may.GetBool("logout")
            || !UIMgr.instance.IsUIActive("PlatformLoginUI"))
            return;
        ResourceManager.serverConfig["show_switch_account_ui"] = false;
        UIMgr.instance.OnEvent("PlatformLoginUI", nameof(UIPlatformLogin.HideSwitchAccount));
    }

    protected override void Init()
    {
        base.Init();
        Call("getConfig", "");
    }

    protected override void AddBuyer(JsonTree order)
    {
        base.AddBuyer(order);
        order["player_uid"] = playerUID;
    }
}
