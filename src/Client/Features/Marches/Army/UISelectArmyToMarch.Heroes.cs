namespace Crownmere;

/// <remarks>Who leads the army. The lord rides with it as the hero whose face he wears.</remarks>
public sealed partial class UISelectArmyToMarch
{
    /// <summary>Armies that others lead at their target, and what their lord is told.</summary>
    static readonly Dictionary<MARCH_TP, string> s_ledByOthers = new()
    {
        [MARCH_TP.MARCH_TP_HELP] = "rally_function_49", [MARCH_TP.MARCH_TP_GUILD_BUILD] = "rally_function_49",
        [MARCH_TP.MARCH_TP_MASS_JOIN] = "rally_function_29",
    };

    /// <summary>The ids of those who are chosen.</summary>
    List<string> m_heroes = [];

    /// <summary>How the soldiers stand.</summary>
    int m_formation;

    /// <summary>The lord's talents that go with it, and his outfit; 0 for those that he has now.</summary>
    int m_genius, m_outfit;

    /// <summary>What the lord had in all when he chose talents of another page, and would have had with those; empty for his own.</summary>
    (JsonTree Usual, JsonTree Chosen) m_talents = (JsonTree.Empty, JsonTree.Empty);

    /// <summary>The talents that the lord himself had then.</summary>
    int m_ownGenius;

    /// <summary>What another outfit gives more or less than the lord's own.</summary>
    JsonTree m_outfitChange = JsonTree.Empty;

    /// <summary>What the army shows on the map; "" for nothing.</summary>
    string m_emoji = "";

    static int OwnGenius => Player.GetInt("genius_page.current_page", 1);

    bool NeedsHeroes => !s_ledByOthers.ContainsKey(tp) || Plan.Supply?.GetBool("leads") == true;

    /// <summary>Those who lead the player's other soldiers there. All together are never more than one army can have.</summary>
    List<string> HeroesThere => NeedsHeroes && Plan.Supply is not null ? Plan.Supply.GetStringList("heroes") : [];

    /// <summary>Takes the heroes whom the player has chosen. Fewer of them lead fewer soldiers.</summary>
    void UpdateSelectToPlayHero(List<string> heroes)
    {
        if (profileId > 0 && !heroes.ToHashSet().SetEquals(m_heroes))
        {
            profileId = 0;
            UIMgr.instance.ShowMessage("msg_preset_cancel");
        }
        m_heroes = heroes;
        ShowHeroes();
        if (IsInMines)
            RaiseInMines();
        else
            KeepChosen();
        ShowTotals();
    }

    void ShowHeroes()
    {
        xSubObject("canNotSelectHero").SetActive(!NeedsHeroes);
        xLabel("canNotSelectHero").SetText(NeedsHeroes ? "" : Localization.Get(s_ledByOthers[tp]));
        xSubObject("SelectHero").SetActive(NeedsHeroes);
        xSubObject("HeroView").SetActive(NeedsHeroes);
        List<string> leaders = [.. HeroesThere, .. m_heroes];
        var tip = Localization.Get(leaders.Count == 0
            ? "march_unled"
            : leaders.Contains(Lord.head) ? "march_with_lord" : "march_without_lord");
        xLabel("lbl").SetText(IsHunt ? $"{tip} {Localization.Get("hunt_led", ConfigManager.rules.GetInt("heros_soldiers"))}" : tip);
        HeroSlots.Show(xWidget<XList>("HeroList"), leaders, _ => ChooseHeroes(m_heroes));
    }

    /// <param name="heroes">Those to begin with; null for the best.</param>
    void ChooseHeroes(List<string>? heroes) =>
        UISelectHeroToPlay.Show(tp, heroes, UpdateSelectToPlayHero, HeroesThere, Plan.Number);

    /// <summary>How many soldiers a hero leads. All lead alike when they hunt, and in the mines only their stars count.</summary>
    internal static int SoldiersOf(MARCH_TP tp, JsonTree hero) => IsInMines ? HeroController.GetStarArmyLimit(hero)
        : tp is MARCH_TP.MARCH_TP_MONSTER or MARCH_TP.MARCH_TP_MONSTER_NEW ? ConfigManager.rules.GetInt("heros_soldiers")
        : HeroController.GetHeroArmyLimit(hero);

    void UpdateEmoji(string emoji)
    {
        m_emoji = emoji;
        xWidget<Sprite>("Emoji").SetSpriteName(emoji == "" ? "icon_EmoticonHappy@Copper" : UIArmyMarchDetail.S_ARMY_EMOJI.GetString(emoji));
    }

    /// <summary>Lets the army go with other talents. What they give, only the server knows.</summary>
    /// <param name="page">0 for the present one.</param>
    /// <param name="then">Called when the army's strength is known.</param>
    void UpdateGenius(int page, Action then)
    {
        TakeTalents(null);
        m_genius = page > 0 ? page : OwnGenius;
        ShowGenius();
        if (m_genius == OwnGenius)
            then();
        else
            Genius.GeniusPageSwitch(m_genius, UILordGeniusPage.ForArmy, WhileOpen(info =>
            {
                TakeTalents(info.GetSubJsonTree("update_buff"));
                then();
            }));
    }

    /// <param name="buffs">All that the lord would have with them; null for his own.</param>
    void TakeTalents(JsonTree? buffs) => (m_ownGenius, m_talents) =
        (OwnGenius, buffs is null ? (JsonTree.Empty, JsonTree.Empty) : (Player.GetTree("update_buff").Clone(), buffs));

    /// <summary>Names the page; a red dot says that one of them has no name yet.</summary>
    void ShowGenius(string name = "")
    {
        xLabel("GemiusPage/PageName").SetText(name != "" ? name : Genius.NameOf(m_genius)); // sic
        xSubObject("GemiusPage/tips").SetActive(Genius.geniusNameList.Contains(""));
    }

    void OnGeniusName(XEvent e) => ShowGenius();

    void ChooseGenius() => UILordGeniusPage.Show(m_genius, choice =>
    {
        var page = choice.GetInt("g_id");
        if (page <= 0)
            return;
        m_genius = page;
        if (choice.GetSubJsonTree("data.update_buff") is { } buffs)
            TakeTalents(buffs);
        ShowGenius(choice.GetString("g_name"));
        ShowStrength();
    });

    /// <param name="id">0 for what the lord wears now.</param>
    void UpdateQuickEquip(int id)
    {
        m_outfit = id > 0 ? id : Player.GetInt("lord.quickEquipId");
        m_outfitChange = GearRules.Change(Tables, Player.__GetJsonTree(), m_outfit, Now);
        MarchRules.Spread(m_outfitChange);
        xLabel("EquipPage/PageName").SetText(m_outfit == 0 ? Localization.Get("word_default") : UIQuickEquip.NameOf(m_outfit));
    }

    /// <param name="id">How the soldiers shall stand; 0 as at home.</param>
    void UpdateFormation(int id)
    {
        m_formation = id > 0 ? id : Player.GetInt("soldier_formation", 1);
        xLabel("FormationPage/PageName").SetText(ZemCityController.GetFormationName(m_formation));
    }
}
