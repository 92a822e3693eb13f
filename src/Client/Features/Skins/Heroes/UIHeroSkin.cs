/*
 * Works with two levels of the chosen clothes: Level, from the player's data, and m_shownLevel,
 * which runs ahead while the upgrade button is held. Select changes the clothes, draws all through
 * Refresh and has HeroUI dress the hero through TryOn. A tap sends 0 for a single step, while a
 * hold counts up here and sends the level it reached. Changes in the bag or the heroes also lead
 * to Refresh, which leaves a level that runs ahead alone. An answer or a refusal ends in
 * ShowTruth, which goes back to the player's data.
 */
namespace Crownmere;

/// <summary>A hero's clothes: he tries them on above, while the player reads what they do, gets them and makes them finer.</summary>
public sealed class UIHeroSkin : UIOverHero
{
    const float lv_up_star_time = 0.5f, lv_up_once_time = 0.3f;

    string m_hero_id = "";
    int m_select_cate_id;

    /// <summary>The level that shows while the player holds the button; the server learns of it when he lets go.</summary>
    int m_shownLevel;

    /// <summary>
    /// Set by each step of a hold and cleared by the next tap, press or choice of clothes. OnTap
    /// needs it to tell the end of a hold from a tap, and Refresh to know that a level runs ahead.
    /// </summary>
    bool m_wasHeld;

    public UIHeroSkin() => (m_modal, m_clickThrough) = (MODAL_TYPE.MODAL, true);

    JsonTree Hero => Heroes.GetHeroByID(m_hero_id) ?? JsonTree.Empty;

    string Item => HeroController.GetHeroSkinId(m_hero_id, m_select_cate_id);

    JsonTree Row => ConfigManager.GetRow("hero_skin", m_hero_id).GetTree(Item);

    /// <summary>
    /// Above 0 he has the clothes; the screen takes 0 to mean that he lacks them.
    /// </summary>
    int Level => Hero.GetInt($"skin_list.{m_select_cate_id}");

    XHoldOnEx Hold => xSubObject("upgradeBtn").GetOrAdd<XHoldOnEx>();

    UICenterXListExtend Strip => xWidget<UICenterXListExtend>("Panel");

    /// <param name="cate_id">The clothes to begin with; -1 for those that he wears.</param>
    /// <param name="colseAndHeroUI">Closing this closes the hero's page too.</param>
    public static void Show(string heroId, int cate_id = -1, bool colseAndHeroUI = false) => // sic
        ShowOver(heroId, "HeroSkinUI", JsonTree.Create("heroId", heroId, "cate_id", cate_id, "colseAndHeroUI", colseAndHeroUI));

    /// <summary>Shows the clothes that an item of the bag brings, or of which it is a piece.</summary>
    public static void ShowBySkinId(string skinId)
    {
        // The first row that fits ends the search, be it the item itself or a piece in its
        // exchange. Where none fits, nothing opens.
        foreach (var (hero, looks) in ConfigManager.GetTable("hero_skin"))
            foreach (var (item, row) in (looks as JsonTree ?? JsonTree.Empty).Rows)
                if (item == skinId || row.GetTree("exchange").ContainsKey(skinId))
                {
                    // The hero's page comes first, because choosing clothes sends its events to
                    // HeroUI.
                    UIHero.Show(hero, [hero], true);
                    Show(hero, row.GetInt("cate_id"));
                    return;
                }
    }

    public override void OnStart()
    {
        xButton("confirmBtn").SetListener(_ => Confirm());
        xButton("tipsBtn").SetListener(static _ => UIRule.Show(-1, Localization.Get("skinSysDesc"), "word_ruleDescription"));
        xButton("upgradeBtn").SetListener(_ => OnTap());
        xSubObject("upgradeBtn").SetPressListener((_, pressed) => HoldOnUpLv(pressed));
        RefreshOn("bagView.item_list", "heroView.had");
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        SetAndRefreshHero(e.ps);
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        // Trying on changes only the look, so his page must go back to what he wears.
        TryOn(-1);
        if (viewData?.GetBool("colseAndHeroUI") == true)
            UIMgr.instance.CloseUI("HeroUI");
    }

    /// <summary>Goes on with another hero. His page calls this by its name.</summary>
    public void SetAndRefreshHero(JsonTree ps)
    {
        m_hero_id = ps.GetString("heroId");
        var wanted = ps.GetInt("cate_id", -1);
        Select(wanted < 0 ? Math.Max(0, Hero.GetInt("skin_id")) : wanted);
        // The cells have their numbers as names only after the Refresh within Select. The strip
        // hands such a name back to be parsed, and is centred by one.
        Strip.Init(name => Select(int.Parse(name)), toggleType: UICenterXListExtend.ToggleType.Imprint);
        Strip.CenterTo($"{m_select_cate_id}", true);
    }

    /// <summary>Others call this by its name.</summary>
    public void UpdateUI() => Refresh();

    protected override void Refresh()
    {
        // A change in the bag or the heroes must not throw back a level that the player is still
        // holding for. With 3 in the data and 5 on show this returns, until the data say 5 or
        // m_wasHeld is cleared.
        if (m_shownLevel > Level && m_wasHeld)
            return;
        m_shownLevel = Level;
        var face = ConfigManager.GetRow("hero", m_hero_id).GetString("icon");
        // The plain clothes are put in front as 0, and rows without a number above 0 are left out,
        // so 0 stands there once.
        var looks = ConfigManager.GetRow("hero_skin", m_hero_id).Values.OfType<JsonTree>()
            .Select(static look => look.GetInt("cate_id")).Where(static kind => kind > 0).Prepend(0);
        xWidget<XList>("looks").Fill(looks, (head, kind) =>
        {
            head.Name = $"{kind}";
            head.GetWidget<Sprite>("heroIcon").SetSpriteName(HeroController.GetHeroSkinHeadIcon(face, kind));
            head.GetWidget<Sprite>("heroIcon").SetGrey(
                kind == 0 ? Hero.IsEmpty() : !Hero.IsEmpty() && Hero.GetInt($"skin_list.{kind}") < 1);
            head.GetElement("select").SetActive(kind == m_select_cate_id);
            head.GetElement("worn").SetActive(!Hero.IsEmpty() && Hero.GetInt("skin_id") == kind);
            head.SetGuidePoint(CanRise(kind));
            head.SetListener(_ => Select(kind));
        });
        UpdateBtn();
        UpdateShowBuff();
    }

    bool CanRise(int kind) => Guide.IsNeedHandle($"hero.{m_hero_id}.up_skin.{kind}");

    /// <summary>
    /// Clearing m_wasHeld opens the guard in Refresh. Otherwise a level that ran ahead for the
    /// former clothes would stay on show for the new ones.
    /// </summary>
    void Select(int kind)
    {
        (m_select_cate_id, m_wasHeld) = (kind, false);
        Refresh();
        TryOn(kind);
    }

    /// <summary>The hero's page shows him in some clothes; -1 for those that he wears.</summary>
    static void TryOn(int kind)
    {
        UIMgr.instance.OnEvent("HeroUI", nameof(UIHero.UpdateModeSkin), kind);
        UIMgr.instance.OnEvent("HeroUI", nameof(UIHero.UpdateModelSkinName), kind);
    }

    void UpdateBtn()
    {
        // The first case that fits wins, so worn clothes are told apart before those that can be
        // worn. Clothes that still lie in the bag as an item count as wearable, just as in
        // Confirm. The iron sprite also decides below that the button is disabled.
        var (text, sprite) = Hero.IsEmpty() ? ("word_ok", "button_iron")
            : Hero.GetInt("skin_id") == m_select_cate_id ? ("word_AlreadyUsed", "button_iron")
            : Level > 0 || m_select_cate_id == 0 || Bag.GetItemCount(Item) > 0 ? ("word_skin_wear", "button_teal")
            : ("hero_skin_get", "button_sky");
        var button = xButton("confirmBtn");
        button.SetTextKey(text);
        button.SetButtonSpriteName(sprite);
        button.IsEnabled = sprite != "button_iron";
    }

    /// <summary>Wears the clothes; those that the player lacks he can get.</summary>
    void Confirm()
    {
        // The answers come later, when the player may have chosen other clothes or another hero,
        // so both are kept from the moment of the click.
        var (hero, kind) = (m_hero_id, m_select_cate_id);
        if (Hero.IsEmpty() || Hero.GetInt("skin_id") == kind)
            return;
        if (Level > 0 || kind == 0 || Bag.GetItemCount(Item) > 0)
            Heroes.SetHeroSkin(hero, kind, WhileOpen(_ => Refresh()));
        else
            Heroes.RequestHeroInfo(hero, WhileOpen(info =>
            {
                // The player's data may lag behind, so the shop opens only if the fresh answer
                // lacks the clothes too. Otherwise its list is written into heroView.had, which
                // this screen watches.
                if (info.GetInt($"skin_list.{kind}") < 1)
                {
                    UIBuyHeroSkin.ShowBuySkin(hero, kind);
                    return;
                }
                // They have come in the meantime.
                UIMgr.instance.ShowMessage("hero_shop_tips6");
                Player.UpdatePropertySet(new() { [$"heroView.had.{hero}.skin_list"] = info.GetSubJsonTree("skin_list") });
            }));
    }

    /// <summary>What the clothes do at the level that shows. Of those that he lacks the first and the last level show.</summary>
    void UpdateShowBuff()
    {
        // The texts follow m_shownLevel, so a hold shows its gain at each step, but whether he has
        // the clothes comes from the data alone.
        var (level, isOwn) = (m_shownLevel, Level > 0);
        xLabel("nameLabel").SetText(Localization.Get(m_select_cate_id == 0 ? "normalSkin" : Row.GetString("name"))
            + (isOwn ? $" {BuildingStars.Level(level)}" : ""));
        var lines = new List<(string When, string Name, string Value)>();
        // The first two buffs count while he wears the clothes, the third as soon as he has them.
        // Levels are keys from 1 on, so their count is also the last level: with 10 of them,
        // clothes that he lacks show the values of 1 and 10.
        foreach (var (column, when) in new[] { ("buffID1", "itemUseAttribute"), ("buffID2", "itemUseAttribute"),
            ("buffID3", "itemAktiveAttribute") })
            if (ConfigManager.GetConfig("hero_skin_buff", Row.GetString(column)) is { Count: > 0 } levels
                && levels.GetSubJsonTree($"{(isOwn ? level : 1)}") is { } now && now.GetSubJsonTree("effect") is { } effects)
                lines.AddRange(effects.GetKeysArray().Select(key =>
                    (Localization.Get(when), Localization.Get($"buff_name_{now.GetString("target_f")}_{key}"),
                    XUtil.ToPercent(effects.GetFloat(key))
                        + (isOwn ? "" : " - " + XUtil.ToPercent(levels.GetFloat($"{levels.Count}.effect.{key}"))))));
        xWidget<XList>("buffs").Fill(lines, static (row, line) =>
        {
            row.GetWidget<Label>("when").SetText(line.When);
            row.GetWidget<Label>("name").SetText(line.Name);
            row.GetWidget<Label>("value").SetText(line.Value);
        });

        // Without a next level, for either reason, the mark for the highest level replaces the
        // button, and there is no price to show.
        var next = LevelAfter(level);
        xSubObject("upgradeBox").SetActive(isOwn && next is not null && lines.Count > 0);
        xSubObject("upgradeMax").SetActive(isOwn && next is null);
        xSubObject("foot").LayRow(gap: 14);
        if (next is null || !isOwn)
            return;
        // The bag still holds the stones for levels that run ahead, so their price is taken off
        // here. With 40 stones, 3 in the data, 5 on show and steps of 4 and 5 stones, 31 are left
        // for the step to 6.
        var (has, need) = (Bag.GetItemCount(Stone) - Price(Level, level), Price(level, level + 1));
        xWidget<Sprite>("icon").SetSpriteName(ZemItemController.GetItemIcon(Stone));
        xLabel("iconNum").SetText(XUtil.OutOf(has, need, Tints.WorseOnDark, Tints.BetterOnDark));
        // Until the hero is good enough, no thread helps.
        xSubObject("stones").SetActive(IsAllowed(level + 1));
        xSubObject("upgradeBox").LayRow();
        xSubObject("upgradeBtn").SetPossible(has >= need && IsAllowed(level + 1));
        xSubObject("upgradeBtn").SetGuidePoint(CanRise(m_select_cate_id));
    }

    string Stone => Row.GetString("need_stone_type");

    /// <summary>The stones from one level to another.</summary>
    int Price(int from, int to) =>
        Enumerable.Range(from, to - from).Sum(level => HeroController.GetHeroSkinLevel(m_select_cate_id, level)?.GetInt("need_stone") ?? 0);

    /// <summary>What the next level needs; null after the last one, and where this hero can never become good enough.</summary>
    JsonTree? LevelAfter(int level) => HeroController.GetHeroSkinLevel(m_select_cate_id, level + 1) is { } next
        && next.GetInt("need_hero_lv") <= HeroController.GetHeroMaxQuality(m_hero_id) ? next : null;

    /// <summary>
    /// Tells whether the hero is good enough now, while LevelAfter asks whether he ever can be. So
    /// a next level may show that this still forbids. It is false where the level has no row, which
    /// also stops a hold at the end.
    /// </summary>
    bool IsAllowed(int level) => HeroController.GetHeroSkinLevel(m_select_cate_id, level) is { } row
        && HeroGrowth.HasReached(Hero, row.GetInt("need_hero_lv"), row.GetInt("need_hero_star"));

    void OnTap()
    {
        // Letting go after a hold arrives as a tap too. It only clears the flag here, or the
        // player would pay for one more level.
        if (m_wasHeld)
        {
            m_wasHeld = false;
            return;
        }
        var (level, price) = (Level, Price(Level, Level + 1));
        // Stones are asked for first. Only a player who has enough of them hears that his hero
        // must become better.
        if (Bag.GetItemCount(Stone) < price)
            UIBuyHeroSkin.ShowBuySkinStone(Stone, price, _ => UIMgr.instance.OnEvent("HeroSkinUI", nameof(UpdateUI)));
        else if (IsAllowed(level + 1))
            Send(0);
        else
            AskForBetterHero(HeroController.GetHeroSkinLevel(m_select_cate_id, level + 1)!);
    }

    void AskForBetterHero(JsonTree needed) => UIMgr.instance.ShowOKCancelMessageBox(
        Localization.Get("up_hero_skin_tips", HeroController.QualityToName(needed.GetInt("need_hero_lv"), true),
            needed.GetInt("need_hero_star")), () =>
        {
            // Kept before the screen closes, for the pages that open after it.
            var hero = m_hero_id;
            CloseUI();
            UIHero.Show(hero, [hero], true);
            // Below 5 stars the stars come first; from 5 on it is the quality, if that can rise.
            // Otherwise his page alone opens.
            if (Heroes.GetHeroByID(hero)?.GetInt("star") < 5)
                UIHeroUpgradeStar.Show(hero);
            else if (Heroes.HeroCanUpQuality(Heroes.GetHeroByID(hero)!, false))
                UIHeroQualityBreach.Show(hero);
        });

    void HoldOnUpLv(bool pressed)
    {
        // A flag left from an earlier hold would swallow the tap that this press may become.
        if (pressed)
            m_wasHeld = false;
        Hold.SetHoldOnListener(pressed, lv_up_star_time, lv_up_once_time, new(this, _ =>
        {
            m_wasHeld = true;
            // Nothing is paid before the end, so each step checks the whole price from the level
            // in the data: with 3 there and 5 on show, the bag must hold the stones from 3 to 6.
            if (IsAllowed(m_shownLevel + 1) && Bag.GetItemCount(Stone) >= Price(Level, m_shownLevel + 1))
            {
                m_shownLevel++;
                Celebrate();
                // Called directly, because Refresh returns at once while a level runs ahead.
                UpdateShowBuff();
                return;
            }
            Hold.SetEnd();
        }), new(this, _ => Send(m_shownLevel)));
    }

    /// <summary>Asks for the next level, or for one that already shows. After a refusal all shows as it is.</summary>
    void Send(int level)
    {
        // A press that ends before its first step comes with the level that he already has, and
        // must not be sent; the tap then asks with 0.
        if (level != 0 && level <= Level)
            return;
        Heroes.SetHeroSkinLvUp(m_hero_id, m_select_cate_id, level, WhileOpen(_ =>
        {
            // A hold has celebrated at each of its steps, a tap not yet.
            if (level == 0)
                Celebrate();
            UIMgr.instance.ShowMessage("updateSu");
            ShowTruth();
        }));
    }

    protected internal override void OnRefused() => ShowTruth();

    void ShowTruth()
    {
        // With 0 no level runs ahead, so the guard in Refresh lets the drawing through even if
        // m_wasHeld is still set, and Refresh takes over Level.
        m_shownLevel = 0;
        Refresh();
    }

    static void Celebrate()
    {
        UIMgr.instance.OnEvent("HeroUI", nameof(UIHero.ShowHeroUpEffect));
        UIMgr.instance.PlaySound("sound/building_UP_public", OtherManager.Voice_Building_Task);
    }
}
