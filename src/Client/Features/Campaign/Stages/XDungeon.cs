/*
 * Shows one dungeon whose state is set in steps. SetDungeon fills in the icon and name and puts
 * everything else back to coloured, enabled, unlocked and without progress, so SetLock, SetGray,
 * SetEnable and SetProcess must be called after it.
 */
namespace Crownmere;

/// <summary>A dungeon in a list, with the stars that were won there. Its layout is the part "stage_dungeon".</summary>
public sealed class XDungeon : XUIBehaviour
{
    Button Button => xButton("door");

    /// <param name="dungeonID">A row of the table "dungeons".</param>
    public void SetDungeon(string dungeonID) => SetDungeon(ConfigManager.GetRow("dungeons", dungeonID));

    public void SetDungeon(JsonTree dungeon)
    {
        Clear();
        SetLock(false);
        xWidget<XTextureWithMask>("Icon").SetTextureBySpriteName(dungeon.GetString("icon"));
        xLabel("Name").SetTextKey(dungeon.GetString("name"));
    }

    public void Clear()
    {
        SetGray(false);
        Show("Process", false);
        Show("Perfect", false);
        SetEnable(true);
    }

    /// <summary>
    /// Only swaps the icon for the lock. The button keeps its state, so a locked dungeon that must
    /// not react also needs SetEnable(false).
    /// </summary>
    public void SetLock(bool b)
    {
        Show("Icon", !b);
        Show("Lock", b);
    }

    public void SetGray(bool b) => xWidget<XTextureWithMask>("Icon").SetGray(b);

    public void SetEnable(bool b) => Button.IsEnabled = b;

    public void SetProcess(int curStar, int countStar)
    {
        Show("Process", true);
        Show("Perfect", curStar == countStar);
        var bar = xWidget<XSmoothSlideBar>("Process");
        // 7 of 9 stars fill the bar to about 0.78. The cast keeps the fraction, and a total of 0
        // divides by 1 instead of 0.
        bar.SetTargetValue((float)curStar / Math.Max(1, countStar));
        bar.SetText($"{curStar}/{countStar}");
    }

    public void SetListener(JsonTree userdata, UIEventCallback cb) => Button.SetListener(_ => cb(userdata));

    void Show(string part, bool isShown) => xSubObject(part).SetActive(isShown);
}
