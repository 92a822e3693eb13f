/*
 * Shows a cell for each hero the player owns, with a mark for one on the march or a countdown for
 * one who is recovering. Show fetches the war's info first and opens the screen with it; OnShow
 * and Refresh store the newest tree in data and then refill the list. UpdateCell reads data at the
 * moment it runs, so a countdown that ends can redraw its own cell alone.
 */
namespace Crownmere;

/// <summary>The player's heroes in the mine war: who is on the way, and who has to recover first.</summary>
public sealed class UIMiningAreaHeroList : XUI
{
    JsonTree data = JsonTree.Empty;

    public static void Show() =>
        Calendar.MineWarActionGetInfo(static info => UIMgr.instance.ShowUI("MiningAreaHeroListUI", JsonTree.Create("data", info)));

    public override void OnStart() => RefreshOn(ActivityController.MineWar, "heroView");

    public override void OnShow(XEvent e)
    {
        data = e.ps.GetTree("data");
        UpdateUI();
    }

    /// <summary>Heroes come home, and others are beaten, while he looks.</summary>
    protected override void Refresh()
    {
        // Keeps the tree from the last call when the controller has none, so running recoveries
        // don't vanish.
        data = ActivityController.MineWarData ?? data;
        UpdateUI();
    }

    public void UpdateUI()
    {
        var own = Heroes.SortUnLockHero().FindAll(static hero => Heroes.IsOwnHero(hero.GetString("id")));
        xWidget<XList>("xlist").Fill(own, (cell, hero) => UpdateCell(hero, cell));
        topFrame!.FitTo(xWidget<ScrollView>("xlist"), xWidget<XList>("xlist").GetComponent<Widget>()!.Height);
    }

    public void UpdateCell(JsonTree heroData, GameObject cell)
    {
        var (id, recover) = (heroData.GetString("id"), cell.GetElement("recover"));
        var head = cell.GetWidget<XHeroHead>("heroHead");
        head.SetHead(heroData, isUnlock: true, show_lord: false, "", show_lord_state: false, show_march: true, checkHeroInLan: true);
        head.gameObject.SetListener(null);
        cell.GetWidget<Label>("name").SetTextKey(heroData.GetString("name"));

        var isAway = Heroes.GetHeroByID(id)?.GetInt("march") > 0;
        // The entry is the moment of recovery, not a length of time: Now + 90 gives 90 seconds,
        // and a moment already past gives a negative number and so no countdown.
        var left = data.GetInt("hero_injury_cd." + id) - Now;
        cell.GetElement("haveSet").SetActive(isAway);
        // Being away goes before being hurt, so a hero never shows both marks.
        recover.SetActive(!isAway && left > 0);
        if (recover.ActiveSelf)
            recover.GetWidget<XCountdown>("countdown").StartCountdown(left, () => UpdateCell(heroData, cell), false);
    }
}
