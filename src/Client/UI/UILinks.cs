using System.Collections;

namespace Crownmere;

/// <summary>What the screen manager asks of features that are built on top of it. Each feature sets its own when it starts.</summary>
public static class UILinks
{
    /// <summary>Takes away the arrow that points at the next thing to tap.</summary>
    public static Action RemoveArrow { get; set; } = static () => { };

    /// <summary>True while the newcomer's guide leads the player by the hand; the back key is off then.</summary>
    public static Func<bool> IsGuiding { get; set; } = static () => false;

    /// <summary>The steps that ask whether to leave the game; null while there is no log-in to ask.</summary>
    public static Func<IEnumerator?> ExitGame { get; set; } = static () => null;

    /// <summary>Leaves a page for the one before; a part of the game may lead elsewhere.</summary>
    public static Action GoBack { get; set; } = static () => UIOpenRecordMgr.instance.BackToLastUI();

    /// <summary>Whether the main screen shows the city, or the city or the world.</summary>
    public static Func<bool> InCity { get; set; } = static () => false;

    public static Func<bool> InWorld { get; set; } = static () => false;

    /// <summary>Whether announcements wait to run across the main screen.</summary>
    public static Func<bool> HasNotices { get; set; } = static () => false;
}
