namespace Crownmere;

/// <summary>What a skill of the dragon does, and the ways to make it stronger; of one that it can't do yet, when that will be.</summary>
public sealed class UIDragonSkillInfo : XUI
{
    public UIDragonSkillInfo() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string SkillId => viewData!.GetString("skillId");

    public static void Show(string id) => UIMgr.instance.ShowUI("DragonSkillInfoUI", JsonTree.Create("skillId", id));

    public override void OnStart()
    {
        xButton("btnUpLv").SetListener(_ => GoOn(UIDragonSkillUpLv.Show));
        xButton("btnUpStar").SetListener(_ => GoOn(UIDragonSkillUpStar.Show));
    }

    public override void OnShow(XEvent e)
    {
        var own = Dragon.SkillInfo(SkillId);
        xWidget<DragonSkillHead>("head").Show(SkillId);
        foreach (var (button, dot) in (ReadOnlySpan<(string, string)>)[("btnUpLv", "upLv"), ("btnUpStar", "upStar")])
        {
            xSubObject(button).SetActive(own is not null);
            xSubObject(button).SetGuidePoint(Guide.IsNeedHandle($"dragonNotice.dragon.skill.{SkillId}.{dot}"));
        }
        xSubObject("msg").SetActive(own is null);
        xLabel("message").SetText($"{Tints.Strong}{Localization.Get("dragonUnlockNeed")}[-]"
            + Localization.Get("dragonLevelIs", $"{Tints.WorseOnDark}{DragonController.SkillUnlockLv(SkillId)}[-]"));
        DragonBuffs.Show(xWidget<XList>("list"), DragonController.SkillBuff(SkillId, own?.GetInt("star") ?? 0, own?.GetInt("lv") ?? 1));
    }

    /// <summary>From the next screen the player comes back to all skills.</summary>
    void GoOn(Action<string> show)
    {
        show(SkillId);
        CloseUI();
    }
}
