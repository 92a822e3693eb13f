/*
 * Shows the same choice of heroes in one of two views: a list of their clothes, or the sums that
 * UIHeroSkinBuff.ShowSums makes. Both toggles, the order button and each opening lead to
 * UpdateCurView, which reads the toggles and m_order afresh and fills only the view that shows.
 * GetShowHeroList picks the heroes, and LooksOf makes the rows of the list from each of them.
 */
namespace Crownmere;

/// <summary>The clothes of all heroes that the player has, and what they do together.</summary>
public sealed class UIHeroSkinBuffCollect : XUI
{
    static readonly string[] s_orders = ["sort_lv_up", "sort_lv_down", "sort_hero"];

    /// <summary>A place in the heroes' list that stands for no clothes.</summary>
    const string Nothing = "999";

    /// <summary>
    /// An index into s_orders and also the case in UpdateSkinView, so both must keep the same
    /// sequence. It starts with the highest levels.
    /// </summary>
    int m_order = 1;

    public UIHeroSkinBuffCollect() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static JsonTree Table => ConfigManager.GetTable("hero");

    public static void Show() => UIMgr.instance.ShowUI("HeroSkinBuffCollectUI");

    public override void OnStart()
    {
        xWidget<UIToggleEx>("Tabs").SetListener(UpdateCurView);
        xWidget<UIToggleEx>("toggle").SetListener(UpdateCurView);
        xButton("order").SetListener(_ => ChangeSort());
    }

    public override void OnShow(XEvent e)
    {
        // Each opening begins with the clothes, but a choice of heroes made earlier stays.
        xWidget<UIToggleEx>("Tabs").SetTab("skin", false);
        if (xWidget<UIToggleEx>("toggle").currentTab is null)
            xWidget<UIToggleEx>("toggle").SetTab("all", false);
        UpdateCurView();
    }

    /// <summary>Goes on to the next order.</summary>
    public void ChangeSort()
    {
        m_order = (m_order + 1) % s_orders.Length;
        UpdateCurView();
    }

    void UpdateCurView()
    {
        // With no tab chosen the name is null, which counts as the list.
        var isList = xWidget<UIToggleEx>("Tabs").currentTab.Alive()?.gameObject.Name != "attr";
        xSubObject("skinView").SetActive(isList);
        xSubObject("attrView").SetActive(!isList);
        xButton("order").SetTextKey(s_orders[m_order]);
        xButton("order").gameObject.SetActive(isList);
        if (isList)
            UpdateSkinView();
        else
            UIHeroSkinBuff.ShowSums(xWidget<XList>("attrList"), GetShowHeroList());
    }

    /// <summary>The heroes of the chosen tab: a kind of soldiers, the special ones, or those that the player likes.</summary>
    List<string> GetShowHeroList()
    {
        var tab = xWidget<UIToggleEx>("toggle").currentTab.Alive()?.gameObject.Name ?? "all";
        // Other tabs must bear the very name that soldier_type has in the table, or they stay
        // empty.
        return [.. Heroes.ownHero.GetKeysArray().Where(id => tab switch
        {
            "all" => true,
            "special" => Table.GetInt(id + ".special_sign") == 1,
            "collect" => Heroes.CheckFagHero(id),
            _ => Table.GetString(id + ".soldier_type") == tab,
        })];
    }

    static IEnumerable<(string Hero, int Kind, int Level)> LooksOf(string hero)
    {
        // Keys are the numbers of clothes, values their levels. From 0 at 1, 1 at 3 and 2 at 0
        // come two rows, for 0 and 1.
        var own = Heroes.ownHero.GetTree(hero + ".skin_list");
        return own.GetKeysArray().Where(kind => kind != Nothing && own.GetInt(kind) > 0)
            .Select(kind => (hero, int.Parse(kind), own.GetInt(kind)));
    }

    void UpdateSkinView()
    {
        var looks = GetShowHeroList().SelectMany(LooksOf);
        // Equal levels keep the order of the heroes, since the sort is stable. The last order
        // compares the number behind the first letter, so H2 comes before H12; an id without one
        // counts as 0.
        var sorted = m_order switch
        {
            0 => looks.OrderBy(static look => look.Level),
            1 => looks.OrderByDescending(static look => look.Level),
            _ => looks.OrderBy(static look => int.TryParse(look.Hero.AsSpan(1), out var number) ? number : 0),
        };
        xWidget<XList>("list").Fill(sorted, static (row, look) =>
        {
            row.GetWidget<Sprite>("heroIcon")
                .SetSpriteName(HeroController.GetHeroSkinHeadIcon(Table.GetString(look.Hero + ".icon"), look.Kind));
            row.GetWidget<Label>("heroName").SetTextKey(Table.GetString(look.Hero + ".name"));
            row.GetWidget<Label>("skinName").SetText(look.Kind == 0 ? Localization.Get("normalSkin")
                : Heroes.GetHeroSkinName(look.Hero, look.Kind));
            row.GetWidget<Label>("skinLv").SetText(BuildingStars.Level(look.Level));
            row.GetElement("gotoBtn").SetListener(_ => UIHeroSkin.Show(look.Hero, look.Kind, true));
        });
        // Asks the filled list, because counting sorted would run the whole query again.
        xSubObject("empty").SetActive(xWidget<XList>("list").Count() == 0);
        xWidget<ScrollView>("Panel").Begin();
    }
}
