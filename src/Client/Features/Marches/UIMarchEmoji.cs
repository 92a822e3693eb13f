namespace Crownmere;

/// <summary>The player chooses an emoji for an army that is about to leave, or none.</summary>
public sealed class UIMarchEmoji : XUI
{
    string curEmoji = "";

    public UIMarchEmoji() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="emoji">The army's present one.</param>
    /// <param name="cb">Gets the chosen one as "emoji"; "" for none.</param>
    public static void Show(string emoji, UIEventCallback? cb) =>
        UIMgr.instance.ShowUI("MarchEmojiUI", JsonTree.Create("emoji", emoji, "cb", cb));

    public override void OnStart()
    {
        xButton("btnOK").SetListener(_ =>
        {
            if (curEmoji != "" && curEmoji != viewData!.GetString("emoji"))
                UIMgr.instance.ShowMessage("emoji_succes");
            CloseUI();
            viewData!.GetUIEventCallback("cb")?.Invoke(JsonTree.Create("emoji", curEmoji));
        });
    }

    public override void OnShow(XEvent e) => Choose(e.ps.GetString("emoji"));

    /// <summary>A second tap takes the choice back.</summary>
    void Choose(string emoji)
    {
        curEmoji = emoji;
        UIArmyMarchDetail.FillEmojis(xWidget<XList>("list"), emoji, id => Choose(id == curEmoji ? "" : id));
    }
}
