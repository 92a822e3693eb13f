namespace Crownmere.Engine;

/// <remarks>
/// The notes. What is heard all day is short, dull and soft. Tuned sounds keep to the white keys, as most of the music does, so
/// that a reward never clashes with it; only alarms, monsters, ice and failures step outside.
/// </remarks>
public static partial class Synth
{
    /// <summary>
    /// How names below "sound/" begin, how loud they are beside a tap, and their notes: instrument, pitch, start in seconds,
    /// volume beside the other notes and, for tones that last, their length. The first line that fits counts. A number further on
    /// in a name, after "_", moves the notes up a scale, so that "Compose_1" to "Compose_5" climb.
    /// </summary>
    static readonly (string Names, float Loudness, string Notes)[] s_sounds =
    [
        // Rewards: the higher the gift, the longer the run.
        ("click_finish|sound_success", 1.5f, "chime G5 0 .3, chime C6 .08 .3, chime E6 .16 .4, coin G6 .16 .08"),
        ("Compose_|compose_", 1.5f, "chime C5 0 .3, chime G5 .07 .3, air E6 0 .3 .3"),
        ("Lottery_|LuckyDraw/", 1.6f,
            "harp C5 0 .35, harp E5 .07 .35, harp G5 .14 .35, harp C6 .21 .4, chime E6 .3 .2, chime G6 .38 .2"),
        ("Hero_star", 1.8f,
            "harp D5 0 .3, harp A5 .08 .3, horn D5 .16 .3 .12, horn A5 .3 .35 .5, bell D6 .3 .15, air E6 0 .2 .4"),
        ("building_UP", 1.9f,
            "drum G2 0 .35, horn D4 0 .3 .12, horn G4 .15 .3 .12, horn B4 .3 .4 .5, horn D4 .3 .25 .5, chime D6 .32 .2"),
        ("Lord_levelup", 2,
            "drum C3 0 .3, horn G4 0 .3 .15, horn C5 .16 .3 .15, horn E5 .32 .33 .6, horn C4 .32 .25 .6, bell C6 .34 .15"),
        ("hurrah", 1.3f,
            "air A5 0 .5 .9, air E5 .05 .5 1, air C6 .2 .4 .8, "
            + "wood D5 .12 .2, wood F5 .25 .2, wood D5 .37 .2, wood E5 .5 .2, wood D5 .62 .15"),

        // Taps.
        ("ui_typewriter", .3f, "wood E5 0 1"),
        ("click_openwin", .9f, "air D5 0 .3 .16, wood A4 0 .5, wood E5 .07 .3"),
        ("click_scout", 1.2f, "flute A5 0 .3 .07, flute D6 .1 .3 .14"),
        ("click_mw|click_B40", 1.3f, "bass D3 0 .6 .22, bass G#2 .1 .6 .3, fall D4 0 .5 .35"),
        ("click_B16_useexp", 1.3f, "chime G5 0 .3, chime A5 .06 .3, chime D6 .12 .4, air E6 0 .3 .25"),
        ("click_Wear|changecloth", 1.2f, "air A5 0 .5 .16, wood G4 .1 .4, coin E5 .12 .15"),

        // What stands in the city answers with its trade.
        ("click_B1", 1.2f, "horn D4 0 .3 .12, horn A4 .14 .3 .25, drum D3 0 .4"),
        ("click_B2|click_B20", 1.2f, "wood D4 0 .6, thud D3 .03 .5, wood A3 .16 .4"),
        ("click_B3|click_B28", 1.2f, "wood E4 0 .7, wood B3 .02 .5, wood E4 .2 .5, wood B3 .22 .4"),
        ("click_B4", 1.2f, "wood A5 0 .6, anvil E6 0 .12, wood G5 .15 .5, anvil D6 .15 .1"),
        ("click_B5|click_B22", 1.2f, "anvil A4 0 .5, anvil A4 .2 .3, wood E4 0 .3"),
        ("click_B6", 1.1f, "air E5 0 .6 .14, air C5 .17 .6 .16, wood A4 .17 .15"),
        ("click_B7|click_B23|click_B27|click_B31", 1.2f, "drum D3 0 .6, drum D3 .1 .4, drum D3 .18 .4, drum A3 .28 .7"),
        ("click_B8", 1.2f, "twang A3 0 .7, air E5 .04 .4 .16, wood A4 .2 .5"),
        ("click_B9", 1.2f, "wood D4 0 .6, wood A3 .09 .5, wood D4 .25 .6, wood A3 .34 .5, wood D4 .5 .4"),
        ("click_B10|click_B16|click_B21|click_B29|click_B30|click_B32|click_B36", 1.2f,
            "chime A5 0 .3, chime E5 .09 .25, chime B5 .18 .3, air A5 0 .2 .35"),
        ("click_B11|click_B12|click_B34", 1.2f, "coin D6 0 .3, coin A5 .08 .3"),
        ("click_B13", 1.2f, "horn A4 0 .3 .1, horn A4 .16 .3 .2"),
        ("click_B15", 1.2f, "fiddle D5 0 .3 .08, fiddle F5 .1 .3 .08, fiddle A5 .2 .35 .16, wood A4 .2 .3"),
        ("click_B17", 1.2f, "harp F4 0 .4, harp C5 .12 .4"),
        ("click_B", 1.1f, "wood C4 0 .5, lute G4 .02 .35, lute C5 .09 .3"),
        // Tabs and switches, then all other buttons.
        ("click_button2", .9f, "wood C5 0 .6, wood F5 .012 .25"),
        ("click_", 1, "wood A4 0 .6, wood D5 .012 .25"),
        ("ui_button", .6f, "wood D4 0 .5"),
        ("slide_sound", 1, "air E5 0 .35 .22, wood D4 .18 .25"),

        // Goods and work: the tool, then three rising notes.
        ("harvest_B11|union_tech_donate", 1.4f, "coin B5 0 .3, coin E6 .06 .3, coin D6 .11 .25, coin G6 .17 .25, coin E6 .24 .2"),
        ("harvest_B3", 1.4f, "wood E4 0 .7, wood B3 .08 .6, lute D5 .1 .3, lute G5 .18 .35, lute B5 .26 .35"),
        ("harvest_B4", 1.4f, "wood A5 0 .5, anvil E6 .02 .1, wood E5 .08 .5, lute D5 .1 .3, lute A5 .18 .35, lute C6 .26 .35"),
        ("harvest_B5", 1.4f, "anvil A5 0 .2, anvil E5 .07 .2, lute E5 .1 .3, lute A5 .18 .35, lute B5 .26 .35"),
        ("harvest_", 1.4f, "air C5 0 .5 .2, lute D5 .06 .35, lute F5 .13 .35, lute A5 .2 .4"),
        ("building_start", 1.4f, "wood D4 0 .6, wood D4 .17 .6, anvil A4 .34 .35, wood E4 .34 .3"),
        ("forge_", 1.5f, "anvil E5 0 .4, wood E4 0 .4, anvil E5 .24 .2, air A5 .02 .2 .2"),
        ("duanZaoShiBai|decompose_", 1.5f, "anvil C5 0 .3, thud C3 .05 .2, wood G4 .1 .3, wood D#4 .17 .3, fall G4 .05 .3 .3"),
        ("gem_", 1.3f, "chime E6 0 .3, coin B5 .03 .15"),
        ("sound_slot_|sound_turn_|sound_game_", 1.1f, "wood C5 0 .5, coin G5 .03 .2"),
        ("sound_JC", 1.3f, "harp A4 0 .4, harp C5 .1 .4, chime F5 .2 .2"),

        // The land.
        ("GO_", 1.5f,
            "horn A3 0 .3 .14, horn D4 .16 .35 .4, wood D4 .3 .4, wood A3 .39 .35, wood D4 .55 .35, wood A3 .64 .3, wood D4 .8 .2"),
        ("attack_", 1.4f, "anvil E5 0 .35, wood E4 0 .4, anvil B4 .16 .3, thud A3 .2 .4, anvil F5 .36 .2"),
        // An enemy comes: a half-tone that grinds. A friend comes: an open fifth.
        ("warning_1", 2.4f,
            "horn D4 0 .4 .16, horn D#4 .2 .45 .3, horn D4 .6 .4 .16, horn D#4 .8 .45 .4, "
            + "drum D3 0 .1, drum D3 .2 .1, drum D3 .6 .1, drum D3 .8 .1"),
        ("warning_2", 1.4f, "horn F4 0 .3 .2, horn C5 .24 .35 .5, horn A4 .24 .2 .5"),
        ("dragon_", 1.8f, "bass D3 0 .5 .8, bass G#2 .1 .4 .7, fall D4 0 .8 .9, thud D2 .05 .15"),
        // With a blessing, and without.
        ("lighting_1", 2, "thud A2 0 .2, wood A5 0 .3, fall D5 0 .7 .6, chime A5 .12 .5, chime E6 .22 .5"),
        ("lighting_2", 2, "thud A2 0 .2, wood A5 0 .3, fall D5 0 .7 .6"),
        ("dungeon_open", 1.7f, "thud D2 0 .15, air D3 .1 .5 .7, bass D3 .1 .4 .8, bass G#3 .4 .4 .6, thud A2 .75 .25"),

        // Blows, soft enough for a dozen fighters.
        ("fight_hit", 1.2f, "thud A3 0 .4, wood D4 0 .5"),
        ("fight_slash", 1.1f, "air A5 0 .5 .12, anvil E5 .06 .12"),
        ("fight_bow", 1.1f, "twang D4 0 .6, air E5 .03 .4 .16"),
        ("fight_cast", 1.2f, "chime A4 0 .3, chime E5 .05 .3, air C6 0 .4 .25"),
        ("fight_ice", 1.2f, "chime E6 0 .2, coin B5 .05 .2, coin F#6 .09 .12, air G6 0 .2 .3"),
        ("fight_fire", 1.4f, "fall G4 0 .5 .5, air D4 0 .4 .4"),
        ("fight_beam", 1.4f, "bass A4 0 .2 .35, air A5 0 .3 .4, fall A4 0 .3 .4"),
        ("fight_heal", 1.2f, "harp C5 0 .3, harp E5 .07 .3, harp G5 .14 .3, chime C6 .2 .12"),
        ("fight_shield", 1.3f, "anvil D4 0 .35, chime D5 0 .2, drum D3 0 .4"),
        ("fight_cry", 1.5f, "horn D3 0 .5 .3, horn A3 .05 .4 .4, drum D3 0 .4"),
        ("fight_quake", 1.5f, "thud D2 0 .25, fall D4 0 .6 .45, drum A2 .08 .2"),

        // How it ended: a call on the field, then the fanfare. Neither has a third, since the battle's music still plays in minor.
        ("ui_battle_win", 1.9f, "drum D3 0 .35, drum D3 .14 .2, horn D4 0 .3 .12, horn A4 .16 .35 .6, horn D5 .16 .3 .6"),
        ("ui_battle_lose", 1.6f, "drum D2 0 .15, horn A3 0 .3 .25, horn G3 .3 .3 .25, horn D3 .6 .35 .6"),
        ("Battle_Win", 2.2f,
            "drum D3 0 .35, horn D4 0 .3 .16, horn D4 .18 .3 .1, horn D4 .3 .3 .1, horn A4 .42 .3 .3, horn D4 .42 .25 .3, "
            + "drum D3 .78 .35, horn D5 .78 .33 .9, horn A4 .78 .25 .9, horn D4 .78 .25 .9, bell D6 .8 .15, chime A6 .9 .1"),
        ("Battle_Lose", 1.7f,
            "fiddle A4 0 .35 .4, fiddle G4 .45 .35 .4, fiddle F4 .9 .35 .4, fiddle D4 1.35 .4 .9, fiddle A3 1.35 .25 .9, drum D2 1.35 .2"),

        // Voices.
        ("en/sound_Cry", 1.2f,
            "fiddle A5 0 .5 .14, fiddle G5 .16 .5 .3, fiddle A5 .7 .5 .14, fiddle G5 .86 .5 .2, fiddle E5 1.06 .4 .3"),
        ("dialog/", 1.1f, "lute D4 0 .3, lute F4 .12 .25, lute A4 .22 .3, wood D4 .22 .1"),
    ];
}
