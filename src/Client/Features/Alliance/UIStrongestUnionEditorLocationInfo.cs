namespace Crownmere;

/// <summary>Explains what the alliance is for and where its people live.</summary>
public sealed class UIStrongestUnionEditorLocationInfo : XUI
{
    public UIStrongestUnionEditorLocationInfo() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("StrongestUnionEditorLocationInfoUI");
}
