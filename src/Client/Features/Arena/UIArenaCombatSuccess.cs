namespace Crownmere;

/// <summary>The heroes of a team after a fight in the arena. From here the player goes back to his city.</summary>
public abstract class ArenaCombatResult : XUI
{
    protected ArenaCombatResult() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public override void OnStart() => xButton("OK").SetListener(_ => CloseUI());

    public override void OnShow(XEvent e) => XHeads.Show(xWidget<XList>("HeroList"), e.ps.GetTree("team").Values.OfType<JsonTree>());

    public override void OnClose(XEvent e)
    {
        if (IsLeft)
            CityMgr.instance.EnterCity();
    }
}

/// <summary>The team has won.</summary>
public sealed class UIArenaCombatSuccess : ArenaCombatResult
{
    /// <param name="data">The heroes as "team".</param>
    public static void ShowUI(JsonTree data) => UIMgr.instance.ShowUI("ArenaCombatSuccessUI", data);
}

/// <summary>The team has lost.</summary>
public sealed class UIArenaCombatFail : ArenaCombatResult
{
    /// <param name="data">The heroes as "team".</param>
    public static void ShowUI(JsonTree data) => UIMgr.instance.ShowUI("ArenaCombatFailUI", data);
}
