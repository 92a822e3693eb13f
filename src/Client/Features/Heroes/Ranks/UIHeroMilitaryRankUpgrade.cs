/*
 * Shows a hero's step from one rank to the next: names, power, changed values, soldiers and
 * perhaps a skill. Show can be called directly with the record from before, or through TellNews,
 * which compares the player's heroes with the ranks stored on the device. OnShow then reads the
 * hero's present record and sets it against the old one.
 */
namespace Crownmere;

/// <summary>Celebrates a hero's new military rank: what it has made of him, and the skill that it opens.</summary>
public sealed class UIHeroMilitaryRankUpgrade : XUI
{
    const string GuideTarget = "btn_quickLvUp_confirm", Rank = "military_lv";

    /// <summary>What this device remembers: the ranks of which the player has been told, by heroes.</summary>
    const string Told = "told_ranks";

    public UIHeroMilitaryRankUpgrade() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="oldHero">The hero's record before.</param>
    public static void Show(string heroId, int curMilitaryLv, JsonTree oldHero) =>
        UIMgr.instance.ShowUI("HeroMilitaryRankUpgradeUI",
            JsonTree.Create("heroId", heroId, "curMilitaryLv", curMilitaryLv, "oldHero", oldHero));

    /// <summary>Celebrates who has risen since the player was told last, also while he was away; one rank at a time.</summary>
    public static void TellNews()
    {
        var device = GlobalManager.main_actor.GetPlayerLocalStorageController();
        var told = JsonTree.Parse(device.GetString(Told, ""));
        // When nothing readable is stored, the present ranks are noted without a celebration;
        // otherwise a new device would celebrate long-held ranks.
        var isKnown = told is not null;
        told ??= new();
        foreach (var (id, hero) in Heroes.ownHero.Rows)
        {
            // A rank missing on either side counts as 1, so a hero not yet noted is celebrated
            // from rank 2 on.
            var (rank, before) = (hero.GetInt(Rank, 1), told.GetInt(id, 1));
            if (rank <= before)
                continue;
            // With 2 noted and a rank of 4, this notes 3 and celebrates 3; the next call does the
            // same for 4. On a device without notes, 4 is stored at once.
            told[id] = isKnown ? before + 1 : rank;
            if (!isKnown)
                continue;
            // The old rank goes into a copy, so the player's own record keeps the new one.
            var old = hero.Clone();
            old[Rank] = before;
            Show(id, before + 1, old);
            // Heroes further on keep their old notes and have their turn in a later call.
            break;
        }
        device.SetString(Told, told.ToString());
    }

    public override void OnStart()
    {
        xButton("SureBtn").SetListener(_ => CloseUI());
        // The name registered here is the one that OnShow announces to the guide.
        GuideActionManager.AddClickRect(GuideTarget, xSubObject("SureBtn"));
    }

    public override void OnShow(XEvent e)
    {
        var id = e.ps.GetString("heroId");
        var rank = e.ps.GetInt("curMilitaryLv");
        var before = e.ps.GetSubJsonTree("oldHero")!;
        var hero = Heroes.GetHeroByID(id)!;
        xWidget<XModelPreviewer>("heroMode").PreviewModel(hero.GetString("res_path"), 0.8f);
        xLabel("LastMilitaryRank").SetTextKey($"rank_name_RK{rank - 1}");
        xLabel("CurMilitaryRank").SetTextKey($"rank_name_RK{rank}");
        xLabel("LastPower").SetText(XUtil.ToFormatString(before.GetInt("sword"), 1));
        xLabel("CurPower").SetText(XUtil.ToFormatString(hero.GetInt("sword"), 1));
        HeroChanges.Show(xWidget<XList>("list"), before, hero);
        // The limits belong to whole ranks, so the gain of this step is the difference between two
        // neighbours.
        var more = HeroController.GetRankArmyLimit(rank) - HeroController.GetRankArmyLimit(rank - 1);
        xLabel("SoldierDesc").SetText($"{Localization.Get("army_limit")} {Tints.Better}+{more}[-]");
        ShowSkill(hero, rank);
        GuideManager.Tell("RegisteredControl", GuideTarget);
    }

    public override void OnClose(XEvent e) => UIMgr.instance.OnEvent("HeroUI", "UpdateUI");

    void ShowSkill(JsonTree hero, int rank)
    {
        var needs = ConfigManager.GetTable("skill_hero_unlock");
        // Gives the highest of the four places whose needed rank is exactly this one, or 0 when
        // none opens, which hides the skill's part of the screen.
        var place = Enumerable.Range(1, 4).LastOrDefault(place => needs.GetInt($"sk{place}.need_rank") == rank);
        var skill = place > 0 ? ConfigManager.GetConfig("skill", hero.GetString($"sk{place}")) : null;
        xSubObject("ItemWidget").SetActive(skill is not null);
        xSubObject("list").ShowFoot(skill is not null);
        if (skill is null)
            return;
        xWidget<XZemViewBox>("vb").SetHeroSkill(skill, 0, true);
        xLabel("SkillName").SetTextKey(skill.GetString("name"));
        xLabel("SkillDesc").SetTextKey(skill.GetString("desc"));
    }
}
