namespace Crownmere;

/// <remarks>The phone that VIPs can link to their account, by a code that is sent to it.</remarks>
public sealed partial class AccountController
{
    const string Bound = "binding_data.phonebind", NextCode = "binding_data.phone_cd";
    const int UsualPause = 60;

    /// <summary>0 without a phone, 1 with one, 2 when the player has his present for that.</summary>
    public int BindPhoneState
    {
        get => Player.GetInt(Bound);
        set => Player.SetInt(Bound, value, true);
    }

    /// <summary>Before that no new code can be asked for.</summary>
    public int RequestPhoneCodeCD
    {
        get => Player.GetInt(NextCode) is > 0 and var time ? time : Now - 1;
        set => Player.SetInt(NextCode, value, true);
    }

    /// <summary>The country from which the player plays, as the server sees it; "" when it can't tell.</summary>
    public string IPCountryCode => Player.GetString("binding_data.cc");

    /// <param name="phoneNumber">With the calling code of its country and a hyphen before it.</param>
    public void SendPhoneCode(string phoneNumber, UIEventCallback? cb) =>
        Ask("UserAction.sendPhoneCode", JsonTree.Create("phone", phoneNumber), info =>
        {
            UIMgr.instance.ShowMessage("sendCode");
            RequestPhoneCodeCD = Now + ConfigManager.rules.GetInt("request_code_cd", UsualPause);
            cb?.Invoke(info);
        });

    public void BindPhone(string phoneNumber, string code, UIEventCallback? cb) =>
        Ask("UserAction.bindPhone", JsonTree.Create("phone", phoneNumber, "code", code), info =>
        {
            BindPhoneState = 1;
            UIMgr.instance.ShowMessage("onlyForVIPMessOK");
            cb?.Invoke(info);
        });

    /// <summary>Takes the present for a linked phone.</summary>
    public void BindPhoneReward(UIEventCallback? cb) => Ask("UserAction.getBindingPhoneReward", null, info =>
    {
        ZemItemController.FlowAddItem(info.GetSubJsonTreeList("syncItem"));
        BindPhoneState = 2;
        cb?.Invoke(info);
    });
}
