/*
 * Checks that a fetched sound leaves exactly one file in the cache folder, and that opening music
 * gives the same bytes for a fetched name and for one put into the static table Speaker.Recorded.
 */
using Crownmere.App;

namespace Crownmere.Tests.App;

public sealed class SoundCacheTests : IDisposable
{
    const string Jig = "sound/bgm/XF1", Bell = "sound/bell";

    readonly string m_folder = Directory.CreateTempSubdirectory("crownmere-").FullName;

    public void Dispose()
    {
        // The table is static, so an entry left here would still be found by later tests.
        Speaker.Recorded.Clear();
        Directory.Delete(m_folder, recursive: true);
    }

    [Fact]
    public void Music_is_the_same_from_the_disk_and_from_memory()
    {
        var cache = new SoundCache(m_folder) { Patience = TimeSpan.Zero };
        var wave = cache.Fetch(Jig)!;
        Assert.Single(Directory.GetFiles(m_folder));
        Speaker.Recorded[Bell] = wave;
        foreach (var name in (string[])[Jig, Bell])
        {
            using var music = cache.Open(name)!;
            var bytes = new byte[music.Capacity];
            music.ReadArray(0, bytes, 0, bytes.Length);
            Assert.True(wave.AsSpan().SequenceEqual(bytes), name);
        }
        Assert.Null(cache.Open("sound/none"));
    }
}
