namespace Crownmere;

/// <remarks>Teams that the player has kept, to use them again.</remarks>
public sealed partial class UISelectTeam
{
    const int None = -1;

    /// <summary>The kept teams by their numbers from 1, and the one that is the team on the field.</summary>
    JsonTree m_preSaveTeamData = [];
    int m_preSaveTeamSelect = None;

    void ShowKept(JsonTree teams)
    {
        (m_preSaveTeamData, m_preSaveTeamSelect) = (teams, None);
        xSubObject("noPreTeamTip").SetActive(teams.IsEmpty());
        xWidget<XList>("TeamList").Fill(teams.GetKeys(), (row, key) =>
        {
            var slot = int.Parse(key);
            var team = teams.GetSubJsonTree(key)!;
            var isSame = IsSameWithCurrentTeam(team);
            if (isSame && m_preSaveTeamSelect == None)
                m_preSaveTeamSelect = slot;
            row.GetWidget<Label>("Title").SetText(Localization.Get("teamEdi") + key);
            row.GetWidget<XList>("Heroes").Fill(team.GetKeys().Where(Heroes.IsOwnHero), (head, id) =>
            {
                head.GetComponent<XHeroHead>()!.SetHead(Heroes.GetHeroByID(id)!, true, false, "", false, false, false);
                head.GetComponent<XHeroHead>()!.SetTick(isSame);
            });
            row.GetElement("Btn").SetListener(_ => Use(slot, team));
        });
        Choose(m_preSaveTeamSelect);
        if (m_preSaveTeamSelect != None)
            xWidget<ScrollView>("KeptPanel").SetGameObjectOnView(xWidget<XList>("TeamList")[m_preSaveTeamSelect - 1].gameObject, true);
    }

    /// <summary>Marks the kept team that the player can let go.</summary>
    void Choose(int slot)
    {
        m_preSaveTeamSelect = slot;
        foreach (var (i, row) in xWidget<XList>("TeamList").Index())
            row.gameObject.GetElement("Border").SetActive(i + 1 == slot);
        xLabel("BtnSaveTeam/Label").SetTextKey(slot == None ? "team_keep" : "team_forget");
    }

    /// <summary>Puts a kept team in place of the one on the field. It stays away when a hero of it fights elsewhere.</summary>
    void Use(int slot, JsonTree team)
    {
        var heroes = team.GetKeys().Where(Heroes.IsOwnHero).Select(id => new HeroInfo(Heroes.GetHeroByID(id)!, team.GetInt(id))).ToList();
        if (heroes.Exists(info => GetInTeamIndex(info.hero) is >= 0 and var other && other != m_teamIndex))
        {
            UIMgr.instance.ShowMessage("canntUseHero");
            Choose(slot);
            return;
        }
        Current.SetTeams(heroes);
        ShowSides();
        ShowTeams();
        ShowHeroes();
        ShowKept(m_preSaveTeamData);
    }

    /// <summary>Keeps the team on the field, or lets it go when it is kept already.</summary>
    void KeepOrForget()
    {
        if (m_preSaveTeamSelect != None)
        {
            UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("deleteTeam"), () =>
                AdvancedArenaController.RemovePreSaveFormation(m_preSaveTeamSelect, WhileOpen(_ => Refresh())));
            return;
        }
        if (Current.team.Count == 0)
            return;
        if (m_preSaveTeamData.Count >= ArenaRules.MostSaved)
        {
            UIMgr.instance.ShowMessage("saveTeamFail");
            return;
        }
        AdvancedArenaController.SetFormaion(Write(Current.team.Select(static info => (info.hero.GetString("id"), info.heroPos))),
            WhileOpen(_ =>
            {
                UIMgr.instance.ShowMessage("word_saveComplete");
                Refresh();
            }), m_preSaveTeamData.Count + 1);
    }
}
