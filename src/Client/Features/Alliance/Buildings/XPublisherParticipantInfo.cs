namespace Crownmere;

/// <summary>The lords who work at a building of the alliance or guard it. The player joins them, strengthens his army, or goes
/// home.</summary>
public sealed class XPublisherParticipantInfo : XUIBehaviour
{
    SiteArmies? m_armies;

    /// <summary>Called when the player has sent or called back somebody, after which there is nothing more to see.</summary>
    public Action? Done { get; set; }

    /// <param name="armies">Who is there.</param>
    /// <param name="site">The building.</param>
    /// <param name="renew">Asks the server anew.</param>
    internal void Show(SiteArmies armies, JsonTree site, Action renew)
    {
        m_armies = armies;
        xLabel("ContainerLordNum").SetText(Localization.Get("Lord_joinParty", armies.Lords));
        xLabel("ContainerMassTotal").SetText(armies.Soldiers);
        var work = SiteView.State(site) switch
        {
            FlagState.FLAG_STATE_BUILDING => "word_builder_max",
            FlagState.FLAG_STATE_DAMAGE => "repair_team",
            _ => "",
        };
        xLabel("ContainerRepairNum").SetText(work == "" ? ""
            : $"{Localization.Get(work)}: {XUtil.OutOf(armies.Builders, ConfigManager.rules.GetInt("union_build_all"))}");
        armies.Show(xWidget<XList>("list"), renew);
        ShowButtons();
    }

    void ShowButtons()
    {
        var armies = m_armies!;
        var (text, look, act) = armies.IsLed ? ("rally_function_19_1", "crimson", (Action)(() => Then(armies.Dismiss)))
            : ("march_state_9_1", "teal", () => armies.Send(() => Done?.Invoke()));
        xSubObject("btnFunc").SetActive(armies.IsLed || !armies.IsJoined);
        xButton("btnFunc").SetTextKey(text);
        xWidget<Sprite>("btnFunc").SetSpriteName("button_" + look);
        xButton("btnFunc").SetListener(_ => act());
        xSubObject("btnSupplyTroops").SetActive(armies.CanSupply);
        xButton("btnSupplyTroops").SetListener(_ => armies.Supply(() => Done?.Invoke()));
        xSubObject("btnChangeDefenseTeam").SetActive(!armies.IsLed);
        xButton("btnChangeDefenseTeam").SetListener(_ => armies.ChangeTeam(() => Done?.Invoke()));
        xSubObject("btnBack").SetActive(armies.IsJoined && !armies.IsLed);
        xButton("btnBack").SetListener(_ => Then(armies.GoBack));
        xSubObject("bottomInfo").LayRow(gap: 10);
    }

    void Then(Action act)
    {
        act();
        Done?.Invoke();
    }
}
