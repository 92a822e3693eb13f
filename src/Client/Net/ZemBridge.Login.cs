using System.Collections;

namespace Crownmere;

/// <remarks>The log-in: tells the server who plays and gets the access token for all that follows.</remarks>
public sealed partial class ZemBridge
{
    const string LoginAction = "IndexAction.index";

    /// <summary>The server's short codes for the ways to log in; other ways go by their own name.</summary>
    static readonly Dictionary<string, string> s_uidTypes = new()
    {
        ["mobile"] = "GU", ["google"] = "GP", ["facebook"] = "FB", ["apple"] = "GC", ["SignInWithApple"] = "AS", [""] = "GU",
    };

    /// <summary>
    /// Logs the account in, at one configured address after the other until one accepts it. Ends with the reply's "info"; after a
    /// failure, which is reported, without any value.
    /// </summary>
    /// <param name="msg">Filled with what the log-in sends.</param>
    /// <param name="world">The chosen world; empty for the player's own.</param>
    public IEnumerator Login(JsonTree msg, string world)
    {
        GlobalManager.browser_paying = false;
        access_token = "";
        AddLoginFields(msg, GlobalManager.userInfo.GetString("login_platform_id"), GlobalManager.userInfo.GetString("userPW"), world);
        ResourceManager.ResetUrl();

        var urls = ResourceManager.Addresses("server_url") ?? [];
        var tries = Math.Max(1, urls.Distinct().Count());
        var remembered = ResourceManager.serverUrl;
        for (var i = 0; ; i++)
        {
            ReqResult? result;
            var asking = AskForToken(msg);
            while (!asking.Result(out result))
                yield return asking.Current;
            if (result.error == HttpController.Ok)
            {
                if (i > 0)
                {
                    GlobalManager.LogException(
                        new InvalidOperationException("change serverUrl login Success:" + ResourceManager.serverUrl), activelyReport: true);
                    NetworkCheckMgr.instace?.SaveFasterHttpUrl(ResourceManager.serverUrl);
                }
                access_token = result.res.GetString("access_token");
                ResourceManager.SetServerUrl(result.res);
                yield return result.res;
                yield break;
            }
            if (i == tries - 1 || result.error == "handshake_failure")
            {
                ReportRefusal(result);
                yield break;
            }
            // A remembered address is asked before all others, so the first of the list comes behind its last.
            do
                ResourceManager.ChangeServerUrl(ResourceManager.serverUrlIndex == urls.Count - 1 ? 0 : -1);
            while (ResourceManager.serverUrl == remembered);
        }
    }

    /// <summary>Enters as another player. <paramref name="msg"/> says as whom; the server lets in only those who may.</summary>
    public IEnumerator LoginGMTest(JsonTree msg)
    {
        access_token = "";
        AddLoginFields(msg, "", "", "");

        ReqResult? result;
        var asking = AskForToken(msg);
        while (!asking.Result(out result))
            yield return asking.Current;
        if (result.error != HttpController.Ok)
        {
            GlobalManager.LogError(result.error);
            GlobalManager.eventService.FireEvent(CommonEventName.Login_Process_Break,
                JsonTree.Create("Method", LoginAction, "error", result.error));
            yield break;
        }
        access_token = result.res.GetString("access_token");
        // The gate opens at the address of this log-in only.
        ResourceManager.ResetUrl();
        ResourceManager.SetServerUrl(result.res);
        yield return result.res;
    }

    public static string GetUIDType(string type)
    {
        if (type == "")
            type = PlayerPrefs.GetString("login_platform_id");
        return s_uidTypes.GetValueOrDefault(type, type);
    }

    IEnumerator AskForToken(JsonTree msg) =>
        RequestAsync(LoginAction, query_data: msg, php_script: "index.php", isHandleError: true);

    /// <summary>Says who plays, on what. Advertising and push messages don't exist here, so what belongs to them stays empty.</summary>
    static void AddLoginFields(JsonTree msg, string way, string password, string world)
    {
        var user = GlobalManager.userInfo;
        msg["platform"] = ResourceManager.serverConfig.GetString("login_platform");
        if (way == "MAIL")
        {
            msg["l_mail"] = user.GetString("l_mail");
            msg["code"] = user.GetString("l_mail_code");
        }
        else
        {
            msg["uid"] = msg["fid"] = user.GetString("userID");
            msg["pw"] = password != "" ? password : user.GetString("userID");
            msg["name"] = user.GetString("user_name");
            if (way != "PASSWORD")
                msg["reg"] = 1;
        }
        msg["c_device_id"] = Device.Id;
        msg["uid_type"] = GetUIDType(way);
        msg["brreg"] = 1;
        msg["pf_access_token"] = ResourceManager.clientConfig.GetString("pf_access_token");
        msg["device"] = 2;
        msg["h5"] = 1;
        msg["channel"] = ResourceManager.clientConfig.GetString("channel");
        msg["lang"] = LocalizationMgr.languageShortCode;
        msg["device_lang"] = LocalizationMgr.os_lang_short;
        msg["mb_version"] = msg["version"] = VersionNo.core_version_string;
        msg["packageName"] = Device.Package;
        msg["ref_platform"] = XUtil.GetRefPlatform();
        msg["deviceModel"] = Device.Model;
        if (world != "")
            msg["world"] = world;
        msg["madid"] = "";
        msg["android_sdk"] = GlobalManager.GetSDKInt();
        msg["android_device_token"] = "";
    }

    static void ReportRefusal(ReqResult result)
    {
        var (error, reply) = result;
        GlobalManager.LogError(error);
        if (error is "del_account" or "msg_code_1108")
        {
            var isOther = error == "msg_code_1108";
            UIDeleteAccountPrompt.Show(reply.GetString("info.uid"), isOther ? error : "", reply.GetString("info.code"), isOther);
            return;
        }
        GlobalManager.eventService.FireEvent(CommonEventName.Login_Process_Break,
            JsonTree.Create("Method", LoginAction, "error", error, "msgPop", reply.GetInt("msgPop"), "info", reply.GetSubJsonTree("info")));
    }
}
