namespace Crownmere;

/// <summary>Announces the ancient realm to who has never heard of it.</summary>
public sealed class UIAncientHerald : XUI
{
    const string Screen = "AncientHeraldUI";

    /// <summary>Longer than a season is announced, and shorter than till the next one.</summary>
    const int QuietFor = 14 * Span.Day;

    public UIAncientHerald() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI(Screen);

    /// <summary>Shows it once when a season is near.</summary>
    public static void Announce()
    {
        if (Features.CheckFeatureIsUnlock("ANCIENT_NOTICE"))
            UIShowQueueMgr.instance!.ShowOnce(Screen, QuietFor);
    }
}
