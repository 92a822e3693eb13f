/*
 * Holds the animation lengths of the figures as frame counts and turns them, once, into lookup
 * tables that don't change afterwards. Row builds the table of one model from the nine common
 * columns, two derived entries and optional extras, and s_tables keeps the results by model name.
 * AnimationClipsInfo fetches a table through Of, and in a battle without graphics
 * AnimationController makes one state of each entry. Units of the same model share one table.
 */
using System.Collections.Frozen;

namespace Crownmere;

/// <summary>
/// How long the animations of each family of figures last. Battles on record time their blows by these numbers, so a change of one
/// makes old records end otherwise.
/// </summary>
public static class ClipTable
{
    /// <summary>Frames in a second of a clip.</summary>
    public const float FrameRate = 30;

    /// <summary>The columns of the table below; all figures have these.</summary>
    static readonly string[] s_names = ["Attack1", "Attack2", "Attack3", "Damage", "Death", "Idle", "Run", "Stun", "Win"];

    /// <summary>
    /// Matched by the whole name, so Idle_2 needs its own entry and Idle2Stun doesn't loop.
    /// </summary>
    static readonly string[] s_loops = ["Idle", "Run", "Stun", "Idle_2"];

    /// <summary>Frames of what some figures can do besides.</summary>
    static readonly (string Name, int Frames)[]
        s_leaps = [("Attack2_1", 10), ("Attack2_2", 24), ("Attack2_3", 32), ("Attack5", 30), ("Jump", 20)],
        s_charge = [("Attack2_Run", 20), ("Attack2_Attack", 36)],
        s_trance = [("Idle_2", 48), ("Attack3_2", 40)],
        s_entrance = [("BossShow", 90)];

    /// <summary>
    /// Must stay below s_names, s_loops and the extra lists: static fields are initialized in the
    /// order of the text, and Row reads those arrays while this one is being built. Declared above
    /// them, it would find them null and the class would fail to initialize. A model name may
    /// appear once, since a second row with the same key throws.
    /// </summary>
    static readonly FrozenDictionary<string, IReadOnlyDictionary<string, AnimationFrameInfo>> s_tables =
        new (string Model, IReadOnlyDictionary<string, AnimationFrameInfo> Rows)[]
        {
            // Attack1, Attack2, Attack3, Damage, Death, Idle, Run, Stun, Win
            Row("captain", [36, 48, 66, 18, 60, 60, 20, 50, 62]),
            Row("aldric", [36, 48, 66, 18, 60, 60, 20, 50, 62]),
            Row("duelist", [32, 42, 60, 18, 56, 56, 18, 50, 60], s_leaps),
            Row("raider", [42, 52, 70, 20, 62, 60, 22, 52, 66], s_charge),
            Row("marrow", [40, 50, 66, 18, 54, 54, 22, 50, 60]),
            Row("ranger", [34, 46, 72, 18, 58, 56, 18, 50, 60]),
            Row("hunter", [38, 48, 72, 18, 58, 56, 20, 50, 60]),
            Row("lancer", [36, 46, 60, 18, 60, 56, 18, 50, 60], s_charge),
            Row("shade", [28, 40, 54, 16, 54, 50, 16, 48, 56], s_leaps),
            Row("sage", [42, 56, 80, 20, 62, 64, 24, 54, 64], s_trance),
            Row("frost", [40, 54, 78, 20, 60, 62, 22, 52, 62], s_trance),
            Row("druid", [42, 56, 78, 20, 62, 64, 24, 54, 64]),
            Row("witch", [42, 54, 76, 20, 60, 60, 22, 52, 62]),
            Row("monk", [30, 42, 58, 16, 56, 52, 18, 48, 58], [.. s_leaps, .. s_charge]),
            Row("squire", [36, 46, 62, 18, 58, 58, 20, 50, 60]),
            Row("poacher", [36, 46, 70, 18, 58, 56, 18, 50, 60]),
            Row("acolyte", [40, 54, 76, 18, 60, 62, 22, 52, 62]),
            Row("berserk", [34, 48, 64, 18, 58, 54, 18, 50, 64]),
            Row("warden", [44, 54, 68, 20, 64, 64, 24, 54, 64]),
            Row("falconer", [34, 46, 72, 18, 58, 56, 18, 50, 60]),
            Row("oracle", [42, 56, 78, 20, 62, 64, 24, 54, 64]),
            Row("reaper", [38, 48, 62, 18, 58, 60, 20, 50, 60]),
            Row("alchemist", [38, 50, 70, 18, 56, 52, 20, 50, 60]),
            Row("warlock", [44, 56, 78, 20, 62, 64, 24, 54, 64]),
            Row("valkyrie", [36, 48, 66, 18, 60, 58, 20, 50, 62]),
            Row("smith", [44, 54, 70, 20, 62, 60, 24, 52, 64]),
            Row("dancer", [28, 40, 54, 16, 54, 48, 16, 48, 56], s_leaps),
            Row("trapper", [40, 50, 74, 18, 60, 60, 20, 52, 60], s_trance),
            Row("tempest", [40, 54, 76, 18, 60, 60, 22, 52, 62]),
            Row("paladin", [40, 52, 68, 20, 62, 62, 22, 52, 64]),
            Row("corsair", [32, 42, 58, 16, 56, 52, 18, 50, 60], s_leaps),
            Row("dragoon", [38, 50, 68, 18, 62, 58, 20, 52, 62]),
            Row("ogre", [54, 66, 84, 24, 72, 70, 28, 60, 72], s_entrance),
            Row("golem", [58, 70, 88, 24, 76, 76, 30, 62, 76], s_entrance),
            Row("lich", [44, 56, 80, 20, 64, 64, 24, 54, 66], s_entrance),
            Row("wolf", [30, 40, 54, 16, 50, 48, 16, 46, 54], s_leaps),
            Row("boar", [36, 46, 60, 18, 54, 52, 18, 48, 56], s_charge),
            Row("seraph", [38, 52, 74, 18, 62, 60, 22, 52, 64]),
            Row("fiend", [32, 44, 60, 18, 56, 54, 18, 50, 58], s_leaps),
            Row("drake", [52, 68, 90, 24, 76, 72, 26, 60, 76], s_entrance),
            Row("wyrm", [52, 68, 90, 24, 76, 72, 26, 60, 76], s_entrance),
            Row("runestone", [40, 50, 60, 12, 40, 60, 20, 50, 50]),
            Row("ballista", [44, 54, 64, 12, 40, 60, 20, 50, 50]),
            Row("totem", [40, 50, 60, 12, 40, 60, 20, 50, 50]),
        }.ToFrozenDictionary(static table => table.Model, static table => table.Rows);

    /// <summary>The animations of a row of the figure table by name; none for an unknown one.</summary>
    public static IReadOnlyDictionary<string, AnimationFrameInfo>? Of(string model) => s_tables.GetValueOrDefault(model);

    /// <summary>
    /// The frames stand in the order of s_names. Fewer than nine throw at the missing index, while
    /// surplus numbers would be ignored without a word. Extras must not repeat a name, within
    /// themselves or among the common ones, because Add throws on a duplicate; monk can join
    /// s_leaps and s_charge since they share none.
    /// </summary>
    static (string, IReadOnlyDictionary<string, AnimationFrameInfo>) Row(string model, ReadOnlySpan<int> frames,
        params ReadOnlySpan<(string Name, int Frames)> more)
    {
        // Keeps the order of insertion, which is also the order in which AnimationController adds
        // the states.
        var rows = new OrderedDictionary<string, AnimationFrameInfo>();
        // Runs before the derived entries, as Reborn takes its length from the finished Death row:
        // 60 frames for captain, so 60 for its Reborn.
        for (var i = 0; i < s_names.Length; i++)
            Add(s_names[i], frames[i]);
        // Without a figure nothing makes these two out of their clips.
        Add("Reborn", rows["Death"].animationFrameLength);
        // The same 10 frames for all models, a third of a second.
        Add("Idle2Stun", 10);
        foreach (var (name, length) in more)
            Add(name, length);
        return (model, rows);

        // Stores the length both in seconds and in frames: captain's Attack1 has 36 frames, 36 /
        // 30 = 1.2 seconds, and doesn't loop; its Idle has 60, lasts 2 seconds and loops.
        // FrameRate is a float, so the division keeps its fraction.
        void Add(string name, int length) => rows.Add(name, new(name, length / FrameRate, length, s_loops.Contains(name)));
    }
}
