namespace Crownmere;

/// <remarks>What keeps battles on record and shows them again.</remarks>
public sealed partial class GlobalManager
{
    public static PlaybackRecorder playbackRecorder => root.GetComponent<PlaybackRecorder>()!;

    public static PlaybackRunner playbackRunner => root.GetComponent<PlaybackRunner>()!;

    /// <summary>Nothing that the player does now changes the battle.</summary>
    public static bool isReplay => isPlayback || isPlaybackBattle;

    /// <summary>For developers: shows a recorded arena battle from a file.</summary>
    public static void TestPlayback() => PlaybackMgr.instance.TestPlaybackArena();

    /// <summary>For developers: shows a recorded level of the campaign from a file.</summary>
    public static void TestPlayback2() => PlaybackMgr.instance.TestPlaybackMainline();
}
