/*
 * Holds the music as text: melodies of "pitch:beats" words, band patterns with one sign for each
 * beat, and the table that joins them with chords into pieces. Find picks a piece from that table
 * by the beginning of a name, and Play renders its parts one after another, reading the text
 * through Sing and Accompany. A melody must fill its part exactly, chords times the beats of a
 * bar, or Sing throws while the piece is being rendered. So a melody can change singer, chords and
 * band freely, but only among bands with bars of the same length.
 */
namespace Crownmere.Engine;

/// <remarks>The scores. The town's first notes, D E F, come back in the battle.</remarks>
sealed partial record Tune
{
    /// <summary>
    /// 48 beats, which is eight chords over a bar of six. The length is read from the last
    /// character alone, so a note lasts 9 beats at most.
    /// </summary>
    const string Town = "D5:3 E5:1 F5:2 E5:2 D5:1 A4:3 C5:3 D5:1 E5:2 D5:2 C5:1 A4:3 "
        + "F5:3 G5:1 A5:2 G5:2 F5:1 E5:2 C5:1 D5:2 E5:1 F5:1 E5:1 C5:1 D5:6";

    const string Gossip = "A5:3 G5:1 F5:2 G5:3 F5:1 E5:2 F5:2 E5:1 D5:2 E5:1 E5:4 A4:2 "
        + "D5:1 E5:1 F5:1 G5:2 A5:1 B5:3 A5:1 G5:2 A5:2 G5:1 E5:2 C5:1 D5:6";

    const string Evening = "A4:6 C5:4 D5:2 F5:6 E5:4 D5:2 A4:4 C5:2 D5:4 E5:2 C5:4 B4:2 A4:6";

    const string Harvest = "C5:3 A4:1 C5:2 F5:4 E5:2 D5:3 C5:1 D5:2 C5:6 "
        + "A#4:3 C5:1 D5:2 C5:2 A4:1 F4:3 G4:2 A4:1 A#4:1 A4:1 G4:1 A4:6";

    /// <summary>
    /// 64 beats, for eight chords over a bar of eight; under a band of six-beat bars it would need
    /// another number of chords and fail.
    /// </summary>
    const string Road = "G4:4 A4:2 B4:2 A4:2 G4:2 D4:4 F4:4 G4:2 A4:2 G4:8 "
        + "C5:4 B4:2 A4:2 B4:2 A4:2 G4:4 F4:2 G4:2 A4:2 C5:2 G4:8";

    const string Hills = "D5:4 E5:2 F5:2 E5:2 D5:2 C5:4 D5:3 E5:1 F5:2 G5:2 D5:8 "
        + "G5:4 F5:2 E5:2 F5:2 E5:2 D5:4 C5:2 D5:2 E5:2 F5:2 D5:8";

    const string Dusk = "A4:6 B4:2 C5:4 B4:2 A4:2 G4:8 G4:2 A4:2 B4:2 D5:2 "
        + "E5:6 D5:2 C5:4 D5:2 E5:2 D5:8 D5:4 C5:2 A4:2";

    /// <summary>
    /// Opens with the town's D E F in the same lengths, 3, 1 and 2, but an octave lower.
    /// </summary>
    const string Charge = "D4:3 E4:1 F4:2 A4:2 G4:3 F4:1 E4:2 C4:2 D4:3 E4:1 F4:2 G4:2 A4:8 "
        + "A#4:3 A4:1 G4:2 F4:2 G4:3 F4:1 E4:2 C4:2 E4:2 F4:2 E4:2 C4:2 D4:8";

    const string Steel = "A5:2 G5:1 F5:1 G5:2 E5:2 F5:2 E5:1 D5:1 E5:2 C5:2 D5:2 E5:2 F5:2 G5:2 A5:6 G5:2 "
        + "A#5:2 A5:1 G5:1 F5:2 D5:2 G5:2 F5:1 D5:1 A#4:2 D5:2 E5:2 D5:2 C5:2 E5:2 D5:8";

    /// <summary>
    /// The rest at the end makes no sound but counts: without its 4 beats the melody would stop at
    /// 60 of 64 and be refused.
    /// </summary>
    const string Calls = "D4:2 A4:6 C5:2 A4:6 D4:2 G4:6 F4:2 E4:6 D4:2 A4:6 C5:2 D5:6 E5:2 C5:6 A4:4 -:4";

    const string Cradle = "C5:4 A4:2 F5:4 E5:2 D5:4 C5:2 A4:6 A#4:4 C5:2 D5:2 C5:2 A4:2 G4:4 A4:2 C5:6";

    const string Window = "A5:4 G5:2 F5:2 E5:2 D5:2 C5:4 D5:2 E5:6 F5:4 E5:2 D5:2 C5:2 A#4:2 A4:4 G4:2 F4:6";

    const string Stalls = "G5:2 D5:1 B4:1 C5:1 D5:1 G5:2 A5:1 B5:2 G5:1 F5:2 A5:1 F5:1 E5:1 D5:1 C5:2 D5:1 E5:3 "
        + "G5:2 D5:1 B4:1 C5:1 D5:1 E5:2 F5:1 G5:2 E5:1 D5:1 E5:1 F5:1 A5:1 G5:1 F5:1 G5:6";

    const string Jugglers = "B5:2 G5:1 D5:2 G5:1 B5:1 A5:1 G5:1 A5:3 A5:2 F5:1 C5:2 F5:1 A5:1 G5:1 F5:1 G5:3 "
        + "E5:2 G5:1 C6:2 B5:1 A5:2 F5:1 D5:2 F5:1 G5:1 F5:1 E5:1 D5:1 E5:1 F5:1 G5:6";

    const string Alley = "E5:3 D5:3 C5:2 D5:1 E5:3 A4:3 B4:3 C5:2 B4:1 A4:3 F5:3 E5:3 D5:2 E5:1 F5:3 E5:2 D5:1 C5:2 B4:1 D5:6";

    /// <summary>
    /// Six beats a bar. Over Dm, "012321" plays D, A, high D, F, high D, A, and "1....." holds the
    /// A for the whole bar. The drum stands twice in Dance because each entry has only one volume.
    /// </summary>
    const string Strum = "lute .45 012321, fiddle .035 1.....", Dance = Strum + ", drum .16 0-----, drum .08 ---1--",
        Rest = "harp .4 0-1-3-, fiddle .035 1.....", Ripple = "harp .4 012321";

    /// <summary>
    /// Eight beats a bar; in "0.2.1.3." every tone lasts two. The first player's bar sets the
    /// length of the part, so whatever is added behind it must have as many signs, or it drifts
    /// away from the chords.
    /// </summary>
    const string Walk = "lute .4 0.2.1.3.", March = Walk + ", fiddle .035 1......., drum .14 0-------, drum .07 ----1-1-",
        Camp = "harp .4 0.1.2.3.";

    const string Ride = "bass .09 00-000-1, drum .2 0---0---, drum .1 ---1--11, lute .3 2-3-2-3-";

    /// <summary>
    /// Six beats again, so it fits melodies of 48 beats over eight chords.
    /// </summary>
    const string Jig = "lute .45 0-21-3, drum .13 0-----, wood .07 ---2-2";

    /// <summary>
    /// The first piece whose names fit is taken. Parts with an empty melody and singer are
    /// interludes: Sing skips its length check, and Play mixes in the band alone. The town's piece
    /// has seven parts of 48 beats and an interlude of 24, 360 in all, or about 104 seconds at 207
    /// beats a minute.
    /// </summary>
    public static Tune[] All { get; } =
    [
        new("music_city", 207,
        [
            new(Town, "flute", "Dm Dm C Am F C Am Dm", Strum),
            new(Town, "flute", "Dm Am C Am F C Am Dm", Dance),
            new(Gossip, "fiddle", "F C Dm Am Dm G Am Dm", Dance),
            new(Evening, "flute", "Dm F F C F Dm G Am", Rest),
            new(Harvest, "horn", "F F A# F A# F Gm Am", Strum),
            new(Town, "fiddle", "Dm Am C Am F C Am Dm", Dance),
            new("", "", "Dm C F C", Ripple),
            new(Gossip, "flute", "F C Dm Am Dm G Am Dm", Strum),
        ]),
        new("music_world", 250,
        [
            new(Road, "horn", "G Dm F C Am Em F G", Walk),
            new(Hills, "flute", "Dm C Dm G C Dm F G", March),
            new(Dusk, "fiddle", "Am Am C G Am F G Dm", Camp),
            new(Road, "flute", "G Dm F C Am Em F G", March),
            new("", "", "G F C Dm", Camp),
            new(Hills, "horn", "Dm C Dm G C Dm F G", March),
        ]),
        new("music_battle|music_arena", 316,
        [
            new(Charge, "horn", "Dm C Dm Am A# C Am Dm", Ride),
            new(Steel, "fiddle", "Dm C Dm F A# Gm Am Dm", Ride),
            new(Calls, "horn", "Dm F Gm Am Dm A# C Am", "bass .09 0......., drum .22 0--0--00, drum .1 --1--1--"),
            new(Charge, "fiddle", "Dm C Dm Am A# C Am Dm", Ride),
            new(Steel, "flute", "Dm C Dm F A# Gm Am Dm", "bass .08 0...0..., lute .35 0-2-3-2-, drum .14 0-----11"),
            new(Calls, "horn", "Dm F Gm Am Dm A# C Am", Ride),
        ]),
        // The lovers' rooms.
        new("bgm/HG", 200,
        [
            new(Cradle, "flute", "F Dm A# F Gm Dm Gm C", Rest),
            new(Window, "fiddle", "F Dm Am C Dm A# C F", Rest),
            new("", "", "F Am A# C Dm Am Gm C", Ripple),
            new(Cradle, "fiddle", "F Dm A# F Gm Dm Gm C", Ripple),
            new(Window, "flute", "F Dm Am C Dm A# C F", Rest),
        ]),
        // Their street.
        new("bgm/XF", 300,
        [
            new(Stalls, "flute", "G G F C G C Dm G", Jig),
            new(Stalls, "fiddle", "G G F C G C Dm G", Jig),
            new(Jugglers, "flute", "G Am F C C Dm Dm G", Jig),
            new(Alley, "fiddle", "Am C Am Am F Dm C G", "lute .4 0-2-3-"),
            new(Jugglers, "fiddle", "G Am F C C Dm Dm G", Jig),
            new(Stalls, "flute", "G G F C G C Dm G", Jig),
        ]),
    ];
}
