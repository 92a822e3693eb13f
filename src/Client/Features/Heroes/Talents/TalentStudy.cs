/*
 * Shows what one study or ten have added to a talent and offers the same kind of study again. Show
 * picks the screen by isOne and passes hero, slot and gains; OnShow stores them, asks the
 * controller for the slot's present value and hands that value and the whole gain to the subclass
 * to draw. TalentOneStudy and TalentTenStudies differ in their button, kind, price and way of
 * counting gains. Refresh covers only what depends on the stones: the price and the number held.
 */
namespace Crownmere;

/// <summary>The outcome of studies, however many there were.</summary>
public abstract class TalentStudy : XUI
{
    protected string m_hero_id = "", m_slot = "";

    protected TalentStudy() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    protected abstract TalentController Owner { get; }

    /// <summary>The button that studies once more, what it asks for, and what that costs.</summary>
    protected abstract string Again { get; }

    /// <summary>
    /// Goes to ComprehendTalent with the hero and slot, and has to match the screen: 1 for a single
    /// study, 2 for ten.
    /// </summary>
    protected abstract int Kind { get; }

    protected abstract int Price { get; }

    protected List<float> Gains { get; private set; } = [];

    public override void OnStart()
    {
        xButton("btn_ok").SetListener(_ => CloseUI());
        xButton(Again).SetListener(_ => Owner.ComprehendTalent(m_hero_id, m_slot, Kind, null));
        RefreshOn("bagView.item_list");
    }

    /// <summary>
    /// Hero, slot and gains must be stored first, because Price, GainOf and ShowGains all work from
    /// them.
    /// </summary>
    public override void OnShow(XEvent e)
    {
        m_hero_id = e.ps.GetString("heroId");
        m_slot = e.ps.GetString("slot");
        // Null or a value of another type becomes an empty list, for which both forms of GainOf
        // give 0.
        Gains = e.ps["list_add_value"] as List<float> ?? [];
        var value = Owner.HeroTalentBuffValueBySlot(m_hero_id, m_slot);
        // At the maximum there is nothing more to gain, so the title changes and the button for
        // another study goes away.
        var isOver = value >= Owner.MaxHeroTalentBuffValue(m_hero_id, m_slot);
        ShowGains(Owner.HeroTalentIdBySlot(m_hero_id, m_slot), value, GainOf(Gains));

        xLabel("label_title").SetTextKey(isOver ? "heroTaComOver" : "heroTaComSu");
        xSubObject(Again).SetActive(!isOver);
        Refresh();
        xSubObject("ContainerCurNum").GetWidget<Sprite>("icon")
            .SetSpriteName(ZemItemController.GetItemIcon(Owner.StoneOf(m_hero_id)));
        xSubObject("ContainerBtn").LayRow(gap: 14);
    }

    protected override void Refresh()
    {
        Owner.ShowPrice(xWidget<PriceTag>(Again), m_hero_id, Price);
        xSubObject("ContainerCurNum").GetWidget<Label>("label_num").SetText($"{Owner.GetHeroStoneNums(m_hero_id)}");
    }

    public static void Show(TalentController owner, bool isOne, string heroId, string slot, List<float> list_add_value) =>
        UIMgr.instance.ShowUI(isOne ? owner.Screens.OneStudy : owner.Screens.TenStudies,
            JsonTree.Create("heroId", heroId, "slot", slot, "list_add_value", list_add_value));

    protected abstract void ShowGains(string talent, float value, float gain);

    protected abstract float GainOf(List<float> gains);
}

/// <summary>What a study has brought, with the way to the next one.</summary>
public abstract class TalentOneStudy : TalentStudy
{
    protected override string Again => "btn_one";

    protected override int Kind => 1;

    protected override int Price => Owner.ComprehendOneTimeNeedStoneNums(m_hero_id, m_slot);

    protected override void ShowGains(string talent, float value, float gain)
    {
        // The value already contains the gain, so the state before the study is found by
        // subtraction: 0.034 now with a gain of 0.0016 gives 0.0324 here and 0.034 in the second
        // table.
        TalentCell.ShowValue(xSubObject("tablen_1"), Owner, talent, m_hero_id, m_slot, value - gain);
        TalentCell.ShowValue(xSubObject("tablen_2"), Owner, talent, m_hero_id, m_slot, value, gain);
    }

    protected override float GainOf(List<float> gains) => gains.FirstOrDefault();
}

/// <summary>What ten studies have brought, one by one and in all.</summary>
public abstract class TalentTenStudies : TalentStudy
{
    protected override string Again => "btn_ten";

    protected override int Kind => 2;

    protected override int Price => Owner.ComprehendTenTimesNeedStoneNums(m_hero_id, m_slot);

    protected override void ShowGains(string talent, float value, float gain)
    {
        var cfg = Owner.GetTalentCfg(talent, m_hero_id);
        TalentCell.ShowValue(xSubObject("tablen_1"), Owner, talent, m_hero_id, m_slot, value, gain);
        xLabel("label_buff_total").SetText(
            $"{Tints.Plain}{Localization.Get("heroTaTotal")}[-]{Tints.Better}+{TalentCell.Share(cfg, gain)}[-]");
        // Index() counts from 0, so the label adds 1 and the first study reads as 1.
        xWidget<XList>("list").Fill(Gains.Index(), (line, study) =>
        {
            line.GetWidget<Label>("label_times").SetText($"{study.Index + 1}");
            line.GetWidget<Label>("label_value").SetText(TalentCell.Share(cfg, study.Item));
        });
    }

    protected override float GainOf(List<float> gains) => gains.Sum();
}
