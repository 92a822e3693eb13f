using System.Collections;

namespace Crownmere;

/// <remarks>Lords in the player's prison, and the player's own lord in somebody else's.</remarks>
public sealed partial class ZemCityController
{
    /// <summary>Looks at another player's profile.</summary>
    public void UserActionView(string fidk, XUIEventCallback? cb) =>
        Ask("UserAction.view", JsonTree.Create("fidk", fidk), info => cb?.Callback(info));

    public void PrisonView(UIEventCallback? cb) => Ask("WorldwarAction.prisonView", null, cb);

    /// <summary>Asks for the prison as a routine that ends with a <see cref="ReqResult"/>.</summary>
    public static IEnumerator PrisonViewAsync() => ZemBridge.instance.RequestAsync("WorldwarAction.prisonView");

    /// <summary>Sets the ransom for a prisoner.</summary>
    public void PrisonRansom(string uid, int num, UIEventCallback? cb) =>
        Ask("WorldwarAction.prisonRansom", JsonTree.Create("uid", uid, "num", num), cb);

    /// <summary>Offers a reward to whoever frees the player's lord.</summary>
    public void PrisonReward(int num, UIEventCallback? cb) => Ask("WorldwarAction.prisonReward", JsonTree.Create("num", num), info =>
    {
        Set("lord.jail.reward", info.GetInt("num"));
        cb?.Invoke(info);
    });

    public void PrisonRelease(string uid, UIEventCallback? cb) =>
        EmptyCell("WorldwarAction.prisonRelease", JsonTree.Create("uid", uid), cb);

    /// <summary>Executes a prisoner.</summary>
    public void PrisonSkill(string uid, int free, UIEventCallback? cb) => // sic
        EmptyCell("WorldwarAction.prisonKill", JsonTree.Create("uid", uid, "free", free), cb);

    public void LordRebirth(int free, UIEventCallback? cb) => Ask("WorldwarAction.lordRebirth", JsonTree.Create("free", free), info =>
    {
        FreeLord();
        cb?.Invoke(info);
    });

    public void GiveRansom(Action? cb) => Ask("WorldwarAction.prisonGiveRansom", null, _ =>
    {
        FreeLord();
        cb?.Invoke();
    });

    /// <summary>Lets the captured lord take poison, which frees him after some hours.</summary>
    public void PrisonPoison(UIEventCallback? cb) => Ask("WorldwarAction.prisonPoison", null, info =>
    {
        if (Player.GetSubJsonTree("lord.jail") is not null)
            Player.UpdatePropertySet(new()
            {
                ["lord.jail.status"] = PrisonRules.Poisoned,
                ["lord.jail.sTime"] = Now,
                ["lord.jail.eTime"] = info.GetInt64("eTime", Now + PrisonRules.LastHours),
            });
        cb?.Invoke(info);
    });

    /// <summary>Chooses the lord's flag.</summary>
    /// <param name="takeoff">Not empty to wear none.</param>
    public void ReqSetPersonCountryCode(string code, string takeoff, UIEventCallback? cb)
    {
        var request = new JsonTree();
        if (code != "")
            request["code"] = code;
        if (takeoff != "")
            request["takeoff"] = takeoff;
        Ask("UserAction.setCountryCode", request, info =>
        {
            Player.SetString("lord.country_code", info.GetString("code"), true);
            cb?.Invoke(info);
        });
    }

    void JailCount(XEvent e) => Set("jail_num", e.ps.GetInt("num"));

    void EmptyCell(string action, JsonTree request, UIEventCallback? cb) => Ask(action, request, info =>
    {
        Set("jail_num", Math.Max(0, Player.GetInt("jail_num") - 1));
        cb?.Invoke(info);
    });

    void FreeLord() =>
        Player.UpdatePropertySet(new() { ["lord.lordState"] = (int)LordState.LORD_STATE_NORMAL, ["lord.jail"] = new JsonTree() });
}
