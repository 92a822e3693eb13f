namespace Crownmere;

/// <summary>The player's wishes that the server keeps.</summary>
public sealed partial class OtherController : XActorBehaviour
{
    /// <summary>Chooses the language that chat is translated into.</summary>
    public void SetLocalDeviceLang(string lang) => ZemBridge.instance.Request("ChatAction.setChatLang", JsonTree.Create("lang", lang),
        (_, _, _, _) => GlobalManager.main_actor?.GetPropController().SetString("chat_l", lang, false));
}

public static partial class GameObjectComponentEx
{
    public static OtherController GetOtherController(this GameObject go) => go.GetComponent<OtherController>()!;
}
