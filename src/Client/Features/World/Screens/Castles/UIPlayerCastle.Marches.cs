/*
 * Binds the castle window's march buttons and guards each order when it is tapped. ShowMarches
 * offers scouting, attack and rally against a stranger's city, and garrison, transport and help
 * for an ally's; its local Lead runs the shared checks before the button's own step. Those steps
 * end in Send, Rally or CloseAnd, which closes this window and hands the city's data to the next
 * one.
 */
namespace Crownmere;

/// <remarks>Armies that the player may send there: against strangers, or to help his allies.</remarks>
public sealed partial class UIPlayerCastle
{
    /// <summary>From this level on a castle scouts any other one; below, none that is so many levels higher.</summary>
    const int FarSighted = 30, TooHigh = 10;

    /// <summary>A shield or a truce keeps everybody from harming the city.</summary>
    bool IsSafe => Cell is { } cell && Math.Max(cell.GetInt("info.shield"), cell.GetInt("info.peace")) > Now;

    void ShowMarches(bool isAlly, bool isStranger)
    {
        Lead("ScoutBtn", isStranger, MARCH_TP.MARCH_TP_SCOUT, Scout);
        Lead("AttachBtn", isStranger, MARCH_TP.MARCH_TP_ATK_PLAYER,
            () => UIWarFever.Check(x, y, () => IfUnshielded(() => Send(MARCH_TP.MARCH_TP_ATK_PLAYER))));
        Lead("MassAttachBtn", isStranger, MARCH_TP.MARCH_TP_MASS_PUBLISH, () => UIWarFever.Check(x, y, Rally));
        Lead("GarrisonBtn", isAlly, MARCH_TP.MARCH_TP_GARRISON, () => Send(MARCH_TP.MARCH_TP_GARRISON));
        Lead("TransportResBtn", isAlly, MARCH_TP.MARCH_TP_TRANSPORT, () => CloseAnd(UITransportResources.Show));
        Lead("SupportBtn", isAlly, MARCH_TP.MARCH_TP_HELP, () => CloseAnd(UIWorldSupportAlly.Show));

        // The tests run at the tap, so a shield that ends while the window is open no longer
        // blocks. For attacks and rallies a true CanAttackPlayer holds the march back.
        void Lead(string button, bool isShown, MARCH_TP kind, Action go) => xButton(button).LeadTo(!isShown ? null : () =>
        {
            var isAttack = kind is MARCH_TP.MARCH_TP_ATK_PLAYER or MARCH_TP.MARCH_TP_MASS_PUBLISH;
            if (isStranger && IsSafe)
                UIMgr.instance.ShowMessage("attack_shield");
            else if (WorldMap.CheckCanMarchTemple(x, y, kind) && !(isAttack && WorldMap.CanAttackPlayer(data, true)))
                go();
        });
    }

    void Scout()
    {
        // At castle level 12 an owner of level 22 can be scouted and one of 23 can't; from 30 on
        // the gap no longer matters.
        if (City.castleLevel < FarSighted && Owner.GetInt("lv") > City.castleLevel + TooHigh)
            UIMgr.instance.ShowMessage("levelTooHigh");
        else
            UIWarFever.Check(x, y, () => IfUnshielded(() => CloseAnd(UIWorldScout.Show)));
    }

    void CloseAnd(Action<JsonTree> show)
    {
        CloseUI();
        show(data);
    }

    void Rally()
    {
        if (UIWorldRallySelectTime.CanCall())
            IfUnshielded(() => CloseAnd(static city => UIWorldRallySelectTime.Show(city, MAP_TP.CITY)));
    }

    void Send(MARCH_TP kind) => CloseAnd(city => UISelectArmyToMarch.Show(kind, city, MAP_TP.CITY));
}
