/*
 * Fills a board with a slot for each row of the skill table and lets a tapped slot lead on to the
 * skill's own screen. Refresh does the work: OnShow calls it after writing the dragon's form and
 * level, and OnStart registers it for changes of the dragon's skills and of the bag. Nothing is
 * kept between calls, so each pass reads the learned state anew.
 */
namespace Crownmere;

/// <summary>All that dragons can learn, and what the player's dragon has learned of it.</summary>
public sealed class UIDragonSkill : XUI
{
    public UIDragonSkill() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("DragonSkillUI");

    public override void OnStart() => RefreshOn("dragon.sk", "bagView.item_list");

    public override void OnShow(XEvent e)
    {
        xLabel("dragonLv")
            .SetText($"{DragonController.GetQualityName(Dragon.CurQuality())}   {BuildingStars.Level(Dragon.CurLv())}");
        Refresh();
    }

    protected override void Refresh()
    {
        var skills = ConfigManager.GetTable("lair_skill_effect");
        // Slots are sorted by the pos in a skill's row 0, so that row must exist for a skill to
        // land in its place.
        xWidget<XList>("board").Fill(skills.GetKeys().OrderBy(id => skills.GetInt(id + ".0.pos")), static (slot, id) =>
        {
            var own = Dragon.SkillInfo(id);
            var place = slot.GetElement("skill");
            var unlock = DragonController.SkillUnlockLv(id);
            slot.GetWidget<Sprite>("icon").SetSpriteName(DragonController.SkillIcon(id));
            slot.GetWidget<Label>("name").SetTextKey(DragonController.SkillName(id));
            // A learned skill shows its own level, any other the dragon level that unlocks it.
            slot.GetWidget<Label>("lv").SetText(BuildingStars.Level(own?.GetInt("lv") ?? unlock));
            place.GetComponent<Widget>().SetGrey(own is null);
            foreach (var part in (ReadOnlySpan<string>)["effect", "stars"])
                slot.GetElement(part).SetActive(own is not null);
            slot.GetElement("lock").SetActive(own is null);
            if (own is not null)
                DragonController.UpdateStar(slot.GetWidget<UIGridEx>("stars"), own.GetInt("star"));
            place.SetGuidePoint(own is not null && Guide.IsNeedHandle("dragonNotice.dragon.skill." + id));
            // An unlock level of 0 means that no level brings the skill, so only a message comes.
            // One that is merely not learned yet still opens.
            place.SetListener(_ =>
            {
                if (unlock > 0)
                    UIDragonSkillInfo.Show(id);
                else
                    UIMgr.instance.ShowMessage("Maincity_not_open");
            });
        });
    }
}
