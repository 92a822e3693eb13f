/*
 * Notes each started sound instead of playing it. The grown length of Played serves as the id, so
 * ids begin at 1, and just looping sounds enter m_music, where IsPlaying and Stop look them up by
 * that id.
 */
namespace Crownmere.Tests;

/// <summary>Keeps a list of what would be heard.</summary>
sealed class TestSpeaker : Speaker
{
    readonly Dictionary<int, string> m_music = [];

    public List<string> Played { get; } = [];

    /// <summary>What goes round at the moment.</summary>
    public IEnumerable<string> Music => m_music.Values;

    public override float Volume { get; set; }

    public override bool Paused { get; set; }

    public override void Stop(int id) => m_music.Remove(id);

    public override void SetVolume(int id, float volume) { }

    public override bool IsPlaying(int id) => m_music.ContainsKey(id);

    protected override int Start(string sound, float volume, bool loop)
    {
        Played.Add(sound);
        if (loop)
            m_music.Add(Played.Count, sound);
        return Played.Count;
    }
}
