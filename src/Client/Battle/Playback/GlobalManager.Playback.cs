namespace Crownmere;

/// <remarks>What keeps battles on record.</remarks>
public sealed partial class GlobalManager
{
    public static PlaybackRecorder playbackRecorder => root.GetComponent<PlaybackRecorder>()!;
}
