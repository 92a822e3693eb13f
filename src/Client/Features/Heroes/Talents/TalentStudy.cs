namespace Crownmere;

/// <summary>The outcome of studies, however many there were.</summary>
public abstract class TalentStudy : XUI
{
    protected string m_hero_id = "", m_slot = "";

    protected TalentStudy() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>The button that studies once more, what it asks for, and what that costs.</summary>
    protected abstract string Again { get; }

    protected abstract int Kind { get; }

    protected abstract int Price { get; }

    protected List<float> Gains { get; private set; } = [];

    public override void OnStart()
    {
        base.OnStart();
        xButton("btn_ok").SetListener(_ => CloseUI());
        xButton(Again).SetListener(_ => Talents.ComprehendTalent(m_hero_id, m_slot, Kind, null));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        (m_hero_id, m_slot, Gains) = (e.ps.GetString("heroId"), e.ps.GetString("slot"), e.ps["list_add_value"] as List<float> ?? []);
        var value = HeroTalentController.HeroTalentBuffValueBySlot(m_hero_id, m_slot);
        var isOver = value >= HeroTalentController.MaxHeroTalentBuffValue(m_hero_id, m_slot);
        ShowGains(HeroTalentController.HeroTalentIdBySlot(m_hero_id, m_slot), value, GainOf(Gains));

        xLabel("label_title").SetTextKey(isOver ? "heroTaComOver" : "heroTaComSu");
        xSubObject(Again).SetActive(!isOver);
        xSubObject(Again).GetWidget<Label>("label_num").SetText($"{Price}");
        xSubObject("ContainerCurNum").GetWidget<Label>("label_num").SetText($"{HeroTalentController.GetHeroStoneNums(m_hero_id)}");
        var stone = ZemItemController.GetItemIcon(ConfigManager.GetConfig("hero", m_hero_id)?.GetString("soulstone") ?? "");
        foreach (var place in (ReadOnlySpan<string>)[Again, "ContainerCurNum"])
            xSubObject(place).GetWidget<Sprite>("icon").SetSpriteName(stone);
        xSubObject("ContainerBtn").LayRow(gap: 14);
    }

    protected static void Show(string screen, string heroId, string slot, List<float> list_add_value) =>
        UIMgr.instance.ShowUI(screen, JsonTree.Create("heroId", heroId, "slot", slot, "list_add_value", list_add_value));

    protected abstract void ShowGains(string talent, float value, float gain);

    protected abstract float GainOf(List<float> gains);
}
