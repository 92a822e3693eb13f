/*
 * Draws the pass as a list of levels with one reward box for each track, and sells the tracks that
 * aren't open. The level is worked out from the feast points in the bag, while "pay_type" tells
 * which tracks are open and "get" what was taken. UpdateUI sets the icons and scrolls once; Redraw
 * does the rest and also runs after a purchase, after a collection and on ShowGoods.
 */
namespace Crownmere;

/// <summary>The festival's pass: levels that points reach, each with a reward for all and two for those who bought a pass.</summary>
public sealed class XSpecialPass() : FestivalPanel("SpecialPass")
{
    const string View = FestivalActivityController.View + ".discount_token";

    static JsonTree Pass => FestivalActivityController.Data("discount_token");

    public override void OnStart()
    {
        // The first track has nothing to buy and is skipped. Index counts before Skip, so the
        // second track has i = 1 and belongs to "typeBtn2".
        foreach (var (i, track) in PassTracks.All.Index().Skip(1))
            xButton($"typeBtn{i + 1}").SetListener(_ => Offer(track));
        // A purchase shows up as a change of "pay_type", so the locks open without the purchase
        // having to call back here.
        Player.SetPropertyChangeEventListener(View + ".pay_type", this, _ => Redraw());
    }

    public override void UpdateUI(JsonTree data)
    {
        base.UpdateUI(data);
        // This runs one step further than there are tracks: button 0 is the icon of the pass
        // itself, and track n (from 0) has button n + 1.
        for (var i = 0; i <= PassTracks.All.Length; i++)
            xWidget<Sprite>($"typeBtn{i}/Icon").SetSpriteName(FestivalActivityController.Themed(
                $"special_pass_icon_{FestivalActivityController.Theme}_{i}", i == 0 ? "icon_jierirenwuhuizhang" : $"icon_longtou{i}"));
        Redraw();
        // Redraw has to come first, as it fills the list that is scrolled here. At level 5 the
        // list begins with 3.
        xWidget<ScrollView>("list").BeginWith(xWidget<XList>("list"), Level() - 2);
    }

    internal override void ShowGoods() => Redraw();

    static JsonTree Levels => ConfigManager.GetTable("festival_token");

    static int Level() => Steps.LevelOf(Levels, "target", Bag.GetItemCount(ItemIds.FeastPoint));

    void Offer(PassTrack track)
    {
        // The state is read at the click, so a track bought since the last drawing isn't offered
        // again.
        if (track.IsOpen(Pass.GetInt("pay_type")))
            return;
        if (FestivalActivityController.IsPlayed)
            UISpecialPassReward.Show(track.Pack, track.Reward);
        else
            UIMgr.instance.ShowMessage("activity_alreadyEnd");
    }

    void Redraw()
    {
        foreach (var (i, track) in PassTracks.All.Index().Skip(1))
        {
            var isOpen = track.IsOpen(Pass.GetInt("pay_type"));
            xSubObject($"typeBtn{i + 1}/lock").SetActive(!isOpen);
            xSubObject($"typeBtn{i + 1}").SetPossible(isOpen || FestivalActivityController.IsPlayed);
        }
        var points = Bag.GetItemCount(ItemIds.FeastPoint);
        var level = Level();
        var levels = Levels;
        // The bar runs from the target of the current level to that of the next. At the last level
        // Math.Min keeps both the same, which Share turns into a full bar.
        var (from, to) = (levels.GetInt($"{level}.target"), levels.GetInt($"{Math.Min(level + 1, levels.Count)}.target"));
        xLabel("Level").SetInt(level);
        xLabel("ProgressBar/Lv").SetText(BuildingStars.Level(level));
        xLabel("ProgressBar/Num").SetText(Localization.Get("progressLott", XUtil.ToFormatString(points, 1), XUtil.ToFormatString(to, 1)));
        xWidget<Slider>("ProgressBar").Value = Share(points, from, to);
        // Each row needs the target of the row above it for its piece of the bar. The variable is
        // carried from cell to cell, so the rows must be filled in the order of their levels.
        var before = 0;
        xWidget<XList>("list").Fill(levels.GetKeys(), (cell, id) =>
        {
            var row = levels.GetSubJsonTree(id)!;
            ShowLevel(cell, id, row, points, before);
            before = row.GetInt("target");
        });
    }

    void ShowLevel(GameObject cell, string id, JsonTree row, int points, int before)
    {
        var (target, theme) = (row.GetInt("target"), FestivalActivityController.Theme);
        var isReached = points >= target;
        cell.GetWidget<Label>("ScoreLbl").SetText(id);
        cell.GetWidget<Sprite>("ScoreBg").SetSpriteName(isReached
            ? FestivalActivityController.Themed("special_pass_icon_bright_" + theme, "jianying_lianghuizhang")
            : FestivalActivityController.Themed("special_pass_icon_dark_" + theme, "jianying_anhuizhang"));
        // The first level has no row above it to be joined to.
        cell.GetElement("ScoreProgress").SetActive(id != "1");
        cell.GetWidget<Slider>("ScoreProgress").Value = Share(points, before, target);
        cell.GetElement("Bg").SetActive(!isReached);
        // A box counts as open only if the level is reached and its track is open. One "get" value
        // serves the whole level, and each track picks its own share out of it.
        foreach (var track in PassTracks.All)
            ShowReward(cell.GetElement(track.Box), row.GetSubJsonTree(track.Reward), isReached && track.IsOpen(Pass.GetInt("pay_type")),
                track.IsTaken(Pass.GetInt("get." + id)));
    }

    void ShowReward(GameObject cell, JsonTree? reward, bool isOpen, bool isTaken)
    {
        // A level without a reward on this track gives the default pair, a null item and the count
        // 0, so the box is still set.
        var (item, count) = JsonTree.ToID_CountArray(reward ?? JsonTree.Empty).FirstOrDefault();
        var box = cell.GetWidget<XZemViewBox>("vb");
        // A box that shows the same again would keep what a click does.
        box.Clear();
        box.SetItem(item ?? "", count);
        box.SetGray(isTaken);
        box.selected?.SetActive(isOpen && !isTaken);
        cell.GetElement("lock").SetActive(!isOpen);
        cell.GetElement("Gou").SetActive(isTaken);
        // What can be collected is, wherever the player clicks; anything else explains itself.
        if (isOpen && !isTaken)
            box.gameObject.SetListener(_ => FestivalActivityController.EasterSpecialSellReward(WhileShown(Redraw)));
    }

    /// <summary>
    /// The part of the way between two targets, from 0 to 1: 150 points between 100 and 300 give 50
    /// / 200 = 0.25. The cast keeps the division from being cut to a whole number, and an empty
    /// span counts as full.
    /// </summary>
    static float Share(int points, int from, int to) => to <= from ? 1 : Math.Clamp((points - from) / (float)(to - from), 0, 1);
}
