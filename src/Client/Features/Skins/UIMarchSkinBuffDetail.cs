/*
 * Lists the boosts from castle skins, army skins and head frames in groups that fold, on one tab
 * for what is worn and on another for what is owned. Refresh rebuilds the whole list from m_open
 * and the current tab, and tab changes, folding, answers from the server and clocks that run out
 * all lead to it. Lines gathers the boosts of skins and Frames those of head frames, and ShowLine
 * shows either.
 */
namespace Crownmere;

/// <summary>What all skins and frames give: those that the player wears, and all that he has.</summary>
public sealed class UIMarchSkinBuffDetail : XUI
{
    /// <summary>The window stays high enough for a group to unfold in it, and leaves some room below the last line.</summary>
    const int Least = 280, Foot = 12;

    /// <summary>
    /// The order here is the order on the screen. Each kind is either known to SkinKind or is taken
    /// for head frames by Refresh.
    /// </summary>
    static readonly (enItemType Kind, string Title)[] itemTypeArray =
        [(enItemType.CastleSkin, "build_name_B1"), (enItemType.MarchSkin, "Marsch_effekte1"),
            (enItemType.LORD_HEAD_FRAME, "word_AvatarAdorn")];

    /// <summary>The unfolded groups, on both tabs and as long as the game runs.</summary>
    readonly HashSet<enItemType> m_open = [];

    public UIMarchSkinBuffDetail() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    UIToggleEx Tabs => xWidget<UIToggleEx>("Toggle");

    /// <summary>
    /// Any tab but Perpetual counts as war, and so does having no tab yet.
    /// </summary>
    bool IsWar => Tabs.currentTab.Alive()?.gameObject.Name != "Perpetual";

    /// <summary>A line of a group.</summary>
    readonly record struct Line(string Icon, string Name, string Value, int End = 0);

    public static void Show() => UIMgr.instance.ShowUI("MarchSkinBuffDetailUI");

    public override void OnStart() => Tabs.SetListener(Refresh);

    public override void OnShow(XEvent e)
    {
        // The window opens on the war tab whatever was chosen before, while the unfolded groups
        // stay as they were. Refresh is called directly, so the groups are filled whether or not
        // the tab has changed.
        Tabs.SetTab("War", false);
        Refresh();
    }

    /// <summary>Unfolds or folds a group. What the player has of its kind may have to be asked for first.</summary>
    public void SetOpenState(enItemType type, bool isOpen)
    {
        // Add is false for a group that is open already, so data is asked for only when one
        // unfolds. The Refresh below shows at once what is known, and the one in the callback
        // shows the answer.
        if (!isOpen)
            m_open.Remove(type);
        else if (m_open.Add(type))
            Skins.SkinView(type, WhileOpen(_ => Refresh()));
        Refresh();
    }

    /// <summary>
    /// Leaves out kinds that the player hasn't unlocked.
    /// </summary>
    static IEnumerable<(enItemType Kind, string Title)> Groups() =>
        itemTypeArray.Where(static group => Features.CheckFeatureIsUnlock(MarchSkinController.GetUnlockKey(group.Kind)));

    protected override void Refresh()
    {
        xWidget<XList>("groups").Fill(Groups(), (cell, group) =>
        {
            var isOpen = m_open.Contains(group.Kind);
            cell.Name = $"{group.Kind}";
            cell.GetWidget<Label>("LabTitle").SetTextKey(group.Title);
            // A quarter turn while the group is unfolded.
            cell.GetElement("arrow").LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, isOpen ? -MathF.PI / 2 : 0);
            cell.GetElement("BtnExtend").SetListener(_ => SetOpenState(group.Kind, !isOpen));
            // A folded group gets an empty list, so nothing is worked out for it. Kinds without a
            // SkinKind are head frames.
            var lines = !isOpen ? [] : SkinKind.Find((int)group.Kind) is { } kind ? Lines(kind) : Frames();
            if (isOpen && lines.Count == 0)
                lines.Add(new("", Localization.Get("skin_none_gives"), ""));
            cell.GetWidget<XList>("List").Fill(lines, ShowLine);
            // Each group must have its final height before the outer list is laid out, and that
            // list before its height is read to fit the window.
            cell.GetComponent<UIGridEx>()!.ResetPositionAndAdjustParentSize();
        });
        xWidget<XList>("groups").Layout(false);
        topFrame!.FitTo(xWidget<ScrollView>("view"), xWidget<XList>("groups").GetComponent<Widget>()!.Height + Foot, Least);
    }

    /// <summary>
    /// End is the time when the boost runs out, and 0 means no clock.
    /// </summary>
    void ShowLine(GameObject row, Line line)
    {
        row.GetElement("Icon").SetActive(line.Icon != "");
        row.GetWidget<Sprite>("Icon").SetSpriteName(line.Icon);
        row.GetWidget<Label>("LabName").SetText(line.Name);
        row.GetWidget<Label>("LabValue").SetText(line.Value);
        var clock = row.GetWidget<XCountdown>("LabTimer");
        // Stops a countdown that the row may still have from an earlier filling, before deciding
        // whether this line has one.
        clock.StopCountDown();
        clock.gameObject.SetActive(line.End != 0);
        // At the end everything is drawn anew, and a skin that has run out then drops from the
        // owned tab.
        if (line.End != 0)
            clock.StartCountdown(line.End - Now, Refresh);
    }

    List<Line> Lines(SkinKind kind)
    {
        var type = (enItemType)kind.Type;
        // Before the skins have been answered for there is no list, and the empty tree stands in
        // for it.
        var (worn, owned) = (Skins.GetSkinCateId(type), Skins.GetSkinList(type) ?? JsonTree.Empty);
        // One line for the skin that is worn, with its boosts below each other in the value.
        if (IsWar)
            return [new(MarchSkinController.GetSkinIcon(type, worn), MarchSkinController.GetMarchSkinName(type, $"{worn}"),
                string.Join('\n', Gains(kind, $"{worn}", owned.GetInt($"{worn}.lv"), SkinKind.WhileWorn)
                    .Select(static gain => $"{Localization.Get("buff_name_" + gain.Boost)} {Text(gain)}")))];
        // Boosts add up only when they end together: two lasting skins with .05 and .03 of one
        // boost make one line of .08, and a third that ends tomorrow gets its own line with a
        // clock. Lasting ones count as int.MaxValue, which sorts them first within a boost, and
        // turn into 0 for the line.
        return
        [
            .. owned.GetKeysArray().Select(skin => (Skin: skin, End: owned.GetInt(skin + ".e_t")))
                .Where(static skin => skin.End == SkinKind.ForEver || skin.End > Now)
                .SelectMany(skin => Gains(kind, skin.Skin, owned.GetInt(skin.Skin + ".lv"), SkinKind.WhileOwned)
                    .Select(gain => (gain, skin.End)))
                .GroupBy(static one => (one.gain.Boost, End: one.End == SkinKind.ForEver ? int.MaxValue : one.End))
                .OrderBy(static sum => sum.Key.Boost, StringComparer.Ordinal).ThenByDescending(static sum => sum.Key.End)
                .Select(sum => new Line(MarchSkinController.GetDefaultSkinIcon(type), Localization.Get("buff_name_" + sum.Key.Boost),
                    Text((sum.Key.Boost, sum.Sum(static one => one.gain.Value))),
                    sum.Key.End == int.MaxValue ? 0 : sum.Key.End)),
        ];
    }

    /// <summary>What a skin gives at its level.</summary>
    static IEnumerable<(string Boost, float Value)> Gains(SkinKind kind, string skin, int level, int when) =>
        ConfigManager.GetTable(kind.Levels).GetTree(skin).Values.OfType<JsonTree>()
            .Select(group => group.GetSubJsonTree($"{level}")).OfType<JsonTree>()
            .Where(row => row.GetInt("type_num", SkinKind.WhileWorn) == when)
            .SelectMany(static row => row.GetTree("effect").GetKeysArray()
                .Select(key => ($"{row.GetInt("target_f")}_{key}", row.GetFloat("effect." + key))));

    /// <summary>
    /// Only gains above zero get a plus here. The closing mark ends the colour that Tints.Better
    /// begins.
    /// </summary>
    static string Text((string Boost, float Value) gain) =>
        $"{Tints.Better}{(gain.Value > 0 ? "+" : "")}{PropertyFormatMgr.FormatPropValue(gain.Boost, gain.Value, false, true)}[-]";

    List<Line> Frames()
    {
        // Without any avatar data an empty tree is used.
        var frames = HeadFrame.All(Player.GetSubJsonTree("avatarView") ?? new());
        if (IsWar)
            return [.. frames.Where(static frame => frame.Id == Lord.headBox).Select(static frame =>
                new Line(frame.Row.GetString("pic_name"), frame.Name,
                    frame.Bonus("1") is { } bonus ? $"{Localization.Get(bonus.Key)} {Percent(bonus.Value)}" : ""))];
        // Bonus 2 is what a frame gives by being owned, while bonus 1 above needs it to be worn.
        // Frames without one drop out at OfType, and equal keys are summed into one line.
        return [.. frames.Where(static frame => frame.IsOwn).Select(static frame => frame.Bonus("2")).OfType<(string Key, float Value)>()
            .GroupBy(static bonus => bonus.Key).Select(static same =>
                new Line("head_frame_11", Localization.Get(same.Key), Percent(same.Sum(static bonus => bonus.Value))))];
    }

    static string Percent(float value) =>
        $"{Tints.Better}{(value > 0 ? "+" : "")}{XUtil.ToPercent(value)}[-]";
}
