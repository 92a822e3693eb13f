/*
 * Makes the pictures of people from a table of looks and a pose worked out from the picture's
 * name. Add registers patterns instead of single names: the first group of a match picks the
 * person, the second gives the number that becomes a stride or an arm angle. Picture then fits
 * Person.Draw into the box. CityWalker builds its names from the same Steps, so the numbering of
 * the walk must stay the same in both.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>
/// The small people of the city, in numbered pictures. Who walks has sixteen, "infantry_walk_01" and on: eight away from the
/// viewer and eight towards him. Who drills or works has as many as his move needs, "infantry_atk_1", "wood_worker_1".
/// </summary>
sealed class CityFolk : IRecipes
{
    /// <summary>
    /// Steps is the length of one walk in one direction, and CityWalker uses it too to find its
    /// pictures. Drill and Toil are the numbers of pictures over which one swing of the tool is
    /// spread.
    /// </summary>
    public const int Steps = 8, Drill = 6, Toil = 16;

    /// <summary>
    /// The keys are the first part of the picture names and go unescaped into a regular expression,
    /// so a new key must have no characters with a special meaning there. A new entry gets walk,
    /// drill and work pictures without further code.
    /// </summary>
    static readonly Dictionary<string, Person> s_people = new()
    {
        ["infantry"] = new(Palette.Teal, Headgear.Helmet, Tool.Sword), ["archery"] = new(Palette.Leaf, Headgear.Hood, Tool.Bow),
        ["cavalry"] = new(Palette.Crimson, Headgear.Helmet, Tool.Spear, OnHorse: true),
        ["mage"] = new(Palette.Violet, Headgear.Hat, Tool.Staff),
        ["pikeman"] = new(Palette.Sky, Headgear.Helmet, Tool.Spear),
        ["wood"] = new(Palette.Tile, Headgear.Hair, Tool.Axe), ["stone"] = new(Palette.Slate, Headgear.Hood, Tool.Pick),
        ["iron"] = new(Palette.Umber, Headgear.Helmet, Tool.Pick), ["farmer"] = new(Palette.Leaf, Headgear.Straw, Tool.Hoe),
        ["H3"] = new(Palette.Sky, Headgear.Hood, Tool.Staff), ["H7"] = new(Palette.Amber, Headgear.Helmet, Tool.Axe),
        ["H13"] = new(Palette.Violet, Headgear.Straw, Tool.None),
        ["raider"] = new(Palette.Plum, Headgear.Helmet, Tool.Axe), ["Girl"] = new(Palette.Crimson.Tone(0.3f), Headgear.Hair, Tool.None),
        ["villager1"] = new(Palette.Crimson, Headgear.Hair, Tool.None), ["villager2"] = new(Palette.Sky, Headgear.Straw, Tool.None),
        ["villager3"] = new(Palette.Plaster, Headgear.Hair, Tool.None), ["villager4"] = new(Palette.Leaf, Headgear.Hood, Tool.Staff),
        ["villager5"] = new(Palette.Violet, Headgear.Hood, Tool.None), ["villager6"] = new(Palette.Amber, Headgear.Hair, Tool.Hoe),
    };

    /// <summary>The kinds of soldiers in the order of their numbers.</summary>
    static readonly string[] s_soldiers = ["infantry", "archery", "cavalry", "mage", "pikeman"];

    public void Add(SpriteBook.Writer book)
    {
        var who = $"({string.Join('|', s_people.Keys)})";
        book.AddPattern(who + @"_walk_(\d\d)", match =>
        {
            // Names count from 1, steps from 0. "infantry_walk_03" gives step 2 and sin(2 * Tau /
            // 8) = 1, the full stride, seen from behind; "infantry_walk_11" gives step 10, the
            // same stride seen from the front.
            var step = Number(match) - 1;
            return Picture(match, new(MathF.Sin(step * MathF.Tau / Steps), 0, IsAway: step < Steps));
        });
        // Swing takes a time from 0 to 1 and goes from 0 to -70 degrees at 0.6, to 40 at 0.75 and
        // back to 0 at 1, so the round closes. Number 1 has time 0 and number 6 has 5 / 6, which
        // gives about 27 degrees; the next picture would be number 1 again.
        book.AddPattern(who + @"_atk_(\d)", match => Picture(match, new(0.3f, Swing((Number(match) - 1f) / Drill))));
        book.AddPattern(who + @"_worker_(\d+)", match => Picture(match, new(0.4f, Swing((Number(match) - 1f) / Toil))));
        // The digit's character minus '1' is the index, so "3" gives 2, the cavalry. The order of
        // s_soldiers therefore decides which picture a type shows, and the pattern must not allow
        // more digits than the array has entries.
        book.AddPattern(@"soldier_square_type_([1-5])", match => Picture(s_people[s_soldiers[match.Groups[1].Value[0] - '1']], new()));
    }

    static int Number(System.Text.RegularExpressions.Match match) => int.Parse(match.Groups[2].Value);

    static SpriteRecipe Picture(System.Text.RegularExpressions.Match match, Pose pose) => Picture(s_people[match.Groups[1].Value], pose);

    static SpriteRecipe Picture(Person person, Pose pose) => new(36, 40, margin: 12, (canvas, box) =>
    {
        canvas.Save();
        // The origin moves to the feet, 3 of 40 units above the lower edge. The scale of 1.25
        // makes a person of 22 units 27.5 of those 40 tall, which leaves room for hats and raised
        // tools.
        canvas.Translate(box.MidX, box.Bottom - 3 * box.Height / 40);
        canvas.Scale(box.Height / 40 * 1.25f);
        person.Draw(canvas, pose);
        canvas.Restore();
    });

    /// <summary>The tool rises slowly, falls fast and rests.</summary>
    static float Swing(float time) =>
        time < 0.6f ? -70 * MathF.Sin(time / 0.6f * MathF.PI / 2)
        : time < 0.75f ? -70 + 110 * (time - 0.6f) / 0.15f
        : 40 - 160 * (time - 0.75f);
}
