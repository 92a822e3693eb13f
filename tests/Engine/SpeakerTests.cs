/*
 * Checks which sounds a speaker passes on and which names are noted as misses.
 */
namespace Crownmere.Tests.Engine;

[Collection("World")]
public sealed class SpeakerTests
{
    [Fact]
    public void What_starts_together_sounds_once_and_what_has_no_notes_is_a_miss()
    {
        var speaker = new TestSpeaker();
        speaker.Play("sound/fight_hit");
        speaker.Play("sound/fight_hit");
        speaker.Play("sound/fight_bow");
        // After 0.06 seconds the same sound no longer counts as starting together with the first.
        World.Step(.06f);
        speaker.Play("sound/fight_hit");
        Assert.Equal(["sound/fight_hit", "sound/fight_bow", "sound/fight_hit"], speaker.Played);

        Misses.Clear();
        // After null is set, Current still gives a speaker that can play.
        Speaker.Current = null;
        Speaker.Current.Play("sound/nobody_wrote_it");
        // Spoken lines wait for somebody who speaks them.
        Speaker.Current.Play("sound/en/greeting_1");
        Assert.Equal(["sound/nobody_wrote_it"], Misses.All.Keys.Select(static miss => miss.Name));
        Misses.Clear();
    }
}
