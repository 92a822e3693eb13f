namespace Crownmere;

/// <summary>Announces the ancient realm to who has never heard of it.</summary>
public sealed class UIAncientHerald : XUI
{
    public UIAncientHerald() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("AncientHeraldUI");
}
