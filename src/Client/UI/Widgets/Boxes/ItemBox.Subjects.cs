namespace Crownmere;

/// <remarks>What a box can show besides items: skills, parts of suits, heroes and experience.</remarks>
public abstract partial class ItemBox
{
    public void SetLordSkill(JsonTree item)
    {
        Clear();
        var name = item.GetString("icon");
        if (item.GetInt("type") == Soulstones.Type)
        {
            SetTopLeftImg("hero_stone");
            // A soul stone is named after its hero and one more letter.
            var id = item.GetString("id");
            name = id.Length > 0 ? ConfigManager.GetConfig("hero", id[..^1])?.GetString("icon") : "";
        }
        SetIcon(name);
        if (showCount)
            SetLblText(Amount(item.GetInt64("count")));
        OnTap(showTip, () => UITip.ShowZemLordSkillTip(item));
    }

    /// <summary>A skill that the hero hasn't learned yet, at level 0, is grey.</summary>
    public void SetHeroSkill(JsonTree item, int skillLv, bool show_next_lv_desc = true)
    {
        Clear();
        // The caller's tree stays as it is.
        var skill = item.Clone();
        SetIcon(skill.GetString("icon"));
        SetLblText(skillLv == 0 ? "" : Amount(skillLv));
        SetGray(skillLv == 0);
        SetLblBg(false);
        (skill["level"], skill["show_next_lv_desc"]) = (skillLv, show_next_lv_desc);
        OnTap(showTip, () => UITip.ShowZemHeroSkillTip(skill));
    }

    public void SetSuitPart(string SuitPartId, int needCount, int ownCount)
    {
        var part = JsonTree.Create("needCount", needCount, "ownCount", ownCount);
        part.prototype = ConfigManager.GetConfig("item", SuitPartId);
        SetSuitPart(part);
    }

    /// <summary>A part with how many the player has and needs; too few are red.</summary>
    public void SetSuitPart(JsonTree SuitPartCfg)
    {
        var (need, own) = (SuitPartCfg.GetInt("needCount"), SuitPartCfg.GetInt("ownCount"));
        Clear();
        SetIcon(SuitPartCfg.GetString("iconName"));
        SetBgSpriteByQuality(SuitPartCfg.GetInt("quality"));
        if (showCount)
            SetLblText(own < need ? $"{Tints.WorseOnDark}{Amount(own)}[-]/{Amount(need)}" : $"{Amount(own)}/{Amount(need)}");
        OnTap(showTip, () => UITip.ShowZemSuitPartTip(SuitPartCfg));
    }

    public void SetHero(JsonTree heroProp)
    {
        Clear();
        heroProp.prototype ??= ConfigManager.GetConfig("hero", heroProp.GetString("id"));
        m_viewboxType = "hero";
        SetIcon(heroProp.GetString("icon"));
        var quality = heroProp.GetInt("quality") is var own and not 0 ? own : heroProp.GetInt("grade");
        SetBg(s_heroQualityBorder[Math.Clamp(quality, 0, s_heroQualityBorder.Length - 1)]);
        if (heroProp.GetInt("lv") is var level and not 0)
            SetTLLblText(BuildingStars.Level(level));
        SetStar(heroProp.GetInt("star"));
        SetHeroTalent(heroProp);
    }

    public void SetHeroTalent(JsonTree data)
    {
        if (!showTalent || gameObject.Find("info") is not { } panel)
            return;
        panel.SetActive(true);
        panel.GetWidget<Sprite>("talent").SetSpriteName(HeroController.GetHeroTypeIcon(data.GetInt("hero_type")));
        panel.GetWidget<Label>("level").SetText(BuildingStars.Level(data.GetInt("lv")));
    }

    /// <summary>The frame of a hero's military rank, from the second grade of a rank on with a badge.</summary>
    public void SetHeroMilitary(int military_lv)
    {
        var rank = ConfigManager.GetConfig("hero_military_quality", military_lv);
        var (quality, grade) = (rank?.GetInt("quality") ?? 0, rank?.GetInt("quality_lv") ?? 0);
        Plate = $"military_{quality}_border";
        if (grade < 2 || gameObject.Find("military") is not { } badge)
            return;
        badge.SetActive(true);
        badge.GetWidget<Sprite>("bg").SetSpriteName($"military_{quality}_bg");
        badge.GetWidget<Sprite>("lv").SetSpriteName($"military_lv_{grade}");
    }

    public void SetExp(int count, string icon = "exp")
    {
        Clear();
        SetIcon(icon);
        SetMaskTexture("item");
        if (showCount)
            SetLblText(Amount(count));
    }
}
