/*
 * Lets the player pick a kind of tome and a number, and spends them on one hero. Choose sets the
 * kind and redraws the tomes and the number bar, ShowGain works out what that number would bring,
 * and Use sends both. ShowHero has to run before Choose, because Room and the gain are reckoned
 * from m_hero.
 */
namespace Crownmere;

/// <summary>Lets one hero learn from tomes: which kind, and how many.</summary>
public sealed class UIAddHeroExp : XUI
{
    JsonTree m_hero = JsonTree.Empty;
    string use_item_id = "";

    public UIAddHeroExp() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    XNumSelectProcessBar Number => xWidget<XNumSelectProcessBar>("use");

    int PerItem => ZemItemController.GetItemCfg(use_item_id)?.GetInt("effect.hero_exp") ?? 0;

    /// <summary>No hero learns more than his lord has learned, or than his stars allow.</summary>
    int Room => Heroes.GetHeroCanAddExp(m_hero.GetString("id"));

    public static void Show(string hero_id) => UIMgr.instance.ShowUI("AddHeroExpUI", JsonTree.Create("hero_id", hero_id));

    public override void OnStart()
    {
        xButton("btn").SetListener(_ => Use());
        RefreshOn("bagView.item_list", "heroView.had", "lord.lv");
    }

    public override void OnShow(XEvent e)
    {
        ShowHero();
        Choose(FirstOwned);
    }

    /// <summary>What the player has chosen stays, as far as there is still so much.</summary>
    protected override void Refresh()
    {
        ShowHero();
        // Choose sets the bar to the most that can be used, so the player's number is kept here
        // and put back only if the kind is still the same.
        var (item, number) = (use_item_id, Number.curNum);
        Choose(Bag.GetItemCount(item) > 0 ? item : FirstOwned);
        if (use_item_id == item)
            Number.SetNum(number);
    }

    static string FirstOwned => Bag.GetItemIDsByType(enItemType.HERO_EXP).Find(static id => Bag.GetItemCount(id) > 0) ?? "";

    void ShowHero()
    {
        m_hero = Heroes.GetHeroWithOwnLevel(viewData!.GetString("hero_id"))!;
        xWidget<XHeroHead>("vb").SetHead(m_hero, true, false, "", false, false, false);
        xLabel("name").SetText($"{Localization.Get(m_hero.GetString("name"))}  {BuildingStars.Level(m_hero.GetInt("lv"))}");
        HeroExperience.Show(xWidget<Slider>("slider"), m_hero.GetInt("lv"), m_hero.GetInt("exp"));
    }

    void Choose(string item)
    {
        use_item_id = item;
        xWidget<XList>("select").Fill(Bag.GetItemIDsByType(enItemType.HERO_EXP), (tome, id) =>
        {
            var (count, box) = (Bag.GetItemCount(id), tome.GetWidget<XZemViewBox>("vb"));
            box.SetItem(id, count);
            box.SetGray(count == 0);
            box.gameObject.GetElement("selected").SetActive(id == item);
            tome.GetWidget<Label>("exp").SetText("+"
                + XUtil.ToFormatString(ZemItemController.GetItemCfg(id)!.GetInt("effect.hero_exp"), 1));
            tome.SetListener(_ => OnTome(id, count));
            box.gameObject.SetListener(_ => OnTome(id, count));
        });
        // Rounds up, so that the last tome may fill the room only in part: with room for 250 and
        // 100 a tome, (250 + 99) / 100 gives 3, or 2 if the bag holds just 2. The check for
        // PerItem also keeps the division from a zero.
        var most = PerItem > 0 ? Math.Min(Bag.GetItemCount(item), (Room + PerItem - 1) / PerItem) : 0;
        Number.SetNum(most, XNumSelectProcessBar.NumDisplayFormat.Num_MaxNum, ShowGain);
        Number.SetNum(most);
        ShowGain();
    }

    void OnTome(string id, int count)
    {
        // The count is from when the row was filled. For a kind the player has run out of, the
        // choice waits for the callback of the other window.
        if (count == 0)
            UIGetItem.Show("Item", id, _ => Choose(id));
        else
            Choose(id);
    }

    void ShowGain()
    {
        // Three tomes of 100 with room for 250 count as 250, since the number was rounded up.
        var added = Math.Min(Number.curNum * PerItem, Room);
        var levels = HeroController.GetLevelByExp(m_hero.GetInt("exp") + added) - m_hero.GetInt("lv");
        xLabel("gain").SetText(added < 1 ? "" : $"+{XUtil.ToFormatString(added, 1)}"
            + (levels > 0 ? $"   {Localization.Get("hero_learn_levels", levels)}" : ""));
        // Without a gain the button is off, which covers a number of 0 as well as a hero without
        // room.
        xButton("btn").IsEnabled = added > 0;
        xLabel("note").SetTextKey(Room > 0 ? "hero_learn_note" : HeroController.WhyNoRoom(m_hero, "exp_tips1"));
    }

    void Use() => Heroes.AddHeroExp(m_hero.GetString("id"), JsonTree.Create(use_item_id, Number.curNum), () =>
    {
        CloseUI();
        HeroPage.TellPages(nameof(HeroPage.UpdateUI));
        HeroPage.TellPages(nameof(HeroPage.ShowHeroUpEffect));
    });
}
