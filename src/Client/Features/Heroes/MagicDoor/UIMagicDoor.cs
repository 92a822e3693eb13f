/*
 * Draws the magic door screen from what MagicDoor and Heroes hold: the places in a list, the best
 * heroes above and the amounts owned. OnShow draws at once with the data at hand and also asks for
 * view data, whose arrival draws it all again if the screen is still open. Later, changed player
 * data redraws everything, while a door event redraws only the parts that its type concerns.
 */
namespace Crownmere;

/// <summary>The magic door: the lord's best heroes above, and below them the places where others borrow their level.</summary>
public sealed class UIMagicDoor : XUI
{
    const int HeroMoved = 0, SlotChanged = 1, BestHeroes = 5;

    public UIMagicDoor() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("MagicDoorUI");

    public override void OnStart()
    {
        xButton("btn_add").SetListener(static _ => MagicDoor.UnlockLan("D"));
        xButton("btn_tips").SetListener(static _ => UIRule.Show(0, Localization.Get("magicGate_rule_1"), "word_ruleDescription"));
        PlayerEvents.SetEventListener(CommonEventName.Refersh_Magic_UI, this, RefershUI);
        RefreshOn("hero_slot_view", "user_info.score.D", "bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        MagicDoor.ReqViewData(WhileOpen(_ => UpdateUI()));
        UpdateUI();
    }

    public void UpdateUI()
    {
        UpdateHeroList();
        UpdateItem();
        UpdateLeftTop();
    }

    public void UpdateHeroCount() => xLabel("label_hero_count").SetText($"{MagicDoor.GetHeroInLanNums()}/{MagicDoor.GetUnlockLanCount()}");

    protected override void Refresh() => UpdateUI();

    void RefershUI(XEvent xe) // sic
    {
        // The fallback is -1 because 0 already means HeroMoved; a hidden screen gets it too and so
        // redraws nothing.
        var type = gameObject.Active ? xe.ps.GetInt("type", -1) : -1;
        if (type is HeroMoved or SlotChanged)
            UpdateHeroList();
        if (type == HeroMoved)
            UpdateLeftTop();
    }

    void UpdateHeroList()
    {
        UpdateHeroCount();
        // Places are numbered from 1 and looked up by that number as text.
        var places = Enumerable.Range(1, MagicDoorController.maxLanCount)
            .Select(static place => MagicDoor.GetLanInfoById($"{place}")).ToList();
        xWidget<XList>("xlist_hero").Fill(places, static (icon, place) => icon.GetComponent<XMagicDoorHeroIcon>()!.data = place);
        xSubObject("btn_add").SetActive(MagicDoor.GetUnlockLanCount() < places.Count);
    }

    void UpdateItem()
    {
        foreach (var amount in xSubObject("ContainerItem").GetComponentsInChildren<Amount>())
            amount.ShowOwned();
    }

    void UpdateLeftTop()
    {
        var best = Heroes.SortUnLockHeroIDByLv(MagicDoor.GetStrongeHero() ?? JsonTree.Empty);
        // With three best heroes, ElementAtOrDefault yields null for heroPos4 and heroPos5, so
        // heads from an earlier drawing don't stay.
        for (var i = 0; i < BestHeroes; i++)
            xWidget<XHeroHead2>($"ContainerHero/heroPos{i + 1}").SetHead(best.ElementAtOrDefault(i), true, false, "", false, true);
    }
}
