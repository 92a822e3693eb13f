namespace Crownmere.Tests;

/// <summary>Keeps a list of what would be heard.</summary>
sealed class TestSpeaker : Speaker
{
    public List<string> Played { get; } = [];

    public override float Volume { get; set; }

    public override bool Paused { get; set; }

    public override int Play(string sound, float volume = 1, bool loop = false)
    {
        Played.Add(sound);
        return Played.Count;
    }

    public override void Stop(int id) { }

    public override void SetVolume(int id, float volume) { }

    public override bool IsPlaying(int id) => false;
}
