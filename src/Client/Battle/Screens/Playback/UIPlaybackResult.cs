/*
 * Ends a replay with the battle's counts, another run or the way back. Show opens the dialog for
 * victory or defeat with the data it is given, and OnShow draws the counts from that. The back key
 * leaves just as the button does.
 */
namespace Crownmere;

/// <summary>How a battle ended that was shown again: its deeds, once more from the beginning, or home.</summary>
public abstract class UIPlaybackResult : XUI
{
    JsonTree m_stat = JsonTree.Empty;

    protected UIPlaybackResult() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public override void OnStart()
    {
        base.OnStart();
        // m_stat is read at the tap, so the counts are those of the latest OnShow.
        xButton("Stat").SetListener(_ => UICombatStat.ShowUI(m_stat));
        xButton("Playback").SetListener(_ =>
        {
            CloseUI();
            PlaybackMgr.instance.ShowAgain();
        });
        xButton("Leave").SetListener(_ => Leave());
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // Data without "combatStat", such as the empty tree from Show, falls back to the counts
        // CombatStatMgr holds.
        m_stat = e.ps.GetSubJsonTree("combatStat") ?? CombatStatMgr.instance.GetCombatStat();
    }

    public override void OnEscape() => Leave();

    void Leave()
    {
        CloseUI();
        GlobalManager.currentState?.ReturnToLastUI();
    }
}

public sealed class UIPlaybackCombatSuccess : UIPlaybackResult
{
    public static void Show(JsonTree? data = null) => UIMgr.instance.ShowUI("PlaybackCombatSuccessUI", data ?? JsonTree.Empty);
}

public sealed class UIPlaybackCombatFail : UIPlaybackResult
{
    public static void Show(JsonTree? data = null) => UIMgr.instance.ShowUI("PlaybackCombatFailUI", data ?? JsonTree.Empty);
}
