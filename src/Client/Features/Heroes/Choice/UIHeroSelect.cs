namespace Crownmere;

/// <summary>Chooses one of the player's heroes: for a free place of the magic door, or to take care of a lover.</summary>
public sealed class UIHeroSelect : XUI
{
    public enum EntryType { MagicDoor, Lover }

    EntryType entryType;
    JsonTree m_data = JsonTree.Empty;
    string? lastGuardHeroId;

    public UIHeroSelect() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>The chosen hero; empty while there is none.</summary>
    public string selectedHeroId { get; private set; } = "";

    string Girl => m_data.GetString("girlid");

    /// <param name="data">The magic door's place, with its number in "LAN_ID", or the lover in "girlid".</param>
    public static void Show(JsonTree data, EntryType entryType = EntryType.MagicDoor) =>
        UIMgr.instance.ShowUI("HeroSelectUI", JsonTree.Create("data", data, "entryType", (int)entryType));

    /// <summary>Those whom the magic door would help.</summary>
    public static List<JsonTree> Candidates() => Heroes.SortUnLockHero().FindAll(static hero =>
    {
        var id = hero.GetString("id");
        return MagicDoor.CheckHeroIsInLan(id) == 0 && !MagicDoor.CheckHeroIsStronge(id)
            && hero.GetInt("lv") != HeroController.GetHeroMaxGradeQualityStarLevel(hero);
    });

    /// <summary>Whether a hero takes care of a lover already. The one whose face the lord wears guards the first of them.</summary>
    public static bool IsGuardHero(string hId, JsonTree? PYList, string lordHeroId) =>
        hId != "" && (hId == lordHeroId || (PYList ?? []).Any(lover => (lover.Value as JsonTree)?.GetString("GuardHeroID") == hId));

    public override void OnStart()
    {
        PlayerEvents.SetEventListener(CommonEventName.Select_Hero, this, e =>
        {
            selectedHeroId = e.ps.GetString("heroId");
            ShowBonus();
        });
        xButton("btnOK").SetListener(_ => Confirm());
    }

    public override void OnShow(XEvent e)
    {
        (m_data, entryType, selectedHeroId) = (e.ps.GetTree("data"), (EntryType)e.ps.GetInt("entryType"), "");
        var isForLover = entryType == EntryType.Lover;
        lastGuardHeroId = isForLover ? Lovers.GetGirlInfo(Girl)?.GetString("GuardHeroID") : null;
        xLabel("title").SetTextKey(isForLover ? "choice_guard" : "magicGate_tips_2");
        xSubObject("PropertyInfo").SetActive(isForLover);
        xSubObject("page").ShowFoot(isForLover);
        var (heroes, list) = (isForLover ? Guards() : Candidates(), xWidget<XList>("heroList"));
        list.Fill(heroes, (icon, hero) =>
        {
            var choice = icon.GetComponent<XHeroSelectIcon>()!;
            choice.heroId = hero.GetString("id");
            if (isForLover && IsGuard(choice.heroId) && choice.heroHead.LordState is { } mark)
            {
                mark.gameObject.SetActive(true);
                mark.SetSpriteName("image_shouhu");
            }
        });
        var first = !isForLover ? 0 : Math.Max(0, heroes.FindIndex(hero => IsOffered(hero.GetString("id"))));
        if (list.count > first)
            NextFrame(_ => list[first].gameObject.GetComponent<XHeroSelectIcon>()?.SelectHero());

        // Her own guard; whoever is free when she has none.
        bool IsOffered(string hero) => lastGuardHeroId is { Length: > 0 } guard ? hero == guard : !IsGuard(hero);
    }

    static bool IsGuard(string id) => IsGuardHero(id, Player.GetSubJsonTree("ladyInfo.PYList"), Lord.head);

    /// <summary>Her own guard first, then those of others, then whoever is free.</summary>
    List<JsonTree> Guards()
    {
        return [.. Heroes.SortUnLockHero().OrderBy(hero => Place(hero.GetString("id")))];

        int Place(string hero) => hero == lastGuardHeroId ? 0 : IsGuard(hero) ? 1 : 2;
    }

    void ShowBonus()
    {
        if (entryType == EntryType.Lover)
            GuardBonus.Show(this, Heroes.GetHeroByID(selectedHeroId));
    }

    void Confirm()
    {
        if (selectedHeroId == "")
            UIMgr.instance.ShowMessage("msg_choose_hero", true);
        else if (entryType == EntryType.MagicDoor)
            UIHeroUpgradeInMagicDoor.Show(JsonTree.Create("heroId", selectedHeroId, "type", UIHeroUpgradeInMagicDoor.PutIn,
                MagicDoorController.LAN_ID, m_data.GetString(MagicDoorController.LAN_ID)));
        else if (selectedHeroId == lastGuardHeroId)
            CloseUI();
        else if (IsGuard(selectedHeroId))
            UIMgr.instance.ShowMessage("msg_hero_garde3", true);
        else
            Lovers.SetGuardHero(Girl, selectedHeroId, WhileOpen(_ => CloseUI()));
    }
}
