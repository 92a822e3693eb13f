/*
 * Shows or hides the awakening, stone exchange and talent buttons, sets their guide dots and wires
 * their taps, each time the base page's Refresh reaches UpdateRedPoint.
 */
namespace Crownmere;

/// <remarks>The ways to what makes grown heroes greater still. Each shows as soon as it is of use to the hero.</remarks>
public sealed partial class UIHero
{
    protected override void UpdateRedPoint()
    {
        base.UpdateRedPoint();
        var stone = m_heroIsLock ? null : HeroController.GetHeroSStrong(m_hero_id);
        Lead("btnAwake", !m_heroIsLock && HeroController.CheckIsUnlockHeroAwake(m_hero_id), ".up_awake",
            () => UIHeroAwakeUp.Show(m_hero_id));
        var awake = Heroes.GetHeroServerDataByID(m_hero_id)?.GetInt("awake_lv") ?? 0;
        xLabel("btnAwake/Lv").SetText(awake > 0 ? $"+{awake}" : "");
        xSubObject("btnAwake/Lock").SetActive(awake == 0);
        // The listener is set even while the button is hidden. The stone can be null only then, so
        // opening the exchange relies on the same test that shows the button.
        Lead("btn_exSoul", stone is not null && !IsComplete && Bag.GetItemCount(stone) > 0, ".exChang",
            () => UIExchangeHeroStone.Show(stone!, m_hero_id, ""));
        Lead("btn_talent", HeroTalentController.CheckHeroTalentFuncIsUnlock(m_hero_id), ".talent", () => UIHeroTalent.Show(m_hero_id));
        // Comes last, since Lead has just changed which buttons are visible.
        xWidget<UIGridEx>("other_btns").Reposition();
    }

    void Lead(string button, bool isOfUse, string news, Action open)
    {
        xSubObject(button).SetActive(isOfUse);
        xSubObject(button).SetGuidePoint(Waits(news));
        xButton(button).SetListener(_ => open());
    }
}
