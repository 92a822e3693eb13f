/*
 * Shows the face worn now next to the one picked from the lord's own heroes, and sends the pick
 * through Lord.ChangeAvatar. A tap goes to Choose, which refuses with a message or stores the id
 * in _cur_select_hero. ShowChoice then sets button, ticks and the new figure from that field,
 * where an empty string means that nothing is chosen. Closing tells two other windows to update,
 * whether or not a change was made.
 */
namespace Crownmere;

/// <summary>Lets the lord take the face and figure of one of his heroes.</summary>
public sealed class UILordHeroChange : XUI
{
    /// <summary>The lover whose guard doesn't count.</summary>
    const string Unguarded = "MM1";

    string _cur_select_hero = "";

    public UILordHeroChange() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>Wherever the lord is, there is the hero whose face he wears: only at home he can take another one.</summary>
    public static void Show()
    {
        if (Lord.state is LordState.LORD_STATE_NULL or LordState.LORD_STATE_NORMAL)
            UIMgr.instance.ShowUI("LordHeroChangeUI");
        else
            UIMgr.instance.ShowMessage("msg_lord_cant_change");
    }

    /// <summary>Whether a hero guards one of the lord's lovers.</summary>
    public static bool IsGuardHero(JsonTree? PYList, string heroId) => heroId != ""
        && (PYList ?? []).Any(lover => lover.Key != Unguarded && (lover.Value as JsonTree)?.GetString("GuardHeroID") == heroId);

    public override void OnStart()
    {
        xButton("ChangeBtn").SetListener(_ =>
        {
            if (_cur_select_hero != "")
                Lord.ChangeAvatar(_cur_select_hero, LookRules.Face, WhileOpen(_ => CloseUI()));
        });
    }

    public override void OnShow(XEvent e)
    {
        // Emptied before ShowChoice runs below, or the pick of an earlier showing would still be
        // ticked and could be sent.
        _cur_select_hero = "";
        ShowHero("OldHeroBg", Lord.head);
        var heroes = Heroes.GetOwnHeros(static _ => true);
        heroes.Sort(Heroes.SortHeroNormal);
        xWidget<XList>("HeroList").Fill(heroes, (row, hero) =>
        {
            var id = row.Name = hero.GetString("id");
            var head = row.GetComponent<XHeroHead>()!;
            head.SetHead(hero, true, false, "", false, true, true);
            // The guard sign is set just where the state mark exists and is hidden, so a state
            // that SetHead already shows isn't covered.
            if (IsGuard(id) && head.LordState is { gameObject.ActiveSelf: false } mark)
            {
                mark.gameObject.SetActive(true);
                mark.SetSpriteName("image_shouhu");
            }
            row.SetListener(_ => Choose(id));
        });
        ShowChoice();
    }

    public override void OnClose(XEvent e)
    {
        // The event is named by text; nameof makes the build fail if the method is renamed there
        // and not here.
        UIMgr.instance.OnEvent("LordGuardHeroUI", nameof(UILordGuardHero.UpdateUI));
        UIMgr.instance.OnEvent("LoverDetailsUI", nameof(UILoverDetails.UpdateInfo));
    }

    static bool IsGuard(string id) => IsGuardHero(Player.GetSubJsonTree("ladyInfo.PYList"), id);

    void Choose(string id)
    {
        // The first reason that holds picks the message: the face is worn, the hero has march at
        // 1, or he guards a lover. A refusal leaves the earlier choice alone: with one hero
        // chosen, a tap on a guard keeps the first.
        if (id == Lord.head)
            UIMgr.instance.ShowMessage("msg_lord_cant_choose");
        else if (Heroes.GetHeroByID(id)?.GetInt("march") == 1)
            UIMgr.instance.ShowMessage("teleport_function_73");
        else if (IsGuard(id))
            UIMgr.instance.ShowMessage("msg_hero_garde2", true);
        else
        {
            _cur_select_hero = id;
            ShowChoice();
        }
    }

    void ShowChoice()
    {
        var isChosen = _cur_select_hero != "";
        xSubObject("NewHeroBg/info").SetActive(isChosen);
        xSubObject("NuillTip").SetActive(!isChosen);
        xSubObject("ChangeBtn").SetPossible(isChosen);
        foreach (var head in xWidget<XList>("HeroList"))
            head.gameObject.GetComponent<XHeroHead>()!.SetTick(head.gameObject.Name == _cur_select_hero);
        // Without a choice the info panel is hidden, so its old content needs no clearing.
        if (isChosen)
            ShowHero("NewHeroBg", _cur_select_hero);
    }

    /// <summary>A figure with the name, power and army of the hero. The lord's first face is no hero's.</summary>
    void ShowHero(string panel, string id)
    {
        // An id without a hero gives null: the figure then takes skin 0, the name is the lord's
        // own and the numbers are hidden. For a hero, the hero table must have a row with his id,
        // because its name is read without a null check.
        var (info, hero) = (xSubObject(panel + "/info"), Heroes.GetHeroByID(id));
        info.GetWidget<XModelPreviewer>("figure").PreviewModel(MainActorController.GetFigure(id, hero?.GetInt("skin_id") ?? 0), 1);
        var name = hero is null ? Lord.lordName : Localization.Get(ConfigManager.GetConfig("hero", id)!.GetString("name"));
        info.GetWidget<Label>("HeroName").SetText(Markup.Escape(name));
        info.GetElement("numbers").SetActive(hero is not null);
        if (hero is null)
            return;
        info.GetWidget<Label>("hero_sword").SetText(XUtil.ToFormatString(hero.GetInt64("sword"), 1));
        info.GetWidget<Label>("HeroDesc").SetText(XUtil.ToFormatString(HeroController.GetHeroArmyLimit(hero), 1));
    }
}
