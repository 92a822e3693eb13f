/*
 * Lets the player deal out one pile of tomes among the unlocked heroes, and spends them only when
 * the window closes. Until then UseExpItem just counts: the hero's number in m_heroUseItemDic goes
 * up, m_itemCount goes down, and ShowPile and ShowHero draw the outcome in advance. OnClose then
 * makes one AddHeroExp call for each hero in the dictionary.
 */
namespace Crownmere;

/// <summary>Deals out a pile of tomes: each tap on a hero gives him one. They learn when the player closes the screen.</summary>
public sealed class UIAddHeroListExp : XUI
{
    string m_itemId = "";
    int m_itemCount, m_itemAddExp;

    /// <summary>How many each hero gets.</summary>
    readonly Dictionary<string, int> m_heroUseItemDic = [];

    public UIAddHeroListExp() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="item">The entry of the bag.</param>
    public static void Show(JsonTree item) =>
        UIMgr.instance.ShowUI("AddHeroListExpUI", JsonTree.Create("id", item.GetString("id"), "count", item.GetInt("count")));

    public override void OnShow(XEvent e)
    {
        (m_itemId, m_itemCount) = (e.ps.GetString("id"), e.ps.GetInt("count"));
        m_itemAddExp = ZemItemController.GetItemCfg(m_itemId)?.GetInt("effect.hero_exp") ?? 0;
        m_heroUseItemDic.Clear();
        ShowPile();
        var heroes = Heroes.SortUnLockHero().ConvertAll(static hero => Heroes.GetHeroWithOwnLevel(hero.GetString("id"))!);
        xWidget<XList>("list").Fill(heroes, (row, hero) =>
        {
            row.GetWidget<XHeroHead>("vb").SetHead(hero, true, false, "", false, false, false);
            // With the head's own collider off, a tap on it can go to the row, which holds the
            // listener.
            row.GetWidget<XHeroHead>("vb").GetComponent<Collider>()!.Enabled = false;
            ShowHero(row, hero);
            row.SetListener(_ => UseExpItem(hero, row));
            row.GetComponent<XRepeatButton>()!.SetListener(_ => UseExpItem(hero, row));
        });
        this.FitToList();
    }

    public override void OnClose(XEvent e)
    {
        foreach (var (hero, count) in m_heroUseItemDic)
            Heroes.AddHeroExp(hero, JsonTree.Create(m_itemId, count), null);
        // Emptied so that another close can't spend the same tomes again.
        m_heroUseItemDic.Clear();
    }

    void UseExpItem(JsonTree hero, GameObject row)
    {
        var id = hero.GetString("id");
        var used = m_heroUseItemDic.GetValueOrDefault(id);
        if (m_itemCount == 0)
            Refuse("no_enough_item");
        else if (used * m_itemAddExp >= Heroes.GetHeroCanAddExp(hero.GetString("id")))
            Refuse(HeroController.WhyNoRoom(hero, "practice_heroClassMAX"));
        else
        {
            m_heroUseItemDic[id] = used + 1;
            m_itemCount--;
            ShowPile();
            ShowHero(row, hero);
        }

        void Refuse(string why)
        {
            // Ends a held press, or the message would come again with each repeat.
            row.GetComponent<XRepeatButton>()!.CancelPress();
            UIMgr.instance.ShowMessage(why);
        }
    }

    void ShowPile() => xWidget<XZemViewBox>("item").SetItem(m_itemId, m_itemCount);

    /// <summary>The hero as he will be with what he has been given.</summary>
    void ShowHero(GameObject row, JsonTree hero)
    {
        var used = m_heroUseItemDic.GetValueOrDefault(hero.GetString("id"));
        var level = hero.GetInt("lv");
        // Capped like the real gain: three tomes of 100 with room for 250 add 250 to the bar.
        var exp = hero.GetInt("exp") + Math.Min(used * m_itemAddExp, Heroes.GetHeroCanAddExp(hero.GetString("id")));
        // A hero who was given nothing keeps his own level, and Max keeps the preview from falling
        // below it.
        var reached = used > 0 ? Math.Max(level, HeroController.GetLevelByExp(exp)) : level;
        row.GetWidget<Label>("name").SetText(Localization.Get(hero.GetString("name"))
            + (reached > level ? $"{Tints.Better}  +{reached - level}[-]" : ""));
        row.GetWidget<Label>("useCount").SetText(used > 0 ? $"×{used}" : "");
        HeroExperience.Show(row.GetWidget<Slider>("slider"), reached, exp);
    }
}
