/*
 * Leads the player through the world map one tap at a time. OnShow places all wonders and veins,
 * then calls Next, which runs the first step; each tap calls Next again, and the last step closes
 * the screen. Most steps begin with resetIsland, which undoes the step before, and then colour,
 * pulse or uncover what they speak of. Marks are named by their row's id, and through that name
 * their type and island are looked up in the tables later.
 */
namespace Crownmere;

/// <summary>Explains how the world is laid out, a step for each tap.</summary>
public sealed class MiniWorldGuide : MiniMapScreen
{
    const string Name = "MiniWorldGuideUI";

    /// <summary>
    /// Islands 1 to 8 lie around the middle one, which is 9; 10 to 13 are those where the temples
    /// are shown. Both ends of a range count.
    /// </summary>
    const int Middle = 9, FirstIsle = 10, LastIsle = 13, LastOuter = 8;

    const float Beat = .5f, Swell = 1.5f;

    public Template wonder_item = null!;

    int m_step;

    /// <summary>
    /// Put names the marks by the ids of this table, so lookups by a mark's name must go to the
    /// same one.
    /// </summary>
    static JsonTree WonderTable =>
        ConfigManager.GetTable(GlobalManager.IS_ANCIENT ? "ancient_wonder_coordinate" : "tolvar_wonder_coordinate");

    /// <summary>
    /// The order here is the order of the tour. The last entry only closes the screen and isn't
    /// counted in the number shown to the player.
    /// </summary>
    List<Action> Steps => [GuideSteps1, GuideSteps2, GuideSteps3, GuideSteps4, GuideSteps5, GuideSteps6, GuideSteps7];

    public static void Show() => UIMgr.instance.ShowUI(Name);

    public override void OnStart() => xSubObject("ui").SetListener(_ => Next());

    public override void OnShow(XEvent e)
    {
        init();
        Put("wonderSp", WonderTable, static row => (row.GetString("pic_key"), row.GetEnum<WonderType>("type") == WonderType.Big ? 50 : 28));
        // Half the height they have on the mini map: 7, 9 or 12, by level.
        Put("resSp", Veins, static row => ("icon_lianmengziyuankuang", MiniWorld.HeightOfVein(row.GetInt("lv")) / 2));
        StepAside(xSubObject("resSp").Children, xSubObject("wonderSp").Children);
        resetIsland(false);
        ShowLevels();
        GuideManager.Tell("EnterView", "MiniWorldGuide");
        // Reset each time the screen opens, so the tour starts over; Next then shows the first
        // step without waiting for a tap.
        m_step = 0;
        Next();
    }

    /// <summary>The middle island and its ore.</summary>
    public void GuideSteps1()
    {
        resetIsland(true);
        // Must come after the reset, which would otherwise turn the middle island grey again.
        SetItemGrey(Middle, Middle, false);
        foreach (var vein in xSubObject("resSp").Children)
            if (IslandOf(Veins, vein) == Middle)
                Pulse(vein);
    }

    /// <summary>The wonders around the throne.</summary>
    public void GuideSteps2()
    {
        resetIsland(true);
        SetItemGrey(Middle, Middle, false);
        // Pulses wonders by type, wherever they stand; which of them are in colour was settled by
        // the line above.
        SetWonderScale(WonderType.Big, WonderType.Mid, WonderType.Small);
    }

    /// <summary>The land that the throne rules.</summary>
    public void GuideSteps3()
    {
        resetIsland(true);
        SetItemGrey(Middle, Middle, false);
        // The reset has just hidden the frame, so it is switched on after it.
        xSubObject("rect").SetActive(true);
        Blink(xSubObject("rect"));
    }

    /// <summary>The temples where the rivers cross.</summary>
    public void GuideSteps4()
    {
        resetIsland(true);
        SetItemGrey(FirstIsle, LastIsle, false);
        SetWonderScale(WonderType.Temple);
    }

    /// <summary>The islands around the middle one, and the bridges between them.</summary>
    public void GuideSteps5()
    {
        resetIsland(true);
        SetItemGrey(1, LastOuter, false);
        SetWonderScale(WonderType.CheckPoint);
    }

    /// <summary>Where fields are rich.</summary>
    public void GuideSteps6()
    {
        // Here all islands stay in colour, and the reset also brings the pulsing marks of the step
        // before to rest.
        resetIsland(false);
        xSubObject("resourceLocation").SetActive(true);
    }

    public void GuideSteps7() => CloseUI();

    void Next()
    {
        // Counts on even past the end; taps that still arrive after the last step are ignored.
        var step = m_step++;
        if (step >= Steps.Count)
            return;
        xLabel("caption").SetText(step < Steps.Count - 1 ? Localization.Get($"minimap_guide_{step + 1}") : "");
        // With seven steps the total shown is 6: the first step reads 1/6, and the closing one is
        // held at 6/6 instead of 7/6.
        xLabel("count").SetText($"{Math.Min(step + 1, Steps.Count - 1)}/{Steps.Count - 1}");
        Steps[step]();
    }

    void Put(string container, JsonTree places, Func<JsonTree, (string Picture, int Height)> look)
    {
        xSubObject(container).DiscardChildren();
        foreach (var (id, row) in places.Rows)
        {
            var mark = AddMark(container, wonder_item, row.GetInt("pos.x"), row.GetInt("pos.y"), isTapped: false);
            mark.Name = id;
            var (picture, height) = look(row);
            ShowBuilding(mark, picture, height);
        }
    }

    /// <summary>Shows all alike, in colour or grey, and at rest.</summary>
    void resetIsland(bool isGrey)
    {
        foreach (var island in Islands)
            SetIslandGrey(island, isGrey);
        foreach (var mark in xSubObject("wonderSp").Children.Concat(xSubObject("resSp").Children))
        {
            mark.GetWidget<Sprite>("build").SetGrey(isGrey);
            // A pulse swings back and forth without end, so a new tween of no duration is needed
            // to stop it and bring the mark back to its normal size.
            TweenScale.Begin(mark, 0, Vector3.One);
        }
        xSubObject("rect").SetActive(false);
        xSubObject("resourceLocation").SetActive(false);
    }

    void SetItemGrey(int first, int last, bool isGrey)
    {
        foreach (var island in Islands.Where(island => island >= first && island <= last))
            SetIslandGrey(island, isGrey);
        foreach (var (container, table) in new[] { ("wonderSp", WonderTable), ("resSp", Veins) })
            foreach (var mark in xSubObject(container).Children)
            {
                // Marks don't know their island; it is found from the coordinates in the row that
                // the mark is named after.
                var island = IslandOf(table, mark);
                if (island >= first && island <= last)
                    mark.GetWidget<Sprite>("build").SetGrey(isGrey);
            }
    }

    void SetWonderScale(params ReadOnlySpan<WonderType> types)
    {
        foreach (var wonder in xSubObject("wonderSp").Children)
            if (types.Contains(WonderTable.GetEnum<WonderType>(wonder.Name + ".type")))
                Pulse(wonder);
    }

    static int IslandOf(JsonTree table, GameObject mark) =>
        MapMgr.instance.GetIslandId(table.GetInt(mark.Name + ".pos.x"), table.GetInt(mark.Name + ".pos.y"));

    /// <summary>
    /// Grows to one and a half times the size in half a second, then swings back, until resetIsland
    /// begins another tween.
    /// </summary>
    static void Pulse(GameObject mark) => TweenScale.Begin(mark, Beat, new(Swell, Swell, 1)).Style = TweenStyle.PingPong;

    static void Blink(GameObject frame) => TweenAlpha.Begin(frame, Beat, .3f).Style = TweenStyle.PingPong;
}
