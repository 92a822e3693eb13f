namespace Crownmere;

/// <summary>Which heroes may tell the player by red dots that something can be done for them.</summary>
public sealed class UIHeroRedSet : XUI
{
    /// <summary>What the player has changed: by hero, whether his dots may show.</summary>
    readonly JsonTree m_changeValue = [];

    public UIHeroRedSet() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("HeroRedSetUI");

    public override void OnStart() => xButton("btn_ok").SetListener(_ => Confirm());

    public override void OnShow(XEvent e)
    {
        m_changeValue.Clear();
        xWidget<XList>("list").Fill(Heroes.SortUnLockHero(), (row, hero) =>
        {
            var item = row.GetComponent<XHeroRedItem>()!;
            row.Name = hero.GetString("id");
            item.SetParentValue(m_changeValue);
            item.SetHeroId(row.Name);
        });
    }

    void Confirm()
    {
        foreach (var id in m_changeValue.GetKeys())
        {
            var isOn = m_changeValue.GetBool(id);
            if (isOn != Guide.GetHeroRedPointOpenState(id))
                Guide.SetHeroRedPointOpenState(id, isOn);
        }
        CloseUI();
    }
}
