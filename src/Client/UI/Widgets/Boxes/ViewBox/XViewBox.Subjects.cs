/*
 * Fills the box from the data of each kind of subject. Most methods go through Begin, which
 * empties the box and sets the icon, and then add frame, mask, plate, texts or stars. That order
 * matters, because Clear hides those parts and removes listeners. Traps and soldiers only write
 * the icon and labels and leave the rest of the box as it was. The frames come from the tables of
 * this class, and a key missing there shows no new frame.
 */
namespace Crownmere;

/// <remarks>Shows heroes, skills, monsters, players, equipment, artifacts, traps and soldiers.</remarks>
public sealed partial class XViewBox
{
    /// <summary>
    /// Serves as the plate behind the icon, though the same sprite is also the first frame for
    /// heroes and artifacts.
    /// </summary>
    const string WhitePlate = "hero_quality_white_1";
    const int StarsPerTier = 5;

    public void SetHero(JsonTree hero, string? title = null, JsonTree? battleSkill = null)
    {
        Begin(hero.GetString("icon"));
        SetBg(WhitePlate);
        // Only a hero whose quality is 0 gets a frame here; for others the border stays hidden
        // after Begin.
        if (hero.GetInt("quality") == 0)
            ShowFrame(s_heroQualityBorders, hero.GetInt("quality_level_show", 1));
        if (showLevel)
            ShowLevel(hero);
        SetMaskTexture("hero");
        // Without a living main actor the stars stay hidden, as Clear left them.
        if (GlobalManager.main_actor.IsAlive())
            SetStar(hero.GetInt("star"));
    }

    public void SetHeroIcon(int heroID)
    {
        Clear();
        // An unknown id leaves the box empty, since it was cleared before the lookup.
        if (ConfigManager.GetConfig("object", heroID) is not { } row)
            return;
        SetIcon(row.GetString("icon"));
        ShowFrame(s_heroQualityBorders, 1);
    }

    public void SetHeroCircle(JsonTree hero)
    {
        Begin(hero.GetString("icon"));
        // The clamp keeps the key within the table and passes over its gray frame at 0: a quality
        // of 0 shows green, and 9 shows the frame of 6.
        ShowFrame(s_heroQualityCircleBorders, Math.Clamp(hero.GetInt("quality", 1), 1, 6));
        ShowLevel(hero);
        SetMaskTexture("hero_circle");
    }

    public void SetUnknownHero()
    {
        Begin("Tip_Icon_New_Hero");
        SetBg(WhitePlate);
    }

    public void SetSkill(JsonTree skill)
    {
        Begin(skill.GetString("icon"));
        SetMaskTexture("finding");
    }

    public void SetSkillIcon(string skillID)
    {
        Clear();
        if (ConfigManager.GetConfig("skill", skillID) is not { } row)
            return;
        SetIcon(row.GetString("icon"));
        ShowFrame(s_skillQualityBorders, 1);
    }

    public void SetSkillDisplay(JsonTree skill, bool isAratifactSkill = false) => Begin(skill.GetString("icon")); // sic

    public void SetMonster(JsonTree monster, int level = 0)
    {
        Begin(monster.GetString("icon"));
        if (monster.GetInt("quality") == 0)
            ShowFrame(s_heroQualityBorders, 1);
        if (monster.GetString("monster_type") == "boss")
            SetBottomText("BOSS");
        // Has to follow Begin, whose Clear removes press listeners.
        if (showTip)
            AnswerPress();
    }

    /// <summary>A player's title of nobility and level.</summary>
    public void SetActor(JsonTree actor)
    {
        ShowNobility(actor.GetString("arena.nobility"));
        // The level is written after the icon, because clearing the box would hide the text again.
        SetRbText(BuildingStars.Level(actor.GetInt("level")));
    }

    public void SetActor(GameObject actor) => SetActor(actor.GetPropController().__GetJsonTree());

    public void SetMainActor(GameObject actor) => ShowNobility(actor.GetPropController().GetString("arena.nobility"));

    /// <param name="customStarLevel">Chooses another frame than that of the piece's own stars, unless it is -1.</param>
    public void SetSoulEquip(JsonTree sEquip, bool showEnchantLevel, int customStarLevel = -1)
    {
        Begin(sEquip.GetString("icon"));
        SetMaskTexture("sequip");
        if (showEnchantLevel)
            SetSoulEquipEnchantLevel(sEquip.GetInt("enchant_level"));
        SetBg("sequip_bg");
        SetSoulEquipStarLevel(customStarLevel == -1 ? sEquip.GetInt("star_level") : customStarLevel);
    }

    /// <summary>Each five levels are five stars of another colour.</summary>
    public void SetSoulEquipEnchantLevel(int enchantLevel)
    {
        // Level 5 still belongs to tier 0 with five white stars; level 7 gives tier 1 and 7 - 5 =
        // 2 green stars. Max covers negative levels. From 31 on the table has no colour, so the
        // row keeps the star sprite it had.
        var tier = Math.Max(0, (enchantLevel - 1) / StarsPerTier);
        SetStarLevel(enchantLevel - StarsPerTier * tier, s_soulEquipEnchatStar.GetValueOrDefault(tier));
    }

    public void SetSoulEquipStarLevel(int starLevel) => ShowFrame(s_soulEquipQualityBorders, starLevel);

    public void SetNation(JsonTree nation)
    {
        Begin(nation.GetString("icon"));
        SetMaskTexture("sequip");
        // Key 5 is the orange frame, as gray stands at 0 in this table.
        ShowFrame(s_soulEquipQualityBorders, 5);
    }

    public void SetMine(JsonTree mine) => Begin(mine.GetString("icon"));

    public void SetArtifact(JsonTree artifact)
    {
        Begin(artifact.GetString("icon"));
        SetBg(WhitePlate);
        ShowFrame(s_artifactQualityBorders, artifact.GetInt("level"));
    }

    public void SetTrap(string trapSum, JsonTree trapInfo)
    {
        SetIcon(trapInfo.GetString("head"));
        SetName(trapInfo.GetString("name"));
        SetNum(trapSum);
    }

    /// <summary>
    /// An empty name leaves the old text standing, whereas SetQulity writes an empty text in that
    /// case.
    /// </summary>
    public void SetName(string? name)
    {
        if (!string.IsNullOrEmpty(name))
            Part<Label>("name").SetText(Localization.Get(name));
    }

    public void SetNum(string num) => Elements.Find(gameObject, "num")?.GetComponent<Label>().SetText(num);

    public void SetSoldierQulity(string name, string head, string selfNum, string qulity) // sic
    {
        SetName(name);
        SetIcon(head);
        SetNum(selfNum);
        SetQulity(qulity);
    }

    public void SetQulity(string? qulity) => // sic
        Part<Label>("SoldierQulity").SetText(string.IsNullOrEmpty(qulity) ? "" : Localization.Get("TroopsUp_num_" + qulity));

    /// <summary>
    /// Clearing comes first because it hides the icon, which SetIcon shows again only when the name
    /// isn't empty.
    /// </summary>
    void Begin(string icon)
    {
        Clear();
        SetIcon(icon);
    }

    void ShowLevel(JsonTree hero)
    {
        // Level 0 counts as no level and writes nothing.
        if (hero.GetInt("level") is var level and not 0)
            SetRbText($"{level}");
    }

    void ShowNobility(string nobility) => Begin(ConfigManager.GetRow("nobility", nobility).GetString("icon"));
}
