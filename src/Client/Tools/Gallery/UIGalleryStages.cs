/*
 * Puts fixed samples into the widgets for levels, dungeons, chapters and monsters, once in
 * OnStart. Nothing is read from the player's progress, so each state can be seen at any time.
 */
namespace Crownmere;

/// <summary>Stages of all kinds, as lists of them can show.</summary>
public sealed class UIGalleryStages : XUI
{
    public override void OnStart()
    {
        // Each word is both the name of the widget and the kind of stage it shows, so the two must
        // stay the same.
        foreach (var level in (string[])["common", "boss", "treasure"])
            xWidget<XLevel>(level).SetStage(level);
        xWidget<XLevel>("treasure").SetGray(false);
        // The names again serve as widget and state. Out of 12 stars, one dungeon has some, one
        // has all and one has none.
        foreach (var (dungeon, stars) in ((string, int)[])[("begun", 7), ("done", 12), ("closed", 0)])
        {
            xWidget<XDungeon>(dungeon).SetDungeon(dungeon);
            xWidget<XDungeon>(dungeon).SetProcess(stars, 12);
        }
        xWidget<XDungeon>("closed").SetLock(true);
        xWidget<XChapterCellInfo>("won").SetInfo(true, "12/12", Localization.Get("chapter_name_CP1"), true);
        xWidget<XChapterCellInfo>("later").SetInfo(false, "", "chapter_name_CP2", false);
        xWidget<XMonsterNameLabel>("weak").monster = JsonTree.Create("name", "monster_2", "level", 3, "quality_level_show", 2);
        xWidget<XMonsterNameLabel>("strong").monster = JsonTree.Create("name", "monster_11", "level", 40, "quality_level_show", 9);
    }
}
