/*
 * Leads a veteran lord through the city, the lover pages, the world and an arena battle, and asks
 * at each stop what is playing. The constructor puts a TestSpeaker into the static
 * Speaker.Current, and Dispose takes it out again, so that it doesn't outlive the test.
 */
namespace Crownmere.Tests;

/// <summary>Wherever the lord is, one piece of music plays, and it is that of the place.</summary>
public sealed class MusicTests : GameTest
{
    readonly TestSpeaker m_speaker = new();

    public MusicTests() : base(asVeteran: true) => Speaker.Current = m_speaker;

    public override void Dispose()
    {
        Speaker.Current = null;
        base.Dispose();
    }

    [Fact]
    public void Every_place_has_music_of_its_own()
    {
        GoHome();
        Hears("music_city");
        UILover.Show();
        Hears("bgm/HG1");
        // Out and in again, before the city's piece is there.
        UIMain.PlayMusic();
        UILover.Show();
        Hears("bgm/HG1");
        Tap("SearchBtn");
        Hears("bgm/HG1");
        Screens.GetUI("LoverChildUI")!.GetComponent<XUI>()!.CloseUI();
        Hears("music_city");
        UISearchLover.Show();
        Hears("bgm/XF1");
        Screens.GetUI("SearchLoverUI")!.GetComponent<XUI>()!.CloseUI();
        GoIntoTheWorld();
        Hears("music_world");

        var sides = JsonTree.Create("1", Side("H1"), "2", Side("H3"));
        ArenaBattleMgr.instance.StartArenaBattle(JsonTree.Create("seed", 5, "campList", sides), static _ => { }, 0, 0,
            (int)BattleMgr.enPkType.Arena, BattleDisplayType.Normal);
        var isSilent = false;
        StepUntil(() =>
        {
            // Looked at on each check until the battle begins, for a short silence would be over
            // before Hears listens. One empty moment is enough to fail.
            isSilent |= !m_speaker.Music.Any();
            return GlobalManager.isBattleStart;
        }, "The battle doesn't begin.");
        Assert.False(isSilent, "Nothing plays while the battle loads.");
        Hears("music_battle");
        Screens.ResetAllUI();
        GoHome();
        Hears("music_city");

        static List<JsonTree> Side(string hero) =>
            [JsonTree.Create("heroid", hero, "property", JsonTree.Create("lv", 1, "quality", 1), "star", 1,
                "skills", JsonTree.Create($"{hero}_1", 1, $"{hero}_3", 1))];
    }

    void Hears(string music)
    {
        Settle();
        // A little more time for one piece to give way to the next. The whole list is compared, so
        // an old piece that still plays beside the right one fails too.
        Step(0.3f);
        Assert.Equal(["sound/" + music], m_speaker.Music);
    }
}
