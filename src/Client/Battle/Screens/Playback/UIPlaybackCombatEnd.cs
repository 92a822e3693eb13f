/*
 * Offers a replayed battle once more or the way out of it. Both buttons pass through Go, which
 * closes the dialog before it takes the next step. The two derived classes differ in which dialog
 * their Show opens.
 */
namespace Crownmere;

/// <summary>The end of a battle that was shown again: once more, or away.</summary>
public abstract class UIPlaybackCombatEnd : XUI
{
    protected UIPlaybackCombatEnd() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public override void OnStart()
    {
        xButton("Again").SetListener(_ => Go(PlaybackMgr.instance.ShowAgain));
        xButton("Leave").SetListener(_ => Go(static () => GlobalManager.currentState!.ReturnToLastUI()));
    }

    void Go(Action next)
    {
        CloseUI();
        next();
    }
}

public sealed class UIPlaybackCombatSuccess : UIPlaybackCombatEnd
{
    public static void Show() => UIMgr.instance.ShowUI("PlaybackCombatSuccessUI");
}

public sealed class UIPlaybackCombatFail : UIPlaybackCombatEnd
{
    public static void Show() => UIMgr.instance.ShowUI("PlaybackCombatFailUI");
}
