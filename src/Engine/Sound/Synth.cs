using System.Globalization;
using System.Text.RegularExpressions;

namespace Crownmere.Engine;

/// <summary>Makes every sound of the game from a line of notes, and its music from a tune.</summary>
public static partial class Synth
{
    /// <summary>
    /// Patterns for names below "sound/", and their notes: instrument, pitch, start in seconds, volume and, for tones that
    /// last, their length. A number in the name moves the notes up a scale, so that "Compose_1" to "Compose_5" climb.
    /// </summary>
    static readonly (string Names, string Notes)[] s_sounds =
    [
        ("click_finish|sound_success", "bell G5 0 .25, bell C6 .08 .25, bell E6 .16 .3"),
        ("click_B|click_scout", "wood D4 0 .5, lute A4 .02 .35, lute D5 .07 .3"),
        ("click_Wear|changecloth", "air A5 0 .35 .18, wood G4 .1 .3"),
        ("dialog/", "lute D4 0 .3, lute F4 .12 .25, lute A4 .22 .3, wood D4 .22 .15"),
        ("click_openwin", "air D5 0 .2 .16, wood A4 0 .35"),
        ("click_|ui_button|ui_typewriter", "wood A4 0 .5"),
        ("slide_sound|GO_", "air E5 0 .35 .25"),
        ("harvest_B11|union_tech_donate", "coin B5 0 .3, coin E6 .06 .3, coin D6 .11 .25, coin G6 .17 .25, coin E6 .24 .2"),
        ("harvest_", "air C6 0 .25 .2, lute G4 .02 .4, lute C5 .09 .4, lute E5 .16 .45"),
        ("building_start", "wood D4 0 .6, wood D4 .17 .6, anvil A5 .34 .15"),
        ("building_UP|Lord_levelup",
            "drum G2 0 .6, horn G4 0 .3 .15, horn C5 .16 .3 .15, horn E5 .32 .33 .5, bell C6 .34 .2, bell G6 .42 .15"),
        ("Hero_star|Compose_", "bell C5 0 .25, bell G5 .06 .25, air E6 0 .2 .4"),
        ("forge_|attack_", "anvil E5 0 .35, wood E4 0 .4"),
        ("duanZaoShiBai|decompose_", "anvil C5 0 .3, thud C3 .05 .6, fall G4 .05 .3 .3"),
        ("gem_", "bell E6 0 .25, coin B6 .03 .15"),
        ("sound_slot_|sound_turn_|sound_game_|sound_JC", "wood C5 0 .4, coin G5 .03 .2"),
        ("Lottery_|LuckyDraw/", "harp C5 0 .35, harp E5 .07 .35, harp G5 .14 .35, harp C6 .21 .4, bell E6 .3 .2"),
        ("dragon_", "horn D2 0 .5 .7, fall D4 0 .8 .9, thud D2 .05 .5"),
        ("lighting_", "thud A2 0 .8, fall G5 0 .7 .7"),
        ("fight_hit", "thud A3 0 .5, wood D4 0 .35"),
        ("fight_slash", "air A5 0 .4 .12, anvil E5 .05 .15"),
        ("fight_bow", "lute D4 0 .35, air E6 .03 .3 .18"),
        ("fight_cast", "harp A4 0 .25, harp E5 .05 .25, air C6 0 .3 .3"),
        ("fight_ice", "bell E6 0 .15, coin B6 .05 .2, air G6 0 .3 .35"),
        ("fight_fire", "fall G4 0 .5 .6, air D4 0 .4 .5"),
        ("fight_beam", "horn A4 0 .2 .4, air A6 0 .45 .5, fall A5 0 .3 .4"),
        ("fight_heal", "bell G5 0 .15, harp C5 .05 .3, harp E5 .12 .3, harp G5 .19 .3"),
        ("fight_shield", "anvil D4 0 .35, bell D5 0 .15, drum D3 0 .5"),
        ("fight_cry", "horn D3 0 .5 .4, horn A3 .05 .4 .5, drum D3 0 .6"),
        ("fight_quake", "thud D2 0 .9, fall D4 0 .5 .5, drum A2 .08 .6"),
        ("dungeon_open", "thud D2 0 .8, air D3 .1 .6 .7, thud A2 .75 .6"),
        ("warning_", "horn D4 0 .4 .25, horn D4 .35 .4 .25, drum D3 0 .5, drum D3 .35 .5"),
        ("hurrah|Battle_Win|ui_battle_win",
            "drum C3 0 .7, horn C4 0 .3 .16, horn C4 .18 .3 .1, horn C4 .3 .3 .1, horn G4 .42 .3 .3, horn E4 .42 .25 .3, "
            + "drum C3 .78 .7, horn C5 .78 .33 .9, horn G4 .78 .25 .9, horn E4 .78 .25 .9, bell C6 .8 .2"),
        ("Battle_Lose|ui_battle_lose|sound_Cry",
            "fiddle A4 0 .35 .4, fiddle G4 .45 .35 .4, fiddle F4 .9 .35 .4, fiddle D4 1.35 .4 .9, fiddle A3 1.35 .25 .9, drum D2 1.35 .5"),
    ];

    static readonly int[] s_scale = [0, 2, 4, 7, 9];

    /// <summary>Whether there are notes for this name.</summary>
    public static bool Knows(string name) => IsMusic(name) || NotesOf(name) is not null;

    /// <summary>The finished sound, or null for a name without notes: spoken lines, which nothing here can say.</summary>
    public static Recording? Make(string name)
    {
        if (IsMusic(name)) return Tune.Play();
        if (NotesOf(name) is not { } text) return null;
        var step = Number().Match(name) is { Success: true } number ? int.Parse(number.Value, CultureInfo.InvariantCulture) : 0;
        var shift = MathF.Pow(2, s_scale[step % s_scale.Length] / 12f + step / s_scale.Length % 2);
        var notes = new List<(float[] Samples, float At, float Volume)>();
        foreach (var note in text.Split(", "))
        {
            var words = note.Split(' ');
            float Word(int i) => i < words.Length ? float.Parse(words[i], CultureInfo.InvariantCulture) : .2f;
            notes.Add((Instrument.Find(words[0]).Play(Instrument.Pitch(words[1]) * shift, Word(4)), Word(2), Word(3)));
        }
        var seconds = notes.Max(note => note.At + (float)note.Samples.Length / Recording.Rate);
        var mix = new Mix(seconds + .1f, 1);
        foreach (var (samples, at, volume) in notes) mix.Add(samples, at, volume);
        return mix.Finish(.25f);
    }

    static bool IsMusic(string name) =>
        name.StartsWith("music/", StringComparison.Ordinal) || name.StartsWith("sound/bgm/", StringComparison.Ordinal);

    static string? NotesOf(string name)
    {
        var rest = name.StartsWith("sound/", StringComparison.Ordinal) ? name["sound/".Length..] : name;
        foreach (var (names, notes) in s_sounds)
            foreach (var start in names.Split('|'))
                if (rest.StartsWith(start, StringComparison.Ordinal)) return notes;
        return null;
    }

    [GeneratedRegex(@"\d{1,6}")]
    private static partial Regex Number();
}
